// Saves a picture and the text of each row of the walks' table, and contact sheets, and names what looks cut or raw:
//   npm run screens [route…]      LOCALE=en-GB and SIZE=360x640 change the phone; BUILT=1 uses the last build;
//                                 TURN=640x360,1280x800 turns it so while each screen is open, with a picture of each
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { chromium } from '@playwright/test';
import { launchOptions, phone } from '../e2e/support/browser';
import { spinners, walkTo } from '../e2e/support/walk';
import { startSandbox } from '../sandbox/server';
import { stops } from '../test/walk/stops';
import { distOf } from './dist';
import { exportApp } from './exportApp';
import { layoutFlaws } from './layoutFlaws';

const wanted = process.argv.slice(2);
const chosen = stops.filter(({ name, route }) => !wanted.length || wanted.includes(name) || wanted.includes(route));
const turns = (process.env.TURN?.split(',') ?? []).map((size) => {
  const [width = 0, height = 0] = size.split('x').map(Number);
  return { size: { width, height }, mark: `@${size}`, figures: [] as string[] };
});
const sheets = [{ size: phone.viewport, mark: '', figures: [] as string[] }, ...turns];
const folder = path.join(distOf('web'), '../screens');

if (!process.env.BUILT) await exportApp('web');
rmSync(folder, { recursive: true, force: true });
mkdirSync(folder, { recursive: true });
const browser = await chromium.launch(launchOptions());

const waiting = chosen.entries();
async function takePictures() {
  const sandbox = await startSandbox({ web: distOf('web') });
  for (const [place, stop] of waiting) {
    const locale = process.env.LOCALE ?? phone.locale;
    const page = await browser.newPage({ ...phone, locale });
    // The tools that run this file wrap named functions in a helper, which the page lacks.
    await page.addInitScript('globalThis.__name = (value) => value');
    page.on('pageerror', (error) => console.error(`${stop.name}: ${error.stack}`));
    sandbox.reset();
    await walkTo(page, sandbox, stop).catch((error) => console.error(`${stop.name}: ${error}`));
    await spinners(page)
      .first()
      .waitFor({ state: 'hidden', timeout: 5000 })
      .catch(() => {});
    writeFileSync(path.join(folder, `${stop.name}.txt`), await page.locator('body').innerText());
    for (const { size, mark, figures } of sheets) {
      const name = `${stop.name}${mark}`;
      if (mark) {
        await page.setViewportSize(size);
        await page.waitForTimeout(500);
      }
      const picture = await page.screenshot({ path: path.join(folder, `${name}.png`) });
      const source = `data:image/png;base64,${picture.toString('base64')}`;
      figures[place] = `<div>${name}<br><img src="${source}"></div>`;
      for (const flaw of await page.evaluate(layoutFlaws)) console.log(`${name}: ${flaw}`);
    }
    await page.close();
  }
  await sandbox.close();
}
await Promise.all([takePictures(), takePictures(), takePictures()]);

for (const { size, mark, figures } of sheets) {
  const columns = Math.max(2, Math.floor(2000 / size.width));
  const sheet = await browser.newPage({ viewport: { width: columns * (size.width + 8), height: 100 } });
  for (let first = 0; first < figures.length; first += 2 * columns) {
    const style = 'display:flex;flex-wrap:wrap;gap:6px;margin:0;background:#334;color:#fff;font:16px sans-serif';
    await sheet.setContent(`<body style="${style}">${figures.slice(first, first + 2 * columns).join('')}`);
    const file = path.join(folder, `sheet-${first / (2 * columns) + 1}${mark}.png`);
    await sheet.screenshot({ path: file, fullPage: true });
    console.log(file);
  }
}
await browser.close();
