import { $app, type ServerLine } from '../app/app';
import { LONG_ABSENCE_MS, whenAway } from '../app/away';
import { showNotice } from '../app/dialogs/notices';
import { screenName } from '../app/pages/screens';
import { useLine } from '../app/start/lines';
import { store } from '../app/store';
import { translate } from '../app/texts/texts';
import { frameLoop } from './canvas/frameLoop';

/**
 * Offers what is done to the connections of all tables at once: when their line (the way to the servers) is dead or is
 * changed, and when the player looks at something else.
 */
Object.assign($app, { pauseAppTimer: 0, hasResumed: false, reconnectWSNetwork, resetWSNetwork, switchNetwork });

/** The time without a heartbeat of any table after which the next line is tried. */
const SILENCE_SECONDS = 13;

/**
 * The time after a change of line in which only the player can make another, since all tables complain about a dead
 * line at once. It is shorter than two failed attempts to connect: a table that asks for another line after them has to
 * get one, since its next failure could close it.
 */
const SETTLING_MS = 1000;

/** The time of the last change of line (ms). */
let switchedAt = 0;
/** The seconds since a table was last heard, or the line was changed. */
let silentSeconds = 0;
let timer: ReturnType<typeof setInterval> | undefined;

/** Notices when no server is heard any more. There is one for all tables, since all use the same line. */
export const watchdog = {
  /** Ends the silence: a table asks for a connection, or its server has answered. */
  heard(): void {
    silentSeconds = 0;
    timer ??= setInterval(watch, 1000);
  },
  /** Stops counting the seconds of silence, until `heard` begins anew. */
  stop(): void {
    clearInterval(timer);
    timer = undefined;
  },
};

function watch(): void {
  silentSeconds++;
  if (!$app.gameTable.some(({ hasHeartbeat }) => hasHeartbeat)) watchdog.stop();
  else if (silentSeconds >= SILENCE_SECONDS) $app.reconnectWSNetwork();
}

/**
 * Changes to the next line when no table has been heard for long; with `force`, even if some are heard. Nothing happens
 * where there is only one line, or when the line has just been changed.
 */
function reconnectWSNetwork(force = false): void {
  if ($app.lines.length < 2 || !(force || silentSeconds >= SILENCE_SECONDS)) return;
  if (Date.now() - switchedAt < SETTLING_MS) return;
  changeLine(nextLine($app.lines, $app.currentNetwork));
  // A line that stays silent reports nothing: the light is red until a server is heard on the new one.
  for (const table of $app.gameTable) table.setNetworkLight?.('red');
}

function changeLine(line: ServerLine): void {
  switchedAt = Date.now();
  silentSeconds = 0;
  useLine(line);
  for (const table of $app.gameTable) table.setNetworkSelected?.();
  $app.resetWSNetwork();
}

/** Changes to the line that the player has chosen. */
function switchNetwork(idx: number): void {
  const line = $app.lines[idx];
  if (!line) return;
  changeLine(line);
  showNotice({ msg: `${translate('Network has been switched to line')} #${idx + 1}.`, duration: 'slow' });
}

/** The first line after `current` that has answered; without one, the same again. */
export function nextLine(lines: ServerLine[], current: ServerLine): ServerLine {
  const later = [...lines.slice(current.idx + 1), ...lines.slice(0, current.idx)];
  return later.find((line) => line.ms !== null) ?? current;
}

function resetWSNetwork(): void {
  disconnectTables();
  for (const table of $app.gameTable) table.reconnect();
}

/** Ends the connections of all tables, and what plays there. What is being recorded is not sent. */
function disconnectTables(): void {
  $app.stopAllPlayMedia();
  for (const table of $app.gameTable) {
    table.setTablePause();
    table.disconnect();
    table.stopRecord?.(false);
  }
}

const isAtTable = () => screenName() === 'gametable';

/** True when the canvas was moving as the player looked away. */
let wasDrawing = false;

/** Lets go of the tables when the player looks at something else. */
function pause(): void {
  $app.hasResumed = false;
  if (!isAtTable()) return;
  $app.pauseAppTimer = Date.now();
  wasDrawing = frameLoop.isRunning;
  frameLoop.stop();
  $app.stopAllSound();
  watchdog.stop();
  disconnectTables();
}

/** Brings the tables back with the player. After a long absence he has left them, and the client starts anew. */
function resume(): void {
  const pausedAt = $app.pauseAppTimer;
  $app.pauseAppTimer = 0;
  if (!isAtTable() || $app.hasResumed) return;
  $app.hasResumed = true;
  // A tournament may have brought the player to his table while he looked elsewhere. Its line may be dead by now.
  if (!pausedAt) disconnectTables();
  else if (Date.now() - pausedAt >= LONG_ABSENCE_MS) {
    for (const table of $app.gameTable.splice(0)) table.destroy();
    store.set('gameTable', []);
    location.hash = '#/';
    location.reload();
    return;
  }
  if (pausedAt && wasDrawing) frameLoop.start();
  for (const table of $app.gameTable) table.reconnect();
  // A device may report twice that the player is back: his tables come back once.
  setTimeout(() => {
    $app.hasResumed = false;
  }, 100);
}

whenAway(pause, resume);
