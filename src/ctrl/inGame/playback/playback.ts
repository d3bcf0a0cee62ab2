/*
 * Loads the record of one finished hand along with the dialog's page, and lets the player walk
 * through it with buttons or a timer. The current step and the running timer live in the closure
 * of `replay`, and each change of step goes through `goTo`. That redraws the whole picture from
 * the record, so jumping back needs no undo. The scope joins the timer to the life of the dialog.
 */
import { $app } from '../../../app/app';
import type { ServedTable } from '../../../app/contracts/table';
import { showDlgOther } from '../../../app/dialogs/dialogs';
import { GameType, isGame } from '../../../app/GameType';
import { find } from '../../../app/pages/elements';
import { initialPage } from '../../../app/pages/fragments';
import { ajaxJsonp } from '../../../app/requests';
import { createScope, type Scope, type Stop } from '../../../app/scope';
import { translate } from '../../../app/texts/texts';
import { cardStyle } from '../../../ingame/table/styles';
import { atTable } from '../../../rounds/figures';
import type { Id } from '../../../wire/basics';
import { writeFields } from '../fields';
import { sceneAt } from './scene';
import { drawScene, type Look } from './sceneView';
import { type Flow, stepsOf } from './steps';
import './playback.css';

const STEP_MS = 700;
/** The class that gives the felt its colour, by game. */
const FELTS: Record<number, string> = {
  [GameType.Holdem1]: 'holdem',
  [GameType.Holdem3]: 'omaha',
  [GameType.Holdem6]: 'holdem6plus',
  [GameType.Holdem10]: 'holdem5plus',
};

/** Shows a finished hand once more, move by move, on a small picture of its table. */
export async function showPlayback(rid: Id, table: ServedTable): Promise<void> {
  // True while the service still prepares the record of this hand. The dialog tells so then, and not a notice.
  let isProcessing = false;
  // The assignment is also the return value: true for this one message, false for other refusals.
  const refused = (_code: string, { errMsg }: { errMsg?: string }) => (isProcessing = errMsg === 'No Data [1002]');
  const [page, flow] = await Promise.all([
    initialPage('gamePlayback', 'dist/html/game_playback.html'),
    ajaxJsonp('roundsFlow.php', { rid }, { refused }),
  ]);
  // The table may have left `gameTable` during the wait; then no dialog opens.
  if (!page || !(flow || isProcessing) || !$app.gameTable.includes(table)) return;

  const root = page.cloneNode(true) as HTMLElement;
  const scope = createScope();
  root.classList.add(FELTS[table.gameId] ?? 'holdem');
  // A record without players ends up in the same disabled view as a missing one.
  if (flow?.players?.length) replay(root, flow, table, scope);
  else {
    root.classList.add('unavailable');
    for (const button of root.querySelectorAll('button')) button.disabled = true;
  }
  await showDlgOther(
    { title: `#${rid} ${translate('playback')}` },
    { before: ({ body }) => body.replaceChildren(root), onClose: scope.close, onClosedByApp: scope.close },
  );
}

/** Shows the hand step by step, by its buttons or by itself. */
function replay(root: HTMLElement, flow: Flow, { gameId, decimal, selfUid }: ServedTable, scope: Scope): void {
  const look: Look = { style: cardStyle(gameId), handSize: isGame(gameId, 'Holdem3') ? 4 : 2, write: atTable(decimal) };
  const total = stepsOf(flow).length;
  const play = find(root, '[data-do="play"]');
  let step = 1;
  let stopTimer: Stop | undefined;

  // Keeps the step within 1 and `total`: of 14 steps, "next" on the last asks for 15 and stays at
  // 14.
  function goTo(wanted: number): void {
    step = Math.min(total, Math.max(1, wanted));
    root.querySelector('.felt')?.replaceChildren(...drawScene(sceneAt(flow, step, selfUid), look));
    writeFields(root, { counter: `${step}/${total}` });
    if (step === total) setPlaying(false);
  }

  // The old timer stops first, so two never run together. An undefined `stopTimer` also means
  // "paused", which the play button reads.
  function setPlaying(isPlaying: boolean): void {
    stopTimer?.();
    stopTimer = isPlaying ? scope.every(STEP_MS, () => goTo(step + 1)) : undefined;
    play.ariaPressed = String(isPlaying);
    play.firstElementChild?.setAttribute('class', isPlaying ? 'icon-pause' : 'icon-play');
  }

  play.onclick = () => {
    // Reaching the end has cleared the timer, so after this rewind the next line starts playing.
    if (step === total) goTo(1);
    setPlaying(!stopTimer);
  };
  for (const button of root.querySelectorAll<HTMLElement>('[data-step]')) {
    button.onclick = () => {
      // Worked out at each click, from the step shown then. Stepping by hand leaves a running
      // timer on, unless it reaches the end.
      const steps: Record<string, number> = { first: 1, previous: step - 1, next: step + 1, last: total };
      goTo(steps[button.dataset.step ?? ''] ?? step);
    };
  }
  goTo(1);
}
