import { $app } from '../../../app/app';
import { isGame } from '../../../app/GameType';
import { roundTo } from '../../../app/texts/numbers';
import type { GameId } from '../../../wire/basics';
import type { PlayerStatistics } from '../../../wire/http/inGame';

/**
 * A line of the statistics: the text key of what it counts, and its per cent. Some lines have no figure, only the text.
 */
export type Figure = [label: string, perCent?: number];

export function figuresOf(gameId: GameId, statistics: Partial<PlayerStatistics>): Figure[] {
  // Rounds the share as well, since 0.2855 * 100 is 28.549999999999997.
  const perCent = (share: unknown, decimals: number) =>
    roundTo(roundTo(Number(share) || 0, decimals + 2) * 100, decimals);
  const whole = (share: unknown) => Math.min(100, Math.trunc(perCent(share, 1)));
  if ($app.pokerGameIds.includes(gameId)) {
    // Hands with chips put in by choice, with a raise before the flop, taken to the show-down; and show-downs won.
    return [
      ['VPIP', perCent(statistics.vpip, 1)],
      ['PFR', perCent(statistics.pfr, 2)],
      ['WTSD', whole(statistics.wtsd)],
      ['WSSD', whole(statistics.wssd)],
    ];
  }
  // Servers send no win rate, and don't tell which hands are windfalls (lucky) or jinxes (unlucky), so these lines have
  // no figure.
  const masukLines: Figure[] = [['win rate'], ['windfall hands']];
  // For no known reason the line "claim" of masuk has no figure either, though servers count the claims there.
  if (isGame(gameId, 'Masuk2')) return [...masukLines, ['jinx hands'], ['claim']];
  if (isGame(gameId, 'Masuk5', 'Masuk7', 'Masuk11')) return [...masukLines, ['jinx hands']];
  // Premium hands are those that the player has claimed.
  const { claim, rounds } = statistics;
  const premium = Number(rounds) > 0 ? perCent(Number(claim) / Number(rounds), 1) : 0;
  return isGame(gameId, 'Masuk8', 'Masuk9') ? [...masukLines, ['premium hands', premium]] : [];
}
