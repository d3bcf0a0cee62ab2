import type { ArrangeEvents } from '../../../src/wire/arrangeTable';
import type { Card, SeatId } from '../../../src/wire/basics';
import { fieldsOf } from '../../fields';
import { deck } from '../room/cards';
import type { Dealer, Room } from '../room/room';
import type { Brain } from '../room/temper';
import { hintsFor, isInOrder, readTiers, type Tiers } from '../tiers/laying';
import { duel, type Laid, pointsOf, settlePoints, worstLoss, writeTiers } from '../tiers/scoring';
import { claimOf, mostPoints, type TierGame, tierGame } from '../tiers/tierGames';
import { openBank } from './bank';
import { cardBrain } from './brain';
import { type CardGame, type Hand, type Worth, withCards } from './cardGames';
import { type Betting, type CardTable, dealCards, type Looking } from './cardTable';
import type { Round } from './round';

/** A hand and how it lies: as the hint proposes, until its player has arranged it himself. */
interface LaidHand extends Hand<Card> {
  hint: Tiers;
  confirmed?: Tiers;
  laid: Laid;
}

/**
 * Four or five cards, of which four are laid into two tiers, the "levels" of the events: against a banker, or everybody
 * against everybody.
 */
export function dealTwoLevels(room: Room): Dealer {
  const game = tierGame(room.table.gameId, room.table.item);
  const betting = room.table.bank ? openBank : () => openPoints(room, game);
  return dealCards(cardGameOf(game), betting, (table, setDone) => openArranging(table, game, setDone))(room);
}

/** Plays for a bot, which lays its cards as the hint proposes, and else plays as at other card tables. */
export const twoLevelsBrain: Brain = (room, person, temper) => {
  const bet = cardBrain(room, person, temper);
  return (event, args) => {
    if (event !== 'deal') return bet(event, args);
    const cardLevels = (args[0] as ArrangeEvents['deal'][0]).autoCardLevels;
    if (cardLevels) room.clock.after(4000 + room.random() * 8000, () => room.hear(person, 'arrange', [{ cardLevels }]));
  };
};

/**
 * How a hand lies in these tiers. A claim (a special hand of four cards) counts even if the player doesn't ask for it.
 */
const laidAs = (game: TierGame, tiers: Tiers): Laid => ({ tiers, claim: claimOf(game, tiers.flat()) });

/** How the hands of a game are dealt and compared: each by the way it lies. */
function cardGameOf(game: TierGame): CardGame<Card> {
  const against = (one: Worth, other: Worth) => duel(game, (one as LaidHand).laid, (other as LaidHand).laid);

  /** The tiers that are proposed for a hand: of five cards, four that make a claim if there are any. */
  function hintFor(cards: Card[]): Tiers {
    const fours = cards.length > 4 ? cards.map((_, spare) => cards.toSpliced(spare, 1)) : [];
    const claimed = game.claims.flatMap(({ isMadeBy }) => fours.filter(isMadeBy))[0];
    return hintsFor(game, claimed ?? cards)[0] as Tiers;
  }

  return {
    ...withCards(deck()),
    handSize: game.cards,
    commonCount: 0,
    maxMultiplier: mostPoints(game),
    // Hands are compared by the way they lie (`laid`), so `score` and `strength` say nothing.
    judge: (hands) => hands.map(hintFor).map((hint) => ({ score: 0, strength: 0, hint, laid: laidAs(game, hint) })),
    write: (hand) => writeTiers(game, (hand as LaidHand).laid),
    againstPlayer: (one, other) => pointsOf(against(one, other)),
    againstBanker(hand, banker) {
      const outcome = against(hand, banker);
      // A claim wins or loses several bets; otherwise one bet goes to the hand that wins more tiers.
      return outcome.comboWin || Math.sign(pointsOf(outcome));
    },
  };
}

/** Opens the time in which players lay their cards into two tiers. */
function openArranging({ room }: CardTable, game: TierGame, setDone: (seatId: SeatId) => void): Looking {
  const say = room.voice<ArrangeEvents>();
  let arranging: Round | undefined;

  return {
    seconds: 25,

    begin(round) {
      arranging = round;
    },

    told(hand, _seatId, { id }) {
      const { hint, confirmed } = hand as LaidHand;
      return { rid: id, autoCardLevels: hint, ...(confirmed && { confirmed }) };
    },

    end({ hands }) {
      arranging = undefined;
      for (const hand of hands.values()) {
        const { tiers, claim } = (hand as LaidHand).laid;
        hand.said = {
          cardLevels: tiers,
          // Null says that the cards count as a whole, by the claim.
          type: claim ? [null, claim.type] : tiers.map((tier) => game.worth(tier).type),
        };
      }
    },

    hears: {
      arrange(person, sent) {
        const seatId = person.seat?.seatId ?? -1;
        // A refusal's code ends with 01 when the player has nothing to arrange, 02 when the tiers are not made of his
        // cards, and 03 when a tier beats the one below it.
        const answer = (code: ArrangeEvents['arrangeRes'][0]['code']) => say.to(person, 'arrangeRes', { code, seatId });
        const hand =
          arranging?.seats.get(seatId) === person.seat && (arranging?.hands.get(seatId) as LaidHand | undefined);
        if (!hand || !person.seat) return answer('13-03-01');
        const tiers = readTiers(game, hand.cards, fieldsOf(sent).cardLevels);
        if (!tiers) return answer('13-03-02');
        if (!isInOrder(game, tiers)) return answer('13-03-03');
        hand.confirmed = tiers;
        hand.laid = laidAs(game, tiers);
        person.seat.missedTurns = 0;
        say.all('arrangeRes', { code: '13-03-00', seatId });
        setDone(seatId);
      },
    },
  };
}

/** Opens a table where nobody bets: a player pays the stake for each point that another hand wins from his. */
function openPoints(room: Room, game: TierGame): Betting {
  return {
    info: { forcedBet: { minBet: Number(room.table.item.forcedBet) } },
    needs: () => worstLoss(room, game),

    begin({ seats, bets }) {
      for (const [seatId, seat] of seats) {
        // Only seats with a bet play, so each has one of 0: the points are paid in the end.
        bets.set(seatId, 0);
        // The turn counts as missed until the player lays his cards.
        seat.missedTurns++;
      }
    },

    open: (_round, done) => void room.clock.after(500, done),
    greet() {},

    settle({ seats, hands }) {
      const laid = new Map([...seats].map(([seatId, seat]) => [seat, (hands.get(seatId) as LaidHand).laid]));
      const shares = [...settlePoints(room, game, laid)].map(([{ seatId }, score]) => {
        const win = room.toAmount(score.win);
        // The points against each opponent, tier by tier and by claims.
        const other = score.against.map(({ levelWin, comboWin }) => ({ levelWin, comboWin }));
        return [seatId, { said: { win, winFinal: win }, written: { win, other } }] as const;
      });
      return new Map(shares);
    },

    hears: {},
  };
}
