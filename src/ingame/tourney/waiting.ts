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

/** The times in a tournament whose prize is drawn before the start. */
const DRAW_SECONDS = {
  /** The length of the animation that counts down to the start. */
  countdown: 10,
  /** The time before the start at which the prize shows. */
  prizeAt: 1,
  /** The time after the start for which the prize can still be read. */
  prizeStays: 1,
};
/** The time after a tournament's start in which the box doesn't tell that the table waits for a break. */
const NO_BREAK_WAIT_MS = 30_000;

/** Makes the box on the felt that tells of the start and of breaks. While it shows, the game's own box doesn't. */
export function makeWaiting(table: SeatedTable) {
  const frame = new WaitingFrame();
  // In a tournament of the type "spng" the prize, `gtdPrizeAmt`, is drawn.
  const prizeDraw =
    getTypeName(table.tourneyType) === 'spng' ? new PrizeDraw(table.playerMoved?.gtdPrizeAmt ?? 0) : undefined;
  table.toFront(prizeDraw ? [frame, prizeDraw] : [frame]);
  // `playerMoved` is the move that brought the player to this table.
  const startsAt = Number(table.playerMoved?.tourneyTime ?? timeOf(table.tourneyTime));
  /** The seconds until this time of the server. */
  const secondsTo = (time: number) => (time - $app.getCurrentTime()) / 1000;
  let stopClock = () => {};
  /** The server's time at which the wait that the box tells of is over; 0 where that isn't known. */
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

    /** Counts down to the start, if its time is known and still to come. */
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

    /** Tells that the other tables have yet to end their hands before the break begins. */
    showBreakWait(): void {
      const msSinceStart = -1000 * secondsTo(startsAt);
      if (msSinceStart <= NO_BREAK_WAIT_MS) return;
      show('break time');
      endsAt = 0;
      frame.setText('Waiting for other tables to start break time');
    },

    showBreak(endTime: number): void {
      show('break time');
      endsAt = endTime;
      stopClock = countDown(table.scope, secondsTo(endTime), (left) => frame.write(fancyTimeFormat(Math.max(0, left))));
    },

    /** Hides the box after a lost line, unless its wait is known to go on: the end may have been told meanwhile. */
    rejoin(): void {
      if (secondsTo(endsAt) <= 0) hide();
    },
  };
}

/** The pictures of the digits of a drawn prize. */
const DIGITS = 'dist/images/variation-img/spng/spritesheet.json';

/** The animation of the last seconds before a tournament whose prize is drawn, and then the prize. */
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
