/*
 * Shows the player the one betting box that fits the moment, plus the two ticks. A tap calls a
 * function of `decisions`, which holds the state of the round, and `draw` copies that state into
 * the boxes, so the boxes decide nothing themselves. The texts, limits and seats come from `table`
 * and `bettor`, which `draw` reads afresh each time.
 */
import { Container } from 'pixi.js';
import { getNickName } from '../../app/helpers';
import { roundTo } from '../../app/texts/numbers';
import type { Amount } from '../../wire/basics';
import { cardTableLayout } from '../layout';
import type { Table } from '../Table';
import { chipValues } from './amounts';
import { BankerBetBox } from './BankerBetBox';
import { type Bettor, createRoundDecisions, type RoundDecisions } from './decisions';
import { InfoBox } from './InfoBox';
import { type Rival, SideBetBox } from './SideBetBox';
import { TickBox } from './TickBox';

/** The boxes in which the player bets, and the ticks by which bets are made or given up for him. */
export class BankerBets extends Container {
  readonly decisions: RoundDecisions;
  private readonly bankerBetFrm: BankerBetBox;
  private readonly sideBetFrm: SideBetBox;
  private readonly infoGroup = new InfoBox();
  private readonly autoLastBet: TickBox;
  private readonly autoGiveUpSideBet: TickBox;

  constructor(
    private readonly table: Table,
    private readonly bettor: Bettor,
  ) {
    super({ label: 'frmBetBoxes' });
    // `draw` uses the boxes and ticks that are made further down, so this callback must not run
    // before the constructor is through.
    const decisions = createRoundDecisions(bettor, table.scope, () => this.draw());
    this.decisions = decisions;
    this.bankerBetFrm = new BankerBetBox(table, decisions);
    // Everybody can be challenged but the banker and the player himself.
    const mostRivals = Math.max(0, table.seats.list.length - 2);
    // The box makes its tiles once, from this number: a table with seven seats gets five. Rivals
    // beyond it would have no tile.
    this.sideBetFrm = new SideBetBox(table, mostRivals, decisions);
    const { autoLastBetY, giveUpSideBetY } = cardTableLayout().ticks;
    // The toggles are handed over without their object, so they must work without `this`.
    this.autoLastBet = new TickBox('auto last bet', autoLastBetY, decisions.toggleLastBet);
    this.autoGiveUpSideBet = new TickBox('off side bet', giveUpSideBetY, decisions.toggleSideBets);
    this.addChild(this.autoLastBet, this.autoGiveUpSideBet, this.infoGroup, this.bankerBetFrm, this.sideBetFrm);
  }

  /** Makes the chips with which the player bets, once for all rounds. Their values may follow the lowest bet. */
  setChips(minBet: Amount): void {
    this.bankerBetFrm.setChips(chipValues(minBet));
  }

  draw(): void {
    const { table, bettor, decisions } = this;
    const { box, seconds, autoLastBet, autoGiveUpSideBet, lastBetAmount } = decisions;
    // Hidden boxes get the time and place too, so they are right as soon as they appear. The ticks
    // keep the place from their constructor.
    for (const each of [this.bankerBetFrm, this.sideBetFrm, this.infoGroup]) {
      each.seconds = seconds;
      each.place(table.collapsed);
    }
    this.bankerBetFrm.visible = box === 'bet';
    this.infoGroup.visible = box === 'banker' || box === 'waiting';
    if (box === 'bet') this.bankerBetFrm.show(decisions, bettor.limits());
    else if (box !== 'sideBets') this.infoGroup.show(box === 'banker');
    // `show` makes this box visible itself, since it renews the "give up" button only if the box
    // was hidden before. Setting `visible` here first would skip that.
    if (box === 'sideBets') this.showSideBets();
    else this.sideBetFrm.visible = false;

    const { selfSeatId, round, hasSideBets } = bettor;
    // Seat 0 is a real seat, hence the comparison with `undefined`.
    const canBet = selfSeatId !== undefined && !bettor.isBankerSeat(selfSeatId);
    this.autoLastBet.visible = canBet && lastBetAmount > 0;
    this.autoLastBet.isTicked = autoLastBet;
    // With two players there are only the banker and the player; a third is the first whom he
    // could challenge.
    this.autoGiveUpSideBet.visible = canBet && hasSideBets && round.seats.filter((seat) => seat.isPlaying).length > 2;
    this.autoGiveUpSideBet.isTicked = autoGiveUpSideBet;
  }

  private showSideBets(): void {
    const { table, bettor } = this;
    const { rivals, selectedSideBetList: chosen, maxSideBetPlayers } = this.decisions;
    // With two challenges affordable and two chosen, this is false for all rivals, but the chosen
    // tiles still take a tap, so that a choice can be undone.
    const canAffordMore = chosen.length < maxSideBetPlayers;
    const shown = rivals.flatMap((seatId): Rival[] => {
      const seat = table.users[seatId];
      const player = table.seats.list[seatId]?.player;
      // An empty list makes `flatMap` leave out a seat whose user or player is gone.
      if (!seat || !player) return [];
      const name = getNickName(player.name, player.uid, table.selfUid);
      const hasChallenged = bettor.round.seats[seatId]?.challenges ?? false;
      return [{ seat, name, hasChallenged, isChosen: chosen.includes(seatId), isAffordable: canAffordMore }];
    });
    // The rounding removes binary remainders: three challenges at 0.1 come to 0.30000000000000004
    // before it, and 0.3 after.
    this.sideBetFrm.show(shown, roundTo(chosen.length * bettor.limits().min, 2));
  }
}
