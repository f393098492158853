/*
 * Brings up the sandbox for use in a browser. It first exports the app or the gallery, or with
 * `dev` starts Metro instead, then starts the server, prints where to go and opens that address.
 * The order matters: the server is given Metro's port, and the address is known once it listens.
 */
import { spawn } from 'node:child_process';
import { accounts, DEMO_PASSWORD } from '../sandbox/directory/accounts';
import { startSandbox } from '../sandbox/server';
import { distOf } from './dist';
import { exportApp, startMetro } from './exportApp';

// `dev` leaves the building to Metro, which also sends each edit to the open page.
const isDev = process.argv[2] === 'dev';
/**
 * `dev` and a missing argument both mean `web`.
 */
const target = process.argv[2] === 'gallery' ? 'gallery' : 'web';

/** A machine without a desktop has nothing to open it with; the printed address is enough there. */
function openBrowser(address: string) {
  const command = process.platform === 'darwin' ? 'open' : process.platform === 'win32' ? 'explorer' : 'xdg-open';
  // A command that cannot be started emits `error`, which would end the script if nobody listened.
  // `detached` and `unref` keep the script from waiting for the browser.
  spawn(command, [address], { stdio: 'ignore', detached: true })
    .on('error', () => {})
    .unref();
}

async function listen(metro?: number) {
  const options = {
    host: process.env.QUELVA_SANDBOX_HOST,
    web: distOf('web'),
    gallery: distOf('gallery'),
    metro,
  };
  try {
    return await startSandbox({ ...options, port: Number(process.env.PORT || 8080) });
  } catch (error) {
    // A port that was asked for must be had, so its failure is passed on. Only when the default
    // 8080 is taken does a second try leave the port to `startSandbox`.
    if (process.env.PORT || (error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
    return startSandbox(options);
  }
}

const metro = isDev ? await startMetro() : undefined;
if (!isDev) {
  console.log(`Building the ${target === 'web' ? 'app' : target}…`);
  await exportApp(target);
}
const { url } = await listen(metro);
const address = target === 'web' ? `${url}/phone` : `${url}/phone?gallery=1`;

console.log(`\nOpen ${address}\n`);
if (target === 'web') {
  console.log(`Sign in with the password ${DEMO_PASSWORD} as`);
  for (const { email, about } of Object.values(accounts)) console.log(`  ${email.padEnd(29)}${about}`);
  console.log(`\nE-mails arrive at ${url}/mailbox`);
}
console.log('Ctrl+C stops the sandbox; it keeps nothing.');
openBrowser(address);
