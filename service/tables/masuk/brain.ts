import type { CardLevels, MasukCommand, MasukEvents } from '../../../src/wire/masuk';
import { pick } from '../../luck';
import type { Brain } from '../room/temper';
import { byPoints } from '../tiers/worth';

export const masukBrain: Brain = (room, person, temper) => {
  function decide({ cards, canClaim, autoCardLevels, autoList }: MasukEvents['deal'][0]): MasukCommand {
    if (canClaim) return { command: 'choose', data: { combo: true } };
    // This service proposes one way to lay the cards in `autoCardLevels`, or three in `autoList`, the best first:
    // careless bots often take the second.
    const single = autoCardLevels as CardLevels | undefined;
    const cardLevels = single ?? autoList?.[room.random() < temper.care ? 0 : 1] ?? autoList?.[0];
    if (cardLevels) return { command: 'choose', data: { combo: false, cardLevels } };
    // Only 3 pic switch proposes nothing: its players keep their cards, or change one, as bold bots do more often.
    const isGood = byPoints(cards).odds > 0.45 + 0.2 * temper.drive;
    return isGood ? { command: 'stay' } : { command: 'change', data: { card: pick(cards, room.random) } };
  }

  return (event, args) => {
    if (event !== 'deal') return;
    const dealt = args[0] as MasukEvents['deal'][0];
    const thinkingMs = 3000 + room.random() * (4000 + 1000 * dealt.cards.length);
    room.clock.after(thinkingMs, () => room.hear(person, 'gameControl', [decide(dealt)]));
  };
};
