import { $app } from '../../../app/app';
import { GameType, isGame, USUAL_FORM } from '../../../app/GameType';
import { make } from '../../../app/pages/elements';
import { cap, translate } from '../../../app/texts/texts';
import { infoTable } from './infoTable';

/** The modes of the masuk family, and what a player gains who beats one other player, or all of them, on all tiers. */
const MODES: [name: string, beatsOne: string, beatsAll: string][] = [
  ['classic', '-', '-'],
  ['multiplier', 'x 2 Points', 'x 2 Points'],
  ['extreme', 'x 2 Points', 'x 4 Points'],
];

const JOKERS = [
  'Joker cards may be represented as anything to form the best hand possible.',
  'Do note that natural cards are always stronger than joker cards.',
  '* Combos with joker cards cannot be claimed',
];

const paragraph = (key: string, className = '') => make('p', className, translate(key));

/** The explanation of a game's modes; empty for a game whose modes are not explained. */
export function modeInfo(gameId: number): HTMLElement[] {
  if (isGame(gameId, 'ggniu'))
    return Object.values($app.GamesEnum[GameType.ggniu]?.[USUAL_FORM].modeDetails ?? {}).flatMap(modeWithText);
  if (!isGame(gameId, 'Masuk2', 'Masuk5', 'Masuk7', 'Masuk8', 'Masuk11')) return [];
  const hasTwoModes = isGame(gameId, 'Masuk8');
  const modes = MODES.slice(0, hasTwoModes ? 2 : 3).map((mode) => mode.map(cap));
  const allTiers = translate('on all tiers');
  return [
    paragraph(
      hasTwoModes
        ? 'There are two game-play modes available with varying intensity levels and payouts.'
        : 'There are three game-play modes available with varying intensity levels.',
    ),
    infoTable([cap('mode'), `${cap('win a player')} ${allTiers}`, `${cap('win all players')} ${allTiers} *`], modes),
    paragraph('* min. 4 players in table', 'footnote'),
    make('h3', 'group-title', cap('joker mode')),
    ...JOKERS.map((key) => paragraph(key)),
  ];
}

/** A mode with its description: "2-Suicide Mode: Players …". */
function modeWithText(mode: string): HTMLElement[] {
  const [name = '', ...text] = mode.split(/[:：]/);
  return [make('h3', 'group-title', name), make('p', '', text.join(':').trim())];
}
