import { expect, test, vi } from 'vitest';
import { findDownload } from './download';

const OWN = 'https://own/downloadlink.php';
const store = (reply: unknown) => new Response(JSON.stringify(reply));

test.each<[string, string, () => Response, string]>([
  ['the store', 'https://x/d.php', () => store({ android: 'https://x/a.apk' }), 'https://x/a.apk'],
  ['no answer', 'https://x/d.php', () => new Response('', { status: 500 }), 'https://x/d.php'],
  ['no JSON', 'https://x/d.php', () => new Response('<html>'), 'https://x/d.php'],
  ['a script for an address', 'javascript:alert(1)', () => store({}), OWN],
  ['a script for an app', 'https://x/d.php', () => store({ android: 'javascript:alert(1)' }), 'https://x/d.php'],
  ['no address', '', () => store({ android: 'https://own/a.apk' }), 'https://own/a.apk'],
])('%s', async (_, asked, answer, expected) => {
  vi.stubGlobal('BUILD_SETTINGS', { env: 'prod', downloadAPILink: OWN });
  vi.stubGlobal('fetch', async () => answer());
  expect(await findDownload(asked)).toBe(expected);
});
