import io from 'socket.io-client';
import { MarqueeManager } from '../../ingame/MarqueeManager';
import type { Handlers } from '../../wire/basics';
import type { InfoActions, InfoEvents } from '../../wire/infoSocket';
import type { FullTourneyData } from '../../wire/tourney';
import { $app } from '../app';
import { whenAway } from '../away';
import type { InfoService } from '../contracts/shell';
import { guarded, listenGuarded } from '../guarded';
import { lettersOf } from '../helpers/words';
import { sameId } from '../ids';
import { screenOf } from '../pages/screens';
import { store } from '../store';
import { checkNumCommas, roundDownFixed } from '../texts/numbers';
import { getSessid, isLoggedIn } from './sessionIds';

/** The session's own socket, for the clock, tournaments, jackpots and ludo. Other tables have sockets of their own. */
const infoService: InfoService = {
  connect,
  disconnect,
  checkConnection: connect,
  onConnect,
  onLost,
  lobbyLoaded,
  send,
  sendReport,
};
$app.infoService = infoService;

let socket: SocketIOClient.Socket | undefined;
let server = '';
const subscriptions = new Set<() => void>();
const lossHandlers = new Set<() => void>();

function connect(): void {
  // Another server line may be in use by now, which needs another socket.
  if (socket?.disconnected && server !== $app.gameServerUrl) disconnect();
  if (socket) {
    if (socket.disconnected) socket.open();
    return;
  }
  const uid = store.get('gameUser')?.userID;
  const _sessid = getSessid();
  if (uid === undefined || !_sessid || !isLoggedIn()) return;
  server = $app.gameServerUrl;
  socket = io(server, {
    path: '/info',
    query: { uid, _sessid },
    transports: ['websocket'],
    // A connection of its own, whatever else goes to this host.
    forceNew: true,
  });
  listenGuarded(socket, handlers);
  /** The number of attempts to connect again since the line was lost. */
  let attempts = 0;
  socket.on('reconnecting', () => {
    attempts++;
    // Ludo has no other socket. While only ludo is open, every second attempt changes the server line, as the sockets
    // of other tables do.
    const isOnlyLudo = $app.gameTable?.length && $app.gameTable.every(({ hasHeartbeat }) => hasHeartbeat === undefined);
    if (isOnlyLudo && attempts % 2 === 0) $app.reconnectWSNetwork(true);
  });
  socket.on('connect', () => {
    attempts = 0;
    for (const subscribe of subscriptions) subscribe();
  });
  socket.on('disconnect', (reason: string) => {
    if (reason !== 'io client disconnect') for (const onLoss of lossHandlers) onLoss();
  });
}

function disconnect(): void {
  socket?.close();
  socket = undefined;
}

function onConnect(run: () => void) {
  subscriptions.add(run);
  if (socket?.connected) run();
  return () => void subscriptions.delete(run);
}

function onLost(run: () => void) {
  lossHandlers.add(run);
  return () => void lossHandlers.delete(run);
}

function send(event: string, ...values: unknown[]): void {
  socket?.emit(event, ...values);
}

/** Reports a fault. A lost connection is opened again for that, and the report waits for it. */
function sendReport(data: unknown): void {
  connect();
  const uid = store.get('gameUser')?.userID ?? 'no uid';
  const report: InfoActions['reportException'][0] = { data, uid, tids: $app.gameTable.map(({ tableId }) => tableId) };
  socket?.emit('reportException', report);
}

/** The events of tournament seats and ludo matches that came before the lobby's code, and wait for it. */
let waitingEvents: (() => void)[] | undefined = [];

const playerId = () => store.get('gameUser')?.userID;

function onceLobbyIsLoaded(handle: () => void): void {
  const player = playerId();
  // Meanwhile another player may have logged in.
  if (waitingEvents) waitingEvents.push(() => sameId(playerId(), player) && handle());
  else handle();
}

function lobbyLoaded(): void {
  const events = waitingEvents ?? [];
  waitingEvents = undefined;
  for (const handle of events) guarded('an event before the lobby', handle);
}

const handlers: Handlers<InfoEvents> = {
  serverTime: (ms) => $app.setServerTime(ms),
  playerMoved: (move) => onceLobbyIsLoaded(() => $app.tournamentFunc.doPlayerMove(move)),
  fullTourneyData(json) {
    const data = parse<FullTourneyData>(json);
    if (data) $app.tournamentFunc?.updateRealTimeDetail(data);
  },
  // The client reads live data only as a whole. Single changes end the subscription until the data is asked for again.
  incrTourneyData: () => $app.tournamentFunc?.unsubscribeTournament(),
  jackpotWin(wins) {
    for (const { name, cardType, win, gid, isAoF } of wins) {
      const text = $app.getJackpotWinMessage({
        winnerName: maskName(name),
        winAmt: checkNumCommas(roundDownFixed(win, 0)),
        winRank: cardType,
        gameId: gid,
        isAOF: isAoF,
      });
      // Only big jackpots are told to everybody.
      const isBig = true;
      MarqueeManager.instance.addMiddleMarquee(text, isBig);
    }
  },
  ludoKing: (message) => onceLobbyIsLoaded(() => $app.ludoKingEvents.setLudoEvents(message)),
  error(text) {
    if (text !== 'Authentication error') return;
    disconnect();
    $app.logout(false, 'info service error', undefined, 'Your session is expired. Please relogin.');
  },
};

/**
 * The name of a jackpot's winner, as other players read it: its last three letters. A short name is never told whole:
 * of three letters the last one is left out, of two the first.
 */
export function maskName(name: string): string {
  const letters = lettersOf(name);
  const end = letters.slice(letters.length > 2 ? -3 : 1).slice(0, Math.max(letters.length - 1, 0));
  return `*****${end.join('')}`;
}

function parse<T>(json: string): T | undefined {
  try {
    return JSON.parse(json) as T;
  } catch {
    return undefined;
  }
}

// Nobody reads the news of a page that is out of sight.
whenAway(disconnect, () => {
  if (screenOf().info !== 'off') connect();
});
