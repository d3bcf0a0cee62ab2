/*
 * Starts the service with settings read from the environment, then prints its addresses and the
 * names that have a story. It runs until a signal closes it; a start that fails ends the process
 * with code 1.
 */
import { createService } from './app';
import { stories } from './stories';

// The service's README tells what each of these variables of the environment is for.
const port = Number(process.env.PORT ?? 8080);
const service = await createService({
  port,
  secondPort: port + 10,
  hosts: process.env.HOSTS?.split(','),
  speed: Number(process.env.SPEED ?? 1),
  seed: Number(process.env.SEED ?? 1),
  client: process.env.BUILT ? 'built' : 'vite',
}).catch((error: NodeJS.ErrnoException) => {
  console.error(error.code === 'EADDRINUSE' ? `${error.message}. Choose another port: PORT=9000 npm start` : error);
  process.exit(1);
});

console.log(`\n  Open http://localhost:${service.port}  (second server line: ${service.secondPort})\n`);
console.log('  Any name and password log in. These names have a story:');
for (const [name, { about }] of Object.entries(stories)) console.log(`    ${name.padEnd(12)}${about}`);
console.log('');

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  // `once` drops the handler after its first call, so a second signal of the same kind ends the
  // process even if closing hangs.
  process.once(signal, () => void service.close().then(() => process.exit()));
}
