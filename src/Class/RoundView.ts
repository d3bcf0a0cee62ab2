import { $app } from '../app/app';
import { USUAL_FORM } from '../app/GameType';
import { sameId } from '../app/ids';
import { g } from '../ingame/canvas/g';
import type { Board } from '../ingame/table/Board';
import { DealTimer } from '../ingame/table/furniture/DealTimer';
import { createScenes, type Scene } from '../ingame/table/scenes';
import type { Id, SeatId } from '../wire/basics';
import type { Piece } from '../wire/cardTable';
import { cardTableLayout } from './layout';
import type { PlayerSeat } from './PlayerSeat';
import type { Reveal, Wager } from './parts';
import { RoundChips } from './RoundChips';
import { isMatched, type Round, type RoundSeat } from './round';
import type { Table } from './Table';

type TableInPlay<P extends Piece> = Table & { users: PlayerSeat<P>[]; round: Round<P>; wager: Wager };

/** Draws the round as the player sees it, and plays its scenes. */
export class RoundView<P extends Piece = Piece> {
  readonly bets: RoundChips;
  /** The cards or tiles that are on their way to the seats. */
  readonly flying = g.group('flying');
  readonly dealTimer: DealTimer;
  /** The scenes of the round, which are played one after the other. */
  private readonly scenes;
  /** The time at which the hands are compared, as `Date.now` tells it. Until then the player may look at his own. */
  private revealEndMs = 0;

  /** A `board` is given where there are cards that belong to everybody. */
  constructor(
    private readonly table: TableInPlay<P>,
    readonly reveal: Reveal<P>,
    readonly board?: Board,
  ) {
    this.bets = new RoundChips(table, () => table.wager.sideStake);
    this.dealTimer = new DealTimer(table.scope);
    this.scenes = createScenes(table.scope, () => this.catchUp());
  }

  /** Pays the wallets, draws the round as it is now, and opens the player's hand when it is time to look at it. */
  private catchUp(): void {
    const { round } = this.table;
    // During the show-down the wallets stay as they are until the result has come.
    if (round.state !== 'SHOWDOWN' || round.isOver) this.pay();
    this.board?.show(round.board);
    this.coverEmblem();
    this.drawSeats(round.seats);
    this.bets.show(round);
    if (round.state === 'ANIMATION' && round.isDealt && !round.isOver) this.offer(round);
  }

  /** Draws these seats of the round: as they are now, or as they were a moment ago while a scene is played. */
  drawSeats(seats: readonly RoundSeat<P>[]): void {
    const { table } = this;
    const { isDealt, isOver, seats: currentSeats } = table.round;
    for (const view of table.users) {
      const shown = seats[view.seatId];
      const seat = this.handView(view.seatId, shown?.uid) ? shown : currentSeats[view.seatId];
      if (!seat) continue;
      const isSecret = view.seatId === table.selfSeatId && !isOver;
      view.show(seat, {
        cards: isSecret ? this.reveal.seen(seat.cards) : seat.cards,
        holdsCards: isDealt && seat.isPlaying && !seat.cards.length && view.seatId !== table.selfSeatId,
        isBanker: table.wager.isBankerSeat(view.seatId),
        // The player and his rival have side bets against one another.
        isRival: !isOver && isMatched(seat),
      });
    }
  }

  coverEmblem(): void {
    this.table.coverEmblem(this.table.round.board.length > 0);
  }

  get isDomino(): boolean {
    // None of these games has an all-in-or-fold form.
    return $app.isDomino(this.table.gameId, USUAL_FORM);
  }

  /** Shows in the wallets the chips that have arrived. */
  pay(): void {
    this.table.seats.pay();
  }

  get ownSeatId(): SeatId | undefined {
    return this.table.selfSeatId;
  }

  /** Draws the table after a small change. While scenes are played, the change shows after the last. */
  update(): void {
    this.scenes.update();
  }

  /** Ends all scenes, and draws the table as it is now. */
  settle(): void {
    this.scenes.settle();
  }

  /** Plays a scene after those that wait already. */
  play(scene: Scene): void {
    this.scenes.play(scene);
  }

  /** Begins the time in which players look at their hands: so many seconds until the hands are compared. */
  startReveal(seconds: number): void {
    this.endReveal();
    this.revealEndMs = Date.now() + seconds * 1000;
  }

  endReveal(): void {
    this.dealTimer.stop();
    this.reveal.close();
  }

  restyle(): void {
    this.board?.restyle();
    this.reveal.restyle();
  }

  /** The view of this seat; undefined when no player is to be seen there. */
  seatView(seatId: SeatId | undefined): PlayerSeat<P> | undefined {
    const view = seatId === undefined ? undefined : this.table.users[seatId];
    return view?.frmUser.visible ? view : undefined;
  }

  /**
   * The seat that shows this player's hand, also when he has left it; undefined when somebody else has sat down since.
   */
  handView(seatId: SeatId, uid: Id | undefined): PlayerSeat<P> | undefined {
    const { users, seats } = this.table;
    // The round also names players who have left before the result.
    const seatedUid = seats.list[seatId]?.player?.uid;
    return seatedUid === undefined || sameId(seatedUid, uid) ? users[seatId] : undefined;
  }

  /** Lets the player look at his hand, now that all have been dealt, and counts the seconds that are left for it. */
  private offer(round: Round<P>): void {
    const { table, reveal, dealTimer } = this;
    const seconds = Math.round((this.revealEndMs - Date.now()) / 1000);
    if (!dealTimer.visible && seconds > 0) dealTimer.start(seconds);
    reveal.offer(round, seconds);
    dealTimer.y = cardTableLayout().dealTimer[reveal.isOpen ? 'peeking' : table.wager.kind];
  }
}
