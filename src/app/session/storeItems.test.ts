import { expect, test, vi } from 'vitest';
import type { Product } from '../../wire/http/session';
import { $app } from '../app';

vi.stubGlobal('BUILD_SETTINGS', { hasGameStore: true });
const { gameSetting } = await import('./storeItems');

test('what the player owns for a game of dominoes, in order; strange items and those of other games are left out', () => {
  // The types: 1 is an emoji set, 9 a table style, 10 a tile style, 14 a card style. The status is 1 for what he owns.
  // The last table style that this client knows is ts20.
  const items = [
    [1, 'e_fish', 0],
    [1, 'e_cat', 1],
    [1, 'e_unknown', 1],
    [9, 'ts10', 1],
    [9, 'ts9', 1],
    [9, 'ts3', 0],
    [9, 'ts21', 1],
    [14, 'pk_cs2', 1],
    [10, 'dm_cs6', 1],
  ].map(([ptype, identify, status], id) => ({ ptype, identify, status, id })) as Product[];
  const setting = gameSetting(items, true);
  // Emoji sets that he does not own are listed too, as locked ones. The number of e_cat is 4, that of e_fish 5.
  expect(setting.EmojiList).toEqual([
    { emojiID: 4, isLock: false },
    { emojiID: 5, isLock: true },
  ]);
  expect(setting.TableStyle.map(({ id }) => id)).toEqual([9, 10]);
  expect(setting.CardStyle).toEqual([{ id: 6, pid: 8, identify: 'dm_cs6' }]);
});

test('an item that this client does not know shows as the first of its kind', () => {
  const { avatarFrame, allinAnimate, tableStyle, cardStyle } = $app.storeItemMap;
  // The frames that it knows are af1 to af21, and af100.
  expect([avatarFrame('af21'), avatarFrame('af100'), avatarFrame('af22'), avatarFrame()]).toEqual(
    ['af21', 'af100', 'af1', 'af1'].map((code) => `misc-avatarFrame-${code}.png`),
  );
  expect(allinAnimate('aa9')).toBe('spine_headAllIn-aa1.json');
  // With `true`, a style of dominoes is asked for.
  expect([tableStyle('ts20'), tableStyle('xx'), cardStyle('pk_cs7', false), cardStyle('pk_cs7', true)]).toEqual([
    20, 1, 7, 1,
  ]);
});
