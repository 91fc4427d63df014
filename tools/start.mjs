/* Runs the program with the local platform, for development: Ctrl-C ends both. */
import { spawn } from 'node:child_process';
import { connect } from 'node:net';
import { installPackages } from './setup.mjs';

const web = Number(process.env.NUVIK_WEB_PORT ?? 8080);
/**
 * Three ports in a row: without the variable 8080, 8081 and 8082.
 */
const ports = { program: web, gateway: web + 1, 'outside services': web + 2 };

/**
 * A connection that succeeds means that something listens there; an error counts as free.
 * destroy() returns the socket, hence the "&& true".
 */
const isBusy = (port) =>
  new Promise((resolve) => {
    const socket = connect({ port, host: 'localhost' });
    socket.once('connect', () => resolve(socket.destroy() && true));
    socket.once('error', () => resolve(false));
  });

// Comes before the installation, so that a taken port stops the start at once.
for (const [name, port] of Object.entries(ports)) {
  if (!(await isBusy(port))) continue;
  console.error(`Port ${port} (${name}) is in use. Free it, or choose three others with NUVIK_WEB_PORT.`);
  process.exit(1);
}
installPackages();

const children = [];
let ending = false;
/**
 * Killing a child fires its exit handler, which calls this again; the flag stops that second round
 * and keeps the first code. Setting exitCode instead of calling exit() lets the process stay until
 * its children have ended.
 */
const end = (code) => {
  if (ending) return;
  ending = true;
  for (const child of children) if (child.exitCode === null) child.kill('SIGTERM');
  process.exitCode = code;
};
/**
 * The output of a child is piped, so each caller has to read it: a full pipe would block the
 * child.
 */
const start = (args, env = {}) => {
  const child = spawn(process.execPath, args, {
    stdio: ['ignore', 'pipe', 'inherit'],
    env: { ...process.env, ...env },
  });
  // Either child ending ends the other too. The code is null after a signal, which counts as 0.
  child.once('exit', (code) => end(code ?? 0));
  children.push(child);
  return child;
};
process.once('SIGINT', () => end(0));
process.once('SIGTERM', () => end(0));
// npm passes a signal on to the shell between it and this program, which ends without telling.
const parent = process.ppid;
// A parent that has ended shows as a changed ppid. Without unref() this timer alone would keep the
// process alive.
setInterval(() => process.ppid !== parent && end(0), 500).unref();

const gateway = start(['--import', 'tsx', 'gateway/main.ts'], {
  NUVIK_WEB_PORT: String(web),
  NUVIK_GATEWAY_PORT: String(ports.gateway),
  NUVIK_OUTSIDE_PORT: String(ports['outside services']),
});
// Reads the gateway's output and drops it, which keeps its pipe from filling up.
gateway.stdout.resume();

const program = start(['node_modules/@angular/cli/bin/ng.js', 'serve', '--port', String(web)]);
program.stdout.on('data', (data) => {
  process.stdout.write(data);
  // The addresses are printed after the output that contains this word, so they appear below it.
  if (!String(data).includes('Local:')) return;
  console.log(`
  nuvik+      http://localhost:${web}
  Sign in as  camille.gagnon@example.com / Bonjour2024
  Towns' own  http://lorimont.nuvik.localhost:${web}
              http://kestrin.nuvik.localhost:${web}
  Mailbox     http://localhost:${ports['outside services']}/mailbox
`);
});
