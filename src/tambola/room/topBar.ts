import { find, make, makeButton, write } from '../../app/pages/elements';
import { type Entry, keyedList } from '../../lobby/parts/keyedList';
import type { Player } from '../../wire/basics';
import type { TambolaPattern } from '../../wire/http/tambola';
import { makeBall } from '../parts/ball';
import { onTapWithSound, tabs } from '../parts/controls';
import { getTambolaRanks, PATTERN_KEYS, PATTERNS, patternPicture } from '../parts/patterns';
import { faceOf, picture, setPicture } from '../parts/pictures';
import { amount } from '../parts/words';
import { type Draw, getPlayerByUid } from './draw';
import { playerRow } from './scoreBoard';
import { BALLS, type Moment, stageOf } from './stage';

/** The number of balls that lie beside the latest. */
const BALLS_BESIDE = 5;

/** The bar above the tickets on sale, or the running round: the last balls, the six prizes and the players. */
export function topBar(root: HTMLElement) {
  const showBalls = ballTray(root);
  const showPrizes = prizePanel(root);
  const showPlayers = keyedList<Player>(find(root, '#tblTopPlayersUL'), ({ uid }) => uid, playerRow);
  tabs(find(root, '.tbl-tabs'), find(root, '#tblTopFlipFront'), 'tbl_slide');

  return {
    show(moment: Moment, draw: Draw, isFalling: boolean): void {
      const { lottery, info } = moment;
      // Until a round is drawn, or the player waits for its first ball, the bar shows how the last round ended:
      // its final balls, and all prizes taken. The counter then stands at 90, even if a full house came earlier.
      const isDrawn = Boolean(lottery?.balls?.length) || stageOf(moment) === 'STARTGAME';
      const lastBalls = isDrawn ? [] : (info.lastBalls?.balls ?? []).map(Number);
      showBalls(isDrawn ? draw.out : lastBalls, isFalling);
      write(find(root, '.ball-count'), isDrawn ? draw.out.length : BALLS);
      showPrizes(moment, draw, lastBalls.length > 0);
      showPlayers(lottery?.joinUsers ?? []);
      find(root, '#tblTopNoPlayers').hidden = Boolean(lottery?.joinUsers?.length);
    },
  };
}

/**
 * The latest ball, and beside it the ones before. The function that it returns shows the numbers, the latest first.
 * With `isFalling` the latest ball drops in, and the one before rolls aside.
 */
function ballTray(root: HTMLElement) {
  const [main, row] = [find(root, '#mainBallContainer'), find(root, '#powerBallContainer')];
  let shown = '';
  return (out: number[], isFalling: boolean): void => {
    const numbers = out.slice(0, BALLS_BESIDE + 1);
    if (String(numbers) === shown) return;
    shown = String(numbers);
    const balls = numbers.map((num) => makeBall(num));
    const leaving = isFalling ? main.querySelector('.mainBall') : null;
    leaving?.classList.replace('mainBall', 'leaving');
    leaving?.setAttribute('aria-hidden', 'true');
    balls[0]?.classList.add('mainBall');
    main.replaceChildren(...balls.slice(0, 1), leaving ?? '');
    row.replaceChildren(...balls.slice(1));
    root.classList.toggle('falling', isFalling);
  };
}

/** The list of prizes; a tap on one turns the panel over to its rule and its winners. */
function prizePanel(root: HTMLElement) {
  const [front, back] = [find(root, '#tblTopFlipFront'), find(root, '#tblTopFlipBack')];
  const showWinners = keyedList<Partial<Player> & { note: string }>(find(back, 'ul'), ({ uid }) => uid, playerRow);
  let turnedTo: TambolaPattern | undefined;
  /** Shows the winners of the prize that the panel is turned to. */
  let redraw = () => {};

  /** Turns the panel over to a prize, or back to the list. */
  function turn(pattern?: TambolaPattern): void {
    turnedTo = pattern;
    front.hidden = Boolean(pattern);
    back.hidden = !pattern;
    redraw();
    if (!pattern) return;
    write(find(back, 'h2'), getTambolaRanks(pattern, 'upper'));
    write(find(back, '.rule'), PATTERNS[pattern].rule);
    write(find(back, '.share'), `${PATTERNS[pattern].share}% OF POOL`);
    find(back, '.tbl-pattern').replaceWith(patternPicture(pattern));
    find(back, 'button').focus();
  }
  onTapWithSound(find(back, '#returnToRewardsBtn'), 'tbl_toggleSwitch', () => turn());

  const items = PATTERN_KEYS.map((pattern): Entry<{ prize: string; face: string; isTaken: boolean }> => {
    const [image, amountLabel] = [picture('icon_trophy'), make('b', 'prizeAmount')];
    const element = makeButton('', image, make('span', '', PATTERNS[pattern].title), amountLabel);
    onTapWithSound(element, 'tbl_toggleSwitch', () => turn(pattern));
    find(root, '#tblTopRewardsUL').append(element);
    return {
      element,
      show({ prize, face, isTaken }) {
        write(amountLabel, prize);
        amountLabel.style.setProperty('--length', String(prize.length));
        setPicture(image, face);
        element.classList.toggle('rewardTaken', isTaken);
      },
    };
  });

  return ({ lottery, prizeAmount }: Moment, { won }: Draw, areAllTaken: boolean): void => {
    const getPrizeAmountByPattern = (pattern: TambolaPattern) => amount(prizeAmount[pattern]);
    const winnersOf = (pattern: TambolaPattern) =>
      (won.get(pattern)?.uids ?? []).map((win) => ({
        ...getPlayerByUid(lottery, win.uid),
        ...win,
        note: amount(win.amount),
      }));
    for (const [index, pattern] of PATTERN_KEYS.entries()) {
      const [first, second] = winnersOf(pattern);
      const face = second ? 'icon_multiwinner' : first ? faceOf(first.head) : 'icon_trophy';
      items[index]?.show({ prize: getPrizeAmountByPattern(pattern), face, isTaken: areAllTaken || won.has(pattern) });
    }
    redraw = () => {
      if (!turnedTo) return;
      const winners = winnersOf(turnedTo);
      write(find(back, '.prizeAmount'), getPrizeAmountByPattern(turnedTo));
      showWinners(winners);
      find(back, '.no-winners').hidden = winners.length > 0;
    };
    redraw();
  };
}
