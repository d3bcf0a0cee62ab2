/*
 * Checks how text and messages from outside are made harmless or dropped before the player meets
 * them: markup of operators, names of winners, messages of framed pages. The modules with mocked
 * dependencies are imported dynamically, after the mocks are set up. The notice mock is the state
 * that the last test reads: a call on it means that a message was listened to.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../app';
import { operatorMarkup } from '../pages/operatorMarkup';

vi.mock('../sound', () => ({}));
/**
 * The mock factory below is moved above ordinary constants, so the function it returns has to be
 * hoisted as well.
 */
const notice = vi.hoisted(() => vi.fn());
vi.mock('../dialogs/notices', () => ({ showNotice: notice }));
await import('../pages/pageChannel');
const { maskName } = await import('./infoService');

test.each([
  ['<b>Cup</b> at <i style="color: red">20:00</i><br>', '<b>Cup</b> at <i style="color: red;">20:00</i><br>'],
  ['<img src=x onerror=alert(1)>Hello', 'Hello'],
  ['<b onclick="alert(1)">Hi</b><script>alert(1)</script>', '<b>Hi</b>'],
  ['<a href="javascript:alert(1)">Win</a>', '<a>Win</a>'],
  ['1 < 2 & 3', '1 &lt; 2 &amp; 3'],
])("an operator's notice %s shows as %s", (text, shown) => {
  expect(operatorMarkup(text)).toBe(shown);
});

// Others read the last three letters, but never a whole name: of three letters the last one is left out, of two the
// first. A letter counts as one with its marks.
test.each([
  ['Marina', '*****ina'],
  ['Ann', '*****An'],
  ['Bo', '*****o'],
  ['X', '*****'],
  ['สมศักดิ์', '*****ศักดิ์'],
])('others read the jackpot winner %s as %s', (name, shown) => {
  expect(maskName(name)).toBe(shown);
});

test('only pages in our frames are listened to', () => {
  const frame = document.createElement('iframe');
  frame.src = 'https://store.example/?x=1';
  const [store, stranger] = [{}, {}] as Window[];
  Object.defineProperty(frame, 'contentWindow', { value: store });
  $app.libComm.add(frame);
  const say = (source: Window | undefined, origin: string) => {
    const event = new MessageEvent('message', { data: { message: 'APIerror', data: { errMsg: 'Closed' } } });
    // Both fields are getters on the prototype; own properties cover them, so that plain objects
    // can pass as windows.
    Object.defineProperties(event, { source: { value: source }, origin: { value: origin } });
    window.dispatchEvent(event);
  };
  // Each of these three fails in one point: an unknown window, a foreign origin, no window.
  say(stranger, 'https://store.example');
  say(store, 'https://evil.example');
  say(undefined, 'https://store.example');
  expect(notice).not.toHaveBeenCalled();
  say(store, 'https://store.example');
  expect(notice).toHaveBeenCalledOnce();
});
