import { createService } from '../../service/app';
import { ClubId } from '../../service/model';
import { enter, LOBBY_NOTICES } from '../browser';
import { type Bench, quantile, scriptTimes } from '../measures';

/** Measures a match of ludo in full swing, with four players and tokens all over the board. */
export const measure: Bench = async (browser) => {
  const service = await createService({ client: 'built' });
  try {
    const page = await enter(browser, `http://localhost:${service.port}/`, 'lotte', LOBBY_NOTICES);
    const account = service.world.accountNamed('lotte')!;
    // Arena 5102 is for four players. No table of the page has asked for a match with this `idx`, so the page opens one
    // when it hears of the match.
    service.ludo.hear(account, { cmd: 'join', tid: 5102, ucid: ClubId.globalLobby, idx: 1 });
    const { game } = [...service.ludo.matches].find(({ game }) =>
      game.players.some((player) => player.account === account),
    )!;
    service.ludo.hear(account, { cmd: 'autoPlay', rid: game.rid, on: true });
    // After 200 seconds tokens stand all over the board.
    game.clock.skip(() => game.clock.now() > 200_000);
    await page.locator('#gameStageCanvas').waitFor();
    await page.waitForTimeout(3000);
    // The frames of 30 seconds.
    const frames = await scriptTimes(browser, page, 30);
    await page.close();
    return [{ what: 'ms of script for a frame of a ludo match of four', value: quantile(frames, 0.5), target: 2 }];
  } finally {
    await service.close();
  }
};
