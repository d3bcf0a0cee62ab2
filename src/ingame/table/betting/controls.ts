import type { FederatedPointerEvent } from 'pixi.js';
import { $app } from '../../../app/app';
import { hideDlgConfirm, yesnoBox } from '../../../app/dialogs';
import { store } from '../../../app/store';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit } from '../../../wire/betting';
import type { HoldemGameInfo } from '../../../wire/holdem';
import type { PeerTableEvents } from '../../../wire/peerTable';
import type { RaiseBtn } from '../../../wire/records';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { g } from '../../canvas/g';
import type { SeatedTable } from '../SeatedTable';
import { BetButtons, type Place } from './BetButtons';
import {
  type Choice,
  type Choices,
  choicesAhead,
  choicesAllInOrFold,
  choicesNow,
  isSameChoice,
  moveDecided,
} from './choices';
import type { Betting, BettingState } from './index';
import { QuickBetButtons } from './QuickBetButtons';
import { quickBetAmount, quickBetsOf } from './quickBets';
import { RaisePanel } from './RaisePanel';
import { raiseCommand } from './raise';
import { moveSounds } from './sounds';

type Controls = Pick<Betting, 'controls' | 'show' | 'begin' | 'timeUp' | 'reset'>;

/** The buttons with which the player bets: bet buttons, quick bets and the raise panel. */
export function createControls(
  table: SeatedTable,
  layout: HoldemLayout,
  send: (command: BetCommand) => boolean,
): Controls {
  let hand: BettingState | undefined;
  /** What the player has decided before his turn. */
  let decided: { place: Place; choice: Choice } | undefined;
  /** The turn, known by its limits, that is over for the player: he has moved, or missed it. */
  let closed: { limit: BetLimit; hasMoved: boolean } | undefined;
  /** The turn in which he is asked whether he really wants to fold. */
  let asked: BetLimit | undefined;

  const controls = g.group('frmButtons');
  const betButtons = controls.addChild(new BetButtons(table, layout, press));
  const isLarge = table.seats.list.length > 7;
  const places = isLarge ? layout.raisePotButtonPosition2 : layout.raisePotButtonPosition;
  const quickBets = controls.addChild(new QuickBetButtons(table, layout, places, raise));
  const panel = controls.addChild(new RaisePanel(table, layout, raise));
  betButtons.onRaise(openPanel, (finger) => panel.release(finger));
  draw();

  table.scope.add(
    $app.preferencesEvent.on('updateQuickBetButton', () => {
      panel.close();
      draw();
    }),
  );
  table.connection.listen<Pick<PeerTableEvents, 'illegalAction' | 'gameControlError'>>({
    illegalAction: ({ msg }) => msg !== 'Not your call!' && reopen(),
    gameControlError: ({ command = '' }) => command in moveSounds && reopen(),
  });

  /* ---------- What there is to do ---------- */

  function isOwnTurn(): boolean {
    return hand?.turn !== undefined && Number(hand.turn.seatId) === table.selfSeatId;
  }

  /** None: the player has nothing to decide, or has decided. */
  function choices(): Choices | undefined {
    const own = hand?.seats[table.selfSeatId ?? -1];
    const limit = hand?.turn?.betLimit;
    if (!own?.isPlaying || own.isFold || own.isAllIn || hand?.isRevealed || table.isSitOut || !limit) return;
    if (!isOwnTurn()) return table.isAOF ? undefined : choicesAhead(limit.lastBet - own.bet, own.wallet);
    if (closed?.limit === limit) return;
    return table.isAOF ? choicesAllInOrFold : choicesNow(limit);
  }

  function draw(): void {
    const offered = choices();
    const limit = isOwnTurn() && offered ? hand?.turn?.betLimit : undefined;
    // A decision holds as long as its button says the same.
    if (decided && !isOwnTurn() && !isSameChoice(offered?.[decided.place], decided.choice)) decided = undefined;
    betButtons.show(offered, isOwnTurn() ? undefined : { decided: decided?.place });
    drawQuickBets(limit);
    if (offered?.raise?.move !== 'raise') panel.close();
    if (asked && asked !== limit) {
      asked = undefined;
      hideDlgConfirm();
    }
  }

  function drawQuickBets(limit: BetLimit | undefined): void {
    const canRaise = limit && !table.isAOF && !limit.mustAllIn && (limit.canBet || limit.canRaise);
    const chosen = store.get<RaiseBtn>('raiseBtn')?.[table.gameId];
    const bets = canRaise ? quickBetsOf(table.gameId, chosen, places.length) : [];
    quickBets.show(bets.map((bet) => ({ bet, amount: limit && quickBetAmount(bet, limit, table.decimal) })));
  }

  /* ---------- What the player does ---------- */

  function press(place: Place): void {
    const choice = choices()?.[place];
    if (!choice || choice.isOff) return;
    if (!isOwnTurn()) {
      $app.playSound('menuTap');
      decided = decided?.place === place ? undefined : { place, choice };
      draw();
    } else if (choice.move === 'fold') void fold();
    else if (choice.move !== 'raise' && choice.move !== 'foldOrCheck') move({ command: choice.move });
  }

  /** Nobody folds by mistake what he may see for free. */
  async function fold(): Promise<void> {
    const limit = hand?.turn?.betLimit;
    if (limit?.canCheck && !table.isAOF) {
      asked = limit;
      const isSure = await yesnoBox('You may check this hand.', 'Are you sure?');
      if (asked !== limit) return;
      asked = undefined;
      if (!isSure) return;
    }
    move({ command: 'fold' });
  }

  function openPanel(finger: FederatedPointerEvent): void {
    const limit = hand?.turn?.betLimit;
    if (!limit || !isOwnTurn() || choices()?.raise?.move !== 'raise') return;
    $app.playSound('menuTap');
    // The panel covers all of the table, its icons as well.
    controls.parent?.addChild(controls);
    const { minRaise: min, max, canAllIn } = limit;
    panel.open({ min, max, unit: raiseUnit(table), decimal: table.decimal }, Boolean(canAllIn), finger);
  }

  function raise(amount: Amount): void {
    const limit = hand?.turn?.betLimit;
    if (limit) move(raiseCommand(amount, limit, table.decimal));
  }

  /** The one way out for every move: one for each turn, and none when it is over. */
  function move(command: BetCommand): void {
    const limit = hand?.turn?.betLimit;
    if (!limit || !isOwnTurn() || !choices() || !send(command)) return;
    $app.playSound(moveSounds[command.command]);
    closed = { limit, hasMoved: true };
    draw();
  }

  /** The server has refused the move. */
  function reopen(): void {
    if (!closed?.hasMoved) return;
    closed = undefined;
    draw();
  }

  return {
    controls,

    show(next) {
      if (next.state !== hand?.state) decided = undefined;
      hand = next;
      draw();
    },

    begin({ betLimit }) {
      if (!decided || !betLimit || !isOwnTurn()) return;
      const command = moveDecided(decided.choice, betLimit);
      decided = undefined;
      if (command) move({ command });
    },

    timeUp() {
      if (!isOwnTurn() || !hand?.turn?.betLimit) return;
      closed = { limit: hand.turn.betLimit, hasMoved: false };
      draw();
    },

    reset() {
      hand = undefined;
      decided = undefined;
      draw();
    },
  };
}

/** The first of the forced bets. In tournaments they grow with the levels. */
function raiseUnit({ isTournament, tableInfo, gameInfo }: SeatedTable): Amount {
  const { mode, forcedBet } = (gameInfo ?? {}) as Partial<HoldemGameInfo>;
  if (!isTournament || !forcedBet) return Number.parseFloat(String(tableInfo.forcedBet));
  const isBlind = mode === 2 || mode === 3;
  return isBlind ? forcedBet.smallAmount : forcedBet.ante || forcedBet.smallAmount;
}
