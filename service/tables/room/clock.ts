/**
 * The time of one table. It runs `speed` times as fast as the clock on the wall, and can leap ahead: `skip` plays at
 * once what would have happened in the meantime.
 */
export interface Clock {
  /** Milliseconds of the table's time. */
  now(): number;
  /** Returns what takes the appointment back. */
  after(ms: number, act: () => void): () => void;
  /** Seconds on the wall: how long people get, however fast the game runs. */
  afterReal(seconds: number, act: () => void): () => void;
  /** So many seconds on the wall, in milliseconds of the table's time. */
  real(seconds: number): number;
  /** Whole seconds on the wall until a moment of the table's time, as players count them; 0 when it has passed. */
  secondsTo(moment: number): number;
  /** Lets one appointment after the other happen, until it is so or nothing is left. */
  skip(until: () => boolean): void;
  /** The time stands still until all who hold it have let go. */
  hold(): () => void;
  close(): void;
}

interface Appointment {
  at: number;
  act: () => void;
}

export function createClock(speed: number): Clock {
  let started = performance.now();
  const appointments: Appointment[] = [];
  let skipped = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isSkipping = false;
  let isClosed = false;
  const holders = new Set<object>();
  let heldAt: number | undefined;

  const now = () => ((heldAt ?? performance.now()) - started) * speed + skipped;

  const real = (seconds: number) => seconds * 1000 * speed;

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
        // One table may fail; the others go on.
        console.error(error);
      }
    }
    wind();
  }

  return {
    now,
    after,
    afterReal: (seconds, act) => after(real(seconds), act),
    real,
    secondsTo: (moment) => Math.max(0, Math.round((moment - now()) / real(1))),
    skip(until) {
      isSkipping = true;
      while (!until()) {
        const next = appointments.shift();
        if (!next) break;
        skipped += Math.max(0, next.at - now());
        next.act();
      }
      isSkipping = false;
      wind();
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
