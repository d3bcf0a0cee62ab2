import type { LineReport } from '../../wire/http/session';
import { $app } from '../app';

/**
 * The server lines, for requests that report them: the API host of each (`api`), how long it took in the last speed
 * test (`ms`), and the last round trip on a table's socket (`ws`).
 */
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
