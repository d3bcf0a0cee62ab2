import type { PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import type { SeatId } from '../../../wire/basics';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { inwards, mirroredToLeft, type PlaceId, type SeatPosition } from '../../Config/seatPositions';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';
import type { SeatedTable } from '../SeatedTable';
import { CENTER, OWN_CHIPS } from '../SeatView';
import type { Betting, BettingState } from './contract';
import { createFlights } from './flights';
import { PotBoxes } from './PotBoxes';
import { shownPots } from './pots';
import { SeatBet } from './SeatBet';
import { smallestBet } from './smallestBet';
import { moveSounds } from './sounds';

type Chips = Omit<Betting, 'controls' | 'begin' | 'timeUp' | 'moreTime'>;

/**
 * The scale of the bets, and the distance from a seat at the top to its bet, which lies just above the pots. A table in
 * its quadrant (`collapsed`) has larger bets, so that they can still be read.
 */
const BETS = { whole: { scale: 1, abovePots: 292 }, collapsed: { scale: 1.35, abovePots: 310 } };
/** The greatest width of the amount beside a seat. */
const SIDE_ROOM = 170;
/** The distance from the corner of a chip, which the layouts give, to its middle. */
const HALF_CHIP = 22;

/**
 * The places of the chips on a phone, by the seat's place on the left side, where the usual ones don't suit the table's
 * round rail. Seats on the right have the mirror image. Places with an "x" stand closer together than the others.
 */
const PHONE_CHIPS: Partial<Record<PlaceId, PointData>> = {
  s2x: { x: 298, y: -10 },
  s4: { x: 320, y: 48 },
  s5: { x: 300, y: 0 },
  s4x: { x: 320, y: 128 },
  s6: { x: 290, y: 165 },
  s6x: { x: 290, y: 205 },
};

/** Like `PHONE_CHIPS`, but for the tablet, where the chips of the lowest seats would touch the quick bets. */
const TABLET_CHIPS: typeof PHONE_CHIPS = { s2x: { x: 330, y: 10 }, s3x: { x: 330, y: 55 } };

/** The middle of the chips beside a seat. */
function chipPlace(position: SeatPosition): PointData {
  const onLeft = ($app.isIpad ? TABLET_CHIPS : PHONE_CHIPS)[mirroredToLeft(position.id)];
  const { x, y } = onLeft ?? position.chipPos;
  // Seen from the seat, `200 - x` is the mirror image of a chip's corner at `x`.
  return { x: (onLeft && position.chipDir === 'l' ? 200 - x : x) + HALF_CHIP, y: y + HALF_CHIP };
}

/**
 * Makes the chips of a table: the bets in front of the seats, the pots, and all that flies between them and the
 * players.
 */
export function createChips(table: SeatedTable, layout: HoldemLayout): Chips {
  const felt = g.group('frmPots');
  const pots = felt.addChild(new PotBoxes(table, layout, layout.potRowWidth));
  const flights = createFlights(felt, tableLayout().seatScale);
  const bets = table.users.map(({ frmUser }) => frmUser.addChild(new SeatBet(table)));

  const onFelt = (global: PointData) => felt.toLocal(global);
  const placeOf = (bet: SeatBet) => onFelt(bet.getGlobalPosition());
  const ownChipsOf = (seatId: SeatId) => onFelt(table.users[seatId]?.frmSeat.toGlobal(OWN_CHIPS) ?? OWN_CHIPS);

  /** The height of the chips above the player's own seat, which changes with the buttons there. */
  let ownLift = layout.betLift.watching;

  function ownLiftIn({ seats, turn }: BettingState): number {
    if (turn && Number(turn.seatId) === table.selfSeatId) return layout.betLift.ownTurn;
    return seats[table.selfSeatId ?? -1]?.isPlaying ? layout.betLift.ahead : layout.betLift.watching;
  }

  function align(): void {
    const { scale, abovePots } = table.collapsed ? BETS.collapsed : BETS.whole;
    for (const [seatId, bet] of bets.entries()) {
      const { seatPosition, chipsOffset } = table.users[seatId]!;
      bet.words = table.collapsed ? 'amount' : 'all';
      // At the top and at the bottom there is little height, so chips and amount stand side by side.
      if (inwards(seatPosition)) bet.stand(chipPlace(seatPosition), scale, SIDE_ROOM);
      else bet.lieFlat({ x: CENTER.x, y: seatPosition.chipDir === 'd' ? abovePots : -ownLift }, scale);
      bet.position.set(bet.x + chipsOffset.x, bet.y + chipsOffset.y);
    }
  }

  /**
   * The highest bet that lies on the felt as a single chip, not as a pile. At a table in its quadrant it is undefined:
   * the larger chips have no room to pile up.
   */
  const pileUnit = () => (table.collapsed ? undefined : smallestBet(table));

  return {
    felt,
    align,

    show(hand) {
      flights.land();
      for (const [seatId, bet] of bets.entries()) bet.show(hand.seats[seatId]?.bet ?? 0, pileUnit());
      ownLift = ownLiftIn(hand);
      align();
      // Only domino qq on phones has this width: its tiles, larger in a quadrant, leave no room for side pots in a row.
      pots.show(hand.pots, hand.totalPool, table.collapsed && layout.potRowWidth !== undefined);
    },

    acted({ seatId, command, timeout, smallBlind, bigBlind }) {
      // A blind has no sound, and lies in its place at once.
      if (smallBlind || bigBlind) return;
      // The sound of the player's own move was played when he made it, unless the server has moved for him.
      const isHeard = Number(seatId) !== table.selfSeatId || timeout;
      if (isHeard && command in moveSounds) $app.playSound(moveSounds[command]);
      const bet = bets[seatId];
      if (!bet?.visible || command === 'fold' || command === 'check') return;
      // Where no chips lay before, none are seen until these arrive.
      if (bet.isFirst) bet.alpha = 0;
      // One chip flies for a call, three for a raise or an all-in.
      void flights.fly(ownChipsOf(seatId), placeOf(bet), command === 'call' ? 1 : 3).then((isSeen) => {
        bet.alpha = 1;
        if (isSeen) bet.land();
      });
    },

    async throwChip(seatId) {
      const bet = bets[seatId];
      if (!bet) return;
      bet.alpha = 0;
      await flights.fly(ownChipsOf(seatId), placeOf(bet), 1);
      bet.alpha = 1;
    },

    async gather() {
      const pot = onFelt(pots.placeOf(0));
      const flown = bets.flatMap((bet) => (bet.visible ? [flights.fly(placeOf(bet), pot, 3)] : []));
      for (const bet of bets) bet.show(0);
      const seen = await Promise.all(flown);
      if (seen.includes(true)) $app.playSound('mergeChip');
    },

    async giveBack({ seatId, stake, refundAmount }) {
      const bet = bets[seatId];
      if (!bet) return;
      bet.show(Math.max(stake - refundAmount, 0), pileUnit());
      await flights.fly(placeOf(bet), ownChipsOf(seatId), 3);
    },

    async payOut(paid, arrive) {
      const winners = new Set(paid.flatMap(({ winnerSeatIds }) => winnerSeatIds));
      let isFirst = true;
      const arriveOnce = (seatId: SeatId) => winners.delete(seatId) && arrive(seatId);
      const flown = shownPots(paid).flatMap((index) => {
        const pot = onFelt(pots.placeOf(index));
        pots.take(index);
        return (paid[index]?.winnerSeatIds ?? []).map(async (seatId) => {
          const isSeen = await flights.fly(pot, ownChipsOf(seatId), 5);
          if (isSeen && isFirst) $app.playSound('takePot');
          isFirst = false;
          arriveOnce(seatId);
        });
      });
      await Promise.all(flown);
      // A side pot that goes back to its only payer is not drawn, so nothing flies: its winner is reported here.
      for (const seatId of winners) arriveOnce(seatId);
    },

    reset() {
      flights.drop();
      for (const bet of bets) bet.show(0);
      pots.show([], 0);
    },
  };
}
