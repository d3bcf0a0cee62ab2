import type { SeatId } from '../../../src/wire/basics';
import type { Pot } from '../../../src/wire/betting';
import type { HoldemEvents, HoldemGameInfo, HoldemPlayerInfo, HoldemState } from '../../../src/wire/holdem';
import type { Terse } from '../../terse';
import { pool } from '../betting/rules';
import { flag, potsOf } from '../betting/words';
import { emojiGem } from '../room/chatter';
import type { Person } from '../room/room';
import { isIn, type Play, rankings } from './holdemRound';

/**
 * The fields that a terse service leaves out of the events at a table of hold'em, omaha, 6+ or 5+: those under
 * `optional` always, those under `whenNone` when they are 0, false or empty.
 */
export const terse: Terse<HoldemEvents> = {
  '*': { whenNone: ['isFold', 'isAllIn', 'isSitOut', 'head', 'isRebuild', 'smallBlind', 'bigBlind', 'timeout'] },
  gameInfo: { whenNone: ['isTimeChips', 'isFinalTable', 'buyInTax', 'winnerTax', 'canWithdraw'] },
  playerInfo: { whenNone: ['amount'] },
  stateChange: { optional: ['previousState'], whenNone: ['currentPots', 'totalPool'] },
  pollPlayer: {
    optional: ['totalPool'],
    whenNone: ['lastBet', 'callIncrement', 'canCheck', 'canCall', 'canBet', 'canRaise', 'canAllIn', 'mustAllIn'],
  },
  cardInfo: { whenNone: ['common'] },
  result: { whenNone: ['privateCards', 'cards', 'winAfterFee', 'jackpotWin', 'rabbitCost', 'compulsorySDCost'] },
  seatAssigned: { optional: ['playerInfo'] },
};

/**
 * What a table of hold'em, omaha, 6+ or 5+ tells its players. The room counts the table's smallest chips; players are
 * told amounts in its currency.
 */
export function wordsOf(play: Play) {
  const { room } = play;
  const { table } = room;
  const say = room.voice<HoldemEvents>();

  const words = {
    totalPool: () => (play.round ? room.toAmount(pool(play.round.hand)) : 0),
    currentPots: () => (play.round ? potsOf(room, play.round.hand) : []),

    change(newState: HoldemState, more: { currentPots?: Pot[]; totalPool?: number } = {}): void {
      const previousState = play.state;
      play.state = newState;
      const isFirst = newState === 'JOIN' || newState === 'PRE_FLOP';
      const previousControl = isFirst ? undefined : play.round?.last;
      play.change = { newState, previousState, ...more, ...(previousControl && { previousControl }) };
      say.all('stateChange', play.change);
    },

    gameInfo: (): HoldemGameInfo => ({
      roundId: play.roundId,
      emojiGem,
      ...play.stakes,
      // Before the first hand no seat has the button, and players are told of seat 0.
      buttonSeat: Math.max(0, play.buttonSeat),
      serverTime: Date.now(),
      buyInTax: table.buyInTax ?? 0,
      winnerTax: 0,
      canWithdraw: flag(table.rules.canWithdraw > 0),
      buyOutCreditUnits: table.buyIn.units,
      minReserveCredit: table.buyIn.min,
      isTimeChips: 0,
      isFinalTable: 0,
      ...room.tourney?.about(),
    }),

    /** What the viewer is told of all players who sit, and of himself. */
    playerInfo(viewer: Person): HoldemPlayerInfo[] {
      const seated = room.seats.filter((seat) => seat !== undefined).map((seat) => playerOf(seat.person));
      return viewer.seat ? seated : [...seated, playerOf(viewer)];
    },

    tellPlayers(): void {
      for (const person of room.people.values()) say.to(person, 'playerInfo', words.playerInfo(person));
    },

    /** Tells each player what his cards are worth, and what everybody's are once the hands are open. */
    tellRanks(): void {
      for (const person of room.people.values()) words.tellRanksTo(person, 0);
    },

    tellRanksTo(person: Person, isRebuild: 0 | 1): void {
      const { round } = play;
      if (!round) return;
      const isSeen = (seatId: SeatId) => round.isRevealed || round.seats.get(seatId)?.person === person;
      const ranks = [...rankings(play, round)].filter(([seatId]) => isSeen(seatId));
      if (!ranks.length) return;
      const told = ranks.map(([seatId, { type }]) => ({ seatId, cardType: type }));
      say.to(person, 'currentPokerRank', told, isRebuild);
    },
  };

  function playerOf({ account, seat }: Person): HoldemPlayerInfo {
    const { round } = play;
    const player = isIn(round, seat) ? round?.hand.players.find(({ seatId }) => seatId === seat?.seatId) : undefined;
    const previousControl = player && round?.moves.get(player.seatId);
    return {
      uid: account.uid,
      name: account.name,
      head: account.head,
      ...(seat && { seatId: seat.seatId }),
      seated: flag(!!seat),
      status: player ? 'playing' : 'occupied',
      isFold: flag(player?.isFold),
      isAllIn: flag(player && !player.isFold && player.wallet === 0),
      isSitOut: flag(seat?.isSitOut),
      amount: round?.result ? 0 : room.toAmount(player?.bet ?? 0),
      wallet: room.toAmount(seat?.wallet ?? 0),
      // The time chips and bullets that he has left.
      ...(seat && room.tourney?.stockOf(seat.person)),
      ...(previousControl && { previousControl }),
    };
  }

  return words;
}
