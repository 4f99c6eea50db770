// `npm start`: the development back office and the portal, with the sample users to sign in as.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { connect } from 'node:net';
import { startBackOffice } from '../back-office/server.ts';
import { sampleUsers } from '../back-office/sign-in/sample-users.ts';

const portalPort = await freePort(Number(process.env['PORT'] ?? 4200));
const portalUrl = `http://localhost:${portalPort}/`;

const backOffice = await startBackOffice({
  port: await freePort(Number(process.env['BACK_OFFICE_PORT'] ?? 4300)),
});
const portal = spawn('ng', ['serve', '--port', String(portalPort)], {
  stdio: ['ignore', 'inherit', 'inherit'],
  shell: process.platform === 'win32',
  env: { ...process.env, BACK_OFFICE_URL: backOffice.url },
});
portal.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    portal.kill(signal);
    process.exit(0);
  });
}

while (!(await fetch(portalUrl).catch(() => undefined))?.ok) {
  await new Promise((done) => setTimeout(done, 300));
}
console.log(`\nThe portal is at ${portalUrl}`);
console.log(`Codes and e-mails that it sends appear at ${backOffice.url}/back-office\n`);
console.table(sampleUsers);

/** The port, or the next one that no other program answers at. */
async function freePort(port: number): Promise<number> {
  const socket = connect(port, 'localhost');
  const isTaken = await once(socket, 'connect').then(
    () => true,
    () => false,
  );
  socket.destroy();
  return isTaken ? freePort(port + 1) : port;
}
