import { GameType } from '../../../src/app/GameType';
import type { Card } from '../../../src/wire/basics';
import type { PollPlayer } from '../../../src/wire/betting';
import type { InsuranceOffer } from '../../../src/wire/insurance';
import { answerTurn } from '../betting/brain';
import { height } from '../room/cards';
import { bestHand, lowestCard, type PokerGameId } from '../room/ranking';
import type { Person, Room } from '../room/room';
import type { Temper } from '../room/temper';

/**
 * Plays hold'em, omaha, 6+ or 5+ for a bot: it bets by what its hand is worth, and insures a lead now and then.
 */
export function pokerBrain(room: Room, person: Person, temper: Temper) {
  const gameId = room.table.gameId as PokerGameId;
  let ownCards: Card[] = [];
  let board: Card[] = [];

  return (event: string, args: unknown[]) => {
    if (event === 'deal') {
      ownCards = (args[0] as { cards: Card[] }).cards;
      board = [];
    } else if (event === 'cardInfo') {
      // This event tells a player who comes back during a hand the cards on the table and his own.
      const cards = args[0] as { common: Card[]; private?: Card[] };
      board = cards.common;
      ownCards = cards.private ?? [];
    } else if (event === 'promptTurnInsurance' || event === 'promptRiverInsurance') {
      const order = event === 'promptTurnInsurance' ? 'buyTurnInsurance' : 'buyRiverInsurance';
      for (const { potId, targetSeatId, maxPremiumMap, outs } of (args[0] as InsuranceOffer).pots) {
        if (targetSeatId === undefined || targetSeatId !== person.seat?.seatId) continue;
        const isCareful = room.random() < temper.care;
        const amount = isCareful ? Math.floor(maxPremiumMap.all / (2 + room.random() * 4)) : 0;
        room.clock.after(2000 + potId * 1500 + room.random() * 4000, () => {
          const allOuts = { leadOuts: outs.takeLead.length, chopOuts: outs.chop.length };
          // The service reads only these fields of a purchase: with one premium for the pot `amount` and the outs, with
          // one for the lead and one for a tie `leadAmount` and `chopAmount`.
          room.hear(person, order, [{ potId, amount, ...allOuts, leadAmount: Math.floor(amount / 4), chopAmount: 0 }]);
        });
      }
    } else if (event === 'commonDeal') board = [...board, ...(args[0] as { cards: Card[] }).cards];
    else if (event === 'pollPlayer') {
      const worth = () => (board.length ? madeWorth(gameId, ownCards, board) : startWorth(gameId, ownCards));
      answerTurn(room, person, temper, args[0] as PollPlayer, worth);
    }
  };
}

/** What a player's cards promise before the flop, 0 to 1. */
function startWorth(gameId: PokerGameId, ownCards: Card[]): number {
  // The cards of a short deck are higher, so each is worth less.
  const lift = lowestCard[gameId] - 2;
  const pairs = ownCards.flatMap((a, index) => ownCards.slice(index + 1).map((b) => pairWorth(a, b, lift)));
  const best = Math.max(...pairs, 0);
  // Omaha's four cards offer six combinations of two, so a good one is nothing special.
  return gameId === GameType.Holdem3 ? best * 0.8 : best;
}

/** What two cards promise, 0 to 1. `lift` is the number of ranks that the deck lacks. */
function pairWorth(a: Card, b: Card, lift: number): number {
  const high = Math.max(heightOf(a), heightOf(b));
  const low = Math.min(heightOf(a), heightOf(b));
  if (high === low) return 0.5 + high / 28;
  const flushBonus = a.suit === b.suit ? 0.08 : 0;
  const straightBonus = high - low < 3 ? 0.08 : 0;
  return (high + low - 2 * lift) / (40 - 2 * lift) + flushBonus + straightBonus;
}

const heightOf = (card?: Card) => (card ? height(card) : 0);

/** The worth of each kind of hand, 0 to 1; a kind that isn't here is worth 1. */
const handWorth: Record<string, number> = {
  highCard: 0.12,
  onePair: 0.42,
  twoPair: 0.68,
  threeOfAKind: 0.78,
  straight: 0.85,
  flush: 0.9,
  fullHouse: 0.95,
};

/** What the hand is worth now, from 0 to a little above 1; what already lies on the board helps everybody. */
function madeWorth(gameId: PokerGameId, ownCards: Card[], board: Card[]): number {
  const best = bestHand(gameId, ownCards, board);
  const usesOwnCards = best.cards.some(({ alias }) => ownCards.some((card) => card.alias === alias));
  // The best cards come first: a high pair is worth more than a low one.
  const high = heightOf(best.cards[0]) / 90;
  const worth = (handWorth[best.type] ?? 1) * (usesOwnCards ? 1 : 0.4) + high;
  // With more cards, or fewer ranks, everybody has something, so a hand is worth less.
  return gameId === GameType.Holdem1 ? worth : worth * 0.88;
}
