import credits from '../../../CREDITS.md?raw';
import { $app } from '../../app/app';
import { finder, make, write } from '../../app/pages/elements';
import { writeCopyrightLine } from '../parts/form';
import { openSettingsPage } from './settingsPage';

/** The page that tells the client's version, and whose works and licences it uses. */
export async function version_info(): Promise<void> {
  await openSettingsPage({ key: 'versionInfo', path: 'dist/html/lobby_version.html', build });
}

function build(root: HTMLElement): void {
  const find = finder(root);
  write(find('#versionNo'), `v${$app.version}`);
  write(find('#versionReleaseDate'), $app.release_date);
  writeCopyrightLine(root);

  const [works = '', ...licences] = credits.split(/^## /m);
  // The first two lines of the table are its head.
  const tableLines = works.split('\n').filter((line) => line.startsWith('|'));
  find('#versionCredits').append(
    make('h2', 'group-title', 'With the work of'),
    make('dl', 'panel', ...tableLines.slice(2).flatMap(workEntry)),
    ...licences.map(licencePanel),
  );
}

/** Writes a row of the table of works: what it is, from whom, and under which licence. */
function workEntry(row: string): HTMLElement[] {
  const [, what = '', from = '', terms = ''] = row.split('|').map((cell) => cell.trim());
  return [make('dt', '', what), make('dd', '', ...withLinks(`${from} · ${terms}`))];
}

/** Makes links of the Markdown links in a text, "[name](address)". */
function withLinks(text: string): (Node | string)[] {
  return text.split(/(\[.+?\]\(.+?\))/).map((piece) => {
    const [, name, href] = /^\[(.+)\]\((.+)\)$/.exec(piece) ?? [];
    return name ? Object.assign(make('a', '', name), { href, target: '_blank', rel: 'noopener noreferrer' }) : piece;
  });
}

/** A panel with a licence under its title, from its section of the Markdown file. */
function licencePanel(section: string): HTMLElement {
  const [title = '', ...lines] = section.split('\n');
  const paragraphs = lines
    .join('\n')
    .replace(/```\w*/g, '')
    .trim()
    .split(/\n\s*\n/);
  const summary = make('summary', '', title, make('i', 'icon-arrow-right'));
  return make('details', 'panel fold', summary, ...paragraphs.map((text) => make('p', '', text)));
}
