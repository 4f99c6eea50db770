// `npm start`: the development back office and the portal, with the sample users to sign in as.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { connect } from 'node:net';
import { sampleUsers } from '../back-office/sign-in/sample-users.ts';

const portalPort = await freePort(Number(process.env['PORT'] ?? 4200));
const portalUrl = `http://localhost:${portalPort}/`;
const backOfficePort = await freePort(Number(process.env['BACK_OFFICE_PORT'] ?? 4300));
const backOfficeUrl = `http://localhost:${backOfficePort}`;

const programs = [
  // Begins anew, with its sample, when one of its files has changed; who is signed in stays so.
  run([
    '--watch',
    '--watch-preserve-output',
    'back-office/server.ts',
    '--port',
    String(backOfficePort),
    '--sessions',
    `.local/sessions-${backOfficePort}.json`,
  ]),
  run(['node_modules/@angular/cli/bin/ng.js', 'serve', '--port', String(portalPort)]),
];
for (const program of programs) program.on('exit', (code) => stop(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => stop(0));

for (const url of [`${backOfficeUrl}/back-office`, portalUrl]) {
  while (!(await fetch(url).catch(() => undefined))?.ok) {
    await new Promise((done) => setTimeout(done, 300));
  }
}
const width = Math.max(...sampleUsers.map(({ user }) => user.length));
console.log(`
Sample users, all with the password ${sampleUsers[0].password}

${sampleUsers.map((user) => `  ${user.user.padEnd(width)}  ${user.for}`).join('\n')}

The portal is at ${portalUrl}
Codes and e-mails that it sends appear at ${backOfficeUrl}/back-office
`);

/** Without a shell or a command in between, which Windows would end in place of the program. */
function run(options: string[]) {
  return spawn(process.execPath, options, {
    stdio: ['ignore', 'inherit', 'inherit'],
    // The framework prefers PORT to its option.
    env: { ...process.env, PORT: undefined, BACK_OFFICE_URL: backOfficeUrl },
  });
}

function stop(code: number): never {
  for (const program of programs) program.kill();
  process.exit(code);
}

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
