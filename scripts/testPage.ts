/** Ends the timers of each test file with its page, as a browser does. Later they would find no document. */
import { afterAll } from 'vitest';

const timers: NodeJS.Timeout[] = [];

function endWithPage<Start extends (...args: never[]) => NodeJS.Timeout>(start: Start): Start {
  return ((...args) => {
    const timer = start(...args);
    timers.push(timer);
    return timer;
  }) as Start;
}

Object.assign(globalThis, { setTimeout: endWithPage(setTimeout), setInterval: endWithPage(setInterval) });
afterAll(() => timers.forEach(clearTimeout));
