import type { HoldemEvents } from '../../../src/wire/holdem';
import { type Fields, fieldsOf, wholeNumberOf } from '../../fields';
import { pay, rabbitPrice, tooLate } from '../betting/gems';
import type { Dealer, Person } from '../room/room';
import { cardsOf, type Play, type Round } from './holdemRound';

/** What players can pay for after a hand, in gems. */
export const extraPrices = {
  /** The price for seeing the cards that were never dealt. */
  rabbit: rabbitPrice,
  /** The price for showing everybody's hand. */
  showDown: 20,
};

/** Whether there are cards of the board to pay for: those that were never dealt, because all but one had folded. */
export const canHunt = ({ isRevealed, openCount }: Round) => !isRevealed && openCount < 5;

/** What players may do after a hand: show their own cards, or pay to see those that stayed hidden. */
export function extrasOf(play: Play) {
  const { room } = play;
  const say = room.voice<HoldemEvents>();
  /** The rounds in which a player has paid to see everybody's hand. */
  const shownDown = new WeakSet<Round>();

  return {
    /**
     * Marks a card that its player has tapped, or takes the mark away. Marked cards are shown at the show-down; one
     * that is marked later is shown at once.
     */
    markCard(person: Person, fields: Fields): void {
      const { round } = play;
      const alias = wholeNumberOf(fieldsOf(fields.card).alias);
      const card = cardsOf(round, person)?.find((each) => each.alias === alias);
      if (!round || !card || !person.seat) return;
      const { seatId } = person.seat;
      const reveal = Number(fields.reveal) === 1 ? 1 : 0;
      const marks = round.marked.get(seatId) ?? new Set();
      round.marked.set(seatId, marks);
      if (reveal) marks.add(card.alias);
      else marks.delete(card.alias);
      if (play.state === 'SHOWDOWN') say.all('revealCard', { seatId, card, reveal });
    },

    /** Shows the marked cards to everybody, or only to somebody who has just joined. */
    showMarked(round: Round, to?: Person): void {
      for (const [seatId, aliases] of round.marked) {
        const cards = round.cards.get(seatId)?.filter(({ alias }) => aliases.has(alias)) ?? [];
        for (const card of cards) {
          const shown = { seatId, card, reveal: 1 } as const;
          if (to) say.to(to, 'revealCard', shown);
          else say.all('revealCard', shown);
        }
      }
    },

    hears: {
      buyRabbit(person) {
        const { round } = play;
        const canBuy = round?.result && canHunt(round) && person.seat && !round.rabbits.has(person);
        const payment = canBuy ? pay(person, extraPrices.rabbit) : tooLate;
        say.to(person, 'buyRabbitRes', { ...payment, ...(!payment.code && { rabbit: round?.board }) });
        if (payment.code || !person.seat) return;
        round?.rabbits.add(person);
        say.others(person, 'playerUsedRabbit', { seatId: person.seat.seatId });
      },

      compulsoryShowDown(person) {
        const { round } = play;
        const canBuy = round?.result && room.table.rules.isCSD && cardsOf(round, person) && !shownDown.has(round);
        const payment = canBuy ? pay(person, extraPrices.showDown) : tooLate;
        const answer = { ...payment, uid: person.account.uid };
        if (payment.code || !round) return say.to(person, 'compulsoryShowDownRes', answer);
        shownDown.add(round);
        say.to(person, 'compulsoryShowDownRes', answer);
        say.others(person, 'compulsoryShowDownRes', { code: 0, uid: person.account.uid });
        for (const [seatId, cards] of round.cards) {
          if (seatId === person.seat?.seatId) continue;
          round.marked.set(seatId, new Set(cards.map(({ alias }) => alias)));
          for (const card of cards) say.all('revealCard', { seatId, card, reveal: 1 });
        }
      },
    } satisfies Dealer['hears'],
  };
}
