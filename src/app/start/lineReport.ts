import type { LineReport } from '../../wire/http/session';
import { $app } from '../app';

/** The times in which each server line answers, for requests that report them. */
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
