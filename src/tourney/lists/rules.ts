import { make, words } from '../../app/pages/elements';
import { initialPage } from '../../app/pages/fragments';
import { getDefaultLanguage, isChinese } from '../../app/texts/texts';
import { ask } from '../parts/ask';
import { tabs } from '../parts/tabs';

const PAGES = ['general', 'gameplay', 'disclaimers'] as const;
type RulePage = (typeof PAGES)[number];

/** Shows the rules of all tournaments, on three tabs; `first` is the one that is open, 0 to 2. */
export async function showTourneyRulesInfo(first = 0): Promise<void> {
  const text = make('div', 'tn-rules');
  const labels = {
    general: [words('tournament general rules')],
    gameplay: [words('gameplay rules')],
    disclaimers: [words('terms & disclaimers')],
  };
  const pages = tabs(labels, setTourneyRules);
  let chosen: RulePage;

  async function setTourneyRules(page: RulePage): Promise<void> {
    chosen = page;
    pages.mark(page);
    // The rules are written in Chinese and in English.
    const name = `${isChinese() ? getDefaultLanguage() : 'en'}_tn_${page}_rules`;
    const content = await initialPage(name, `dist/html/game_rules/${name}.html`);
    if (chosen === page) text.replaceChildren(content ?? '');
  }

  void setTourneyRules(PAGES[first] ?? 'general');
  await ask({ title: 'tournament rules', body: make('div', '', pages.element, text) });
}
