import { make, makeButton, showImage, write } from '../../app/pages/elements';
import { keyedList } from './keyedList';

export interface Choice<K> {
  key: K;
  text: string;
  /** The address of a small picture before the text. */
  picture?: string;
  /** The number of players behind the text, with or without that of tables: "12", "12/3". */
  players?: string;
}

/**
 * A button that tells what is chosen and opens the list of choices. `show` takes the choices and the key of the chosen
 * one. Call it again at any time: an open list stays open.
 *
 *     const menu = dropDown<number>((gid) => void load(gid));
 *     menu.show(groups.map(({ gid, name }) => ({ key: gid, text: translate(name, 'upper') })), 1);
 *     root.prepend(menu.element);
 */
export function dropDown<K extends string | number>(onChoose: (key: K) => void) {
  const label = make('span');
  const button = makeButton('btn btn-quiet', label, make('i', 'icon-arrow-right'));
  const list = make('ul');
  const element = make('div', 'drop-down', button, list);
  let chosen: K | undefined;

  const showChoices = keyedList<Choice<K>>(
    list,
    ({ key }) => key,
    () => {
      const [picture, name, players] = [make('img'), make('span'), make('span')];
      picture.alt = '';
      const count = make('small', 'soft', make('i', 'icon-user2'), ' ', players);
      const choice = makeButton('', picture, name, count);
      return {
        element: make('li', '', choice),
        show({ key, text, ...more }) {
          write(name, text);
          write(players, more.players ?? '');
          count.hidden = !more.players;
          picture.hidden = !more.picture;
          if (more.picture) showImage(picture, more.picture);
          choice.classList.toggle('active', key === chosen);
          choice.ariaCurrent = String(key === chosen);
          choice.onclick = () => {
            open(false);
            button.focus();
            onChoose(key);
          };
        },
      };
    },
  );

  const closeOnTapOutside = ({ target }: Event) => {
    if (!element.contains(target as Node)) open(false);
  };
  function open(isOpen: boolean): void {
    list.hidden = !isOpen;
    button.classList.toggle('active', isOpen);
    button.ariaExpanded = String(isOpen);
    if (isOpen) document.addEventListener('pointerdown', closeOnTapOutside);
    else document.removeEventListener('pointerdown', closeOnTapOutside);
  }
  open(false);

  button.onclick = () => open(Boolean(list.hidden));
  element.addEventListener('focusout', ({ relatedTarget }) => {
    if (relatedTarget && !element.contains(relatedTarget as Node)) open(false);
  });
  element.onkeydown = (event) => {
    if (event.key === 'Escape') {
      open(false);
      button.focus();
    }
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
    event.preventDefault();
    open(true);
    const choices = [...list.querySelectorAll('button')];
    const index = choices.indexOf(document.activeElement as HTMLButtonElement);
    choices[event.key === 'ArrowDown' ? index + 1 : index - 1]?.focus();
  };

  function show(choices: readonly Choice<K>[], key: K): void {
    chosen = key;
    write(label, choices.find((choice) => choice.key === key)?.text ?? '');
    showChoices(choices);
  }
  return { element, show };
}
