/*
 * Pins down what the small helpers return, mostly for inputs at the edge: empty values, numbers
 * that come as text, letters of several code units. Most are plain calls compared in one table;
 * those that depend on the device or the clock have tests of their own, which replace
 * `navigator.platform`, the shell or the timers.
 */
import { expect, it, vi } from 'vitest';
import {
  ArrayBufferToBase64,
  base64ToBlob,
  clone,
  getDeviceType,
  getGuid,
  getNickName,
  getOS,
  getOSType,
  inArray,
  isEmail,
  isEmpty,
  isEmpty2,
  isGt0,
  md5,
  mySetInterval,
  nl2br,
  pad,
  str_ireplace,
  trimText,
} from './helpers';
import { store } from './store';

it('others show under the names that the player gave them, the player himself under his own', () => {
  // Player 7 is looked up twice below: player 1 sees the given name with its mark, while 7
  // himself, even as the text "7", sees "Mo".
  store.set('nickNameList', { 7: 'Shark' });
  expect([getNickName('Mo', 7, 1), getNickName('Mo', 8, 1), getNickName('Mo', '7', 7)]).toEqual(['♦Shark', 'Mo', 'Mo']);
});

// The helpers run while this table is built, so one that throws stops the whole file and not just
// its own row. In the row for `pad`, "ab" lacks three characters of 5: one goes in front and two
// behind.
it.each([
  ['long names are cut', trimText('abcdef', 4), 'abcd..'],
  ['short ones are not', trimText('abcdef', 6), 'abcdef'],
  // "น้ำ" counts as two letters, the first of them with a mark.
  ['a letter keeps its marks, and an emoji both its halves', trimText('น้ำ🦉🐦', 3), 'น้ำ🦉..'],
  ['a name of digits may come as a number', trimText(812345 as unknown as string, 4), '8123..'],
  ['empty', ['0', 0, {}, null, ' ', 5].map(isEmpty), [true, true, true, true, false, false]],
  ['empty, but no number is', [0, '', [], undefined, 'a'].map(isEmpty2), [false, true, true, true, false]],
  ['ids in lists, as numbers or texts', [inArray('3', [1, 2, 3]), inArray(null, ['null'])], [true, false]],
  ['whole amounts above 0, as typed in', [' 5 ', '0', '-1', '1.5'].map(isGt0), [true, false, false, false]],
  ['mail addresses', ['a.b+c@mail.co', 'a@b'].map(isEmail), [true, false]],
  ['filled on both sides', pad('ab', 5, '-'), '-ab--'],
  // The second word has no partner, so it is removed.
  ['words replaced in pairs, whatever their case', str_ireplace(['A', '$'], ['x'], 'aAb$'), 'xxb'],
  ['line breaks, except after markup', nl2br('a\r\n\n<p>\r\nb'), 'a<br/>\r\n<br/>\n<p>\r\nb'],
  ['digest', md5('abc'), '900150983cd24fb0d6963f7d28e17f72'],
  ['recordings', ArrayBufferToBase64(new Uint8Array([0, 255, 16])), 'AP8Q'],
])('%s', (_, result, expected) => expect(result).toEqual(expected));

it('copies keep their kind', () => {
  class Chip {
    value = 5;
  }
  // A copy by way of JSON would be a plain object and fail here.
  expect(clone(new Chip())).toBeInstanceOf(Chip);
  expect(clone([1, 2])).toEqual([1, 2]);
});

it('each login attempt has an id of its own', () => {
  // Where a UUID has its version, these ids have a 0.
  expect(getGuid()).toMatch(/^[\dA-F]{8}-[\dA-F]{4}-0[\dA-F]{3}-[\dA-F]{4}-[\dA-F]{12}$/);
  expect(getGuid()).not.toBe(getGuid());
});

it('a photo goes up as bytes', async () => {
  // The part before the comma is no data. The four characters after it stand for three bytes, the
  // same as in the row for recordings.
  const blob = base64ToBlob('data:image/png;base64,AP8Q', 'image/png');
  expect([...new Uint8Array(await blob.arrayBuffer())]).toEqual([0, 255, 16]);
});

// 1 stands for iOS. `getDeviceType` returns 0 in any browser.
it('the browser of an iPhone knows the system, but is not the app on iOS', () => {
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue('iPhone');
  expect([getOSType(), getDeviceType()]).toEqual([1, 0]);
});

it('what calls itself a Mac is a tablet when it runs the app', () => {
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue('MacIntel');
  expect(getOS()).toBe('Mac OS');
  expect(getDeviceType()).toBe(0);
  // The platform stays "MacIntel", so only the `mode` of the shell can change the answers.
  vi.stubGlobal('nativeShell', { mode: 'ios' });
  expect(getOS()).toBe('iOS');
  expect(getDeviceType()).toBe(1);
});

it('a late call does not delay the next ones', () => {
  // The fake clock has to be in place before the start is read and the first call is planned.
  vi.useFakeTimers();
  const beats: number[] = [];
  const start = Date.now();
  const beat = mySetInterval(100, () => {
    beats.push(Date.now() - start);
    // The second call comes at 100 and moves the clock on to 130. The next one is still due at
    // 200, so it waits only 70 ms; a fixed wait of 100 would give 230.
    if (beats.length === 2) vi.setSystemTime(Date.now() + 30);
  });
  beat.run();
  vi.advanceTimersByTime(350);
  beat.stop();
  // The clock stood at 380 when the beat was stopped, so a call at 400 would show up here if
  // `stop` had left it pending.
  vi.advanceTimersByTime(500);
  expect(beats).toEqual([0, 100, 200, 300]);
  vi.useRealTimers();
});
