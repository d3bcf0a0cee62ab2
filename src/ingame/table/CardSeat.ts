import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { Seat } from '../../app/contracts/table';
import { sameId } from '../../app/ids';
import { getPokerCardRanks } from '../../app/texts/stakes';
import { translate } from '../../app/texts/texts';
import type { Amount, HandRank, Id, SeatId } from '../../wire/basics';
import { gameConfig } from '../Config/gameConfig';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { writeWithin } from '../canvas/writing';
import { ease, FRAME_SECONDS } from '../TimeTween';
import type { HandLook, HandPlace, PieceView } from './handLook';
import type { SeatedTable } from './SeatedTable';
import { CENTER, SeatView } from './SeatView';
import type { Steps } from './scenes';
import { MAX_WIN_WIDTH, WinBox } from './WinBox';

const RANK_BAR = { x: 19, y: 102, textX: 101, textY: 20, textWidth: 192 };

/** A seat with what its player holds, cards or tiles, and what he wins. */
export class CardSeat<P = unknown, View extends PieceView<P> = PieceView<P>> extends SeatView {
  /** The group of the player's cards or tiles, and of what belongs to them: it all moves and fades together. */
  readonly frmShowCard = g.group('frmShowCardGroup');
  /** The views of the cards or tiles, in the order in which they lie. */
  readonly showCard: View[];
  protected readonly winBox: WinBox;
  private readonly handRankBox = g.group('handRankBox');
  /** The text that says what the hand at this seat is worth, whoever sits here. */
  private readonly selfHandRank = g.text('', 26, 'white', { fontWeight: '700' });
  /** The id of the player who sits here, or was the last to do so. */
  private lastUid: Id | undefined;
  private isTaken = false;

  constructor(
    table: SeatedTable,
    seatId: SeatId,
    seatPosition: SeatPosition,
    private readonly look: HandLook<P, View>,
  ) {
    super(table, seatId, seatPosition);
    this.showCard = Array.from({ length: table.userCardQty }, () => look.make(table.gameId));
    this.frmShowCard.addChild(...this.showCard);
    this.frmShowCard.visible = false;
    this.winBox = new WinBox(table);

    const bar = g.sprite('handrank-label-bar.png');
    bar.alpha = 0.9;
    this.selfHandRank.anchor.set(0.5);
    this.selfHandRank.position.set(RANK_BAR.textX, RANK_BAR.textY);
    this.handRankBox.addChild(bar, this.selfHandRank);
    this.handRankBox.position.set(RANK_BAR.x, RANK_BAR.y);
    this.handRankBox.visible = false;
    // The plate with the name covers the lower edge of the cards, and the box with the win lies above both.
    this.frmUser.addChild(this.frmShowCard, this.handRankBox, this.frmUserBot, this.winBox);
    this.placeCards();
  }

  protected get isOwn(): boolean {
    return this.seatId === this.table.selfSeatId;
  }

  override placeAt(position: SeatPosition): void {
    super.placeAt(position);
    this.placeCards();
  }

  override draw(seat: Seat): void {
    super.draw(seat);
    const { player } = seat;
    this.isTaken = player !== undefined;
    if (player && !sameId(player.uid, this.lastUid)) {
      this.lastUid = player.uid;
      if (this.keepsHand) this.clearHand();
    }
    this.showPlayerOrFreeSeat();
  }

  /** Draws the cards or tiles at the seat, and the small backs, in the style that the viewer has chosen by now. */
  override setCardStyle(): void {
    super.setCardStyle();
    for (const view of this.showCard) view.restyle();
  }

  /** Shows the player's hand, or hides it when it is empty; undefined stands for a card or tile that lies face down. */
  showCards(cards: readonly (P | undefined)[]): void {
    this.placeCards();
    this.frmShowCard.visible = cards.length > 0;
    this.showPlayerOrFreeSeat();
    this.showCard.forEach((view, index) => {
      view.show(cards[index]);
      view.scale.set(1);
      view.raise(0);
    });
    this.lift(this.isOwn && cards.length > 0);
    this.fadePhoto(cards.length ? 1 : 0);
  }

  /** Writes the rank of the hand, in its short form if it has one; undefined removes it. */
  showRank(rank: HandRank | undefined): void {
    this.showHandText(rank ? translate(getPokerCardRanks(rank) || $app.getHandRankText(rank), 'upper') : '');
  }

  /** Writes at the hand what it is worth; an empty text takes that away. */
  protected showHandText(text: string): void {
    this.handRankBox.visible = text !== '';
    this.handRankBox.y = RANK_BAR.y + this.plate.view.y;
    writeWithin(this.selfHandRank, text, RANK_BAR.textWidth);
  }

