import { createService } from '../service/app';
import { openBrowser } from './browser';
import type { Bench, Measure } from './measures';

/** The names of the files to run: `npm run bench -- login lobby` runs only these two. Without names all run. */
const wanted = process.argv.slice(2);
console.log('Measuring wants a machine with nothing else to do, and for everything some twenty minutes.');

const service = await createService({ client: 'built' });
const browser = await openBrowser();
const rows: Measure[] = [];
for (const [file, measure] of Object.entries(
  import.meta.glob<Bench>('./bench/*.ts', { import: 'measure', eager: true }),
)) {
  if (wanted.length && !wanted.some((name) => file.endsWith(`/${name}.ts`))) continue;
  console.log(file);
  try {
    rows.push(...(await measure(browser, `http://localhost:${service.port}/`)));
  } catch (error) {
    console.error(`${file} could not measure:`, error);
    process.exitCode = 1;
  }
  for (const context of browser.contexts()) await context.close();
}
await browser.close();
await service.close();
console.table(rows);
