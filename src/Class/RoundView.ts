import { $app } from '../app/app';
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

/** What the view needs of its table. */
type Played<P extends Piece> = Table & { users: PlayerSeat<P>[]; round: Round<P>; wager: Wager };

/** The round as the player sees it. */
export class RoundView<P extends Piece = Piece> {
  readonly bets: RoundChips;
  /** Cards on their way. */
  readonly flying = g.group('flying');
  readonly dealTimer: DealTimer;
  /** What happens one after the other, while the round goes on. */
  private readonly scenes;
  /** When the time to look at the cards is over. */
  private revealsUntil = 0;

  /** `board`: where there are cards that belong to everybody. */
  constructor(
    private readonly table: Played<P>,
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
    // Until the result has been seen, no wallet tells of it.
    if (round.state !== 'SHOWDOWN' || round.isOver) this.pay();
    this.board?.show(round.board);
    this.coverEmblem();
    this.drawSeats(round.seats);
    this.bets.show(round);
    if (round.state === 'ANIMATION' && round.isDealt && !round.isOver) this.offer(round);
  }

  /** The seats as they are, or as they were a moment ago. */
  drawSeats(seats: readonly RoundSeat<P>[]): void {
    const { table } = this;
    const { isDealt, isOver, seats: now } = table.round;
    for (const view of table.users) {
      const shown = seats[view.seatId];
      const seat = this.handView(view.seatId, shown?.uid) ? shown : now[view.seatId];
      if (!seat) continue;
      const isSecret = view.seatId === table.selfSeatId && !isOver;
      view.show(seat, {
        cards: isSecret ? this.reveal.seen(seat.cards) : seat.cards,
        holdsCards: isDealt && seat.isPlaying && !seat.cards.length && view.seatId !== table.selfSeatId,
        isBanker: table.wager.isBankerSeat(view.seatId),
        isRival: !isOver && isMatched(seat),
      });
    }
  }

  /** Where the board lies, the emblem of the felt goes. */
  coverEmblem(): void {
    this.table.coverEmblem(this.table.round.board.length > 0);
  }

  get isDomino(): boolean {
    return $app.isDomino(this.table.gameId, 0);
  }

  /** The chips have arrived: the wallets show them. */
  pay(): void {
    this.table.seats.pay();
  }

  get ownSeatId(): SeatId | undefined {
    return this.table.selfSeatId;
  }

  update(): void {
    this.scenes.update();
  }

  settle(): void {
    this.scenes.settle();
  }

  play(scene: Scene): void {
    this.scenes.play(scene);
  }

  /** The cards are out: so many seconds until the hands are compared. */
  startReveal(seconds: number): void {
    this.endReveal();
    this.revealsUntil = Date.now() + seconds * 1000;
  }

  endReveal(): void {
    this.dealTimer.stop();
    this.reveal.close();
  }

  restyle(): void {
    this.board?.restyle();
    this.reveal.restyle();
  }

  seatView(seatId: SeatId | undefined): PlayerSeat<P> | undefined {
    const view = seatId === undefined ? undefined : this.table.users[seatId];
    return view?.frmUser.visible ? view : undefined;
  }

  /** Where this player's hand is shown, also when he has left. Whoever has sat down since then has no part in it. */
  handView(seatId: SeatId, uid: Id | undefined): PlayerSeat<P> | undefined {
    const { users, round } = this.table;
    const now = round.seats[seatId]?.uid;
    return now === undefined || sameId(now, uid) ? users[seatId] : undefined;
  }

  /** All hands lie there: the player looks at his own, the others wait for him. */
  private offer(round: Round<P>): void {
    const { table, reveal, dealTimer } = this;
    const seconds = Math.round((this.revealsUntil - Date.now()) / 1000);
    if (!dealTimer.visible && seconds > 0) dealTimer.start(seconds);
    reveal.offer(round, seconds);
    dealTimer.y = cardTableLayout().dealTimer[reveal.isOpen ? 'peeking' : table.wager.kind];
  }
}
