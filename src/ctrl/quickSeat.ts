import { $app } from '../app/app';
import type { QuickSeat } from '../app/contracts/lobby';
import { makeButton } from '../app/pages/elements';
import { currentClub } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { store } from '../app/store';

/**
 * Lets the player say which table he wishes: a stake, then how many players, then how fast. His choices are kept on
 * `$app`, and open no table in this edition. `QuickSeat` tells what each function does.
 */
const quickSeat: QuickSeat = { setQuickSeat, setQuickSeatPlayer, setQuickSeatSpeed };
Object.assign($app, quickSeat);

async function setQuickSeat(): Promise<void> {
  offer('#qsBlinds', []);
  offer('#qsPlayers', []);
  offer('#qsSpeed', []);
  const request = { gid: store.get('gid') ?? '', cid: currentClub() };
  const reply = await ajaxJsonp('getQSTables.php', request);
  if (!reply) return;
  $app.currentQSTables = reply.tables ?? [];
  offer('#qsBlinds', $app.currentQSTables, setQuickSeatPlayer);
}

function setQuickSeatPlayer(stake: string): void {
  $app.currentQSName = stake;
  offer('#qsPlayers', playersAt(stake), setQuickSeatSpeed, ' Players');
  offer('#qsSpeed', []);
}

function setQuickSeatSpeed(players: string): void {
  $app.currentQSPlayer = players;
  const speeds = playersAt($app.currentQSName).flatMap(({ name, speed }) => (name === players ? speed : []));
  offer('#qsSpeed', speeds, (speed) => {
    $app.currentQSSpeed = speed;
  });
}

const playersAt = (stake?: string) =>
  ($app.currentQSTables ?? []).flatMap(({ name, players }) => (name === stake ? players : []));

/** Fills a list of which one entry can be chosen. */
function offer(selector: string, entries: { name: string }[], choose?: (name: string) => void, unit = ''): void {
  const list = document.querySelector(selector);
  const buttons = entries.map(({ name }) => {
    const button = Object.assign(makeButton('', name + unit), { name });
    button.onclick = () => {
      for (const other of buttons) other.classList.toggle('active', other === button);
      choose?.(name);
    };
    return button;
  });
  list?.replaceChildren(...buttons);
}
