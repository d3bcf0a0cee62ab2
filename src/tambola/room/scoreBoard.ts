import { sameId } from '../../app/ids';
import { find, make, write } from '../../app/pages/elements';
import { store } from '../../app/store';
import { type Entry, keyedList } from '../../lobby/parts/keyedList';
import type { Id, Player } from '../../wire/basics';
import { faceOf, picture, setPicture } from '../parts/pictures';
import { counted } from '../parts/words';
import { type Draw, getPlayerByUid } from './draw';
import { BALLS, type Lottery } from './stage';

const LISTED_PLAYERS = 10;

export const isSelf = (uid: Id | undefined) => sameId(uid, store.get('gameUser')?.userInfo.id);

/** A player in a list: face, name, and a note such as what he has won. */
export function playerRow(): Entry<Partial<Player> & { note?: string }> {
  const [face, name, note] = [picture('user-placeholder', 'tbl-face'), make('span', 'playerName'), make('b')];
  const element = make('li', 'tbl-player', face, name, note);
  return {
    element,
    show(player) {
      setPicture(face, faceOf(player.head));
      write(name, player.name ?? '');
      write(note, player.note ?? '');
      element.classList.toggle('self', isSelf(player.uid));
    },
  };
}

/**
 * Makes the list of players nearest to a prize, and the ninety numbers in columns of `rows` each. Returns the function
 * that shows a draw in both.
 */
export function scoreBoard(root: HTMLElement, rows: number) {
  const showRanks = keyedList(find(root, '.tbl-ranks'), ({ uid }) => uid, playerRow);
  const summary = find(root, '.tbl-summary');
  const numbers = Array.from({ length: BALLS }, (_, index) => make('li', '', make('b', '', String(index + 1))));
  summary.style.setProperty('--rows', String(rows));
  summary.append(...numbers);

  return (lottery: Lottery | undefined, { out, ranks, won }: Draw): void => {
    const nearest = won.has('FullHouse') ? [] : ranks.slice(0, LISTED_PLAYERS);
    showRanks(
      nearest.map(({ uid, balanceBall }) => ({
        ...getPlayerByUid(lottery, uid),
        uid,
        note: counted(balanceBall, 'ball'),
      })),
    );
    find(root, '.tbl-rank-empty').hidden = nearest.length > 0 || won.has('FullHouse');
    // The full house ends the round, and clears the board: `latest` is only seen on a marked number.
    for (const [index, item] of numbers.entries()) {
      item.classList.toggle('marked', !won.has('FullHouse') && out.includes(index + 1));
      item.classList.toggle('latest', out[0] === index + 1);
    }
  };
}
