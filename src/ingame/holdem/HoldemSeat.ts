import type { PointData } from 'pixi.js';
import { $app } from '../../app/app';
import { getPokerCardRanks } from '../../app/stakes';
import { translate } from '../../app/texts';
import type { Amount, Card, HandRank, SeatId } from '../../wire/basics';
import { gameConfig } from '../Config/gameConfig';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { Skeleton } from '../canvas/Skeleton';
import { ease, FRAME } from '../TimeTween';
import { CardView } from '../table/CardView';
import { amountText, localAmountText } from '../table/money';
import type { SeatedTable } from '../table/SeatedTable';
import { SeatView } from '../table/SeatView';
import type { Steps } from '../table/scenes';
import { markOf } from './Board';
import { type Hand, type HandSeat, isBetting } from './hand';

const CENTER = { x: 120, y: 80 };
const CARD = { width: 140, height: 206 };
/** From card to card where four of them lie on one another. */
const FAN = 76;
const BOX = { width: 160, height: 50, line: 28 };

export const winPotSkeleton = 'dist/images/variation-img/game_spine/spine_headwin.json';

/** A seat with what its player holds, has and wins. */
export class HoldemSeat extends SeatView {
  /** The cards that the player may see: his own in front of him, others' over their photos. */
  readonly frmShowCard = g.group('frmShowCardGroup');
  readonly showCard: CardView[];
  private readonly handRankBox = g.group('handRankBox');
  private readonly selfHandRank = g.text('', 26, 'white', { fontWeight: '700' });
  private readonly frmBox = g.group('winFrameBox');
  private readonly winPanel = g.rectangle(BOX.width, BOX.height, 0x111111, 0.85, 10);
  private readonly txtWinAmount = g.amount('', 36, 0x8bec44, 'bold');
  private readonly txtLocalWinAmount = g.text('', 22, '#f4ce14', { fontStyle: 'italic' });
  private frmWinpot: Skeleton | undefined;
  private rank: HandRank | undefined;
  private isOwn = false;

  constructor(table: SeatedTable, seatId: SeatId, seatPosition: SeatPosition) {
    super(table, seatId, seatPosition);
    this.showCard = Array.from({ length: table.userCardQty }, () => new CardView(table.gameId));
    this.frmShowCard.addChild(...this.showCard);
    this.frmShowCard.visible = false;

    const bar = g.sprite('handrank-label-bar.png');
    bar.alpha = 0.75;
    this.selfHandRank.anchor.set(0.5);
    this.selfHandRank.position.set(101, 22);
    this.handRankBox.addChild(bar, this.selfHandRank);
    this.handRankBox.position.set(19, 102);
    this.handRankBox.visible = false;

    this.txtWinAmount.anchor.set(0.5);
    this.txtLocalWinAmount.anchor.set(0.5);
    this.frmBox.addChild(this.winPanel, this.txtWinAmount, this.txtLocalWinAmount);
    this.frmBox.visible = false;
    // The name covers the foot of the cards, what is won lies over all.
    this.frmUser.addChild(this.frmShowCard, this.handRankBox, this.frmUserBot, this.frmBox);
    this.placeCards();
  }

  /** Draws what this seat has of the hand. `rank`: as far as the board is open. */
  showHand(hand: Hand, rank: HandRank | undefined, best?: ReadonlySet<number>): void {
    const seat = hand.seats[this.seatId];
    if (!seat) return;
    const isOwn = this.seatId === this.table.selfSeatId;
    if (isOwn !== this.isOwn) {
      this.isOwn = isOwn;
      this.placeCards();
    }
    this.showFrontCard(holdsHiddenCards(hand, seat) && !isOwn);
    this.showCards(seat.cards);
    this.frmShowCard.alpha = isOwn && seat.isFold ? 0.4 : 1;
    for (const view of this.showCard) view.mark(best && markOf(seat.isFold ? new Set() : best, view.card));
    this.showRank(seat.cards.length && !(seat.isFold && !isOwn) ? rank : undefined);
    this.setActDialog(bubbleOf(hand, seat));
    this.showWin(seat.win);
  }

  override settle(position: SeatPosition): void {
    super.settle(position);
    // The seat is settled once while it is being made.
    if (this.frmShowCard) this.placeCards();
  }

  override setCardStyle(): void {
    super.setCardStyle();
    for (const view of this.showCard ?? []) view.restyle();
  }

  override destroy(): void {
    super.destroy();
    this.frmWinpot?.destroy();
  }

  /** The middle of the small card backs, on the canvas of the table. */
  get hands(): PointData {
    return this.onTable({ x: this.frontCard.x + 27, y: this.frontCard.y + 25 + this.frmUserTop.y });
  }

  onTable({ x, y }: PointData): PointData {
    const scale = this.frmSeat.scale.x;
    return { x: this.frmSeat.x + scale * x, y: this.frmSeat.y + scale * y };
  }

