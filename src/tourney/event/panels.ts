import { make, write } from '../../app/pages/elements';
import type { Scope } from '../../app/scope';
import { checkNumCommas } from '../../app/texts/numbers';
import { cap, upper } from '../../app/texts/texts';
import type { Id } from '../../wire/basics';
import type { EventDetail, FullTourneyData } from '../../wire/tourney';
import { icon, whenChanged } from '../parts/pieces';
import { tabs } from '../parts/tabs';
import { isRunning, stacksOf } from '../words/standings';
import { blinds, factList, generalInfo, prizes, satellites } from './facts';
import { levelTexts } from './levelTexts';
import { liveTables, wholeChips } from './liveTables';
import { playerList } from './players';

const HEADINGS = {
  live: 'live info',
  info: 'general info',
  players: 'players',
  tables: 'tables',
  prizes: 'prizes',
  blinds: 'blinds structure',
  satellite: 'satellites',
};
type PanelName = keyof typeof HEADINGS;

/**
 * The panels that are shown: "still" before the start and after the end, and the two tabs "live" and "info" while the
 * event runs.
 */
const SHOWN: Record<'still' | 'live' | 'info', PanelName[]> = {
  still: ['info', 'players', 'prizes', 'blinds', 'satellite'],
  live: ['live', 'players', 'tables'],
  info: ['info', 'prizes', 'blinds', 'satellite'],
};

export interface PanelOptions {
  /** The club as whose member the player looks at the event. */
  cid: Id;
  /** True in a side panel at a table: the blinds have short headings, and no links lead away from the tables. */
  isAtTable: boolean;
  /** True when the host shows level and stacks itself. */
  hasOwnFigures?: boolean;
}

/** All there is to know of an event, in panels of which at most one is open. */
export function eventPanels(scope: Scope, { cid, isAtTable, hasOwnFigures }: PanelOptions) {
  const panels = Object.fromEntries(
    Object.keys(HEADINGS).map((name) => [name, makePanel(name as PanelName)]),
  ) as Record<PanelName, ReturnType<typeof makePanel>>;
  const [players, tables] = [playerList(), liveTables(cid)];
  panels.players.body.append(players.element);
  panels.tables.body.append(tables.element);

  let tab: 'live' | 'info' = 'live';
  let shownSet: keyof typeof SHOWN | undefined;
  let detail: EventDetail | undefined;
  let stacks: ReturnType<typeof stacksOf>;
  let live: FullTourneyData | undefined;

  const mainTabs = tabs({ live: [upper('live info')], info: [upper('tourney info')] }, (chosen) => {
    tab = chosen;
    arrange();
  });
  mainTabs.mark(tab);
  const element = make('div', 'tn-ev-main', mainTabs.element, ...Object.values(panels).map(({ box }) => box));
  element.hidden = true;

  function makePanel(name: PanelName) {
    const [badge, body] = [make('span', 'badge'), make('div', 'body')];
    const summary = make('summary', '', cap(HEADINGS[name]), badge, icon('arrow-right'));
    const box = make('details', 'panel', summary, body);
    box.dataset.panel = name;
    summary.onclick = () => {
      for (const other of Object.values(panels)) if (other.box !== box) other.box.open = false;
      if (name === 'tables' && live) tables.show(live);
    };
    return { box, badge, body, draw: whenChanged(body) };
  }

  /** Shows the panels that belong to the state of the event and to the chosen tab. */
  function arrange(): void {
    if (!detail) return;
    const { tourney } = detail;
    const nextSet = isRunning(tourney) ? tab : 'still';
    const hasContent = (name: PanelName) =>
      name === 'satellite' ? tourney.satellites?.length : name !== 'live' || !hasOwnFigures;
    const shown = SHOWN[nextSet].filter(hasContent);
    mainTabs.element.hidden = nextSet === 'still';
    for (const [name, { box }] of Object.entries(panels)) {
      box.hidden = !shown.includes(name as PanelName);
      if (nextSet !== shownSet) box.open = name === shown[0];
    }
    shownSet = nextSet;
  }

  function showFigures(): void {
    if (!panels.live.box.open) return;
    const level = live && levelTexts(live);
    const withStakes = (name = '-', stakes = '') => [name, ' ', make('span', 'badge', stakes)];
    const stack = (amount?: number) => (amount === undefined ? '-' : wholeChips(amount));
    const entries = checkNumCommas(live?.totalEntries ?? detail?.tourney.entries);
    // A fact without content is left out: so is the break in a tournament without breaks.
    panels.live.draw([level, stacks, entries], () => [
      factList([
        ['current level', ...withStakes(level?.level, level?.stakes)],
        ['next level', ...withStakes(level?.nextLevel, level?.nextStakes)],
        ['time to next level', level?.toLevel ?? '-'],
        ['time to next break', level?.toBreak ?? ''],
        ['largest stack', stack(stacks?.largest)],
        ['smallest stack', stack(stacks?.smallest)],
        ['average stack', stack(stacks?.average)],
        ['total entries', entries],
      ]),
    ]);
  }
  scope.every(250, showFigures);

  return {
    element,

    show(next: EventDetail): void {
      const { tourney, prize, prizePool, blind } = next;
      // Figures that change all the time are left out: a panel is drawn anew only when its own content changes.
      const rules = { ...tourney, leftTime: 0, lateEntryLeftTime: 0, entries: 0, players: 0, totalPool: 0 };
      detail = next;
      stacks = stacksOf(next);
      element.hidden = false;
      arrange();
      showFigures();
      write(panels.players.badge, checkNumCommas(players.show(next)));
      write(panels.satellite.badge, tourney.satellites?.length ?? 0);
      panels.info.draw(rules, () => generalInfo(tourney, !isAtTable));
      panels.prizes.draw([rules, prize, prizePool], () => prizes(next));
      panels.blinds.draw(blind ?? [], () => blinds(next, isAtTable));
      panels.satellite.draw(tourney.satellites ?? [], () => satellites(tourney, !isAtTable));
    },

    showLive(next: FullTourneyData): void {
      live = next;
      write(panels.tables.badge, live.tables.length);
      if (panels.tables.box.open) tables.show(live);
      showFigures();
    },
  };
}
