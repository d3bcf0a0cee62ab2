import { make } from '../../app/pages/elements';
import { formatDate, getDateDay, setDateByLang } from '../../app/texts/dates';
import { isChinese, upper } from '../../app/texts/texts';
import { monthOf } from '../words/format';
import { button, type Content } from './pieces';

/** A row of tabs, by key. `mark` shows one as chosen; a press does that too. */
export function tabs<Key extends string>(labels: Record<Key, Content[]>, onChoose: (key: Key) => void, className = '') {
  const buttons = (Object.keys(labels) as Key[]).map((key) => {
    const choose = () => {
      mark(key);
      onChoose(key);
    };
    const tab = button('nav-link', choose, ...labels[key]);
    tab.dataset.tab = key;
    return tab;
  });

  function mark(key: Key): void {
    for (const tab of buttons) {
      tab.classList.toggle('active', tab.dataset.tab === key);
      tab.ariaPressed = String(tab.dataset.tab === key);
    }
  }
  const items = buttons.map((tab) => make('li', 'nav-item', tab));
  return { element: make('ul', `nav nav-pills nav-fill ${className}`, ...items), mark };
}

/** The date of today, "YYYY-MM-DD". */
export const today = () => formatDate(Date.now()).join('-');

/** Tabs for today and the six days before, by their dates as "YYYY-MM-DD". */
export function weekTabs(onChoose: (date: string) => void) {
  const days = Array.from({ length: 7 }, (_, daysAgo) => {
    const date = new Date();
    date.setDate(date.getDate() - daysAgo);
    const day = date.getDate();
    const text = isChinese() ? `${upper(monthOf(date))}${setDateByLang(day)}` : `${day}/${date.getMonth() + 1}`;
    return [
      formatDate(date).join('-'),
      [upper(getDateDay(date) ?? ''), make('span', '', daysAgo ? text : upper('today'))],
    ];
  });
  const week = tabs<string>(Object.fromEntries(days), onChoose, 'week');
  week.mark(today());
  return week.element;
}
