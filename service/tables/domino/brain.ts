import type { PollPlayer } from '../../../src/wire/betting';
import type { DominoHand } from '../../../src/wire/dominoQQ';
import { answerTurn } from '../betting/brain';
import type { Brain } from '../room/temper';

export const dominoQQBrain: Brain = (room, person, temper) => {
  let worth = 0;
  return (event, [said]) => {
    if (event === 'deal') worth = worthOf(said as DominoHand);
    else if (event === 'pollPlayer') answerTurn(room, person, temper, said as PollPlayer, () => worth);
  };
};

/** What the tiles are worth, 0 to 1. Nearly everybody has a high first pair: with four tiles the second one tells. */
function worthOf({ cards, scores: [high = 0, low = 0], type }: DominoHand): number {
  // A special hand beats all pairs.
  if (type !== 'none') return 1;
  // 9 is the highest score. With four tiles and a lower first score, both count as one number under 90.
  if (cards.length < 4) return 0.15 + 0.6 * (high / 9) ** 3;
  return high === 9 ? 0.55 + low * 0.048 : 0.55 * ((10 * high + low) / 90) ** 3;
}
