import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../app';
import { findOtherLine, setDomain } from './lines';

/** What a domain answers that knows a line for each of these names. */
const iniData = (...names: string[]) => ({ urls: names.map((name) => ({ api: `${name}.api`, game: `${name}.game` })) });

/** Lets each host answer in its way: a body after some ms; a status; nothing at all. */
function letHostsAnswer(answers: Record<string, [ms: number, reply: unknown] | number | 'silent'>): void {
  vi.stubGlobal('fetch', async (address: string) => {
    const answer = answers[new URL(address).host] ?? 'silent';
    if (answer === 'silent') return new Promise(() => {});
    if (typeof answer === 'number') return new Response('', { status: answer });
    const [ms, reply] = answer;
    await new Promise((resolve) => setTimeout(resolve, ms));
    return new Response(JSON.stringify(reply));
  });
}

beforeEach(() => {
  vi.useFakeTimers();
  // The client takes the line whose picture comes first. Here the `fetch` above brings the pictures.
  const Picture = class {
    src = '';
    async decode() {
      if (!(await fetch(this.src)).ok) throw new Error('No picture');
    }
  };
  vi.stubGlobal('Image', Picture);
  const backupDomains = ['https://one', 'https://two'];
  vi.stubGlobal('BUILD_SETTINGS', { env: 'prod', isAppLogin: false, gameRelativePath: '/hub', backupDomains });
  return () => vi.useRealTimers();
});

// Each case: its name, how the hosts answer, and the addresses for requests, sockets and files, if a line was found.
test.each<[string, Parameters<typeof letHostsAnswer>[0], string | undefined]>([
  [
    'the quicker line wins',
    { one: [9, iniData('a', 'b')], 'a.api': [90, ''], 'b.api': [50, ''] },
    'https://b.api/mem/ https://b.game https://b.api/hub/',
  ],
  [
    'a domain that is down does not hold up the other, nor does a dead line',
    { one: 502, two: [9, iniData('a', 'b')], 'a.api': 404, 'b.api': [50, ''] },
    'https://b.api/mem/ https://b.game https://b.api/hub/',
  ],
  ['a domain without lines', { one: [9, {}], two: [9, { urls: [] }] }, undefined],
  ['no domain answers', {}, undefined],
  [
    'no line has the picture: the first is taken',
    { one: [9, iniData('a', 'b')], 'a.api': 404, 'b.api': 404 },
    'https://a.api/mem/ https://a.game https://a.api/hub/',
  ],
])('%s', async (_, answers, expected) => {
  letHostsAnswer(answers);
  const found = setDomain();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await found).toBe(Boolean(expected));
  if (expected) expect([$app.gameApiUrl, $app.gameServerUrl, $app.gameHtmlPath].join(' ')).toBe(expected);
});

test('a player in the lobby gets another line when his own is dead; tables look after theirs', async () => {
  const lines = iniData('a', 'b');
  const change = async (answers: Parameters<typeof letHostsAnswer>[0], step: () => Promise<unknown>) => {
    letHostsAnswer(answers);
    const done = step();
    await vi.advanceTimersByTimeAsync(20_000);
    await done;
    return $app.gameServerUrl;
  };
  await change({ one: [9, lines], 'a.api': [50, ''], 'b.api': [90, ''] }, setDomain);
  $app.gameTable = [{} as (typeof $app.gameTable)[number]];
  expect(await change({ 'b.api': [90, ''] }, findOtherLine)).toBe('https://a.game');
  $app.gameTable = [];
  expect(await change({}, findOtherLine)).toBe('https://a.game');
  expect(await change({ 'b.api': [90, ''] }, findOtherLine)).toBe('https://b.game');
});
