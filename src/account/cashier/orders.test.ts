import { expect, test } from 'vitest';
import { outcome, wholeAmount } from './orders';

test.each([
  ['12.9', 12],
  [' 100 ', 100],
  ['0.9', 0],
  ['', 0],
  ['-5', 0],
  ['1e9', 0],
  ['1,000', 0],
  ['9'.repeat(25), 0],
])('"%s" asks for %d', (typed, amount) => expect(wholeAmount(typed)).toBe(amount));

test.each([
  ['0', 'success', 'Your deposit request has been submitted'],
  [28, 'error', 'Your deposit request is below the minimum limit'],
  [17, 'error', 'Your deposit request has failed [17]'],
  [undefined, 'error', 'Your deposit request has failed []'],
])('the code %s is told as %s', (code, kind, msg) => expect(outcome('deposit', code)).toEqual({ msg, class: kind }));
