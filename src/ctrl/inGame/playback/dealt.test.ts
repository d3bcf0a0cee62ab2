import { expect, test } from 'vitest';
import type { Table } from '../../../../service/model';
import { openTrial } from '../../../../service/tables/trial';
import { MainMode, SubMode } from '../../../app/StakesMode';
import type { RoundFlow } from '../../../wire/http/inGame';
import { sceneAt } from './scene';
import { stepsOf } from './steps';

/** The id of a viewer who was no player of the hand. */
const ONLOOKER = 0;

const sumOf = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0);

test.each([
  ['blinds and antes', { mainMode: MainMode.blinds, mainStake: [9, 18], subMode: SubMode.antes, subStake: 3 }],
  ['one ante for all', { mainMode: MainMode.blinds, mainStake: [9, 18], subMode: SubMode.oneAnte, subStake: 18 }],
  ['an ante and a post-ante', { mainMode: MainMode.ante, mainStake: [9], subMode: SubMode.oneAnte, subStake: 18 }],
])('a playback of hands with %s neither makes nor loses a chip', (_, modeInfo) => {
  // Table 101 is for blinds of 1/2, and its players buy chips for these: some can't post the higher stakes in full.
  function findTable({ id, item }: Table): boolean {
    if (id !== 101) return false;
    Object.assign(item, { modeInfo });
    return true;
  }
  const { room, enter } = openTrial(findTable, { bots: true });
  const { history } = room.dealer;
  // Bots only play while somebody watches.
  enter('onlooker');
  room.clock.skip(() => history.ids().length >= 30);
  room.close();

  for (const id of history.ids()) {
    const flow = history.flow(id, ONLOOKER) as RoundFlow;
    const atStart = sumOf(flow.players.map(({ playerWallet }) => playerWallet));
    // The last step is left out: it pays the wallets, while the pots stay in the picture.
    for (const [index, step] of stepsOf(flow).slice(0, -1).entries()) {
      // A refund may include a part of the ante, which no opponent could pay in full. The next step takes it out of
      // the pot.
      if (step.is === 'action' && flow.actions[step.street][step.index]?.command === 'Refund') continue;
      const { seats, pots } = sceneAt(flow, index + 1, ONLOOKER);
      expect(
        sumOf([...pots, ...seats.map(({ wallet, bet }) => wallet + bet)]),
        `hand ${id}, step ${index}`,
      ).toBeCloseTo(atStart);
    }
  }
});
