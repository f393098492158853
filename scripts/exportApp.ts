import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createRequire } from 'node:module';
import { distOf, projectRoot, type Target } from './dist';

const expo = createRequire(import.meta.url).resolve('expo/bin/cli');

/** Bundles one target into its folder. Expo lists every asset, so its output is shown only when it fails. */
export async function exportApp(target: Target): Promise<void> {
  const began = Date.now();
  const platform = target === 'android' ? 'android' : 'web';
  const child = spawn(process.execPath, [expo, 'export', '--platform', platform, '--output-dir', distOf(target)], {
    cwd: projectRoot,
    stdio: ['ignore', 'pipe', 'pipe'],
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', QUELVA_PAGE: target },
  });
  const output: Buffer[] = [];
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (chunk: Buffer) => output.push(chunk));
  const [code] = await once(child, 'close');
  if (code !== 0) throw new Error(`The ${target} build failed:\n${Buffer.concat(output)}`);
  console.log(`Built ${distOf(target)} in ${Math.round((Date.now() - began) / 1000)} s`);
}
