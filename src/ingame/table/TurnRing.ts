import type { Scope, Stop } from '../../app/scope';
import { CountDownCircle } from '../Class/UIComponent/CountDownCircle';
import { CENTER, type SeatView } from './SeatView';

/** The turn whose time a ring shows. */
export interface Turn {
  view: SeatView;
  /** The seconds that are left; below 0, the time has been over for so long. */
  seconds: number;
  isOwn: boolean;
  /** True when the ring runs around the raise button instead of the photo. */
  isWide: boolean;
}

/** The time of the player whose turn it is, as a ring around his photo. */
export class TurnRing {
  private readonly ring = new CountDownCircle();
  /** The moment (ms) at which the time of the turn is up, whether or not anybody looks. */
  private endsAt = 0;
  /** The seconds of the full ring: those of the turn, and what was added before they were over. */
  private fullSeconds = 0;
  private turn: Turn | undefined;
  private endGrace: Stop = () => {};

  /**
   * Makes a ring that calls `warn` when the own time is nearly up, and `timeUp` when nothing that the player does
   * counts any more. An answer that comes `graceSeconds` after the ring has closed still does.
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

  /** True while somebody's time runs, also that of grace. */
  get isOn(): boolean {
    return this.turn !== undefined;
  }

  /** The seconds that are left of the running turn. */
  get secondsLeft(): number {
    return Math.max(0, (this.endsAt - Date.now()) / 1000);
  }

  start(turn: Turn, fullSeconds = turn.seconds): void {
    this.hide();
    this.turn = turn;
    this.fullSeconds = fullSeconds;
    this.endsAt = Date.now() + (turn.seconds || 0) * 1000;
    if (turn.seconds > 0) this.draw(turn);
    else if (turn.seconds >= -this.graceSeconds) this.waitForGrace(this.graceSeconds + turn.seconds);
  }

  /** Gives the player more time: the ring goes on from where it is, with more before it. */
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

  private draw({ view, seconds, isWide }: Turn): void {
    const { frmUserTop, frmDialog } = view;
    this.ring.removeFromParent();
    frmUserTop.addChildAt(this.ring, frmUserTop.getChildIndex(frmDialog));
    this.ring.startCountDown(isWide ? 75 : 57, this.fullSeconds, this.fullSeconds - seconds);
  }

  private waitForGrace(seconds: number): void {
    if (!this.turn?.isOwn) return;
    this.endGrace = this.scope.after(seconds * 1000, () => {
      this.hide();
      this.hooks.timeUp();
    });
  }
}
