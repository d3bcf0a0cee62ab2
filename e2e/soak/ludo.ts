import type { Match } from '../../service/ludo/match';
import { ClubId } from '../../service/model';
import type { $app as app } from '../../src/app/app';
import { GameType } from '../../src/app/GameType';
import { tokensOf } from '../../src/Class/ludo/board';
import type { LudoKing } from '../../src/Class/ludo/LudoKing';
import { offerOf } from '../../src/Class/ludo/match';
import type { LudoCommand } from '../../src/wire/ludo';
import { readTable } from './screen';
import { agrees, type Night, pause, type Sitting, unlessReloading } from './sitting';

declare const $app: typeof app;

/** The number of ludo's table for four players at the lowest stake. */
const TABLE_ID = 5102;

/**
 * Enters the player in a match of ludo, for which the client opens a table by itself. He moves at random, and never
 * pays for another throw.
 */
export function playLudo({ service, page, account, random }: Night): Sitting {
  // `idx` is the client's own number for its request.
  service.ludo.hear(account, { cmd: 'join', tid: TABLE_ID, ucid: ClubId.globalLobby, idx: Date.now() });
  const { game } = [...service.ludo.matches].find(({ game }) =>
    game.players.some((player) => player.account === account),
  ) as Match;
  const { seat: ownSeat } = game.players.find((player) => player.account === account) as (typeof game.players)[number];
  const matchIds = { tid: TABLE_ID, rid: game.rid };

  const send = (command: LudoCommand) =>
    page.evaluate((sent) => void $app.infoService?.send('ludoKing', sent), command).catch(unlessReloading);
  const readMatch = (ludo: number) =>
    ($app.gameTable?.find(({ gameId }) => gameId === ludo) as LudoKing | undefined)?.match;
  const clientsMatch = () => page.evaluate(readMatch, GameType.LudoKing).catch(unlessReloading);

  const sitting: Sitting = {
    name: `ludo match ${game.rid}`,
    clock: game.clock,
    rounds: 0,
    steps: 0,
    isJoined: () => service.sockets.connections().some(({ path }) => path === '/info'),

    async tend() {
      const match = await clientsMatch();
      // A match that is over offers no moves, but has not come to a standstill.
      if (game.state === 'SUMMARY') sitting.steps++;
      if (!match) return;
      const { roll, skip, tokens } = offerOf(match, ownSeat);
      const token = tokens[Math.floor(random() * tokens.length)];
      if (match.autoPlay) await send({ cmd: 'autoPlay', ...matchIds, on: false });
      else if (roll) await send({ cmd: 'roll', ...matchIds });
      else if (skip) await send({ cmd: 'select', ...matchIds, reroll: 0 });
      else if (token) await send({ cmd: 'select', ...matchIds, chess: token });
      else return;
      sitting.steps++;
    },

    async compare() {
      if (game.state === 'SUMMARY') return [];
      const [{ texts = [] } = {}, match] = await Promise.all([readTable(page, TABLE_ID), clientsMatch()]);
      const drawnInBase = tokensOf(ownSeat).filter((token) => match?.positions[token] === 'base');
      const inBase = tokensOf(ownSeat).filter((token) => !game.board.get(token));
      return [
        // `isProgress` marks a figure that is no amount, but tells whether the table keeps up.
        { what: 'tokens in the base', drawn: String(drawnInBase.length), due: inBase.length, isProgress: true },
        ...game.players.map((player) => {
          // The table shows wallets without their cents.
          const wallet = { what: `chips of ${player.seat}`, due: Math.floor(game.purse.walletOf(player)) };
          // A name may stand in several places; in one of them the wallet follows it.
          const after = texts.filter((_, index) => texts[index - 1] === player.account.name);
          return { ...wallet, drawn: after.find((drawn) => agrees({ ...wallet, drawn })) ?? after.at(-1) };
        }),
      ];
    },

    async end() {
      // A match that still goes on ends as if its time were up.
      if (game.state !== 'SUMMARY') game.finish(true);
      sitting.rounds++;
      // The client needs a moment to open the scoreboard.
      await pause(300);
    },
  };
  return sitting;
}
