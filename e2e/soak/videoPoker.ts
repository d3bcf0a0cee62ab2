import type { Room } from '../../service/tables/room/contract';
import type { $app as app } from '../../src/app/app';
import type { VideoPoker } from '../../src/ingame/rng/VideoPoker';
import type { CardIndex } from '../../src/wire/videoPoker';
import { readTable } from './screen';
import { overhear } from './seated';
import { agrees, type Night, type Sitting, unlessReloading } from './sitting';

declare const $app: typeof app;

/** The player at a machine of video poker: he taps its cards and buttons at random. */
export function playMachine(night: Night, room: Room): Sitting {
  const { service, page, account, random } = night;
  const { id, clubId } = room.table;
  const credit = () => service.world.credit(account, clubId);
  /**
   * The credits that the machine may show. It isn't told what the player buys at other tables, so each credit that he
   * has had since it was last told one is right.
   */
  let credits: number[] = [];

  const stop = overhear(night, room, (event) => {
    if (event === 'stateChange') {
      // A terse server leaves the credit out of this event: the machine may still show an earlier one.
      if (!service.world.isTerse) credits = [];
      credits.push(credit());
    }
    if (event === 'drawRes') sitting.rounds++;
    sitting.steps++;
  });

  const sitting: Sitting = {
    name: `video poker at table ${id}`,
    clock: room.clock,
    rounds: 0,
    steps: 0,
    isJoined: () => Boolean(room.people.get(String(account.uid))?.line),

    async tend() {
      await page.evaluate(press, [id, random()] as const).catch(unlessReloading);
      if (credits.at(-1) !== credit()) credits.push(credit());
    },

    async compare() {
      const { texts = [] } = (await readTable(page, id)) ?? {};
      const shown = { what: 'credits', drawn: texts[texts.indexOf('CREDITS') + 1] };
      return [{ ...shown, due: credits.find((due) => agrees({ ...shown, due })) ?? credit() }];
    },

    end: async () => void stop(),
  };
  return sitting;
}

/** Runs in the page: taps one of the machine's cards or buttons. One that can't be pressed now does nothing. */
function press([id, chance]: readonly [number, number]): void {
  const machine = $app.gameTable?.find(({ tableId }) => Number(tableId) === id) as VideoPoker | undefined;
  // One of the five cards is tapped.
  if (chance < 0.4) machine?.tapCard(Math.floor(chance * 12.5) as CardIndex);
  else if (chance < 0.6) machine?.doDoubleUpAction();
  else if (chance < 0.65) machine?.toggleBet();
  else machine?.doMainAction();
}
