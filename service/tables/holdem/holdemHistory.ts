import { sameId } from '../../../src/app/ids';
import type { Card, HandRank, Id, SeatId } from '../../../src/wire/basics';
import type { BettingRound, PreviousControl } from '../../../src/wire/betting';
import type { HoldemResult, HoldemResultInsurance } from '../../../src/wire/holdem';
import type { FlowAction, RoundFlow, RoundRecord } from '../../../src/wire/http/inGame';
import { blindSeats, type Hand, pots } from '../betting/rules';
import type { Room } from '../room/room';
import { mostRounds, type Rounds } from '../room/rounds';
import type { Round } from './holdemRound';

/** The finished hands of a hold'em table, and what writes down the running one. */
export interface HoldemRounds extends Rounds {
  /** Writes down who plays, and what they pay before the cards come. */
  begin(round: Round): void;
  move(move: PreviousControl): void;
  /** Writes down that the next betting round has begun, with the open cards that were dealt for it. */
  street(hand: Hand, cards: Card[]): void;
  /** Writes down the chips that a player gets back, because nobody has matched them. */
  refund(seatId: SeatId, chips: number): void;
  end(round: Round, result: HoldemResult): void;
}

/** A finished hand, as it is kept. */
interface Written {
  id: Id;
  flow: RoundFlow;
  record: RoundRecord;
  /** The seats whose cards were open in the result. */
  shown: Set<SeatId>;
}

/** The alias that stands for a card that the viewer may not see. */
const hidden = '403';

/** The betting rounds as the course of a hand names them. */
const streets = { PRE_FLOP: 'pre_flop', FLOP: 'flop', TURN: 'turn', RIVER: 'river' } as const satisfies Record<
  BettingRound,
  string
>;

/** The moves as the course of a hand names them. */
const commands: Record<PreviousControl['effectiveCommand'], FlowAction['command']> = {
  fold: 'Fold',
  check: 'Check',
  call: 'Call',
  bet: 'Bet',
  raise: 'Raise',
  reRaise: 'ReRaise',
  allIn: 'AllIn',
};

