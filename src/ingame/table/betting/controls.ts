import { $app } from '../../../app/app';
import { DOUBLE_TAP_MS } from '../../../app/doubleTap';
import { store } from '../../../app/store';
import type { BetCommand, BetLimit } from '../../../wire/betting';
import type { PeerTableEvents } from '../../../wire/peerTable';
import { g } from '../../canvas/g';
import { mayRefuseMove } from '../refusals';
import type { SeatedTable } from '../SeatedTable';
import { BetButtons } from './BetButtons';
import type { Betting, BettingState, BettingStyle } from './contract';
import { createDecisions } from './decisions';
import { QuickBetButtons } from './QuickBetButtons';
import { quickBetAmount, quickBetsOf } from './quickBets';
import { RaisePanel } from './RaisePanel';
import { SitInButton } from './SitInButton';
import { smallestBet } from './smallestBet';

type Controls = Pick<Betting, 'controls' | 'show' | 'begin' | 'timeUp' | 'moreTime' | 'reset'>;

/** Makes the bet buttons, the quick bets, the raise panel, and the button that ends sitting out. */
export function createControls(
  table: SeatedTable,
  { layout, rules }: BettingStyle,
  send: (command: BetCommand) => boolean,
): Controls {
  const controls = g.group('frmButtons');
  const decisions = createDecisions(table, send, draw, rules);
  const betButtons = controls.addChild(new BetButtons(table, layout, rules, decisions.press));
  // Tables with more than seven seats have three quick bets, others four. At domino qq all have four.
  const places = table.seats.list.length > 7 ? layout.raisePotButtonPosition2 : layout.raisePotButtonPosition;
  const quickBets = controls.addChild(new QuickBetButtons(table, layout, places, decisions.raise));
  const sitInButton = controls.addChild(new SitInButton(table, layout));
  const panel = controls.addChild(new RaisePanel(table, layout, decisions.raise, ignoreTaps));
  /** The limits of the turn for which the raise panel was opened. */
  let raising: BetLimit | undefined;
  /** All that can be won. */
  let pot = 0;
  draw();

  /** The second half of a double tap that closes the raise panel must not bet. */
  function ignoreTaps(): void {
    controls.interactiveChildren = false;
    table.scope.after(DOUBLE_TAP_MS, () => {
      controls.interactiveChildren = true;
    });
  }

  function draw(): void {
    const { choices, limit, decided } = decisions;
    sitInButton.refresh();
    betButtons.show(choices, limit ? undefined : { decided });
    if (limit !== raising) panel.close();

    // Where players only go all in or fold (`isAOF`), there are no quick bets.
    const canRaise = limit && !table.isAOF && !limit.mustAllIn && (limit.canBet || limit.canRaise);
    const chosen = store.get('raiseBtn')?.[table.gameId];
    const bets = canRaise ? quickBetsOf(table.gameId, chosen, places.length) : [];
    quickBets.show(bets.map((bet) => ({ bet, amount: limit && quickBetAmount(bet, limit, table.decimal) })));
  }

  betButtons.onRaise(
    (finger) => {
      const { choices, limit } = decisions;
      // The same button may offer an all-in, which needs no panel.
      if (!limit || choices?.raise?.move !== 'raise') return;
      $app.playSound('menuTap');
      // The panel covers the whole table, icons included.
      controls.parent?.addChild(controls);
      raising = limit;
      const { minRaise: min, max, canAllIn } = limit;
      const range = { min, max, unit: smallestBet(table), decimal: table.decimal };
      panel.open(range, Boolean(canAllIn), pot, finger);
    },
    (finger) => panel.release(finger),
  );

  table.scope.add(
    $app.preferencesEvent.on('updateQuickBetButton', () => {
      panel.close();
      draw();
    }),
  );
  // The buttons change as soon as the player sits out or comes back.
  table.scope.add(table.seats.onChange(({ seatId }) => seatId === table.selfSeatId && draw()));
  table.connection.listen<Pick<PeerTableEvents, 'illegalAction' | 'gameControlError'>>({
    // After most refusals the player may choose again, but not when his turn has passed.
    illegalAction: ({ msg }) => msg !== 'Not your call!' && decisions.refused(),
    gameControlError: (refusal) => mayRefuseMove(refusal) && decisions.refused(),
  });

  const { begin, timeUp, moreTime, reset } = decisions;
  function show(hand: BettingState): void {
    pot = hand.totalPool;
    decisions.show(hand);
  }
  return { controls, show, begin, timeUp, moreTime, reset };
}
