import { expect, test } from 'vitest';
import { openTrial } from '../../../../service/tables/trial';
import { MainMode, SubMode } from '../../../app/StakesMode';
import type { RoundFlow } from '../../../wire/http/inGame';
import { sceneAt } from './scene';
import { stepsOf } from './steps';

const sumOf = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0);

test.each([
  ['blinds and antes', { mainMode: MainMode.blinds, mainStake: [9, 18], subMode: SubMode.antes, subStake: 3 }],
  ['one ante for all', { mainMode: MainMode.blinds, mainStake: [9, 18], subMode: SubMode.oneAnte, subStake: 18 }],
  ['a blind of the button', { mainMode: MainMode.ante, mainStake: [9], subMode: SubMode.oneAnte, subStake: 18 }],
])('a playback of hands with %s neither makes nor loses a chip', (_, modeInfo) => {
  // Stakes so high for this table that some can't post them in full.
  const { room, enter } = openTrial(({ id, item }) => id === 101 && !!Object.assign(item, { modeInfo }), {
    bots: true,
  });
  const { history } = room.dealer;
  enter('onlooker');
  room.clock.skip(() => history.ids().length >= 30);
  room.close();

  for (const id of history.ids()) {
    const flow = history.flow(id, 0) as RoundFlow;
    const atStart = sumOf(flow.players.map(({ playerWallet }) => playerWallet));
    for (const [at, step] of stepsOf(flow).slice(0, -1).entries()) {
      // A part of an ante that goes back leaves the pot one step later.
      if (step.is === 'action' && flow.actions[step.street][step.index]?.command === 'Refund') continue;
      const { places, pots } = sceneAt(flow, at + 1, 0);
      expect(sumOf([...pots, ...places.map(({ wallet, bet }) => wallet + bet)]), `#${id} ${at}`).toBeCloseTo(atStart);
    }
  }
});
