import { expect, test, vi } from 'vitest';
import { findDownload } from './download';

const OWN = 'https://own/downloadlink.php';
const store = (reply: unknown) => new Response(JSON.stringify(reply));

test.each<[string, string, () => Response, string]>([
  ['our host asks another one', `${OWN}?v=2`, () => store({ android: 'https://x/a.apk' }), 'https://x/a.apk'],
  ['no answer', `${OWN}?v=2`, () => new Response('', { status: 500 }), `${OWN}?v=2`],
  ['no JSON', '', () => new Response('<html>'), OWN],
  ["a stranger's address", 'https://x/d.php', () => new Response('', { status: 500 }), OWN],
  ['the same without encryption', 'http://own/d.php', () => new Response(''), OWN],
  ['a script for an address', 'javascript:alert(1)', () => store({}), OWN],
  ['a script for an app', '', () => store({ android: 'javascript:alert(1)' }), OWN],
])('%s', async (_, asked, answer, expected) => {
  vi.stubGlobal('BUILD_SETTINGS', { env: 'prod', downloadAPILink: OWN });
  const fetched = vi.fn(async (_address: string) => answer());
  vi.stubGlobal('fetch', fetched);
  expect(await findDownload(asked)).toBe(expected);
  expect(fetched.mock.lastCall?.[0]).toContain(OWN);
});
