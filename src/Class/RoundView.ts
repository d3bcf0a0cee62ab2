import { $app } from '../app/app';
import { sameId } from '../app/ids';
import { g } from '../ingame/canvas/g';
import { Board } from '../ingame/table/Board';
import { DealTimer } from '../ingame/table/furniture/DealTimer';
import { createScenes, type Scene } from '../ingame/table/scenes';
import type { SeatId } from '../wire/basics';
import { Bets } from './Bets';
import { cardTableLayout } from './layout';
import type { PlayerSeat } from './PlayerSeat';
import type { Poker } from './Poker';
import { isMatched, ownSeat, type Round, type RoundSeat } from './round';
import { SqueezePanel } from './squeeze/SqueezePanel';

/** The round as the player sees it. */
export class RoundView {
  readonly bets: Bets;
  readonly board: Board;
  /** Cards on their way. */
  readonly flying = g.group('flying');
  readonly squeeze: SqueezePanel;
  readonly dealTimer: DealTimer;
  /** The own last card has been looked at. */
  hasPeeked = false;
  /** What happens one after the other, while the round goes on. */
  private readonly scenes;
  /** When the time to look at the cards is over. */
  private peelsUntil = 0;

  constructor(private readonly table: Poker) {
    const { scope, gameId } = table;
    this.bets = new Bets(table, () => table.sideStake);
    this.board = new Board(gameId, scope);
    this.squeeze = new SqueezePanel(scope, gameId);
    this.dealTimer = new DealTimer(scope);
    this.scenes = createScenes(scope, () => this.draw());
  }

  /** The round as it is now. */
  draw(): void {
    const { round } = this.table;
    this.board.show(round.board);
    this.drawSeats(round.seats);
    this.bets.show(round);
    if (round.state === 'ANIMATION' && round.isDealt) this.peel(round);
  }

  /** The seats as they are, or as they were a moment ago. */
  drawSeats(seats: readonly RoundSeat[]): void {
    const { table } = this;
    const { isDealt, isOver, seats: now } = table.round;
    for (const view of table.users) {
      const shown = seats[view.seatId];
      const current = now[view.seatId];
      // Whoever has sat down since then has no part in it.
      const seat = sameId(shown?.uid, current?.uid) ? shown : current;
      if (!seat) continue;
      if (seat.uid !== undefined) table.seats.update(view.seatId, { wallet: seat.wallet });
      const isHidden = view.seatId === table.selfSeatId && !this.hasPeeked;
      view.show(seat, {
        cards: isHidden
          ? seat.cards.map((card, index) => (index < seat.cards.length - 1 ? card : undefined))
          : seat.cards,
        holdsCards: isDealt && seat.isPlaying && !seat.cards.length && view.seatId !== table.selfSeatId,
        isBanker: table.isBankerSeat(view.seatId),
        isRival: !isOver && isMatched(seat),
      });
    }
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
  deal(seconds: number, hasPeeked: boolean): void {
    this.endPeel();
    this.hasPeeked = hasPeeked;
    this.peelsUntil = Date.now() + seconds * 1000;
  }

  endPeel(): void {
    this.dealTimer.stop();
    this.squeeze.close();
  }

  restyle(): void {
    this.board.restyle();
    this.squeeze.restyle();
  }

  seatView(seatId: SeatId | undefined): PlayerSeat | undefined {
    const view = seatId === undefined ? undefined : this.table.users[seatId];
    return view?.frmUser.visible ? view : undefined;
  }

  /** All cards lie there: the player looks at his last one, the others wait for him. */
  private peel(round: Round): void {
    const { table, squeeze, dealTimer } = this;
    const seconds = Math.round((this.peelsUntil - Date.now()) / 1000);
    if (!dealTimer.visible && seconds > 0) dealTimer.start(seconds);
    const { cards = [] } = ownSeat(round) ?? {};
    const known = cards.slice(0, -1);
    const card = cards.at(-1);
    if (card && !this.hasPeeked && !squeeze.isOpen) {
      squeeze.showPublicCards([...round.board]);
      squeeze.open({
        known,
        card,
        seconds: seconds > 0 ? seconds : undefined,
        onPeeled: () => {
          this.hasPeeked = true;
          table.send('cardPeeked');
          $app.playSound('new-flipCard');
        },
        onDone: () => this.update(),
      });
    }
    const { peeking, [table.isBanker ? 'banker' : 'pot']: free } = cardTableLayout().dealTimer;
    dealTimer.y = squeeze.isOpen ? peeking : free;
  }
}
