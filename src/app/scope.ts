import { UpdateListener } from '../ingame/UpdateListener';

/** Ends or undoes what was started. */
export type Stop = () => void;

/** All that runs on behalf of a table, page or panel. What is opened here ends with it. */
export interface Scope {
  after(ms: number, run: () => void): Stop;
  every(ms: number, run: () => void): Stop;
  /** Runs on every frame of the canvas, with the seconds by which its picture goes on. */
  onFrame(run: (dt: number) => void): Stop;
  listen<E extends Event>(target: EventTarget, type: string, handler: (event: E) => void): Stop;
  /** Registers anything else, by the way to undo it. A scope that has ended already undoes it at once. */
  add(stop: Stop): Stop;
  /** A scope that ends with this one or before, as a round within its table. */
  child(): Scope;
  close(): void;
  /** True once the scope has ended, which may happen during any wait. */
  readonly isClosed: boolean;
}

export function createScope(): Scope {
  const open = new Set<Stop>();
  let closed = false;

  /** Registers the way to undo something; undoing it twice is harmless. */
  function add(undo: Stop): Stop {
    if (closed) {
      undo();
      return () => {};
    }
    const stop = () => {
      if (open.delete(stop)) undo();
    };
    open.add(stop);
    return stop;
  }

  return {
    add,

    get isClosed() {
      return closed;
    },

    after(ms, run) {
      if (closed) return () => {};
      const timer = setTimeout(() => {
        stop();
        run();
      }, ms);
      const stop = add(() => clearTimeout(timer));
      return stop;
    },

    every(ms, run) {
      if (closed) return () => {};
      const timer = setInterval(run, ms);
      return add(() => clearInterval(timer));
    },

    onFrame(run) {
      if (closed) return () => {};
      const frames = UpdateListener.instance;
      const subscriber = {};
      frames.subscribe(run, subscriber);
      return add(() => frames.unsubscribe(run, subscriber));
    },

    listen<E extends Event>(target: EventTarget, type: string, handler: (event: E) => void) {
      if (closed) return () => {};
      const listener = handler as EventListener;
      target.addEventListener(type, listener);
      return add(() => target.removeEventListener(type, listener));
    },

    child() {
      const scope = createScope();
      const stop = add(() => scope.close());
      const close = scope.close;
      scope.close = () => {
        close();
        stop();
      };
      return scope;
    },

    close() {
      closed = true;
      for (const stop of [...open].reverse()) stop();
    },
  };
}
