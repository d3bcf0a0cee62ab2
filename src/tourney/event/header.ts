import { $app } from '../../app/app';
import { make, write } from '../../app/pages/elements';
import type { Scope } from '../../app/scope';
import { checkNumCommas } from '../../app/texts/numbers';
import { translate, upper } from '../../app/texts/texts';
import type { EventDetail, TourneyDetails } from '../../wire/tourney';
import { askForBullets, askToRegister, askToUnregister, type EntryOptions } from '../parts/entry';
import { button, buyIn, icon, pill, prizePill, speedPill, whenChanged } from '../parts/pieces';
import { takeSeat } from '../seating/moves';
import { getBtnSetting } from '../words/buttons';
import { durationOf, getGameName, getStatus, getTypeName, timeOf } from '../words/format';
import { startLine, statusLine, waitingLine } from '../words/sentences';
import { isEliminated, isStage } from '../words/stages';
import { isOver } from '../words/standings';
import { flipClock } from './flipClock';

interface HeaderOptions {
  entry: EntryOptions;
  /** Asks the server for the event anew, and shows it. */
  refresh(): Promise<unknown>;
  /** Called after the player has tried to register or to unregister, whether it worked or not. */
  onEntryAnswered?(): void;
}

/** The head of an event: its clock, its price, and what the player can do. */
export function eventHeader(scope: Scope, { entry, refresh, onEntryAnswered }: HeaderOptions) {
  const clock = flipClock();
  const [state, label, facts] = [make('div', 'state'), make('div', 'kind'), make('div', 'facts')];
  const [drawState, drawLabel, drawFacts] = [whenChanged(state), whenChanged(label), whenChanged(facts)];
  const statusText = make('p', 'tn-status-line');
  const mainButton = button('tn-ev-main-button btn btn-primary', () => void act('main'));
  const editButton = button('tn-ev-edit-button btn btn-quiet', () => void act('edit'), icon('pencil'));
  editButton.ariaLabel = translate('edit');
  const element = make(
    'div',
    'tn-ev-top panel',
    state,
    clock.element,
    label,
    facts,
    statusText,
    make('div', 'buttons', editButton, mainButton),
  );
  element.hidden = true;

  let tourney: TourneyDetails | undefined;
  let isAsking = false;
  let wasBeforeStart = false;

  function show(detail: EventDetail): void {
    tourney = detail.tourney;
    const shown = tourney;
    const { tyid, entries, tourneyTime } = shown;
    const status = getStatus(shown.joinStatus, shown.stage);
    // A type that the client doesn't know gets the picture and the name of an "spng".
    const kind = getTypeName(shown.type) || 'spng';
    element.hidden = false;
    // Only an "mtt" begins at an announced time: an "sng" and an "spng" begin when they are full.
    clock.element.hidden = kind !== 'mtt';
    label.hidden = kind === 'mtt';

    drawState([status, tourneyTime], () => [
      make('span', `tn-ev-status ${status.class}`, make('b', '', upper(status.name))),
      make('span', 'soft', kind === 'mtt' ? startLine(tourneyTime) : ''),
      make('small', 'soft id', `${upper('Tournament ID')}: #${tyid}`),
    ]);
    drawLabel(waitingLine(shown), () => {
      const logo = Object.assign(make('img'), {
        src: `dist/images/lobby_tourney/tourney-${kind}.png`,
        alt: upper(kind),
      });
      return [logo, make('b', '', waitingLine(shown))];
    });
    drawFacts([entries, shown.gtdPrizeAmt, levelOf(shown)], () => [
      make(
        'div',
        'pills',
        pill(getGameName(shown.gameID).name, 'game'),
        pill(translate(kind.toUpperCase())),
        prizePill(shown),
        speedPill(shown),
      ),
      make('p', '', make('small', '', upper('buy-in')), buyIn(shown, levelOf(shown))),
      make(
        'p',
        '',
        make('small', '', upper('entries')),
        make('span', '', icon('user2'), ` ${checkNumCommas(entries)}`),
      ),
    ]);
    write(statusText, statusLine(detail));
    tick();
  }

  /** The running level for a player who is out while others may still enter: he reads what coming back costs then. */
  const levelOf = (details: TourneyDetails) =>
    isEliminated(details) && isStage(details.stage, 'LateEntry') ? details.level : undefined;

  function tick(): void {
    if (!tourney) return;
    const now = $app.getCurrentTime();
    const setting = getBtnSetting(tourney, now);
    write(mainButton, upper(setting.state));
    mainButton.disabled = isAsking || !setting.isEnabled;
    mainButton.classList.toggle('btn-primary', setting.state !== 'unregister');
    mainButton.classList.toggle('btn-quiet', setting.state === 'unregister');
    editButton.hidden = !setting.canEdit;
    if (getTypeName(tourney.type) !== 'mtt') return;

    const secondsLeft = Math.ceil((timeOf(tourney.tourneyTime) - now) / 1000) || 0;
    clock.show(isOver(tourney) ? durationOf(tourney) : Math.abs(secondsLeft));
    if (wasBeforeStart && secondsLeft <= 0) void refresh();
    wasBeforeStart = secondsLeft > 0;
  }
  scope.every(250, tick);

  /** Does what the pressed button says. The player is asked first, unless he takes his seat. */
  async function act(pressed: 'main' | 'edit'): Promise<void> {
    if (!tourney || isAsking) return;
    const isEdit = pressed === 'edit';
    const { state } = getBtnSetting(tourney, $app.getCurrentTime());
    if (state === 'take seat') {
      takeSeat(tourney.tyid, entry.ucid);
      return;
    }
    const question = isEdit ? askForBullets : state === 'unregister' ? askToUnregister : askToRegister;
    const isDone = await question(tourney, entry);
    // The player has thought better of it.
    if (isDone === undefined) return;
    if (!isEdit) onEntryAnswered?.();
    // Until the server has told how things stand, the old button is not pressed again.
    isAsking = isDone;
    tick();
    if (isDone) await refresh();
    isAsking = false;
  }

  return { element, show };
}
