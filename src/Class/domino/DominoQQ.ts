import type { Container } from 'pixi.js';
import { writeStakes } from '../../app/texts/stakes';
import { translate } from '../../app/texts/texts';
import type { SeatPosition } from '../../ingame/Config/seatPositions';
import { g } from '../../ingame/canvas/g';
import type { Send } from '../../ingame/table/connection';
import type { StakeLines } from '../../ingame/table/infoLines';
import { cardRules } from '../../ingame/table/rules';
import type { EmojiPlace } from '../../ingame/table/SeatView';
import { stateHandlers } from '../../ingame/table/stateHandlers';
import { turnFiles } from '../../ingame/table/turns/TurnView';
import { turnWallets } from '../../ingame/table/turns/wallets';
import type { Numeric, SeatId } from '../../wire/basics';
import type { Seats } from '../../wire/cardTable';
import type { DominoQQActions, DominoQQEvents } from '../../wire/dominoQQ';
import type { GameInfo } from '../../wire/tableSocket';
import { Table } from '../Table';
import { DominoQQSeat } from './DominoQQSeat';
import { dominoQQEvents } from './events';
import { HandView } from './HandView';
import { after, type Hand, newHand } from './hand';
import { tileAtlas } from './tiles';

/**
 * Domino qq: three tiles and a betting round, then the fourth tile and a second betting round. The events make the
 * hand, and the view draws it.
 */
export class DominoQQ extends Table {
  declare readonly send: Send<DominoQQActions>;
  declare users: DominoQQSeat[];
  /** The rules of this family of tables, but with seats closer together at the sides: the bet buttons need room. */
  override readonly rules = { ...cardRules, tightSides: true };
  override readonly userCardQty = 4;
  /** The hand as its events tell it. It has no seats until the table is drawn. */
  hand: Hand = newHand(0, 0);
  /** The hand as it was before its last event. */
  before = this.hand;
  private view: HandView | undefined;

  override get isSelfTurn(): boolean {
    return this.seated && Number(this.hand.turn?.seatId) === this.selfSeatId;
  }

  protected override files(): string[] {
    return [...super.files(), tileAtlas(this.gameId), ...turnFiles];
  }

  protected override makeSeat(seatId: SeatId, position: SeatPosition): DominoQQSeat {
    return new DominoQQSeat(this, seatId, position);
  }

  protected override makeGame(frmTable: Container): void {
    this.hand = newHand(this.seats.list.length, this.selfUid);
    this.view = new HandView(this, frmTable);
  }

  protected override register(): void {
    // The hand takes each event first: the handlers that follow draw it.
    const intoState = stateHandlers(after, (change: (hand: Hand) => Hand) => {
      this.before = this.hand;
      this.hand = change(this.hand);
    });
    this.connection.listen(intoState);
    super.register();
    this.connection.listen(turnWallets(this));
    if (this.view) this.connection.listen<DominoQQEvents>(dominoQQEvents(this, this.view));
    if (this.view) this.connection.listen(this.view.paid.events);
    // `checkGameSteps` tells whether a refund to this seat, with this wallet after it, was heard before.
    this.connection.skip<DominoQQEvents>({
      refund: ({ refund }) => this.checkGameSteps(`refund-${refund?.seatId}-${refund?.wallet}`),
      // A second result counts only when it is told again to a player who came back (`atOnce`).
      result: (_, atOnce) => this.hand.isOver && !atOnce,
    });
  }

  override get isSettled(): boolean {
    return this.hand.isOver;
  }

  override reset(): void {
    this.view?.reset();
  }

  override setSeat(seated: boolean): void {
    super.setSeat(seated);
    // The offer of the fourth tile ends when the player stands up. It doesn't come back when he sits down again, since
    // nothing tells by then how many tiles he had.
    if (seated) this.view?.paid.refresh();
    else this.view?.paid.withdraw();
    this.view?.takeSeat();
  }

  override setSeatSummary(seats: Seats): void {
    super.setSeatSummary(seats);
    this.view?.update();
  }

  /**
   * Ends the running turn when the line is lost or the player looks elsewhere. Once he is back, the server tells anew
   * whose turn it is and what a call costs.
   */
  override setTablePause(): void {
    super.setTablePause();
    this.hand = { ...this.hand, turn: undefined };
    this.view?.endTurn();
    this.view?.settle();
  }

  override async setCardStyle(): Promise<void> {
    await g.load(tileAtlas(this.gameId));
    if (!this.isDestroyed) super.setCardStyle();
  }

  override setCollapsed(collapsed: boolean): void {
    super.setCollapsed(collapsed);
    this.view?.update();
  }

  protected override afterMoveSeat(): void {
    this.view?.moveSeat();
  }

  /** The place of an emoji at this seat. While the player has to bet, his own stands beside the buttons. */
  protected override emojiPlace(seatId: SeatId): EmojiPlace {
    const place = super.emojiPlace(seatId);
    return seatId === this.selfSeatId && this.isSelfTurn ? { ...place, x: -265, y: 200, scale: 0.25 } : place;
  }

  /** Writes the ante: the number with which the `name` of the forced bet begins. */
  protected override stakes({ forcedBet }: GameInfo & { forcedBet?: { name?: Numeric } }): StakeLines {
    const ante = Number.parseFloat(String(forcedBet?.name));
    return writeStakes(ante ? [{ name: translate('ante', 'capitalize'), amounts: [ante] }] : [], this.token);
  }
}
