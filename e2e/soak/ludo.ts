import type { Match } from '../../service/ludo/match';
import type { $app as app } from '../../src/app/app';
import { GameType } from '../../src/app/GameType';
import { tokensOf } from '../../src/Class/ludo/board';
import type { LudoKing } from '../../src/Class/ludo/LudoKing';
import { offerOf } from '../../src/Class/ludo/match';
import type { LudoCommand } from '../../src/wire/ludo';
import { readTable } from './screen';
import { agrees, type Night, pause, type Sitting, unlessReloading } from './sitting';

declare const $app: typeof app;

const ARENA = 5102;

/** The player in a match of four, for which the client opens a table by itself. He does what it offers him. */
export function playLudo({ service, page, account, random }: Night): Sitting {
  service.ludo.hear(account, { cmd: 'join', tid: ARENA, ucid: 1, idx: Date.now() });
  const { game } = [...service.ludo.matches].find(({ game }) =>
    game.players.some((who) => who.account === account),
  ) as Match;
  const own = game.players.find((who) => who.account === account)?.seat ?? 's';
  const where = { tid: ARENA, rid: game.rid };

  const send = (command: LudoCommand) =>
    page.evaluate((sent) => void $app.infoService?.send('ludoKing', sent), command).catch(unlessReloading);
  const matchOf = (ludo: number) =>
    ($app.gameTable?.find(({ gameId }) => gameId === ludo) as LudoKing | undefined)?.match;
  const seen = () => page.evaluate(matchOf, GameType.LudoKing).catch(unlessReloading);

  const sitting: Sitting = {
    name: `ludo match ${game.rid}`,
    clock: game.clock,
    rounds: 0,
    steps: 0,
    isJoined: () => service.sockets.connections().some(({ path }) => path === '/info'),

    async tend() {
      const match = await seen();
      if (game.state === 'SUMMARY') sitting.steps++;
      if (!match) return;
      const { roll, skip, tokens } = offerOf(match, own);
      const chess = tokens[Math.floor(random() * tokens.length)];
      if (match.autoPlay) await send({ cmd: 'autoPlay', ...where, on: false });
      else if (roll) await send({ cmd: 'roll', ...where });
      else if (skip) await send({ cmd: 'select', ...where, reroll: 0 });
      else if (chess) await send({ cmd: 'select', ...where, chess });
      else return;
      sitting.steps++;
    },

    async compare() {
      if (game.state === 'SUMMARY') return [];
      const [{ texts = [] } = {}, match] = await Promise.all([readTable(page, ARENA), seen()]);
      const atHome = tokensOf(own).filter((token) => match?.positions[token] === 'base');
      const inBase = tokensOf(own).filter((token) => !game.board.get(token));
      return [
        { what: 'tokens in the base', drawn: String(atHome.length), due: inBase.length, isProgress: true },
        ...game.players.map((who) => {
          const wallet = { what: `chips of ${who.seat}`, due: Math.floor(game.purse.walletOf(who)) };
          // A name may stand in several places; on its plate the amount follows it.
          const after = texts.filter((_, at) => texts[at - 1] === who.account.name);
          return { ...wallet, drawn: after.find((drawn) => agrees({ ...wallet, drawn })) ?? after.at(-1) };
        }),
      ];
    },

    async end() {
      if (game.state !== 'SUMMARY') game.finish(true);
      sitting.rounds++;
      // The scoreboard opens.
      await pause(300);
    },
  };
  return sitting;
}
