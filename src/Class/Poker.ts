import type { Container } from 'pixi.js';
import type { SeatPosition } from '../ingame/Config/seatPositions';
import { g } from '../ingame/canvas/g';
import { winPotSkeleton } from '../ingame/table/CardSeat';
import { cardAtlas } from '../ingame/table/CardView';
import type { Send } from '../ingame/table/connection';
import { retelling } from '../ingame/table/retelling';
import type { Amount, Card, SeatId } from '../wire/basics';
import type { BankerActions, RoundEvents, Seats } from '../wire/cardTable';
import { PlayerSeat } from './PlayerSeat';
import { RoundView } from './RoundView';
import { after, newRound, type Round } from './round';
import { dealCards } from './scenes';
import { Table } from './Table';

/** Tables with playing cards. The events make the round, and the view draws it; games say how chips are bet and won. */
export abstract class Poker extends Table {
  declare readonly send: Send<BankerActions>;
  declare users: PlayerSeat[];
  /** Somebody has the bank. */
  readonly isBanker: boolean = false;
  round = newRound(0, 0);
  /** The round without the last event. */
  before = this.round;
  protected view: RoundView | undefined;

  /** What two players bet against one another. */
  get sideStake(): Amount {
    return 0;
  }

  isBankerSeat(seatId: SeatId): boolean {
    return seatId === this.round.bankerSeat;
  }

  protected override files(): string[] {
    return [...super.files(), cardAtlas(this.gameId), winPotSkeleton];
  }

  protected override makeSeat(seatId: SeatId, position: SeatPosition): PlayerSeat {
    return new PlayerSeat(this, seatId, position);
  }

  protected override makeGame(frmTable: Container): void {
    this.round = newRound(this.seats.list.length, this.selfUid);
    this.view = new RoundView(this);
    const { bets, board, flying, squeeze, dealTimer } = this.view;
    frmTable.addChild(bets.felt, board, flying);
    this.makeControls(frmTable);
    frmTable.addChild(squeeze, dealTimer);
  }

  /** What the player bets with. */
  protected makeControls(_frmTable: Container): void {}

  protected override register(): void {
    // The round comes first: all that follows draws it.
    const story = retelling(after, (next: (round: Round) => Round) => {
      this.before = this.round;
      this.round = next(this.round);
    });
    this.connection.listen(story);
    super.register();
    const { view } = this;
    if (!view) return;

    this.connection.listen<RoundEvents<Card>>({
      stateChange: ({ newState }) => {
        this.status = newState;
        if (newState !== 'JOIN') this.updateWaitingFrame(0);
        if (newState !== 'ANIMATION') view.endPeel();
        if (newState === 'RESET') this.setClubCredit();
        // What is dealt or compared now comes with the next event; all that was shown until then is over.
        if (newState === 'ANIMATION') view.update();
        else view.settle();
      },

      deal: ({ seatId, cards, countDownSeconds, rejoin }) => {
        const isOwn = cards !== undefined && Number(seatId) === this.selfSeatId;
        view.deal(Number(countDownSeconds), Boolean(rejoin));
        if (!rejoin) {
          view.play(dealCards(view, this.round));
          return;
        }
        // Who comes back finds his cards open: nobody has to wait for him.
        if (isOwn) this.send('cardPeeked');
        view.settle();
      },
    });
  }

  override setSeatSummary(seats: Seats): void {
    super.setSeatSummary(seats);
    this.view?.update();
  }

  override reset(): void {
    this.view?.endPeel();
    this.view?.settle();
  }

  override async setCardStyle(): Promise<void> {
    await g.load(cardAtlas(this.gameId));
    if (this.isDestroyed) return;
    super.setCardStyle();
    this.view?.restyle();
  }

  override setCollapsed(collapsed: boolean): void {
    super.setCollapsed(collapsed);
    this.view?.bets.align();
  }

  protected override afterMoveSeat(): void {
    this.view?.bets.align();
    this.view?.update();
  }
}
