import { $app } from '../../app/app';
import type { Style } from '../../app/contracts/styles';
import { USUAL_FORM } from '../../app/GameType';
import { make, makeButton, makeImage } from '../../app/pages/elements';
import { store } from '../../app/store';
import { cardStyle, tableStyle } from '../../ingame/table/styles';
import type { GameId } from '../../wire/basics';
import './settings.css';

/**
 * The choice of the cards, or tiles, of a game. Its open tables follow it. The web store knows a style by its product,
 * `pid`, and its code, `identify`.
 */
export function cardStyleChoice(gameId: GameId, styles: readonly Style[]): HTMLElement {
  const [file, name] = $app.isDomino(gameId, USUAL_FORM)
    ? ['dominoTiles', 'Domino Style']
    : ['pokerCards', 'Card Style'];
  return styleChoice(styles, {
    chosen: () => cardStyle(gameId),
    name,
    sample(id) {
      const src = `${$app.gameHtmlPath}dist/images/game_sprites/v${id}-${file}-select.png${BUILD_SETTINGS.cacheVersion}`;
      return makeImage(src);
    },
    async save({ id, pid = '', identify = '' }) {
      const isSaved = BUILD_SETTINGS.hasGameStore
        ? await $app.setStoreCardStyle({ gameId, pid, identify })
        : (await $app.setCardStyle({ gameId, cardStyle: Number(id) })) && keep('cardStyleList', gameId, id);
      if (isSaved) $app.preferencesEvent.emit('setCardStyle');
    },
  });
}

/** The choice of the felt of a game. Its open tables follow it. */
export function tableStyleChoice(gameId: GameId, styles: readonly Style[]): HTMLElement {
  return styleChoice(styles, {
    chosen: () => tableStyle(gameId),
    name: 'Table Style',
    sample: (id) => make('span', `table-style-${id}`),
    async save({ id, pid = '', identify = '' }) {
      const isSaved = BUILD_SETTINGS.hasGameStore
        ? await $app.setStoreBackgroundStyle({ gameId, pid, identify })
        : (await $app.setBackgroundStyle({ gameId, bgId: Number(id) })) && keep('tableBg', gameId, id);
      if (isSaved) $app.preferencesEvent.emit('setBackgroundStyle');
    },
  });
}

/** Remembers the number of a style for a game on the device. */
function keep(record: 'cardStyleList' | 'tableBg', gameId: GameId, id: Style['id']): true {
  store.set(record, { ...store.get(record), [`g${gameId}`]: Number(id) });
  return true;
}

/** What the choices of cards and felts do each in their own way. */
interface StyleKind {
  /** The number of the style in use. */
  chosen(): number;
  /** The name of the choice, for those who can't see the samples. */
  name: string;
  sample(id: number): HTMLElement;
  save(style: Style): Promise<void>;
}

function styleChoice(styles: readonly Style[], { chosen, name, sample, save }: StyleKind): HTMLElement {
  const choices = styles.map((style) => {
    const id = Number(style.id);
    const button = makeButton('click-resize', sample(id), make('i', 'icon-tick2'));
    button.ariaLabel = `${name} ${id}`;
    button.onclick = async () => {
      mark(id);
      await save(style);
      // The tick goes back where a choice could not be saved.
      mark(chosen());
    };
    return { id, button };
  });
  function mark(selected: number): void {
    for (const { id, button } of choices) {
      button.classList.toggle('selected', id === selected);
      button.ariaPressed = String(id === selected);
    }
  }
  mark(chosen());
  return make('div', 'style-choice', ...choices.map(({ button }) => button));
}
