/** A function that is called on every frame, with the seconds by which the picture goes on. */
type Observer = (dt: number) => void;

/**
 * The frame bus: tells everything that moves by how many seconds the picture goes on with each frame. It stands still
 * while the lobby is shown or the page is hidden, so whatever runs on it freezes with the picture.
 */
export class UpdateListener {
  static readonly instance = new UpdateListener();

  private observers: { scope: unknown; fn: Observer }[] = [];
  private readonly observersGlobal: Observer[] = [];

  /** Calls `fn` on every frame, with `scope` as its `this`. */
  subscribe(fn: Observer, scope: unknown = globalThis): void {
    this.observers.push({ scope, fn });
  }

  unsubscribe(fn: Observer, scope: unknown = globalThis): void {
    // This makes a new list, so that a broadcast in progress still goes through the old one.
    this.observers = this.observers.filter((observer) => observer.fn !== fn || observer.scope !== scope);
  }

  /** Subscribes an observer that stays when `clear` drops the others. */
  subscribeGlobal(fn: Observer): void {
    if (!this.observersGlobal.includes(fn)) this.observersGlobal.push(fn);
  }

  broadcast(dt: number): void {
    const scoped = this.observers;
    // An observer that `subscribe` adds during a broadcast is first called with the next one.
    const count = scoped.length;
    for (let i = 0; i < count; i++) run(scoped[i]!.fn, scoped[i]!.scope, dt);
    for (const fn of this.observersGlobal) run(fn, undefined, dt);
  }

  /** Drops all observers but the global ones. */
  clear(): void {
    this.observers = [];
  }
}

/** Calls an observer. A broken one must not stop the picture for all others. */
function run(fn: Observer, scope: unknown, dt: number): void {
  try {
    fn.call(scope, dt);
  } catch (error) {
    console.error(error);
  }
}
