import type { Container } from 'pixi.js';
import { $app } from '../app/app';
import { translate } from '../app/texts/texts';
import { inwards, mirroredToLeft, type SeatPosition } from '../ingame/Config/seatPositions';
import { g } from '../ingame/canvas/g';
import { FRAME_SECONDS } from '../ingame/TimeTween';
import { CardSeat } from '../ingame/table/CardSeat';
import type { HandLook } from '../ingame/table/handLook';
import type { SeatedTable } from '../ingame/table/SeatedTable';
import { CENTER, HALF_SEAT } from '../ingame/table/SeatView';
import type { Steps } from '../ingame/table/scenes';
import { MAX_WIN_WIDTH, WinBox } from '../ingame/table/WinBox';
import type { SeatId } from '../wire/basics';
import type { Piece } from '../wire/cardTable';
import { cardTableLayout } from './layout';
import type { RoundSeat } from './round';

/** The distance between the boxes that tell what a seat has won, from the round and from side bets. */
const GAP = 4;
/** Half the height of the label above a seat: "BANKER", or the sign of a side bet. It stands clear of the cards. */
const HALF_LABEL = 18;

/** The points of a hand in words: "1 pt", "7 pts". */
export const pointsText = (score: number) => `${score} ${translate(score > 1 ? 'pts' : 'pt')}`;

/** What a seat shows of the round besides its bets and wins, as far as the viewer may see it. */
export interface SeatShow<P> {
  /** The cards that the seat shows; undefined stands for one that the player has yet to look at. */
  cards: readonly (P | undefined)[];
  /** True when the player holds cards that the viewer doesn't see. */
  holdsCards: boolean;
  isBanker: boolean;
  /** True when the player has a side bet with the viewer. */
  isRival: boolean;
}

/** A seat at a table where hands are compared, with its part in the round and what that brought. */
export class PlayerSeat<P extends Piece = Piece> extends CardSeat<P> {
  private readonly bankerLabel = g.sprite(translate('misc-banker-label-en.png'));
  private readonly sideBetFlag = g.sprite(translate('misc-vs-label-en.png'));
  private readonly sideWinBox: WinBox;

  constructor(table: SeatedTable, seatId: SeatId, seatPosition: SeatPosition, look: HandLook<P>) {
    super(table, seatId, seatPosition, look);
    const chip = g.group();
    chip.addChild(g.sprite('misc-pkChip.png'));
    chip.scale.set(0.7);
    this.sideWinBox = this.frmUser.addChild(new WinBox(table, chip));
    for (const label of [this.bankerLabel, this.sideBetFlag]) label.anchor.set(0.5);
    this.bankerLabel.label = 'bankerLabel';
    // The label stays on a free seat: a player who wants the bank has to find it.
    this.frmSeat.addChild(this.bankerLabel);
    this.frmUser.addChild(this.sideBetFlag);
  }

  protected override get handParts(): Container[] {
    return [...super.handParts, this.sideWinBox];
  }

  /** The height (y) of the labels above a seat: at the upper end of the photo, or clear of the cards that cover it. */
  protected get top(): number {
    const { frmUserTop, frmShowCard } = this;
    return frmShowCard.visible ? Math.min(frmUserTop.y, frmShowCard.y - HALF_LABEL) : frmUserTop.y;
  }

  /** Moves the photo up for the player's own cards, or back, and keeps the labels above photo and cards. */
  protected override lift(isLifted: boolean): void {
    super.lift(isLifted);
    this.bankerLabel.position.set(CENTER.x, this.top + 2);
    this.sideBetFlag.position.copyFrom(this.bankerLabel);
  }

  /** Moves the player's own cards, which he sees already, up and back when it is their turn to be shown. */
  async bow(steps: Steps): Promise<void> {
    const { y } = this.frmShowCard;
    await steps.run(9 * FRAME_SECONDS, (progress) => {
      this.frmShowCard.y = y - 24 * Math.sin(progress * Math.PI);
    });
  }

  /** Draws the seat's part in the round: its cards and what they are worth, its labels, and what it has won. */
  show(seat: RoundSeat<P>, { cards, holdsCards, isBanker, isRival }: SeatShow<P>): void {
    this.showFrontCard(holdsCards);
    this.showCards(cards);
    this.frmShowCard.alpha = 1;
    if (!cards.length || cards.includes(undefined)) this.showHandText('');
    else this.showWorth(seat);
    if (seat.win === undefined) this.shine(false);

    this.bankerLabel.visible = isBanker;
    this.sideBetFlag.visible = isRival;
    const { collapsed } = this.table;
    this.winBox.show(seat.win, MAX_WIN_WIDTH, collapsed);
    this.sideWinBox.show(seat.sideWin, MAX_WIN_WIDTH, collapsed);
    // The middle of the felt lies below the seats at the top.
    if (this.seatPosition.chipDir === 'd') this.placeWinsBelow();
    else if (inwards(this.seatPosition) && this.liesOnPhoto) this.placeWinsBeside();
    else this.placeWinsAbove();
  }

  private placeWinsAbove(): void {
    const hasLabel = this.bankerLabel.visible || this.sideBetFlag.visible;
    const above = this.top - (hasLabel ? 20 : 6);
    this.winBox.position.set(CENTER.x, above);
    this.sideWinBox.position.set(CENTER.x, above - this.winBox.height - GAP);
  }

  /** Places what was won where the bets stood: open hands leave no room between the seats at the sides. */
  private placeWinsBeside(): void {
    const { winTops } = cardTableLayout();
    let y = winTops[mirroredToLeft(this.seatPosition.id)] ?? winTops.side;
    for (const box of [this.winBox, this.sideWinBox]) {
      y += box.height;
      box.position.set(CENTER.x + inwards(this.seatPosition) * (HALF_SEAT + box.width / 2), y);
      y += GAP;
    }
  }

  /**
   * Places what was won below the name, side by side. Two seats that share the top keep to their halves of the felt.
   */
  private placeWinsBelow(): void {
    const { winBox, sideWinBox, seatPosition, frmSeat } = this;
    const y = this.winBelowName;
    const width = winBox.width + (sideWinBox.visible ? GAP + sideWinBox.width : 0);
    const toMiddle = ($app.canvasWidth / 2 - seatPosition.x) / frmSeat.scale.x - CENTER.x;
    // Boxes that would cross the middle of the felt move away from it.
    const aside = Math.sign(toMiddle) * Math.min(0, Math.abs(toMiddle) - width / 2 - 3 * GAP);
    const left = CENTER.x + aside - width / 2;
    winBox.position.set(left + winBox.width / 2, y);
    sideWinBox.position.set(left + width - sideWinBox.width / 2, y);
  }

  protected showWorth({ score, rank }: RoundSeat<P>): void {
    if (score === undefined) this.showRank(rank);
    else this.showHandText(pointsText(score));
  }
}
