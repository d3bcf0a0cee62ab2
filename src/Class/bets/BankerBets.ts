import { Container } from 'pixi.js';
import type { Stop } from '../../app/contracts/table';
import { getNickName } from '../../app/helpers';
import { showNotice } from '../../app/notices';
import { roundTo } from '../../app/numbers';
import { translate } from '../../app/texts';
import type { Amount, Card, SeatId } from '../../wire/basics';
import type { BankerEvents } from '../../wire/cardTable';
import { cardTableLayout } from '../layout';
import type { Poker } from '../Poker';
import { ownSeat, type Round } from '../round';
import { type BetLimits, chipValues, mostChallenges, withChip } from './amounts';
import { BankerBetBox } from './BankerBetBox';
import { InfoBox } from './InfoBox';
import { type Rival, SideBetBox } from './SideBetBox';
import { TickBox } from './TickBox';

/** What a banker game says about the bets of its player. */
export interface BetRules {
  limits(): BetLimits;
  /** Chips that a bet may still cost when it is lost; they are no good for side bets. */
  reserve(bet: Amount): Amount;
}

/** What the player has to decide now. */
export type Decision = 'bet' | 'sideBets' | 'none';

export function decisionOf(round: Round, hasSideBets: boolean): Decision {
  const own = ownSeat(round);
  if (round.state !== 'PLACEBET' || !own?.isPlaying || own === round.seats[round.bankerSeat ?? -1]) return 'none';
  if (!own.bet) return 'bet';
  return hasSideBets && !round.hasChallenged ? 'sideBets' : 'none';
}

/** Bets are placed: against the banker, then against one another. Here the player makes his, or has them made. */
export class BankerBets {
  readonly boxes = new Container({ label: 'frmBetBoxes' });
  private readonly bankerBetFrm: BankerBetBox;
  private readonly sideBetFrm: SideBetBox;
  private readonly infoGroup = new InfoBox();
  private readonly autoLastBet: TickBox;
  private readonly autoGiveUpSideBet: TickBox;

  /** Absent: no bets are taken. */
  private seconds: number | undefined;
  private stopCounting: Stop = () => {};
  private decision: Decision = 'none';
  private currentBetAmount = 0;
  private lastBetAmount = 0;
  private isSent = false;
  private betsAgain = false;
  private givesUp = false;
  private selectedSideBetList: SeatId[] = [];

  constructor(
    private readonly table: Poker,
    private readonly rules: BetRules,
  ) {
    const { autoLastBetY, giveUpSideBetY } = cardTableLayout().ticks;
    this.bankerBetFrm = new BankerBetBox(table, {
      add: (chip) => this.addChip(chip),
      set: (amount) => this.setBet(amount),
      place: () => this.placeBet(),
    });
    this.sideBetFrm = new SideBetBox(table, Math.max(0, table.seats.list.length - 2), {
      choose: (seatId) => this.choose(seatId),
      chooseAll: () => this.chooseAll(),
      reset: () => this.select([]),
      giveUp: () => this.sendChallenges([]),
      place: () => this.sendChallenges(this.selectedSideBetList),
    });
    this.autoLastBet = new TickBox('auto last bet', autoLastBetY, () => this.toggleLastBet());
    this.autoGiveUpSideBet = new TickBox('off side bet', giveUpSideBetY, () => this.toggleSideBets());
    this.boxes.addChild(this.autoLastBet, this.autoGiveUpSideBet, this.infoGroup, this.bankerBetFrm, this.sideBetFrm);
  }

  /** The chips are those of the first round that the player sees. */
  setChips(minBet: Amount): void {
    this.bankerBetFrm.setChips(chipValues(minBet));
  }

  /** Bets are taken for so many seconds; in the last one nobody can bet any more. */
  open(seconds: number): void {
    this.stopCounting();
    this.seconds = seconds > 1 ? seconds : undefined;
    this.isSent = false;
    this.decision = 'none';
    if (this.seconds !== undefined) {
      this.stopCounting = this.table.scope.every(1000, () => {
        this.seconds = (this.seconds ?? 0) - 1;
        if (this.seconds > 0) this.showSeconds();
        else this.close();
      });
    }
    this.update();
  }