export function createHoldemHistory(room: Room): HoldemRounds {
  const rounds: Written[] = [];
  let flow = emptyFlow();
  let street: BettingRound = 'PRE_FLOP';
  const { toAmount } = room;
  const find = (roundId: Id) => rounds.find(({ id }) => sameId(id, roundId));
  const noInsurance = { seatId: -1, amount: 0, hit: 0, win: 0 } as const;

  /** The chips that an insurance policy brought, or cost. */
  function resultOf(policy: HoldemResultInsurance): number {
    const { win, leadWin, chopWin, mandatoryWin, mandatoryTurnWin } = policy;
    const { amount = 0, leadAmount = 0, chopAmount = 0, mandatoryAmount = 0, mandatoryTurnAmount = 0 } = policy;
    // Only a part that has paid out nothing costs its premium.
    const parts = [
      win || -amount,
      leadWin || -leadAmount,
      chopWin || -chopAmount,
      mandatoryWin || -mandatoryAmount,
      mandatoryTurnWin || -mandatoryTurnAmount,
    ];
    return room.toChips(parts.reduce((sum, part) => sum + part, 0));
  }

  /** An insurance policy as the course of the hand shows it. */
  function policyEntry(policy: HoldemResultInsurance) {
    const { amount: main = 0, leadAmount = 0, chopAmount = 0, mandatoryAmount = 0, mandatoryTurnAmount = 0 } = policy;
    const { win, leadWin, chopWin, mandatoryWin, mandatoryTurnWin } = policy;
    const hasPaid = Boolean(win || leadWin || chopWin || mandatoryWin || mandatoryTurnWin);
    return {
      seatId: flow.players.find(({ uid }) => sameId(uid, policy.targetUid))?.seatId ?? -1,
      amount: main + leadAmount + chopAmount + mandatoryAmount + mandatoryTurnAmount,
      hit: hasPaid ? (1 as const) : (0 as const),
      // The premiums of parts that have paid out nothing are taken off.
      win: hasPaid ? toAmount(resultOf(policy)) : 0,
    };
  }

  const potsOf = (hand: Hand) => pots(hand).map(({ pot }) => toAmount(pot));

  return {
    begin({ hand, seats, cards }) {
      street = 'PRE_FLOP';
      flow = emptyFlow();
      flow.totalPlayers = hand.players.length;
      flow.buttonSeat = hand.buttonSeat;
      flow.players = hand.players.map(({ seatId }) => {
        const seat = seats.get(seatId);
        const account = seat?.person.account;
        return {
          seatId,
          uid: account?.uid ?? '',
          playerName: account?.name ?? '',
          playerAcc: account?.acc ?? '',
          playerHead: account?.head ?? '',
          playerWallet: toAmount(seat?.wallet ?? 0),
          finalWallet: 0,
          cards: (cards.get(seatId) ?? []).map(({ alias }) => alias),
        };
      });
      const { small, big } = blindSeats(hand);
      const blinds = new Map<SeatId, 'SB' | 'BB'>(
        hand.bets.big
          ? [
              [small, 'SB'],
              [big, 'BB'],
            ]
          : [],
      );
      let antes = 0;
      // Each player's payment counts, not the stake: a short stack posts less than is asked.
      for (const { seatId, wallet, bet, paid } of hand.players) {
        const post = (type: 'SB' | 'BB' | 'Ante' | 'Post-Ante', chips: number) => {
          if (chips) flow.startActions.push({ seatId, type, amount: toAmount(chips), wallet: toAmount(wallet) });
        };
        // `hand.dead` is the ante that the big blind pays for the whole table; his `paid` doesn't have it.
        const ante = paid - bet + (seatId === big ? hand.dead : 0);
        antes += ante;
        post('Ante', ante);
        // Without blinds, nobody but the button can pay more than the ante: what he adds is the "Post-Ante".
        post(blinds.get(seatId) ?? 'Post-Ante', bet);
      }
      if (antes) flow.statePots.start = [toAmount(antes)];
    },

    move({ seatId, effectiveCommand, amount = 0, currentWallet }) {
      const command = commands[effectiveCommand];
      flow.actions[streets[street]].push({ seatId, command, amount, wallet: currentWallet });
    },

    street(hand, cards) {
      flow.statePots[streets[street]] = potsOf(hand);
      street = hand.round;
      if (street !== 'PRE_FLOP') flow.commCards[streets[street]] = cards.map(({ alias }) => alias);
    },

    refund(seatId, chips) {
      flow.actions[streets[street]].push({ seatId, command: 'Refund', amount: toAmount(chips) });
    },

    end(round, result) {
      flow.statePots[streets[street]] = potsOf(round.hand);
      const common = round.board.slice(0, round.openCount).map(({ alias }) => alias);
      const policies = [...(result.insurance?.turn ?? []), ...(result.insurance?.river ?? [])];
      for (const insuredCard of ['turn', 'river'] as const) {
        for (const policy of result.insurance?.[insuredCard] ?? [])
          flow.insurance[insuredCard][policy.potId] = policyEntry(policy);
        // A policy stands at the number of its pot, so pots before it that nobody has insured need an entry as well.
        flow.insurance[insuredCard] = Array.from(flow.insurance[insuredCard], (entry) => entry ?? noInsurance);
      }
      const players = result.players.map((player) => {
        const written = flow.players.find(({ seatId }) => seatId === player.seatId);
        if (written) written.finalWallet = player.updatedWallet;
        const ownPolicies = policies.filter(({ targetUid }) => sameId(targetUid, player.uid));
        const insurance = ownPolicies.reduce((sum, policy) => sum + resultOf(policy), 0);
        const cardType: HandRank | 'Fold' | '' = player.isFold ? 'Fold' : (player.type ?? '');
        return {
          name: written?.playerName ?? '',
          head: written?.playerHead ?? '',
          detail: {
            isSelf: 0 as const,
            userID: player.uid,
            seatId: player.seatId,
            seatName: positionOf(round.hand, player.seatId),
            cardType,
            selfCards: (round.cards.get(player.seatId) ?? []).map(({ alias }) => alias),
            commonCards: common,
            insurance: toAmount(insurance),
            insuranceCon: ownPolicies,
            win: toAmount(room.toChips(player.updatedWallet) - room.toChips(written?.playerWallet ?? 0) - insurance),
          },
        };
      });
      const pot = toAmount(room.toChips(result.pots.reduce((sum, each) => sum + each.pot, 0)));
      const shownSeats = new Set(result.players.filter((each) => each.privateCards.length).map(({ seatId }) => seatId));
      rounds.push({ id: round.id, flow, record: { round: { id: round.id }, pot, players }, shown: shownSeats });
      if (rounds.length > mostRounds) rounds.shift();
    },

    ids: () => rounds.map(({ id }) => id),

    record(roundId, viewer) {
      const written = find(roundId);
      if (!written) return;
      const players = written.record.players.map(({ detail, ...player }) => {
        const isSelf = sameId(detail.userID, viewer);
        const selfCards = isSelf || written.shown.has(detail.seatId) ? detail.selfCards : [];
        return { ...player, detail: { ...detail, isSelf: isSelf ? (1 as const) : (0 as const), selfCards } };
      });
      return { ...written.record, players };
    },

    flow(roundId, viewer) {
      const written = find(roundId);
      if (!written) return;
      const players = written.flow.players.map((player) => {
        const isSeen = sameId(player.uid, viewer) || written.shown.has(player.seatId);
        return isSeen ? player : { ...player, cards: player.cards.map(() => hidden) };
      });
      return { ...written.flow, players };
    },
  };
}

/** The name of a seat's position, as far as players are told one. */
function positionOf(hand: Hand, seatId: SeatId): string {
  const { small, big } = blindSeats(hand);
  if (seatId === hand.buttonSeat) return 'BTN';
  if (!hand.bets.big) return '';
  return seatId === small ? 'SB' : seatId === big ? 'BB' : '';
}

function emptyFlow(): RoundFlow {
  return {
    totalPlayers: 0,
    buttonSeat: null,
    players: [],
    startActions: [],
    actions: { pre_flop: [], flop: [], turn: [], river: [] },
    commCards: { flop: [], turn: [], river: [] },
    insurance: { turn: [], river: [] },
    statePots: { start: [], pre_flop: [], flop: [], turn: [], river: [] },
  };
}
