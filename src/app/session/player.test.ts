/*
 * Checks which addresses a player's photo may get: a file on the API host, a picture elsewhere, or
 * the default picture as the sign of a refusal. Importing the player module puts its methods on
 * the shared `$app`, and the API address has to be set before a test asks for a photo.
 */
import { beforeAll, expect, test } from 'vitest';
import { $app } from '../app';
import './player';

const API = 'https://api.example/';
/** The picture for players without a photo. */
const NOBODY = 'images/defaultHead.png';
/** The folder of the photos that cameras take at the tables. */
const LIVE = 'images/upload/head/';

beforeAll(() => {
  $app.gameApiServer = API;
});

// An encoded slash survives the parsing of the address, so "..%2f" is found only after decoding.
// "100%.jpg" cannot be decoded at all, which also counts as a refusal.
test.each([
  ['7-1.jpg', `${LIVE}7-1.jpg`],
  ['today/7.jpg?v=a/../b', `${LIVE}today/7.jpg?v=a/../b`],
  ['//evil.example/x', `${LIVE}/evil.example/x`],
  ['https://evil.example/x', `${LIVE}https://evil.example/x`],
  ['7.jpg#1', `${LIVE}7.jpg`],
  ['../../../mem/logout.php?x=', NOBODY],
  ['..\\..\\../mem/logout.php', NOBODY],
  ['.\t./.\n./%2E%2e/mem/logout.php', NOBODY],
  ['..%2f..%2F..%2fmem/logout.php', NOBODY],
  ['..%5cother.jpg', NOBODY],
  ['../other/7.jpg', NOBODY],
  ['100%.jpg', NOBODY],
])('a live photo called %j stays in its folder', (file, expected) => {
  expect($app.getHeadUrl(file, `/${LIVE}`)).toBe(API + expected);
});

// "//%6dem/logout.php" decodes to "/mem/logout.php" once its slashes are merged, and is refused.
// The path "/mem/" on the other host passes, since paths are checked on the API host alone.
test.each([
  ['/images/upload/head/7.png', `${API}images/upload/head/7.png`],
  ['photos/7/me.png?v=2', `${API}photos/7/me.png?v=2`],
  ['https://cdn.example/7.png', 'https://cdn.example/7.png'],
  ['https://cdn.example/mem/100%.png', 'https://cdn.example/mem/100%.png'],
  ['/images/../mem/logout.php', API + NOBODY],
  ['//%6dem/logout.php', API + NOBODY],
  ['https:api.example/apis/x.php', API + NOBODY],
])('the photo %j is a file, and no order to the server', (head, expected) => {
  expect($app.getHeadUrl(head)).toBe(expected);
});

test('a photo at a table is fetched anew, also one with a query', () => {
  expect($app.getIngameHeadUrl('7.png')).toMatch(/7\.png\?time=\d+$/);
  expect($app.getIngameHeadUrl('7.png?v=2')).toMatch(/7\.png\?v=2&time=\d+$/);
});
