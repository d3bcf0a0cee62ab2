/** Serves the client and the local game service on one port, and reloads them on change. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { bake, ensurePackages, root } from './tools.mjs';

const port = Number(process.env.PORT || 8080);
await insistOnFree(port);
// The service's second line listens 10 ports above the first.
await insistOnFree(port + 10);
ensurePackages();
bake();

const service = spawn('tsx', ['watch', '--clear-screen=false', '--include', 'service/**', 'service/main.ts'], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, PORT: String(port) },
});
service.on('exit', (code) => process.exit(code ?? 0));
process.on('SIGTERM', () => service.kill());
// After Ctrl+C the terminal has told the service to end as well. Another signal kills it at once, so it first gets a
// moment to close.
process.on('SIGINT', () => setTimeout(() => service.kill(), 1000));
// Ends the service when npm is gone: an npm that is ended from outside tells nobody.
const parent = process.ppid;
setInterval(() => process.ppid === parent || service.kill(), 1000);

/** Ends the script with a hint when the port is taken; the service itself would wait for a change of its code. */
async function insistOnFree(port) {
  const trial = createServer().listen(port, '127.0.0.1');
  await once(trial, 'listening').catch(({ message }) => {
    console.error(`${message}. Choose another port: PORT=9000 npm start`);
    process.exit(1);
  });
  await new Promise((done) => trial.close(done));
}
