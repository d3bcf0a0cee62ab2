import type { LineReport } from '../../wire/http/session';
import { $app } from '../app';

/** The host of each server line and the times in which it answers, for requests that report them. */
export function lineReport(): LineReport {
  return Object.assign(
    {},
    ...$app.lines.map(({ ms, ws, url }, i) => ({
      [`ms${i}`]: ms,
      [`api${i}`]: url.api,
      ...(ws !== undefined && { [`ws${i}`]: ws }),
    })),
  );
}