  close(): void {
    this.stopCounting();
    this.seconds = undefined;
    this.update();
  }

  /** After each event: the box of the moment, or none. */
  update(): void {
    const { table, seconds } = this;
    const { round } = table;
    const own = ownSeat(round);
    const isBanker = table.selfSeatId !== undefined && table.isBankerSeat(table.selfSeatId);
    if (!table.seated) this.lastBetAmount = 0;
    if (!this.lastBetAmount) this.betsAgain = false;

    const decision = seconds === undefined ? 'none' : decisionOf(round, Boolean(table.token.isSideBet));
    if (decision !== this.decision) this.begin(decision);
    const isOpen = this.seconds !== undefined && round.state === 'PLACEBET';
    // A bet that makes itself is not worth a box.
    this.bankerBetFrm.visible = isOpen && this.decision === 'bet' && !(this.betsAgain && this.isSent);
    this.sideBetFrm.visible = isOpen && this.decision === 'sideBets' && !this.isSent;
    if (isOpen && !this.bankerBetFrm.visible && !this.sideBetFrm.visible)
      this.infoGroup.show(isBanker && own?.isPlaying === true);
    else this.infoGroup.visible = false;

    const players = round.seats.filter(({ isPlaying }) => isPlaying).length;
    const canBet = table.seated && !isBanker;
    this.autoLastBet.visible = canBet && this.lastBetAmount > 0;
    this.autoLastBet.isTicked = this.betsAgain;
    this.autoGiveUpSideBet.visible = canBet && Boolean(table.token.isSideBet) && players > 2;
    this.autoGiveUpSideBet.isTicked = this.givesUp;
    for (const box of [this.bankerBetFrm, this.sideBetFrm, this.infoGroup]) box.place(table.collapsed);
    this.showSeconds();
    this.draw();
  }

  /** An answer of the server, to this player's bet or to that of another. */
  answered({ code, seatId, amount, noSideBet }: BankerEvents<Card>['placeBetRes'][0]): void {
    const isOwn = Number(seatId) === this.table.selfSeatId;
    if (REFUSED.has(code)) {
      showNotice({ msg: 'Bet amount invalid!', class: 'warn' });
      this.isSent = false;
      this.betsAgain = false;
    } else if (isOwn && code === '13-00-00') {
      showNotice({ msg: 'You have placed a bet with the banker!', class: 'success' });
      this.lastBetAmount = amount;
      if (noSideBet && this.table.round.state === 'PLACEBET') this.sendChallenges([]);
    } else if (isOwn) this.lastBetAmount = 0;
    this.update();
  }

  challenged({ code, seatId, sentChallenges }: BankerEvents<Card>['placeSideBetRes'][0]): void {
    const isOwn = Number(seatId) === this.table.selfSeatId;
    if (code === '13-01-12') showNotice({ msg: 'Please place a bet with the banker first!', class: 'warn' });
    else if (isOwn && !sentChallenges.some(Boolean)) showNotice({ msg: 'You have gave up side bet!' });
    this.update();
  }

  /** The player comes back to a round in which he may have bet already. */
  rebuild(amount: Amount): void {
    this.lastBetAmount = amount;
    this.isSent = false;
    this.decision = 'none';
    this.update();
  }

  private begin(decision: Decision): void {
    this.decision = decision;
    this.isSent = false;
    if (decision === 'bet') {
      this.currentBetAmount = 0;
      if (this.betsAgain) this.repeatLastBet();
    } else if (decision === 'sideBets') {
      this.selectedSideBetList = [];
      if (this.givesUp || !this.most) this.sendChallenges([]);
    }
  }

  /* ---------- Against the banker ---------- */

