import { Container, type PointData } from 'pixi.js';
import { $app } from '../../app/app';
import { sameId } from '../../app/ids';
import { translate } from '../../app/texts/texts';
import { inwards, type SeatPosition } from '../../ingame/Config/seatPositions';
import { g } from '../../ingame/canvas/g';
import { shrink } from '../../ingame/canvas/writing';
import { CardSeat } from '../../ingame/table/CardSeat';
import type { SeatedTable } from '../../ingame/table/SeatedTable';
import { CENTER } from '../../ingame/table/SeatView';
import type { Steps } from '../../ingame/table/scenes';
import { bubbleOf, isBetting } from '../../ingame/table/turns/moves';
import { MAX_WIN_WIDTH } from '../../ingame/table/WinBox';
import type { SeatId, TileId } from '../../wire/basics';
import type { DominoHand } from '../../wire/dominoQQ';
import type { Hand, HandSeat } from './hand';
import { dominoQQLook } from './looks';
import type { TileView } from './TileView';

/** A badge on the upper edge of the tiles, with the score of a pair or the name of a hand. */
class Badge extends Container {
  private readonly words;

  constructor(
    frame: string,
    fontSize: number,
    private readonly room: number,
  ) {
    super({ visible: false });
    const ground = this.addChild(g.sprite(frame));
    this.words = this.addChild(g.text('', fontSize, 'white', { fontWeight: '700' }));
    for (const part of [ground, this.words]) part.anchor.set(0.5);
  }

  /** Shows the badge with this text; an empty one hides it. */
  show(text: string): void {
    this.visible = text !== '';
    if (this.words.text === text) return;
    this.words.text = text;
    shrink(this.words, this.room);
  }
}

/** A seat with the four tiles of its player, what he does and what he wins. */
export class DominoQQSeat extends CardSeat<TileId, TileView> {
  /** The scores of the two pairs. */
  private readonly cardsScore = [0, 1].map(() => new Badge('misc-circleFrame.png', 72, 90));
  /** The name of a special hand, which shows in place of the scores. */
  private readonly cardsRank = new Badge('misc-longFrame.png', 56, 430);
  /** The number of tiles for which the small backs beside the photo stand: 3, and 4 once the last tile is dealt. */
  private dealt = 3;

  constructor(table: SeatedTable, seatId: SeatId, position: SeatPosition) {
    super(table, seatId, position, dominoQQLook);
    this.frmShowCard.addChild(...this.cardsScore, this.cardsRank);
    // The photo can be tapped through the tiles.
    this.frmShowCard.eventMode = 'none';
  }

  /**
   * How far the chips move aside: at the sides they keep clear of open tiles, of the dealer's button and of the quick
   * bets.
   */
  override get chipsOffset(): PointData {
    if (!inwards(this.seatPosition)) return { x: 0, y: 0 };
    return { x: this.frmShowCard.visible ? 1.6 * (this.handPlace().x ?? 0) : 0, y: -62 };
  }

  protected override get cardsHeld(): number {
    return this.dealt;
  }

  showHand(hand: Hand): void {
    const seat = hand.seats[this.seatId];
    if (!seat) return;
    const holdsTiles = hand.dealt > 0 && !hand.isOver && seat.isPlaying && !seat.isFold && !seat.tiles;
    this.hold(hand.dealt || 3);
    this.showFrontCard(holdsTiles && !this.isOwn);
    this.showTiles(seat.tiles);
    // A player who never got the fourth tile may pay to see it: only that one is bright then.
    const { rabbit, tiles } = seat;
    this.frmShowCard.alpha = seat.isFold && rabbit === undefined ? 0.4 : 1;
    for (const [index, view] of this.showCard.entries()) {
      view.alpha = rabbit === undefined || sameId(tiles?.cards[index], rabbit) ? 1 : 0.5;
    }
    // Open tiles of others cover the bubble that tells what they did last.
    const isSilent = seat.uid === undefined || (seat.tiles && !this.isOwn);
    this.setActDialog(isSilent ? undefined : seat.isAllIn && isBetting(hand) ? 'allIn' : bubbleOf(hand, seat));
    this.showTotal(seat);
  }

  /** Shows so many small backs beside the photo. */
  hold(tiles: number): void {
    if (tiles === this.dealt) return;
    this.dealt = tiles;
    this.setCardStyle();
  }

  /** Shows the tiles that lie open, and what they are worth. The own hand keeps a place for the fourth one. */
  showTiles(tiles: DominoHand | undefined): void {
    const { cards = [], scores = [], type = 'none' } = tiles ?? {};
    this.showCards(cards);
    this.keepPlaces(cards.length);
    // A server may name a hand of three tiles. The seats of others show that name, the player's own shows the scores.
    const isNamed = type !== 'none' && (cards.length === 4 || !this.isOwn);
    this.showWorth(isNamed ? [] : scores, isNamed ? translate($app.getHandRankText(type), 'upper') : '');
  }

  /**
   * Brings the tiles up and turns them to the player; where some lay open before, only those turn that are new in their
   * place.
   */
  async openTiles(steps: Steps, tiles: DominoHand, before?: DominoHand): Promise<void> {
    this.showWorth([], '');
    if (!this.isOwn) this.setActDialog();
    if (before) {
      this.keepPlaces(tiles.cards.length);
      const isNew = (index: number) => tiles.cards[index] !== before.cards[index];
      await Promise.all(this.showCard.map((view, index) => isNew(index) && view.flip(steps, tiles.cards[index])));
    } else {
      const opening = this.openCards(steps, tiles.cards);
      this.keepPlaces(tiles.cards.length);
      await opening;
    }
    this.showTiles(tiles);
  }

  /** Shows empty places for the tiles that the player has not got; other seats have none. */
  private keepPlaces(tiles: number): void {
    for (const [index, view] of this.showCard.entries()) {
      view.visible = index < tiles || this.isOwn;
      if (index >= tiles) view.showEmpty();
    }
  }

  private showWorth(scores: readonly number[], name: string): void {
    // The tiles of others are smaller, but what they are worth has to be read.
    const size = this.isOwn ? 1 : 1.2;
    for (const [pair, badge] of this.cardsScore.entries()) {
      const [left, right] = this.showCard.slice(2 * pair);
      badge.show(String(scores[pair] ?? ''));
      badge.position.set(((left?.x ?? 0) + (right?.x ?? 0)) / 2, -14 * size);
      badge.scale.set(size);
    }
    this.cardsRank.show(name);
    this.cardsRank.y = -36 * size;
    this.cardsRank.scale.set(size);
  }

  /**
   * Shows what was won or lost: beside the player's own photo, above the seats of others, and below the names at the
   * top, where there is no room above.
   */
  private showTotal({ win, tiles }: HandSeat): void {
    this.winBox.show(win, MAX_WIN_WIDTH, this.table.collapsed);
    // A player who has lost nothing counts as a winner, too.
    this.shine(win !== undefined && win >= 0);
    if (this.isOwn) {
      // The place above the player's own photo is for the animation "you win".
      this.winBox.position.set(
        CENTER.x + 76 + this.winBox.width / 2,
        this.frmUserTop.y + CENTER.y + this.winBox.height / 2,
      );
      return;
    }
    const above = !tiles ? this.frmUserTop.y + 10 : this.handPlace().y - 46;
    this.winBox.position.set(CENTER.x, this.seatPosition.chipDir === 'd' ? this.winBelowName : above);
  }
}
