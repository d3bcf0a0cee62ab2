import { expect, test, vi } from 'vitest';
import { findDownload } from './download';

const OWN = 'https://own/downloadlink.php';
const json = (reply: unknown) => new Response(JSON.stringify(reply));

// Each case: its name, the address at which the client shall ask for the app, what is answered, and where the player
// goes. Only our own host is asked, whatever the address says. When the answer names no address, the player goes to the
// one that was asked.
test.each<[string, string, () => Response, string]>([
  [
    'our own host names the address of the app',
    `${OWN}?v=2`,
    () => json({ android: 'https://x/a.apk' }),
    'https://x/a.apk',
  ],
  ['an error in place of an answer', `${OWN}?v=2`, () => new Response('', { status: 500 }), `${OWN}?v=2`],
  ['no JSON', '', () => new Response('<html>'), OWN],
  ["a stranger's address", 'https://x/d.php', () => new Response('', { status: 500 }), OWN],
  ['our own host, but without encryption', 'http://own/d.php', () => new Response(''), OWN],
  ['a script in place of an address', 'javascript:alert(1)', () => json({}), OWN],
  ["a script in place of the app's address", '', () => json({ android: 'javascript:alert(1)' }), OWN],
])('%s', async (_, asked, answer, expected) => {
  vi.stubGlobal('BUILD_SETTINGS', { env: 'prod', downloadAPILink: OWN });
  const fetched = vi.fn(async (_address: string) => answer());
  vi.stubGlobal('fetch', fetched);
  expect(await findDownload(asked)).toBe(expected);
  expect(fetched.mock.lastCall?.[0]).toContain(OWN);
});

const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)';

test.each([
  ['an iPad that calls itself a Mac', 'https://x/ios', MAC, true],
  ['an iPhone', 'https://x/ios', 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X)', true],
  ['a Mac', 'https://x/a.apk', MAC, false],
  ['an Android phone', 'https://x/a.apk', 'Mozilla/5.0 (Linux; Android 14) Mobile', true],
])('%s is led to %s', async (_, expected, userAgent, hasTouchScreen) => {
  vi.stubGlobal('BUILD_SETTINGS', { env: 'prod', downloadAPILink: OWN });
  vi.stubGlobal('fetch', async () => json({ android: 'https://x/a.apk', ios: 'https://x/ios' }));
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  vi.stubGlobal('document', hasTouchScreen ? { ontouchend: null } : {});
  expect(await findDownload()).toBe(expected);
});