  private repeatLastBet(): void {
    const { wallet, max } = this.rules.limits();
    if (this.lastBetAmount > wallet || this.lastBetAmount > max) {
      this.lastBetAmount = 0;
      this.betsAgain = false;
      return;
    }
    this.currentBetAmount = this.lastBetAmount;
    this.placeBet();
  }

  private addChip(chip: Amount): void {
    const amount = withChip(this.currentBetAmount, chip, this.rules.limits());
    if (typeof amount === 'string') showNotice({ msg: amount, class: 'warn' });
    else this.setBet(amount);
  }

  private setBet(amount: Amount): void {
    this.currentBetAmount = amount;
    this.draw();
  }

  private placeBet(): void {
    this.isSent = this.table.send('placeBet', { amount: this.currentBetAmount });
    this.draw();
  }

  private toggleLastBet(): void {
    this.betsAgain = !this.betsAgain && this.lastBetAmount > 0;
    this.autoLastBet.isTicked = this.betsAgain;
  }

  /* ---------- Against one another ---------- */

  private get most(): number {
    const limits = this.rules.limits();
    return mostChallenges(limits, this.rules.reserve(ownSeat(this.table.round)?.bet ?? 0));
  }

  private get rivals(): SeatId[] {
    const { round, selfSeatId } = this.table;
    return round.seats.flatMap(({ isPlaying }, seatId) =>
      isPlaying && seatId !== selfSeatId && seatId !== round.bankerSeat ? [seatId] : [],
    );
  }

  private choose(seatId: SeatId): void {
    const chosen = this.selectedSideBetList;
    if (chosen.includes(seatId)) this.select(chosen.filter((each) => each !== seatId));
    else if (chosen.length < this.most) this.select([...chosen, seatId]);
  }

  private chooseAll(): void {
    this.select(this.rivals.slice(0, this.most));
  }

  private select(seats: SeatId[]): void {
    this.selectedSideBetList = seats;
    const { most } = this;
    if (seats.length === most && most < this.rivals.length) {
      const text = translate('Your current wallet is only sufficient for sidebet(s) against (+value+) other players');
      showNotice({ msg: text.replace('(+value+)', String(most)) });
    }
    this.draw();
  }

  private sendChallenges(seats: SeatId[]): void {
    const { table } = this;
    if (table.selfSeatId === undefined) return;
    const sentChallenges = table.seats.list.map(({ seatId }) => (seats.includes(seatId) ? 1 : 0));
    this.isSent = table.send('placeSideBet', { seatId: table.selfSeatId, sentChallenges });
    if (this.isSent) this.sideBetFrm.visible = false;
  }

  private toggleSideBets(): void {
    this.givesUp = !this.givesUp;
    this.autoGiveUpSideBet.isTicked = this.givesUp;
  }

  /* ---------- Drawing ---------- */

  private draw(): void {
    const { currentBetAmount: amount, lastBetAmount: lastBet, isSent } = this;
    if (this.bankerBetFrm.visible) {
      const { wallet, max } = this.rules.limits();
      this.bankerBetFrm.show({ amount, lastBet, isSent, isFull: amount >= Math.min(wallet, max) });
    }
    if (!this.sideBetFrm.visible) return;
    const chosen = this.selectedSideBetList;
    const isFull = chosen.length >= this.most;
    const rivals = this.rivals.flatMap((seatId): Rival[] => {
      const seat = this.table.users[seatId];
      const player = this.table.seats.list[seatId]?.player;
      if (!seat || !player) return [];
      const name = getNickName(player.name, player.uid, this.table.selfUid);
      const isChosen = chosen.includes(seatId);
      const challenges = this.table.round.seats[seatId]?.challenges ?? false;
      return [{ seat, name, challenges, isChosen, isOpen: !isFull }];
    });
    this.sideBetFrm.show(rivals, roundTo(chosen.length * this.table.sideStake, 2));
  }

  private showSeconds(): void {
    for (const box of [this.bankerBetFrm, this.sideBetFrm, this.infoGroup]) box.seconds = this.seconds;
  }
}

const REFUSED = new Set<string>(['13-00-03', '13-00-04', '13-00-09']);
