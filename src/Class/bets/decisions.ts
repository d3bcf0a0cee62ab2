import { countDown } from '../../app/countDown';
import { showNotice } from '../../app/dialogs/notices';
import type { Scope, Stop } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import type { Amount, Card, SeatId } from '../../wire/basics';
import type { BankerEvents } from '../../wire/cardTable';
import { BET_PLACED, BET_UNCHARGED, CHALLENGES_PLACED, ownSeat, type Round } from '../round';
import { type BetLimits, mostChallenges, withChip } from './amounts';

/** The player who bets, and what the game allows him. */
export interface Bettor {
  readonly round: Round;
  /** The player's seat; absent while he watches. */
  readonly selfSeatId?: SeatId | undefined;
  /** True when the player gives up his seat, at once or when the round is over. */
  readonly isLeaving?: boolean;
  /** True when players of this table bet against one another, too. */
  readonly hasSideBets: boolean;
  isBankerSeat(seatId: SeatId): boolean;
  limits(): BetLimits;
  /** Returns the chips that are kept for a lost bet, and can't be staked in side bets. */
  reserve(bet: Amount): Amount;
  /** Sends a bet; false when there is no line. */
  placeBet(amount: Amount): boolean;
  /** Sends a 1 for each seat that the player challenges, else a 0; false when there is no line. */
  placeSideBet(challenges: (0 | 1)[]): boolean;
}

/**
 * The box that the player sees while bets are taken. With `bet` he bets against the banker, with `sideBets` against
 * other players. `banker` tells him that he has the bank, `waiting` that others bet. He sees `none` while his choice is
 * on its way, and when time is up.
 */
export type BetBox = 'bet' | 'sideBets' | 'banker' | 'waiting' | 'none';

/** What the player bets in a round, by hand or automatically: once against the banker, and then against others. */
export interface RoundDecisions {
  readonly box: BetBox;
  /** The seconds until no bets are taken any more, if known: a player who comes back isn't always told them. */
  readonly seconds: number | undefined;
  /** The bet that the player is putting together. */
  readonly currentBetAmount: Amount;
  /** The last accepted bet, for the player to make again; 0 when there is none. */
  readonly lastBetAmount: Amount;
  /** The seats that can be challenged. */
  readonly rivals: readonly SeatId[];
  /** The seats that the player has chosen to challenge. */
  readonly selectedSideBetList: readonly SeatId[];
  /** The number of challenges for which the player's chips last. */
  readonly maxSideBetPlayers: number;
  /** True when the last bet is made again in each round. */
  readonly autoLastBet: boolean;
  /** True when side bets are given up in each round. */
  readonly autoGiveUpSideBet: boolean;

  /** Lets the player bet for so many seconds. With one second left, it is too late to begin. */
  open(seconds: number): void;
  close(): void;
  /** Has to be called when the players of the round, their seats or the banker have changed. */
  update(): void;
  /** Takes the server's answer to a bet with the banker, by this player or another. */
  takeBetAnswer(answer: BankerEvents<Card>['placeBetRes'][0]): void;
  /** Takes the server's answer to challenges, by this player or another. */
  takeSideBetAnswer(answer: BankerEvents<Card>['placeSideBetRes'][0]): void;
  /** Has to be called when the server has refused something that may have been a bet. */
  takeRefusal(): void;
  /**
   * Has to be called when the player comes back to a round in which he has bet this amount, or 0. While bets are taken,
   * he goes on from there.
   */
  rebuild(amount: Amount): void;

  addChip(chip: Amount): void;
  setBet(amount: Amount): void;
  placeBet(): void;
  toggleLastBet(): void;

  /** Chooses a rival to be challenged, or gives him up again. */
  choose(seatId: SeatId): void;
  /** Chooses as many rivals as the player has chips for. */
  chooseAll(): void;
  /** Gives up all rivals that were chosen. */
  reset(): void;
  /** Challenges these seats. Without any, the player gives up his side bets. */
  placeSideBets(seats: readonly SeatId[]): void;
  toggleSideBets(): void;
}

/** The server's answer to challenges that come before the player's bet with the banker. */
const BET_MISSING = '13-01-12';
/** The codes by which the server refuses a bet. */
const REFUSED = new Set<string>(['13-00-03', '13-00-04', '13-00-09']);

