/** Everything that must hold before a change lands: lint, types, units, and the built client in a browser. */
import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { attempt, bake, ensureBrowser, ensurePackages, root } from './tools.mjs';

ensurePackages();
bake();

// A failed step doesn't end the others, but without a build or a browser the checks that need it are left out.
const total = { passed: 0, failed: 0 };
count(attempt('biome', 'check', '.'));
count(attempt('tsc', '--noEmit'));
countTests('vite.config.ts');
if (count(attempt('vite', 'build', '--logLevel', 'warn'))) {
  count(attempt('node', 'scripts/oldBrowsers.mjs'));
  if (count(ensureBrowser())) countTests('e2e/vitest.config.ts');
}
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);

/** Counts a step as passed or failed, and returns which. */
function count(hasPassed) {
  total[hasPassed ? 'passed' : 'failed']++;
  return hasPassed;
}

/** Runs the tests of a configuration, and counts each of them. */
function countTests(config) {
  const report = join(root, '.cache/tests.json');
  rmSync(report, { force: true });
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`];
  const hasPassed = attempt('vitest', 'run', '--config', config, ...reporters);
  const { numPassedTests: passed, numFailedTests: failed } = readReport(report);
  total.passed += passed;
  total.failed += failed;
  // A file that can't be loaded has no tests to count, so it counts as one failure.
  if (!hasPassed && !failed) total.failed++;
}

/** The numbers of a report; zeros where the tests never came to write one. */
function readReport(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return { numPassedTests: 0, numFailedTests: 0 };
  }
}
