/**
 * The game's time at one table, in one ludo match, or of one tournament. It runs `speed` times as fast as the clock on
 * the wall, and can leap ahead: `skip` plays at once what would have happened in the meantime.
 */
export interface Clock {
  /** The game's time in milliseconds. */
  now(): number;
  /** Calls `act` after this much of the game's time; the returned function calls it off. */
  after(ms: number, act: () => void): () => void;
  /** Like `after`, but in seconds on the wall, however fast the game runs. */
  afterReal(seconds: number, act: () => void): () => void;
  /** The milliseconds of the game's time that pass in so many seconds on the wall. */
  msForRealSeconds(seconds: number): number;
  /** The seconds on the wall until a moment of the game's time, rounded; 0 when it has passed. */
  secondsTo(moment: number): number;
  /** Calls at once, one after the other, what is due later, until `until` is true or nothing is left. */
  skip(until: () => boolean): void;
  /** Stops the time. It runs on when everybody who has stopped it has called the function that this returns. */
  hold(): () => void;
  close(): void;
}

/** Something that is to happen at a moment of the game's time. */
interface Appointment {
  at: number;
  act: () => void;
}

/** Starts a clock, which shows 0 and runs `speed` times as fast as the one on the wall. */
export function createClock(speed: number): Clock {
  /** The moment on the wall from which the time counts. It moves on by the time for which the clock was held. */
  let started = performance.now();
  /** What is to happen, the next one first. */
  const appointments: Appointment[] = [];
  /** The milliseconds by which the time has leapt ahead. */
  let skipped = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isSkipping = false;
  let isClosed = false;
  const holders = new Set<object>();
  /** The moment on the wall at which the clock was stopped; undefined while it runs. */
  let heldAt: number | undefined;

  const now = () => ((heldAt ?? performance.now()) - started) * speed + skipped;

  const msForRealSeconds = (seconds: number) => seconds * 1000 * speed;

  function after(ms: number, act: () => void): () => void {
    const appointment = { at: now() + ms, act };
    if (!isClosed) {
      const later = appointments.findIndex(({ at }) => at > appointment.at);
      appointments.splice(later < 0 ? appointments.length : later, 0, appointment);
      wind();
    }
    return () => {
      const index = appointments.indexOf(appointment);
      if (index >= 0) appointments.splice(index, 1);
    };
  }

  function wind(): void {
    clearTimeout(timer);
    const next = appointments[0];
    if (!next || isSkipping || isClosed || holders.size) return;
    timer = setTimeout(ring, Math.max(0, next.at - now()) / speed);
  }

  function ring(): void {
    while (!holders.size && appointments[0] && appointments[0].at <= now()) {
      try {
        appointments.shift()?.act();
      } catch (error) {
        // Uncaught, an error at one table would end the service, and all other tables with it.
        console.error(error);
      }
    }
    wind();
  }

  return {
    now,
    after,
    afterReal: (seconds, act) => after(msForRealSeconds(seconds), act),
    msForRealSeconds,
    secondsTo: (moment) => Math.max(0, Math.round((moment - now()) / msForRealSeconds(1))),
    skip(until) {
      isSkipping = true;
      try {
        while (!until()) {
          const next = appointments.shift();
          if (!next) break;
          skipped += Math.max(0, next.at - now());
          next.act();
        }
      } finally {
        isSkipping = false;
        wind();
      }
    },
    hold() {
      const holder = {};
      holders.add(holder);
      heldAt ??= performance.now();
      wind();
      return () => {
        if (!holders.delete(holder) || holders.size || heldAt === undefined) return;
        started += performance.now() - heldAt;
        heldAt = undefined;
        wind();
      };
    },
    close() {
      isClosed = true;
      clearTimeout(timer);
      appointments.length = 0;
    },
  };
}
