import { $app } from '../../app/app';
import { isSet } from '../../app/flags';
import { sameId } from '../../app/ids';
import type { Handlers, SeatInfo } from '../../wire/basics';
import type { MasukEvents } from '../../wire/masuk';
import { mayRefuseMove } from '../table/refusals';
import type { MasukTable } from './MasukTable';
import type { MasukView } from './MasukView';

/** The number of rounds without a tap after which the player has to stand up: he seems to have gone. */
const IDLE_ROUNDS = 2;

/** The handlers that show the player what each event changes. The table's `round` has taken the event in already. */
export function masukEvents(table: MasukTable, view: MasukView): Handlers<MasukEvents> {
  const { moves } = table;
  const update = () => view.update();
  const setSeats = ({ seatInfo }: { seatInfo?: SeatInfo[] }) => seatInfo && table.setUsers(seatInfo);
  let noActionRounds = 0;

  function deal(): void {
    const { state, isJoin, choice } = table.round;
    // A player who gets cards plays, whatever the seats said last.
    if (choice && table.selfSeat) table.seats.update(table.selfSeat.seatId, { status: 'playing' });
    // The cards fly once.
    if (state === 'ANIMATION' && isJoin && !table.checkGameSteps('dealed')) view.deal();
    else view.update();
  }

  /**
   * Shows the seconds that are left while the players choose. With `chooses`, the choice is made for the player just
   * before they end, except at 3 pic switch; without it, none is made for him any more.
   */
  function countDown(countDownSeconds: number, chooses: boolean): void {
    const seconds = Math.floor(Number(countDownSeconds));
    if (!(seconds > 0)) return;
    if (chooses || table.round.state === 'MAIN') view.timer.start(seconds);
    moves.setCountDown(chooses ? seconds : undefined);
  }

  /** Counts the rounds in which the player has tapped nothing, and gives up his seat after `IDLE_ROUNDS` of them. */
  function countIdle(hasPlayed: boolean): void {
    if (table.actionQty) noActionRounds = 0;
    else if (hasPlayed) noActionRounds++;
    table.actionQty = 0;
    if (!hasPlayed || noActionRounds < IDLE_ROUNDS || !table.seated) return;
    noActionRounds = 0;
    table.playerAction('standUp');
  }

  return {
    deal,
    // Tells those who only watch that the cards are dealt.
    dealed: deal,
    choiceConfirmed: update,
    choiceCancelled: update,
    stoodUp: update,
    // Tells somebody who comes to a running round, or back to it, which seats have chosen, and his own choice.
    dcReturnData: () => view.settle(),
    dealChangedCard: ({ seatId }) => view.changeCard(Number(seatId)),

    stateChange({ newState }) {
      table.status = newState;
      if (newState !== 'SHOWDOWN') table.seats.pay();
      if (newState !== 'MAIN') view.timer.stop();
      if (newState === 'MAIN' || newState === 'ANIMATION') view.update();
      else if (newState !== 'RESET') view.settle();
      else {
        void table.setClubCredit();
        table.reset();
      }
    },

    makeChoice: ({ countDownSeconds }) => countDown(countDownSeconds, true),
    countDown: ({ countDownSeconds }) => countDown(countDownSeconds, false),
    showdownStart: ({ countDownSeconds }) => countDown(countDownSeconds, false),

    result(players, wallets, noJackpot) {
      for (const { seatId, wallet } of wallets ?? []) {
        const player = players.find((one) => sameId(one.seatId, seatId));
        const uid = table.seats.list[seatId]?.player?.uid;
        // Whoever has taken the seat of a player of this round keeps what he brought. The player himself keeps what he
        // has if he has bought or withdrawn chips since the result.
        const hasLeft = player && !sameId(player.uid, uid);
        if (!hasLeft && !table.hasMovedChips(uid)) table.seats.update(Number(seatId), { wallet: Number(wallet) || 0 });
      }
      // A result that is told again only corrects the wallets.
      if (table.checkGameSteps('result')) return;
      table.jackpot?.announce(players, noJackpot);
      moves.setCountDown();
      view.settle();
      const ownResult = table.round.result?.find(({ isOwn }) => isOwn);
      // A win sounds like an all-in, a loss like a fold. Somebody who has not played hears a win.
      const total = ownResult ? (ownResult.total ?? 0) : 1;
      if (total) $app.playSound(total > 0 ? 'allIn' : 'fold');
      countIdle(ownResult !== undefined);
    },

    playerInfo(players) {
      const { seats, selfUid } = table;
      // What this list leaves out of a player stays as the lists of seats have it. Only `seated` of the player himself
      // counts as false when it is left out.
      const seated = players.flatMap((one) => {
        const known = seats.byUid(one.uid);
        const isSeated = one.seated === undefined ? known && !sameId(one.uid, selfUid) : isSet(one.seated);
        const { seatId = known?.seatId, status = known?.status ?? 'occupied' } = one;
        return isSeated ? [{ ...one, seatId, status }] : [];
      });
      const others = seats.list.flatMap(({ seatId, status, player }) =>
        player && !players.some(({ uid }) => sameId(uid, player.uid)) ? [{ seatId, status, uid: player.uid }] : [],
      );
      table.setUsers([...others, ...seated]);
      // During the show-down `setUsers` keeps new wallets back. Once the result is told, they show at once.
      if (!table.round.result) return;
      for (const { seatId, wallet } of seated)
        if (seatId !== undefined && wallet !== undefined) seats.update(Number(seatId), { wallet: Number(wallet) || 0 });
    },
    playerLeft: setSeats,
    newPlayer: setSeats,
    resumeObserver: setSeats,
    resumePlayer: setSeats,
    // In spite of its name, this event tells at these tables that somebody has left.
    leaveHoldem: setSeats,

    illegalAction: () => moves.refused(),
    gameControlError: (refusal) => mayRefuseMove(refusal) && moves.refused(),
    systemError: () => moves.allowChoice(),
  };
}
