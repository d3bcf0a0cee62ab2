import type { PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import type { SeatId } from '../../../wire/basics';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { inwards, leftTwin, type SeatPosition } from '../../Config/seatPositions';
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
 * The size of the bets, and how far below a seat at the top its bet lies, just above the pots. In a quadrant bets are
 * larger, so that they can be read there, too.
 */
const BETS = { whole: { scale: 1, abovePots: 292 }, collapsed: { scale: 1.35, abovePots: 310 } };
/** The greatest width of the amount beside a seat. */
const SIDE_ROOM = 170;

/**
 * Where the chips of the outer seats lie on a phone: its table has a round rail, so they lie further in. The places are
 * for seats on the left, and mirrored for those on the right.
 */
const PHONE_CHIPS: Record<string, PointData> = {
  s2x: { x: 298, y: -10 },
  s4: { x: 320, y: 48 },
  s5: { x: 300, y: 0 },
  s4x: { x: 320, y: 128 },
  s6: { x: 290, y: 165 },
  s6x: { x: 290, y: 205 },
};

/** Like `PHONE_CHIPS`, for the tablet: the chips of the lowest seats would stand in a row with the quick bets. */
const TABLET_CHIPS: typeof PHONE_CHIPS = { s2x: { x: 330, y: 10 }, s3x: { x: 330, y: 55 } };

/** The middle of the chips beside a seat. */
function chipPlace(position: SeatPosition): PointData {
  const onLeft = ($app.isIpad ? TABLET_CHIPS : PHONE_CHIPS)[leftTwin(position.id)];
  const { x, y } = onLeft ?? position.chipPos;
  return { x: (onLeft && position.chipDir === 'l' ? 200 - x : x) + 22, y: y + 22 };
}

/** Draws the bets in front of the seats, the pots, and chips on their way between them and the players. */
export function createChips(table: SeatedTable, layout: HoldemLayout): Chips {
  const felt = g.group('frmPots');
  const pots = felt.addChild(new PotBoxes(table, layout, layout.potRowWidth));
  const flights = createFlights(felt, tableLayout().seatScale);
  const bets = table.users.map(({ frmUser }) => frmUser.addChild(new SeatBet(table)));

  const onFelt = (global: PointData) => felt.toLocal(global);
  const placeOf = (bet: SeatBet) => onFelt(bet.getGlobalPosition());
  const ownChipsOf = (seatId: SeatId) => onFelt(table.users[seatId]?.frmSeat.toGlobal(OWN_CHIPS) ?? OWN_CHIPS);

  /** How high the chips lie above the seat at the bottom. */
  let lift = layout.betLift.watching;

  function liftIn({ seats, turn }: BettingState): number {
    if (turn && Number(turn.seatId) === table.selfSeatId) return layout.betLift.ownTurn;
    return seats[table.selfSeatId ?? -1]?.isPlaying ? layout.betLift.ahead : layout.betLift.watching;
  }

  function align(): void {
    const { scale, abovePots } = table.collapsed ? BETS.collapsed : BETS.whole;
    for (const [seatId, bet] of bets.entries()) {
      const { seatPosition, chipsOffset } = table.users[seatId]!;
      bet.words = table.collapsed ? 'amount' : 'all';
      // Chips at the top and at the bottom lie flat: above the pots, and between cards and buttons, a single line has
      // room.
      if (inwards(seatPosition)) bet.stand(chipPlace(seatPosition), scale, SIDE_ROOM);
      else bet.lieFlat({ x: CENTER.x, y: seatPosition.chipDir === 'd' ? abovePots : -lift }, scale);
      bet.position.set(bet.x + chipsOffset.x, bet.y + chipsOffset.y);
    }
  }

  return {
    felt,
    align,

    show(hand) {
      flights.land();
      // In a quadrant the chips are larger, and have no room to pile up.
      const unit = table.collapsed ? undefined : smallestBet(table);
      for (const [seatId, bet] of bets.entries()) bet.show(hand.seats[seatId]?.bet ?? 0, unit);
      lift = liftIn(hand);
      align();
      // In a quadrant open tiles are larger, and leave the side pots of domino qq less room.
      pots.show(hand.pots, hand.totalPool, table.collapsed && layout.potRowWidth !== undefined);
    },

    acted({ seatId, command, timeout, smallBlind, bigBlind }) {
      if (smallBlind || bigBlind) return;
      // The player's own moves sounded when he made them.
      if (Number(seatId) !== table.selfSeatId || timeout) $app.playSound(moveSounds[command]);
      const bet = bets[seatId];
      if (!bet?.visible || command === 'fold' || command === 'check') return;
      if (bet.isFirst) bet.alpha = 0;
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
      bet.show(Math.max(stake - refundAmount, 0), smallestBet(table));
      await flights.fly(placeOf(bet), ownChipsOf(seatId), 3);
    },

    async payOut(paid, arrive) {
      const winners = new Set(paid.flatMap(({ winnerSeatIds }) => winnerSeatIds));
      let isFirst = true;
      const tell = (seatId: SeatId) => winners.delete(seatId) && arrive(seatId);
      const flown = shownPots(paid).flatMap((index) => {
        const pot = onFelt(pots.placeOf(index));
        pots.take(index);
        return (paid[index]?.winnerSeatIds ?? []).map(async (seatId) => {
          const isSeen = await flights.fly(pot, ownChipsOf(seatId), 5);
          if (isSeen && isFirst) $app.playSound('takePot');
          isFirst = false;
          tell(seatId);
        });
      });
      await Promise.all(flown);
      // A winner gets the chips that nobody answered without a flight: they are no pot on the felt.
      for (const seatId of winners) tell(seatId);
    },

    reset() {
      flights.drop();
      for (const bet of bets) bet.show(0);
      pots.show([], 0);
    },
  };
}
