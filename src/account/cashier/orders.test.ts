import { expect, test } from 'vitest';
import { outcome, wholeAmount } from './orders';

test.each<[typed: string, amount: number]>([
  ['12.9', 12],
  ['12,9', 12],
  [' 100 ', 100],
  ['0.9', 0],
  ['', 0],
  ['-5', 0],
  ['1e9', 0],
  ['1,000', 0],
  ['10.000', 0],
  // An amount has twelve digits at most.
  ['9'.repeat(25), 0],
])('the cashier reads the amount "%s" as %d', (typed, amount) => expect(wholeAmount(typed)).toBe(amount));

// The service answers a request for a deposit with an error code: 0 is success, 28 too little, 17 none that we know.
test.each([
  ['0', 'success', 'Your deposit request has been submitted'],
  [28, 'error', 'Your deposit request is below the minimum limit'],
  [17, 'error', 'Your deposit request has failed [17]'],
  [undefined, 'error', 'Your deposit request has failed []'],
])('the error code %s is told in a notice of the class %s', (code, noticeClass, msg) =>
  expect(outcome('deposit', code)).toEqual({ msg, class: noticeClass }),
);
