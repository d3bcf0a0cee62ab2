import type { Container } from 'pixi.js';
import type { SeatEntry } from '../../app/contracts/table';
import { isGame } from '../../app/GameType';
import { roundTo } from '../../app/texts/numbers';
import { getPokerModeStakes } from '../../app/texts/stakes';
import type { Amount, GameId, SeatId } from '../../wire/basics';
import type { HoldemActions, HoldemEvents, HoldemGameInfo } from '../../wire/holdem';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { cardAtlas } from '../table/CardView';
import type { Send } from '../table/connection';
import type { StakeLines } from '../table/infoLines';
import { PokerGame1 } from '../table/pokerGames';
import { stateHandlers } from '../table/stateHandlers';
import { isBetting, moveKey, withSeat } from '../table/turns/moves';
import { turnFiles } from '../table/turns/TurnView';
import { turnWallets } from '../table/turns/wallets';
import { holdemEvents } from './events';
import { HandView } from './HandView';
import { HoldemSeat } from './HoldemSeat';
import { after, type Hand, newHand } from './hand';
import { insuranceEvents } from './insurance/events';
import { Insurance } from './insurance/Insurance';
import { walletEvents } from './wallets';

/** A table of hold'em, omaha, 6+ or 5+, also all in or fold. The events change its `hand`, and the view draws it. */
export class Holdem extends PokerGame1 {
  declare readonly send: Send<HoldemActions>;
  declare users: HoldemSeat[];
  override readonly userCardQty: number;
  hand: Hand = newHand(0, 0);
  /** The hand as it was before the last event. */
  before = this.hand;
  private view: HandView | undefined;
  /** The insurance of all-in hands; a tournament has none. */
  private insurance: Insurance | undefined;

  constructor(idx: number, gameId: GameId) {
    super(idx, gameId);
    this.userCardQty = isGame(gameId, 'Holdem3') ? 4 : 2;
  }

  override get isSelfTurn(): boolean {
    return this.seated && this.hand.turn?.seatId === this.selfSeatId;
  }

  protected override files(): string[] {
    return [...super.files(), cardAtlas(this.gameId), ...turnFiles];
  }

  protected override makeSeat(seatId: SeatId, position: SeatPosition): HoldemSeat {
    return new HoldemSeat(this, seatId, position);
  }

  protected override makeGame(frmTable: Container): void {
    this.hand = newHand(this.seats.list.length, this.selfUid);
    this.view = new HandView(this, frmTable);
    if (!this.isTournament) this.insurance = new Insurance(this, frmTable);
  }

  protected override register(): void {
    // The hand takes each event first: the handlers that follow read it.
    const intoState = stateHandlers(after, (next: (hand: Hand) => Hand) => {
      this.before = this.hand;
      this.hand = next(this.hand);
    });
    this.connection.listen(intoState);
    super.register();
    this.connection.listen(turnWallets(this));
    this.connection.listen<HoldemEvents>(walletEvents(this));
    if (this.view) this.connection.listen<HoldemEvents>(holdemEvents(this, this.view));
    if (this.view) this.connection.listen(this.view.paid.events);
    if (this.insurance) this.connection.listen<HoldemEvents>(insuranceEvents(this.insurance));
    this.connection.skip<HoldemEvents>({
      // A state that is told again has the same move before it, or is the running one. "JOIN" may be new all the same:
      // a table begins in it.
      stateChange: ({ newState, previousControl: move }) => {
        const isKnown = move !== undefined && this.checkGameSteps(`stateChange-${newState}-${moveKey(move)}`);
        return isKnown || (newState !== 'JOIN' && newState === this.hand.state);
      },
      deal: () => this.checkGameSteps('deal'),
      dealed: () => this.checkGameSteps('dealed'),
      revealPrivateCards: () => this.checkGameSteps('revealPrivateCards'),
      result: () => this.checkGameSteps('result'),
    });
  }

  override reset(): void {
    this.status = 'JOIN';
    this.willSitOut = false;
    this.view?.reset();
    this.insurance?.reset();
  }

  override setCollapsed(collapsed: boolean): void {
    super.setCollapsed(collapsed);
    this.insurance?.setCollapsed(collapsed);
    this.view?.update();
  }

  override setSeat(seated: boolean): void {
    super.setSeat(seated);
    // Rabbit and show-down are not for a player who has stood up. To one who sits down `setUsers` offers them, once it is
    // known whether he sits out.
    if (!seated) this.view?.paid.refresh();
    this.view?.takeSeat();
  }

  override setUsers(seats: readonly SeatEntry[]): void {
    const { seated, before, hand, hasMissedEvents } = this;
    super.setUsers(seats);
    const seatId = this.selfSeatId ?? -1;
    // After a lost line or a reload, this list may be the first to tell whether the player took part in the hand. Later
    // ones may no longer call him a player of it, though he was.
    const isNews = hasMissedEvents || (hand.seats[seatId]?.isPlaying && !before.seats[seatId]?.isPlaying);
    if (this.seated !== seated || isNews) this.view?.paid.refresh();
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
    this.view?.update();
  }

  /** Adds chips to a wallet until the server tells it again. Nothing in this edition calls it. */
  setUserAmountPlus(seatId: SeatId, amount: Amount): void {
    const wallet = this.seats.list[seatId]?.wallet ?? 0;
    this.seats.update(seatId, { wallet: roundTo(wallet + amount, this.decimal) });
  }

  /** Adds chips to a bet until the server tells it again. Nothing in this edition calls it. */
  setBetAmountPlus(seatId: SeatId, amount: Amount): void {
    const bet = this.hand.seats[seatId]?.bet ?? 0;
    this.hand = withSeat(this.hand, seatId, { bet: roundTo(bet + amount, this.decimal) });
    this.view?.update();
  }

  /** Takes away all bets until the server tells them again. Nothing in this edition calls it. */
  resetSeatBetAmount(): void {
    this.hand = { ...this.hand, seats: this.hand.seats.map((seat) => ({ ...seat, bet: 0 })) };
    this.view?.update();
  }

  /** Lets a chip fly from the seat to its bet. Nothing in this edition calls it. */
  async aniThrowChip(seatId: SeatId): Promise<void> {
    await this.view?.betting.throwChip(seatId);
  }

  override async setCardStyle(): Promise<void> {
    await g.load(cardAtlas(this.gameId));
    if (this.isDestroyed) return;
    super.setCardStyle();
    this.view?.board.restyle();
  }

  override updateWaitingFrame(missing: number): void {
    super.updateWaitingFrame(missing);
    if (missing && !this.isTournament && !isBetting(this.hand)) this.frmWaiting?.show();
  }

  protected override afterMoveSeat(): void {
    this.view?.moveSeat();
  }

  protected override stakes(info: HoldemGameInfo): StakeLines {
    const { tournamentBlindsMode: mode } = this;
    if (!info.forcedBet || mode === undefined) return super.stakes(info);
    return getPokerModeStakes(mode, info.forcedBet, this.isTournament === 1, this.token);
  }
}
