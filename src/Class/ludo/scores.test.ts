import { expect, it } from 'vitest';
import type { LudoArena } from '../../wire/http/lobby';
import type { LudoResult, LudoSeat } from '../../wire/ludo';
import { arenaOffer } from './arenas';
import { SEATS } from './board';
import { scoresOf } from './scores';

const players = Object.fromEntries(SEATS.map((seat) => [seat, { uid: seat, name: seat, wallet: 0, head: '' }]));
const result = (seatId: LudoSeat, rank: number, more: object = {}) => ({ seatId, rank, ...more }) as LudoResult;

it('lets players of one rank share the podium, and gives an award to the better one of two who deserve it', () => {
  const results = [result('s', 4), result('w', 1, { steps: 9 }), result('n', 3, { steps: 9 }), result('e', 1)];
  const { rows, podium, awards } = scoresOf(results, players);
  expect(rows.map(({ name }) => name)).toEqual(['w', 'e', 'n', 's']);
  expect(podium?.map((place) => place.length)).toEqual([2, 0]);
  expect(awards).toEqual({ kills: '', steps: 'w' });
});

it('adds up what captures have brought and cost, also when the amounts come as texts', () => {
  const scores = scoresOf([result('s', 2, { killAmountAfterTax: '45.3', deathAmount: '-0.3' })], players);
  // The scores of one player alone have neither podium nor awards.
  expect(scores).toEqual({ rows: [expect.objectContaining({ fromCaptures: 45, pot: 0 })] });
});

/**
 * Tables at the two lowest stakes, which the lobby calls arenas: `rangeType` is the arena's number, `mode` is 0 for two
 * players and 1 for four. A buy-in is `units` and `inGWallet` together.
 */
const tables = [
  { id: 1, rangeType: 1, mode: 0, units: 1000, inGWallet: 500, prizes: [1900] },
  { id: 2, rangeType: 1, mode: 1, units: 100, inGWallet: 0.5, prizes: [300, 80] },
  { id: 3, rangeType: 2, mode: 1, units: 200, inGWallet: 200, prizes: [600, 160] },
] as unknown as LudoArena[];

// The player has chosen a place in `MODES`, and one in `ARENAS`.
it.each([
  ['the table for two players', 0, 0, { tid: 1, total: '1.5k', gold: '1.9k', silver: '' }],
  ['the table for four players', 1, 0, { tid: 2, total: '100.5', gold: '300', silver: '80' }],
  ['the prizes for four players where two have no table', 0, 1, { tid: undefined, total: '400', gold: '600' }],
  ['no prizes for an arena without tables', 1, 4, { tid: undefined, total: '0', gold: '' }],
] as const)('the lobby shows %s', (_, playerSelection, arenaSelection, offer) => {
  expect(arenaOffer(tables, { playerSelection, arenaSelection })).toMatchObject(offer);
});
