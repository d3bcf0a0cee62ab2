import type { Scope, Stop } from '../../app/scope';
import { CountDownCircle } from '../Class/UIComponent/CountDownCircle';
import { CENTER, type SeatView } from './SeatView';

const RADIUS = { photo: 57, raiseButton: 75 };

export interface Turn {
  view: SeatView;
  /** The seconds that are left. A negative number tells how long the time has been over. */
  seconds: number;
  isOwn: boolean;
  /** True when the raise button covers the photo: the ring runs around the button then. */
  isPhotoCovered: boolean;
}

/** The time of the player whose turn it is, as a ring around his photo. */
export class TurnRing {
  private readonly ring = new CountDownCircle();
  /** The moment at which the time of the turn is up, in ms like `Date.now()`. */
  private endsAt = 0;
  /** The seconds of the full ring: those of the turn, and what was added before they were over. */
  private fullSeconds = 0;
  private turn: Turn | undefined;
  /** Cancels the wait for the end of the grace time. */
  private endGrace: Stop = () => {};

  /**
   * Makes a ring that calls `warn` when the player's own time is nearly up, and `timeUp` when it has been over for
   * `graceSeconds`. Servers wait a little longer than the ring shows, so a late move may still count.
   */
  constructor(
    private readonly scope: Scope,
    private readonly hooks: { warn(): void; timeUp(): void },
    readonly graceSeconds = 3,
  ) {
    scope.add(() => this.ring.destroy());
    this.ring.position.copyFrom(CENTER);
    this.ring.onTimeWarningHandler = () => {
      if (this.turn?.isOwn) hooks.warn();
    };
    this.ring.onCountDownEndHandler = () => this.waitForGrace(this.graceSeconds);
    this.ring.hide();
  }

  /** True from `start` to `hide`; the player's own turn hides by itself after the grace time. */
  get isOn(): boolean {
    return this.turn !== undefined;
  }

  get secondsLeft(): number {
    return Math.max(0, (this.endsAt - Date.now()) / 1000);
  }

  /** Starts the ring for a turn. `fullSeconds` is the time of the whole ring, if a part of it has already passed. */
  start(turn: Turn, fullSeconds = turn.seconds): void {
    this.hide();
    this.turn = turn;
    this.fullSeconds = fullSeconds;
    // A server may leave out the time of a turn, which then has no ring.
    this.endsAt = Date.now() + (turn.seconds || 0) * 1000;
    if (turn.seconds > 0) this.draw(turn);
    else if (turn.seconds >= -this.graceSeconds) this.waitForGrace(this.graceSeconds + turn.seconds);
  }

  /** Adds seconds to the turn. The ring keeps what has passed of it, or begins anew if its time was already over. */
  extend(seconds: number): void {
    if (!this.turn) return;
    const { turn, secondsLeft, fullSeconds } = this;
    if (secondsLeft > 0) this.start({ ...turn, seconds: secondsLeft + seconds }, fullSeconds + seconds);
    else this.start({ ...turn, seconds });
  }

  hide(): void {
    this.endGrace();
    this.ring.hide();
    this.turn = undefined;
  }

  private draw({ view, seconds, isPhotoCovered }: Turn): void {
    const { frmUserTop, frmDialog } = view;
    // The ring lies behind the bubble that says what the player last did (`frmDialog`).
    this.ring.removeFromParent();
    frmUserTop.addChildAt(this.ring, frmUserTop.getChildIndex(frmDialog));
    this.ring.startCountDown(
      isPhotoCovered ? RADIUS.raiseButton : RADIUS.photo,
      this.fullSeconds,
      this.fullSeconds - seconds,
    );
  }

  private waitForGrace(seconds: number): void {
    if (!this.turn?.isOwn) return;
    this.endGrace = this.scope.after(seconds * 1000, () => {
      this.hide();
      this.hooks.timeUp();
    });
  }
}
