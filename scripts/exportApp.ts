import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createRequire } from 'node:module';
import { type AddressInfo, createServer } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import { distOf, projectRoot, type Target } from './dist';

const expo = createRequire(import.meta.url).resolve('expo/bin/cli');

const ENVIRONMENT = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

async function freePort() {
  const server = createServer().listen(0);
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

/** Starts Metro, which builds what a page asks for, and again whatever is edited. It ends with this process. */
export async function startMetro(): Promise<number> {
  const port = await freePort();
  const child = spawn(process.execPath, [expo, 'start', '--port', String(port)], {
    cwd: projectRoot,
    stdio: ['ignore', 'inherit', 'inherit'],
    // In CI it would not watch the files.
    env: { ...ENVIRONMENT, CI: '' },
  });
  process.on('exit', () => child.kill());
  process.on('SIGTERM', () => process.exit());
  const isUp = () =>
    fetch(`http://127.0.0.1:${port}/status`).then(
      ({ ok }) => ok,
      () => false,
    );
  while (!(await isUp())) {
    if (child.exitCode !== null) throw new Error('Metro did not start');
    await sleep(200);
  }
  return port;
}

/** Bundles one target into its folder. Expo lists every asset, so its output is shown only when it fails. */
export async function exportApp(target: Target): Promise<void> {
  const began = Date.now();
  const platform = target === 'android' ? 'android' : 'web';
  const child = spawn(process.execPath, [expo, 'export', '--platform', platform, '--output-dir', distOf(target)], {
    cwd: projectRoot,
    stdio: ['ignore', 'pipe', 'pipe'],
    env: { ...ENVIRONMENT, QUELVA_PAGE: target },
  });
  const output: Buffer[] = [];
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (chunk: Buffer) => output.push(chunk));
  const [code] = await once(child, 'close');
  if (code !== 0) throw new Error(`The ${target} build failed:\n${Buffer.concat(output)}`);
  console.log(`Built ${distOf(target)} in ${Math.round((Date.now() - began) / 1000)} s`);
}