  /** Moves the hand up into its place, and turns its cards or tiles over one by one; undefined stays face down. */
  async openCards(steps: Steps, cards: readonly (P | undefined)[]): Promise<void> {
    this.showFrontCard(false);
    this.placeCards();
    for (const view of this.showCard) view.show();
    this.frmShowCard.visible = true;
    this.showPlayerOrFreeSeat();
    this.lift(this.isOwn);
    const { y } = this.handPlace();
    const rise = (p: number) => {
      this.frmShowCard.alpha = Math.min(1, p * 2);
      this.fadePhoto(p);
      this.frmShowCard.y = y + 50 * (1 - p);
    };
    rise(0);
    const flips = this.showCard.map(async (view, index) => {
      await steps.wait(2 * FRAME_SECONDS * (index + 1));
      const card = cards[index];
      if (card !== undefined) await view.flip(steps, card);
    });
    await Promise.all([steps.run(5 * FRAME_SECONDS, rise, ease.out), ...flips]);
  }

  /** Shows the amount that the player has won, and light around him; 0 hides both. */
  showWin(win: Amount): void {
    this.winBox.show(win > 0 ? win : undefined, MAX_WIN_WIDTH, this.table.collapsed);
    // At the seats at the top, whose `chipDir` is down, the box stands below the name and not above the photo.
    const above = this.isOwn ? this.frmUserTop.y + 10 : 4;
    this.winBox.position.set(CENTER.x, this.seatPosition.chipDir === 'd' ? this.winBelowName : above);
    this.shine(win > 0);
  }

  /** The place (y) of the box with the win when it stands below the player's name. */
  protected get winBelowName(): number {
    return this.frmUserBot.getLocalBounds().maxY + this.winBox.height + 8;
  }

  /** Hides the photo while the raise button of the player's own turn is in its place. */
  coverPhoto(on: boolean): void {
    this.avatar.visible = !on;
    this.frmAvatarWhiteFrame.visible = !on;
  }

  /** Shows light around a winner, which goes beyond open cards that lie over his photo. */
  override shine(on: boolean): void {
    super.shine(on, this.frmShowCard.visible && this.liesOnPhoto && !this.isOwn ? 1.5 : 1);
  }

  /** Moves the photo up to make room for the player's own hand, or back. */
  protected lift(on: boolean): void {
    const { lift = gameConfig.p2pHoldemParam[$app.isIpad].moveAvatar.offsetY } = this.handPlace();
    this.frmUserTop.y = on ? lift : 0;
  }

  /** True where the open hands of others lie on the photo, false where they lie beside the seat. */
  protected get liesOnPhoto(): boolean {
    return true;
  }

  /**
   * True from the result on, until the next round; never at hold'em. The hand at this seat then stays when its player
   * leaves, until somebody else sits down.
   */
  private get keepsHand(): boolean {
    return this.table.isSettled;
  }

  /** The parts of the seat that stay visible when a player has left and his hand remains. */
  protected get handParts(): Container[] {
    return [this.frmShowCard, this.handRankBox, this.winBox];
  }

  private clearHand(): void {
    this.showCards([]);
    for (const part of this.handParts) part.visible = false;
    this.shine(false);
  }

  /**
   * Shows the player who sits here. On a free seat it shows the button to sit down, or in its place the hand that a
   * player has left behind.
   */
  private showPlayerOrFreeSeat(): void {
    const isAbandoned = !this.isTaken && this.keepsHand && this.liesOnPhoto && this.frmShowCard.visible;
    this.frmUser.visible = this.isTaken || isAbandoned;
    this.frmAvatarAdd.visible = !this.frmUser.visible && !this.table.isTournament;
    for (const part of this.frmUser.children) part.renderable = !isAbandoned || this.handParts.includes(part);
  }

  /** Fades the photo behind open cards, so that it doesn't show between them. It can still be tapped. */
  private fadePhoto(share: number): void {
    this.frmPhoto.alpha = this.liesOnPhoto && !this.isOwn ? 1 - share : 1;
  }

  private placeCards(): void {
    const { x = 0, y, scale, spots } = this.handPlace();
    this.frmShowCard.position.set(CENTER.x + x, y);
    this.frmShowCard.scale.set(scale);
    spots.forEach(({ x, y, rotation = 0 }, index) => {
      Object.assign(this.showCard[index] ?? {}, { x, y, rotation });
    });
  }

  protected handPlace(): HandPlace {
    return this.look.place(this.showCard.length, this.isOwn, {
      position: this.seatPosition,
      collapsed: this.table.collapsed,
    });
  }
}
