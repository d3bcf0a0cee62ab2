import type { Container } from 'pixi.js';
import { $app } from '../app/app';
import { isSet } from '../app/flags';
import { sameId } from '../app/ids';
import type { SeatPosition } from '../ingame/Config/seatPositions';
import { g } from '../ingame/canvas/g';
import type { Board } from '../ingame/table/Board';
import type { Send } from '../ingame/table/connection';
import type { StakeLines } from '../ingame/table/infoLines';
import { winPotSkeleton } from '../ingame/table/SeatView';
import { stateHandlers } from '../ingame/table/stateHandlers';
import type { SeatId } from '../wire/basics';
import type { BankerActions, Piece, ResultPlayer, RoundEvents, Seats } from '../wire/cardTable';
import type { GameInfo } from '../wire/tableSocket';
import type { PlayerSeat } from './PlayerSeat';
import type { Reveal, Wager } from './parts';
import { RoundView } from './RoundView';
import { after, isOwnDeal, newRound, ownSeat, type Round } from './round';
import { dealCards } from './scenes';
import { Table } from './Table';

/**
 * A table where all play at once, and their hands are compared. The events make the round, and the view draws it. A
 * game says what a hand looks like, how its player gets to see it, and how chips are bet and won.
 */
export abstract class RoundTable<P extends Piece = Piece> extends Table {
  declare readonly send: Send<BankerActions>;
  declare users: PlayerSeat<P>[];
  /** How chips are bet and won. `wager` and `view` are set by `makeGame`, as soon as the table is drawn. */
  declare wager: Wager;
  view: RoundView<P> | undefined;
  /** The round as its events tell it. It has no seats until the table is drawn. */
  round: Round<P> = newRound(0, 0);
  /** The round as it was before its last event. */
  before = this.round;

  /** The file with the pictures of the cards or tiles, in the style that the player has chosen. */
  protected abstract atlas(): string;
  protected abstract override makeSeat(seatId: SeatId, position: SeatPosition): PlayerSeat<P>;
  protected abstract makeReveal(): Reveal<P>;
  protected abstract makeWager(view: RoundView<P>): Wager;
  /** Makes the board, where there are cards that belong to everybody. */
  protected makeBoard?(): Board;

  /** Takes out of the round what this game doesn't have, such as bets. Called after each event. */
  protected withoutExtras(round: Round<P>): Round<P> {
    return round;
  }

  protected override stakes(info: GameInfo): StakeLines {
    // Seats halfway up the sides, "s4" and the one opposite, have their chips beside these lines, which get less room.
    const isNarrow = !$app.isIpad && this.users.some(({ seatPosition }) => seatPosition.id === 's4');
    return { ...super.stakes(info), isNarrow };
  }

  protected override files(): string[] {
    return [...super.files(), this.atlas(), winPotSkeleton];
  }

  protected override makeGame(frmTable: Container): void {
    this.round = newRound(this.seats.list.length, this.selfUid);
    this.view = new RoundView(this, this.makeReveal(), this.makeBoard?.());
    this.wager = this.makeWager(this.view);
    const { bets, board, flying, reveal, dealTimer } = this.view;
    const layers = [bets.felt, board, flying, this.wager.controls];
    frmTable.addChild(...layers.filter((layer) => layer !== undefined));
    this.frmPanels.addChild(reveal.panel, dealTimer);
  }

  protected override register(): void {
    // The round takes each event first: the handlers that follow draw it.
    const intoState = stateHandlers(after, (change: (round: Round) => Round) => {
      this.before = this.round;
      // A table is told either of cards or of tiles.
      this.round = this.withoutExtras(change(this.round) as Round<P>);
    });
    this.connection.listen(intoState);
    super.register();
    const { view } = this;
    if (!view) return;

    this.connection.listen<RoundEvents<P>>({
      stateChange: ({ newState }) => {
        this.status = newState;
        // Players can be missing in the state "JOIN" only.
        if (newState !== 'JOIN') this.updateWaitingFrame(0);
        if (newState !== 'ANIMATION') view.endReveal();
        if (newState === 'RESET') this.setClubCredit();
        // Chips may still be flying to the pot when the deal begins; with any other state, what was shown until then is
        // over. The show-down has begun already if the result came before its state.
        if (newState === 'ANIMATION' || (newState === 'SHOWDOWN' && this.round.isOver)) view.update();
        else view.settle();
      },

      deal: (deal) => {
        const isRetold = isSet(deal.rejoin);
        view.startReveal(Number(deal.countDownSeconds));
        view.reveal.deal({ isRetold, isOwn: isOwnDeal(this.round, deal) });
        if (isRetold) view.settle();
        else view.play(dealCards(view, this.round));
      },
    });
    this.connection.listen<{ result: [{ players: ResultPlayer<P>[] }, atOnce: boolean] }>({
      result: ({ players: told }, atOnce) => {
        // A result that names seats only means those who play there.
        const players = told.map((player) => {
          const seat = this.seats.list[player.seatId];
          return { ...player, uid: player.uid ?? (seat?.status === 'playing' ? seat.player?.uid : undefined) };
        });
        this.jackpot?.announce(players, atOnce);
        for (const { seatId, uid, wallet } of players) {
          const isSeated = sameId(this.seats.list[seatId]?.player?.uid, uid);
          // When chips have come to the player's seat or left it since the result, the list of the seats counts.
          if (isSeated && !this.hasMovedChips(uid)) this.seats.owe(seatId, Number(wallet));
        }
      },
    });
    this.wager.listen();

    this.connection.skip<RoundEvents<P> & { result: [unknown, atOnce: boolean] }>({
      // For a player who comes back, the same state may be that of another round.
      stateChange: ({ newState }) => newState === this.status && this.round.isStateTold === true,
      // The deal of another seat may come before the player's own.
      deal: (deal) => {
        const isKnown = isOwnDeal(this.round, deal) ? Boolean(ownSeat(this.round)?.cards.length) : this.round.isDealt;
        return !isSet(deal.rejoin) && isKnown;
      },
      // A result that is told `atOnce`, to a player who comes back, corrects the wallets that he has just been told.
      result: (_, atOnce) => this.round.isOver && !atOnce,
    });
  }

  override get isSettled(): boolean {
    return this.round.isOver;
  }

  override setTablePause(): void {
    super.setTablePause();
    this.round = { ...this.round, isStateTold: false };
    this.view?.reveal.pause?.();
    this.view?.update();
  }

  override setSeatSummary(seats: Seats): void {
    super.setSeatSummary(seats);
    this.view?.update();
  }

  override reset(): void {
    this.status = this.round.state;
    this.view?.endReveal();
    this.view?.settle();
  }

  override async setCardStyle(): Promise<void> {
    await g.load(this.atlas());
    if (this.isDestroyed) return;
    super.setCardStyle();
    this.view?.restyle();
  }

  override setCollapsed(collapsed: boolean): void {
    super.setCollapsed(collapsed);
    if (!this.view) return;
    this.view.update();
    this.view.bets.align();
    this.wager.resize?.();
  }

  protected override afterMoveSeat(): void {
    this.view?.bets.align();
    this.view?.update();
  }
}
