import type { Sockets } from './sockets';
import type { World } from './world';

/**
 * Opens the "/info" sockets, of which each logged-in client has one, and tells the time and the session's end there.
 * Ludo, tournaments and jackpots send their own messages through them.
 */
export function openInfo(world: World, { info }: Sockets): void {
  info.use((socket, next) => {
    const { uid, _sessid } = socket.handshake.query;
    const session = world.session(String(_sessid));
    next(session && String(session.uid) === uid ? undefined : new Error('Authentication error'));
  });
  info.on('connection', (socket) => {
    socket.emit('serverTime', Date.now());
  });
  // A player whom another device has pushed out reads so after his next request. From here he would only be told that
  // his session has expired.
  world.onSessionEnd(async (session, why) => {
    if (why === 'elsewhere') return;
    for (const socket of await info.fetchSockets()) {
      if (socket.handshake.query._sessid !== session.id) continue;
      socket.emit('error', 'Authentication error');
      socket.disconnect(true);
    }
  });
}