  /** The cards come up, and turn to the player one after the other. */
  async openCards(steps: Steps, cards: readonly Card[]): Promise<void> {
    this.showFrontCard(false);
    for (const view of this.showCard) view.show();
    this.frmShowCard.visible = true;
    this.lift(this.isOwn);
    const { y } = this.cardPlace();
    const rise = (p: number) => {
      this.frmShowCard.alpha = Math.min(1, p * 2);
      this.frmShowCard.y = y + 50 * (1 - p);
    };
    rise(0);
    await steps.run(5 * FRAME, rise, ease.out);
    await Promise.all(
      this.showCard.map(async (view, index) => {
        await steps.wait(2 * FRAME * index);
        await view.flip(steps, cards[index]);
      }),
    );
  }

  /** Chips have come: what it is, and light around the winner. */
  showWin(win: Amount): void {
    const isNew = win > 0 && !this.frmBox.visible;
    this.frmBox.visible = win > 0;
    if (isNew) this.playWinPot();
    else if (win <= 0 && this.frmWinpot) {
      this.frmWinpot.destroy();
      this.frmWinpot = undefined;
    }
    if (win <= 0) return;
    const text = `+${amountText(this.table, win)}`;
    if (this.txtWinAmount.text === text) return;
    this.txtWinAmount.text = text;
    this.txtLocalWinAmount.text = localAmountText(this.table, win).replace('≈ ', '≈ +');
    this.layWinBox();
  }

  private playWinPot(): void {
    const light = new Skeleton(winPotSkeleton);
    light.position.copyFrom(CENTER);
    // Open cards lie over the photo: the light goes beyond them.
    if (this.frmShowCard.visible && !this.isOwn) light.scale.set(1.5);
    light.play('ani');
    this.frmWinpot = this.frmUserTop.addChildAt(light, 0);
  }

  private layWinBox(): void {
    const hasLocal = this.txtLocalWinAmount.text !== '';
    const width = Math.max(BOX.width, this.txtWinAmount.width + 30, this.txtLocalWinAmount.width + 20);
    const height = BOX.height + (hasLocal ? BOX.line : 0);
    this.winPanel.setSize(width, height);
    this.txtWinAmount.position.set(width / 2, BOX.height / 2);
    this.txtLocalWinAmount.position.set(width / 2, BOX.height + BOX.line / 2 - 6);
    this.frmBox.pivot.set(width / 2, height);
    this.frmBox.position.set(CENTER.x, this.isOwn ? this.frmUserTop.y + 10 : 4);
  }

  private showCards(cards: readonly Card[]): void {
    this.frmShowCard.visible = cards.length > 0;
    this.frmShowCard.y = this.cardPlace().y;
    this.showCard.forEach((view, index) => {
      view.show(cards[index]);
      view.scale.set(1);
      view.raise(0);
    });
    this.lift(this.isOwn && cards.length > 0);
  }

  private showRank(rank: HandRank | undefined): void {
    this.handRankBox.visible = rank !== undefined;
    this.handRankBox.y = 102 + this.usernameContainer.y;
    if (rank === this.rank) return;
    this.rank = rank;
    this.selfHandRank.text = rank ? translate(getPokerCardRanks(rank), 'upper') : '';
  }

  /** The photo makes room for the own cards. */
  private lift(on: boolean): void {
    this.frmUserTop.y = on ? gameConfig.p2pHoldemParam[$app.isIpad].moveAvatar.offsetY : 0;
  }

  private placeCards(): void {
    const { x, y, scale } = this.cardPlace();
    const isFan = this.showCard.length === 4 && !this.isOwn;
    this.frmShowCard.position.set(x, y);
    this.frmShowCard.scale.set(scale);
    this.showCard.forEach((view, index) => {
      view.position.set(index * (isFan ? FAN : CARD.width), CARD.height / 2);
    });
  }

  private cardPlace(): { x: number; y: number; scale: number } {
    const { vxkSelfCards: own, vxkOthersCards: others } = gameConfig.p2pHoldemParam[$app.isIpad];
    const isOmaha = this.showCard.length === 4;
    if (this.isOwn && isOmaha) return { x: own.omahaPosX, y: own.omahaPosY, scale: own.omahaScale };
    if (this.isOwn) return { x: own.posX, y: own.posY, scale: own.scale };
    if (!isOmaha) return { x: others.posX, y: others.posY, scale: others.scale };
    // In the middle of the seat: the board needs the room beside it.
    const { omahaPosY: y, omahaScale: scale } = others;
    return { x: CENTER.x - 1.5 * FAN * scale, y, scale };
  }
}

/** Somebody else's cards, as long as there is something to win with them. */
function holdsHiddenCards(hand: Hand, seat: HandSeat): boolean {
  return hand.isDealt && isBetting(hand) && seat.isPlaying && !seat.isFold && !seat.cards.length;
}

/** What the player last did, as long as it still holds: who was raised has yet to answer. */
export function bubbleOf(hand: Hand, seat: HandSeat): HandSeat['move'] {
  if (!isBetting(hand)) return undefined;
  if (seat.isFold) return 'fold';
  const highest = Math.max(...hand.seats.map(({ bet }) => bet));
  return seat.isAllIn || seat.bet >= highest ? seat.move : undefined;
}
