import { fieldsOf } from '../fields';
import { isRepeated } from '../repeats';
import type { Sockets } from '../sockets';
import { spare, type Terse } from '../terse';
import type { World } from '../world';
import { type Desk, openDesk, type Said } from './desk';

/** What a terse service leaves out of the messages of ludo when it is 0, false or empty, and what it sends as text. */
const terse: Terse = {
  ludoKing: {
    whenNone: ['dice', 'skipTurn', 'timeUp', 'currentSeatId'],
    asText: [
      'uid',
      'rid',
      'tid',
      'wallet',
      'pot',
      'killPenalty',
      'rerollCost',
      'countDownExpired',
      'autoPlay',
      'on',
      'onlyReroll',
      'canReroll',
      'reroll',
      'isSurrender',
      'throw',
      'all',
      // The first token of each seat: its cell comes as text, those of the other tokens as numbers.
      'sa',
      'wa',
      'na',
      'ea',
    ],
  },
};

/** The name of the group of sockets that are told how many players wait in each arena. */
const COUNTS = 'ludoCounts';
/** The name of the group of all sockets of a player. */
const groupOf = (uid: number) => `ludo${uid}`;

/** Opens ludo, which has no sockets of its own: it speaks through those of the sessions. */
export function attachLudo(world: World, { info }: Sockets): Desk {
  const spared = (said: Said) => (world.isTerse ? (spare([terse], 'ludoKing', said) as Said) : said);
  const desk: Desk = openDesk(
    world,
    ({ uid }, said) => {
      const tell = () => info.to(groupOf(uid)).emit('ludoKing', spared(said));
      tell();
      if (isRepeated(world, said.type)) tell();
    },
    () => info.to(COUNTS).emit('ludoKing', desk.counts()),
  );

  info.on('connection', (socket) => {
    const sessionId = String(socket.handshake.query._sessid);
    const account = world.account(world.session(sessionId)?.uid);
    if (!account) return;
    void socket.join(groupOf(account.uid));
    for (const said of desk.welcome(account)) socket.emit('ludoKing', spared(said));

    socket.on('ludoKing', (sent) => {
      // The session may have ended since its socket was opened.
      if (!world.session(sessionId)) return;
      const command = fieldsOf(sent);
      if (command.cmd === 'subscribePlayerCount') {
        void socket.join(COUNTS);
        socket.emit('ludoKing', desk.counts());
      } else if (command.cmd === 'unsubscribePlayerCount') void socket.leave(COUNTS);
      else desk.hear(account, command);
    });
  });
  return desk;
}
