import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { countDown } from '../../app/countDown';
import { fancyTimeFormat } from '../../app/texts/dates';
import { checkNumCommas, roundDown } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import { getTypeName, timeOf } from '../../tourney/words/format';
import type { Amount } from '../../wire/basics';
import { g } from '../canvas/g';
import { Skeleton } from '../canvas/Skeleton';
import { WaitingFrame } from '../table/furniture/WaitingFrame';
import type { SeatedTable } from '../table/SeatedTable';

/**
 * The times of a drawn prize. It has its own countdown, and stays a moment into the first hand, so that it can be read.
 */
const DRAW_SECONDS = { countdown: 10, prizeAt: 1, prizeStays: 1 };
/** The time after the start in which tables wait for one another, and the player is told of no break. */
const SETTLING_MS = 30_000;

/** The box on the felt before the start and in a break. The game's own box gives way to it. */
export function makeWaiting(table: SeatedTable) {
  const frame = new WaitingFrame();
  const prizeDraw =
    getTypeName(table.tourneyType) === 'spng' ? new PrizeDraw(table.playerMoved?.gtdPrizeAmt ?? 0) : undefined;
  table.toFront(prizeDraw ? [frame, prizeDraw] : [frame]);
  const startsAt = Number(table.playerMoved?.tourneyTime ?? timeOf(table.tourneyTime));
  const secondsTo = (time: number) => (time - $app.getCurrentTime()) / 1000;
  let stopClock = () => {};
  /** When what is shown is over, where that is known. */
  let endsAt = 0;

  function show(title?: string): void {
    stopClock();
    frame.show(title && translate(title, 'upper'));
    if (table.frmWaiting) table.frmWaiting.renderable = false;
  }

  function hide(): void {
    stopClock();
    frame.hide();
    if (prizeDraw?.visible) table.scope.after(DRAW_SECONDS.prizeStays * 1000, () => prizeDraw.end());
    if (table.frmWaiting) table.frmWaiting.renderable = true;
  }

  return {
    hide,

    showStart(): void {
      if (!(secondsTo(startsAt) >= 1)) return;
      show();
      endsAt = startsAt;
      stopClock = countDown(table.scope, secondsTo(startsAt), (left) => {
        frame.write(`${translate('Tournament starts in')} ${fancyTimeFormat(Math.max(0, left))}`);
        prizeDraw?.count(left);
        if (prizeDraw?.visible) frame.hide();
        if (left > 0) return;
        hide();
      });
    },

    showBreakWait(): void {
      if (-secondsTo(startsAt) * 1000 <= SETTLING_MS) return;
      show('break time');
      endsAt = 0;
      frame.setText('Waiting for other tables to start break time');
    },

    showBreak(endTime: number): void {
      show('break time');
      endsAt = endTime;
      stopClock = countDown(table.scope, secondsTo(endTime), (left) => frame.write(fancyTimeFormat(Math.max(0, left))));
    },

    /** Hides the box of a break that is over, which may have been told while the line was lost. */
    rejoin(): void {
      if (secondsTo(endsAt) <= 0) hide();
    },
  };
}

const DIGITS = 'dist/images/variation-img/spng/spritesheet.json';

/** The last seconds before a tournament whose prize is drawn, and then the prize. */
class PrizeDraw extends Container {
  private readonly countdown = this.addChild(new Skeleton('dist/images/variation-img/game_spine/animation.json'));
  private readonly digits = this.addChild(g.group('CountdownNum'));

  constructor(prize: Amount) {
    super({ label: 'spineCountdown', visible: false, x: $app.canvasWidth / 2, y: $app.canvasHeight / 2 });
    let x = 0;
    for (const sign of checkNumCommas(roundDown(prize, 0))) {
      const isDigit = /\d/.test(sign);
      this.digits.addChild(g.sprite(`${isDigit ? sign : 'dot'}.png`, DIGITS)).position.set(x, -72);
      x += isDigit ? 70 : 30;
    }
    this.digits.pivot.x = x / 2;
    this.digits.visible = false;
  }

  /**
   * Shows the countdown with so many seconds left: in step with the clock, whenever the player has come and however
   * slowly his device draws.
   */
  count(left: number): void {
    if (left > DRAW_SECONDS.countdown) return;
    this.countdown.play('animation', false, DRAW_SECONDS.countdown - left);
    this.visible = true;
    this.digits.visible = left <= DRAW_SECONDS.prizeAt;
  }

  end(): void {
    this.visible = false;
    this.countdown.clear();
  }
}
