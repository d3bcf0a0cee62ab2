import type { Scope, Stop } from '../../app/scope';
import { CountDownCircle } from '../Class/UIComponent/CountDownCircle';
import { CENTER, type SeatView } from './SeatView';

export interface Turn {
  view: SeatView;
  /** Those that are left; below 0 they are over for so long. */
  seconds: number;
  isOwn: boolean;
  /** Around the raise button instead of the photo. */
  isWide: boolean;
}

/** The time of the player whose turn it is, as a ring around his photo. */
export class TurnRing {
  private readonly ring = new CountDownCircle();
  /** When the time of the turn is up (ms), whether or not anybody looks. */
  private endsAt = 0;
  /** Seconds of the full ring: those of the turn, and what was added before they were over. */
  private length = 0;
  private turn: Turn | undefined;
  private endGrace: Stop = () => {};

  /**
   * `warn`: the own time is nearly up; `timeUp`: nothing that the player does counts any more. An answer that comes
   * `grace` seconds after the ring has closed still does.
   */
  constructor(
    private readonly scope: Scope,
    private readonly hooks: { warn(): void; timeUp(): void },
    readonly grace = 3,
  ) {
    scope.add(() => this.ring.destroy());
    this.ring.position.copyFrom(CENTER);
    this.ring.onTimeWarningHandler = () => {
      if (this.turn?.isOwn) hooks.warn();
    };
    this.ring.onCountDownEndHandler = () => this.waitForGrace(this.grace);
    this.ring.hide();
  }

  /** False: nobody's time runs, not even that of grace. */
  get isOn(): boolean {
    return this.turn !== undefined;
  }

  /** Seconds of the turn that runs. */
  get left(): number {
    return Math.max(0, (this.endsAt - Date.now()) / 1000);
  }

  start(turn: Turn, length = turn.seconds): void {
    this.hide();
    this.turn = turn;
    this.length = length;
    this.endsAt = Date.now() + (turn.seconds || 0) * 1000;
    if (turn.seconds > 0) this.draw(turn);
    else if (turn.seconds >= -this.grace) this.waitForGrace(this.grace + turn.seconds);
  }

  /** The ring goes on from where it is, with more time before it. */
  extend(seconds: number): void {
    if (!this.turn) return;
    const { turn, left, length } = this;
    if (left > 0) this.start({ ...turn, seconds: left + seconds }, length + seconds);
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
    this.ring.startCountDown(isWide ? 75 : 57, this.length, this.length - seconds);
  }

  private waitForGrace(seconds: number): void {
    if (!this.turn?.isOwn) return;
    this.endGrace = this.scope.after(seconds * 1000, () => {
      this.hide();
      this.hooks.timeUp();
    });
  }
}
