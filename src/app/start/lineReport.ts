import type { LineReport } from '../../wire/http/session';
import { $app } from '../app';

/**
 * The server lines, for requests that report them: the host of each, how long its last answer took (`ms`), and the last
 * round trip on a table's socket (`ws`).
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
