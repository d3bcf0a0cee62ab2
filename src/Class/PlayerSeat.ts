import { translate } from '../app/texts/texts';
import type { SeatPosition } from '../ingame/Config/seatPositions';
import { g } from '../ingame/canvas/g';
import { FRAME } from '../ingame/TimeTween';
import { CardSeat } from '../ingame/table/CardSeat';
import type { HandLook } from '../ingame/table/handLook';
import type { SeatedTable } from '../ingame/table/SeatedTable';
import type { Steps } from '../ingame/table/scenes';
import { WinBox } from '../ingame/table/WinBox';
import type { SeatId } from '../wire/basics';
import type { Piece } from '../wire/cardTable';
import type { RoundSeat } from './round';

const CENTER = 120;
/** Below a seat its two balances stand side by side. */
const ASIDE = 88;
/** Half the height of a label: it covers no card. */
const CLEAR = 18;

export const pointsText = (score: number) => `${score} ${translate(score > 1 ? 'pts' : 'pt')}`;

export interface SeatShow<P> {
  /** Undefined: a card that the player has yet to look at. */
  cards: readonly (P | undefined)[];
  /** Holds cards that the viewer doesn't see. */
  holdsCards: boolean;
  isBanker: boolean;
  /** Bets against the viewer. */
  isRival: boolean;
}

/** A seat at a table where hands are compared: with its part in the round, and what that brought. */
export class PlayerSeat<P extends Piece = Piece> extends CardSeat<P> {
  private readonly bankerLabel = g.sprite(translate('misc-banker-label-en.png'));
  private readonly sideBetFlag = g.sprite(translate('misc-vs-label-en.png'));
  protected readonly sideWinBox: WinBox;

  constructor(table: SeatedTable, seatId: SeatId, seatPosition: SeatPosition, look: HandLook<P>) {
    super(table, seatId, seatPosition, look);
    const chip = g.group();
    chip.addChild(g.sprite('misc-pkChip.png'));
    chip.scale.set(0.7);
    this.sideWinBox = this.frmUser.addChild(new WinBox(table, chip));
    for (const label of [this.bankerLabel, this.sideBetFlag]) label.anchor.set(0.5);
    this.bankerLabel.label = 'bankerLabel';
    // Who wants the bank has to find its seat.
    this.frmSeat.addChild(this.bankerLabel);
    this.frmUser.addChild(this.sideBetFlag);
  }

  /** The upper end of the photo, or of the cards that cover it. */
  protected get top(): number {
    const { frmUserTop, frmShowCard } = this;
    return frmShowCard.visible ? Math.min(frmUserTop.y, frmShowCard.y - CLEAR) : frmUserTop.y;
  }

  /** The labels stay above photo and cards. */
  protected override lift(on: boolean): void {
    super.lift(on);
    this.bankerLabel.position.set(CENTER, this.top + 2);
    this.sideBetFlag.position.copyFrom(this.bankerLabel);
  }

  /** The cards that are open already show that it is their turn. */
  async bow(steps: Steps): Promise<void> {
    const { y } = this.frmShowCard;
    await steps.run(9 * FRAME, (p) => {
      this.frmShowCard.y = y - 24 * Math.sin(p * Math.PI);
    });
  }

  show(seat: RoundSeat<P>, { cards, holdsCards, isBanker, isRival }: SeatShow<P>): void {
    this.showFrontCard(holdsCards);
    this.showCards(cards);
    this.frmShowCard.alpha = 1;
    if (!cards.length || cards.includes(undefined)) this.showHandText('');
    else this.showWorth(seat);
    if (seat.win === undefined) this.shine(false);

    const { top } = this;
    this.bankerLabel.visible = isBanker;
    this.sideBetFlag.visible = isRival;
    this.winBox.show(seat.win);
    this.sideWinBox.show(seat.sideWin);
    const above = top - (isBanker || isRival ? 20 : 6);
    this.winBox.position.set(CENTER, above);
    this.sideWinBox.position.set(CENTER, above - this.winBox.height - 4);
    if (this.seatPosition.chipDir !== 'd') return;
    // Above these seats there is no room.
    const below = this.frmUserBot.getLocalBounds().maxY + this.winBox.height + 8;
    const aside = seat.sideWin === undefined ? 0 : ASIDE;
    this.winBox.position.set(CENTER - aside, below);
    this.sideWinBox.position.set(CENTER + aside, below);
  }

  /** What a hand is worth that lies open. */
  protected showWorth({ score, rank }: RoundSeat<P>): void {
    if (score === undefined) this.showRank(rank);
    else this.showHandText(pointsText(score));
  }
}