/**
 * Makes the `RoundDecisions` of a player at a table where all bet at once. `draw` is called each time that they change;
 * `clock` counts the seconds.
 */
export function createRoundDecisions(player: Bettor, clock: Pick<Scope, 'every'>, draw: () => void): RoundDecisions {
  let seconds: number | undefined;
  /** True from the call for bets until time is up. A player who comes back to the round may bet without a new call. */
  let isAsked = false;
  let stopCounting: Stop = () => {};
  /** What the player has to decide; each time that it is something else, he begins anew. */
  let due: 'bet' | 'sideBets' | undefined;
  /** True while the server's answer is on its way. */
  let isSent = false;
  let bet = 0;
  let lastBet = 0;
  let wasSeated = false;
  let repeatsBet = false;
  let skipsSideBets = false;
  let chosen: readonly SeatId[] = [];

  const getSeat = () => ownSeat(player.round);
  const isBanker = () => player.selfSeatId !== undefined && player.isBankerSeat(player.selfSeatId);
  const challengesLeft = () => mostChallenges(player.limits(), player.reserve(getSeat()?.bet ?? 0));
  const isOpen = () => isAsked && player.round.state === 'PLACEBET';

  function rivals(): SeatId[] {
    const isRival = (seatId: SeatId) => seatId !== player.selfSeatId && !player.isBankerSeat(seatId);
    return player.round.seats.flatMap(({ isPlaying }, seatId) => (isPlaying && isRival(seatId) ? [seatId] : []));
  }

  function whatIsDue(): typeof due {
    if (!isOpen() || !getSeat()?.isPlaying || isBanker()) return undefined;
    if (!getSeat()?.bet) return 'bet';
    return player.hasSideBets && !player.round.hasChallenged ? 'sideBets' : undefined;
  }

  function update(): void {
    // The last bet is forgotten when the player leaves his seat, not whenever he has none: the server may tell a bet
    // before the seat at which it was made.
    if (wasSeated && player.selfSeatId === undefined) lastBet = 0;
    wasSeated = player.selfSeatId !== undefined;
    // The tick to repeat the last bet doesn't show without such a bet, nor to the banker: then nothing may bet by
    // itself. A player who leaves doesn't bet either.
    if (!lastBet || isBanker() || player.isLeaving) repeatsBet = false;
    const next = whatIsDue();
    if (next !== due) begin(next);
    // A rival who has left can't be challenged. When nobody else is left, the server waits for the player all the same.
    const present = rivals();
    chosen = chosen.filter((seatId) => present.includes(seatId));
    if (due === 'sideBets' && !isSent && !present.length) placeSideBets([]);
    draw();
  }

  /** Lets the player begin with his next decision, or makes it for him. */
  function begin(next: typeof due): void {
    due = next;
    isSent = false;
    bet = 0;
    chosen = [];
    if (next === 'bet' && repeatsBet) betAgain();
    if (next === 'sideBets' && (skipsSideBets || !challengesLeft())) placeSideBets([]);
  }

  function betAgain(): void {
    const { wallet, max } = player.limits();
    if (lastBet <= wallet && lastBet <= max) {
      bet = lastBet;
      isSent = player.placeBet(bet);
    } else {
      lastBet = 0;
      repeatsBet = false;
    }
  }

  function setBet(amount: Amount): void {
    bet = amount;
    draw();
  }

  /** Chooses the seats to be challenged, and tells the player when his chips last for no more. */
  function select(seats: readonly SeatId[]): void {
    chosen = seats;
    if (chosen.length === challengesLeft() && chosen.length < rivals().length) {
      const text = translate('Your current wallet is only sufficient for sidebet(s) against (+value+) other players');
      showNotice({ msg: text.replace('(+value+)', String(chosen.length)) });
    }
    draw();
  }

  function placeSideBets(seats: readonly SeatId[]): void {
    isSent = player.placeSideBet(player.round.seats.map((_, seatId) => (seats.includes(seatId) ? 1 : 0)));
    draw();
  }

  function close(): void {
    stopCounting();
    seconds = undefined;
    isAsked = false;
    update();
  }

  return {
    get box() {
      if (!isOpen()) return 'none';
      if (due) return isSent ? 'none' : due;
      return isBanker() && getSeat()?.isPlaying ? 'banker' : 'waiting';
    },
    get seconds() {
      return seconds;
    },
    get currentBetAmount() {
      return bet;
    },
    get lastBetAmount() {
      return lastBet;
    },
    get rivals() {
      return rivals();
    },
    get selectedSideBetList() {
      return chosen;
    },
    get maxSideBetPlayers() {
      return challengesLeft();
    },
    get autoLastBet() {
      return repeatsBet;
    },
    get autoGiveUpSideBet() {
      return skipsSideBets;
    },

    open(countDownSeconds) {
      stopCounting();
      // A new call may follow a lost line. Nobody knows what has arrived then: the player may send his choice again.
      isSent = false;
      seconds = countDownSeconds > 1 ? countDownSeconds : undefined;
      isAsked = seconds !== undefined;
      if (isAsked) {
        stopCounting = countDown(clock, countDownSeconds, (left) => {
          seconds = left;
          if (left > 0) draw();
          else close();
        });
      }
      update();
    },
    close,
    update,

    takeBetAnswer({ code, seatId, amount, noSideBet }) {
      const isOwn = Number(seatId) === player.selfSeatId;
      // An answer without a seat may be the player's.
      const mayBeOwn = isOwn || seatId === undefined;
      if (REFUSED.has(code)) {
        showNotice({ msg: 'Bet amount invalid!', class: 'warn' });
        // After a refusal, no bet is repeated until the player asks for it again.
        repeatsBet &&= !mayBeOwn;
        isSent &&= !mayBeOwn;
      } else if (isOwn && code === BET_PLACED) {
        showNotice({ msg: 'You have placed a bet with the banker!', class: 'success' });
        lastBet = Number(amount);
        // When the server tells with the bet that no side bets follow, the player gives them up at once.
        if (noSideBet && player.round.state === 'PLACEBET') placeSideBets([]);
      }
      // A bet for which no chips were taken is not offered again as the last bet.
      else if (isOwn && code === BET_UNCHARGED) lastBet = 0;
      // Nobody knows what became of the bet: the player may try again.
      else if (mayBeOwn) isSent = false;
      update();
    },
    takeSideBetAnswer({ code, seatId, sentChallenges = [] }) {
      const isOwn = Number(seatId) === player.selfSeatId;
      const mayBeOwn = isOwn || seatId === undefined;
      if (code === BET_MISSING) showNotice({ msg: 'Please place a bet with the banker first!', class: 'warn' });
      if (code !== CHALLENGES_PLACED) {
        isSent &&= !mayBeOwn;
        // With `update`, a player without a rival would give up his side bets anew after each refusal.
        draw();
        return;
      }
      if (isOwn && !sentChallenges.some(Boolean)) showNotice({ msg: 'You have gave up side bet!' });
      update();
    },
    takeRefusal() {
      isSent = false;
      draw();
    },
    rebuild(amount) {
      lastBet = amount;
      // The server may tell the state of the round later.
      isAsked = player.round.state === 'PLACEBET' || !player.round.isStateTold;
      // A choice that was on its way has arrived, or is lost.
      isSent = false;
      update();
    },

    addChip(chip) {
      const next = withChip(bet, chip, player.limits());
      if (typeof next === 'string') showNotice({ msg: next, class: 'warn' });
      else setBet(next);
    },
    setBet,
    placeBet() {
      if (due !== 'bet' || isSent || !bet) return;
      isSent = player.placeBet(bet);
      draw();
    },
    toggleLastBet() {
      repeatsBet = !repeatsBet && lastBet > 0;
      draw();
    },

    choose(seatId) {
      if (chosen.includes(seatId)) select(chosen.filter((each) => each !== seatId));
      else if (chosen.length < challengesLeft()) select([...chosen, seatId]);
    },
    chooseAll: () => select(rivals().slice(0, challengesLeft())),
    reset: () => select([]),
    placeSideBets(seats) {
      if (due === 'sideBets' && !isSent) placeSideBets(seats);
    },
    toggleSideBets() {
      skipsSideBets = !skipsSideBets;
      draw();
    },
  };
}
