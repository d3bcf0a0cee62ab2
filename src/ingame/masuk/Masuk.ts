import type { Container } from 'pixi.js';
import type { SeatEntry } from '../../app/contracts/table';
import { isSet } from '../../app/flags';
import { isGame } from '../../app/GameType';
import type { Amount, GameId, SeatId } from '../../wire/basics';
import type { MasukActions, MasukCommand, MasukEvents } from '../../wire/masuk';
import type { GameInfo } from '../../wire/tableSocket';
import { stakePerPoint } from '../arrange/stakePerPoint';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { CLASSIC_CARDS, cardAtlas } from '../table/CardView';
import type { Send } from '../table/connection';
import type { StakeLines } from '../table/infoLines';
import { PokerGame2 } from '../table/pokerGames';
import { winPotSkeleton } from '../table/SeatView';
import { stateHandlers } from '../table/stateHandlers';
import { doubted } from './choice';
import { masukEvents } from './events';
import { type MasukGame, masukGame } from './games';
import { MasukSeat } from './MasukSeat';
import { MasukView } from './MasukView';
import { createMoves } from './moves';
import { after, newRound, type Round, withChoice } from './round';

/**
 * A table of masuk, 8 cards, 8 cards HK, 4 treasures, 3 pic switch or 13 cards. The events change its `round`; the view
 * draws it.
 */
export class Masuk extends PokerGame2 {
  declare readonly send: Send<MasukActions>;
  declare users: MasukSeat[];
  override readonly userCardQty: number;
  readonly game: MasukGame;
  readonly moves = createMoves(this);
  round: Round;
  /** The number of taps on the game's controls since the last result. A player with none for some rounds stands up. */
  actionQty = 0;
  private view: MasukView | undefined;

  constructor(idx: number, gameId: GameId) {
    super(idx, gameId);
    this.game = masukGame(gameId);
    this.userCardQty = this.game.cards;
    // The player's uid, 0 here, is known by the time of `makeGame`.
    this.round = newRound(this.game, 0);
  }

  protected override files(): string[] {
    // The panel of 3 pic switch shows large cards, which are always the classic ones.
    return [...super.files(), cardAtlas(this.gameId), winPotSkeleton, ...(this.game.isSwitch ? [CLASSIC_CARDS] : [])];
  }

  protected override makeSeat(seatId: SeatId, position: SeatPosition): MasukSeat {
    return new MasukSeat(this, seatId, position);
  }

  protected override makeGame(frmTable: Container): void {
    this.round = newRound(this.game, this.selfUid);
    this.view = new MasukView(this, frmTable, this.frmPanels);
  }

  protected override register(): void {
    // The round takes each event before the handlers that show it.
    const intoState = stateHandlers(after, (next: (round: Round) => Round) => {
      this.round = next(this.round);
    });
    this.connection.listen(intoState);
    super.register();
    if (this.view) this.connection.listen<MasukEvents>(masukEvents(this, this.view));
    // An event is dropped when its function returns true.
    this.connection.skip<MasukEvents>({
      showdownStart: () => this.checkGameSteps('showdownStart'),
      // A result that is told again after its round was cleared must not come back. With `false` the check doesn't note
      // the result: its handler does.
      result: () => !this.isSettled && this.checkGameSteps('result', false),
    });
  }

  command(command: MasukCommand): boolean {
    return this.send('gameControl', command);
  }

  override setCollapsed(collapsed: boolean): void {
    super.setCollapsed(collapsed);
    this.update();
  }

  update(): void {
    this.view?.update();
  }

  override reset(): void {
    // Only a state that begins a round can be that of the new one. Any other is left from the last round.
    const { state: last } = this.round;
    const state = last === 'JOIN' || last === 'ANIMATION' ? last : undefined;
    this.status = state;
    this.round = { ...newRound(this.game, this.selfUid, state), selfSeatId: this.selfSeatId };
    this.moves.setCountDown();
    this.seats.pay();
    this.view?.reset();
  }

  override setTablePause(): void {
    super.setTablePause();
    // The server may not have got what the player last chose. When he is back, it tells which choice it has.
    this.round = withChoice(this.round, doubted);
    this.update();
  }

  override get isSettled(): boolean {
    return this.round.result !== undefined;
  }

  /** Takes a list of seats, whose chips are `currentWallet` at these tables; where that is missing, `wallet`. */
  override setUsers(seats: readonly SeatEntry[]): void {
    const withCurrentWallet = (seat: SeatEntry) =>
      seat && 'currentWallet' in seat && seat.currentWallet !== undefined
        ? { ...seat, wallet: seat.currentWallet }
        : seat;
    super.setUsers(seats.map(withCurrentWallet));
    // Once the result is told, no chips are on their way at these tables: the seats have what they won.
    if (this.isSettled) this.seats.pay();
    this.update();
  }

  override setSeat(seated: boolean): void {
    const { selfSeatId } = this;
    this.round = { ...this.round, selfSeatId, ...(!seated && { choice: undefined }) };
    super.setSeat(seated);
    this.update();
  }

  override async setCardStyle(): Promise<void> {
    await g.load(cardAtlas(this.gameId));
    if (this.isDestroyed) return;
    super.setCardStyle();
    this.view?.restyle();
  }

  protected override afterMoveSeat(): void {
    this.update();
  }

  protected override stakes({ forcedBet }: GameInfo & { forcedBet?: { name?: Amount } }): StakeLines {
    // The server calls the stake of a point `forcedBet.name`.
    const { isJoker, is82 } = this.tableInfo;
    const variantKey =
      (isGame(this.gameId, 'Masuk2') && isSet(isJoker) && 'joker') ||
      (isGame(this.gameId, 'Masuk8') && isSet(is82) && '82 mode');
    return { ...stakePerPoint(forcedBet?.name, this.token), ...(variantKey && { variant: variantKey }) };
  }
}
