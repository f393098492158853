import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import { type Measure, median } from '../measure';

const ROUNDS = 11;

const filesOf = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    idFichero: 900_000 + index,
    nombre: `Acta ${index}.pdf`,
    extension: 'pdf',
    size: 2000,
    fecha_str: '01/02/2026 10:00',
  }));

/** From the push of the route until the first file's name is laid out. */
const opening = (route: string, params: object) => `new Promise((resolve) => {
  const params = ${JSON.stringify(params)};
  const began = performance.now();
  const observer = new MutationObserver(() => {
    const first = document.querySelector('[aria-label^="Acta 0.pdf"]');
    if (!first) return;
    observer.disconnect();
    first.getBoundingClientRect();
    resolve(performance.now() - began);
  });
  observer.observe(document.body, { subtree: true, childList: true });
  window.quelva.navigation.push('${route}', params);
})`;

async function open(page: Page, route: string, params: object) {
  await page.waitForTimeout(400);
  const time = await page.evaluate<number>(opening(route, params));
  await page.waitForTimeout(600);
  await page.evaluate('window.quelva.navigation.goBack()');
  return time;
}

export const measure: Measure = ({ sandbox, onPhone }) =>
  onPhone(async (page) => {
    await storeSession(page, sandbox, 'regular');
    // A list's first opening gets all its files in one page. Later ones get no answer, and show what is held.
    let served = 0;
    await page.route('**/ficheros_getFicherosDePersona', async (route) => {
      if (served) await route.fulfill({ json: { status: 'OK', data: filesOf(served) } });
    });
    await page.goto('/');
    await page.getByTestId('home').waitFor();

    const list = (count: number) =>
      open(page, 'files', { filesTo: 'users', filesToUser: { idPersona: count, nombre: 'Ana' } });
    const carousel = (count: number) => open(page, 'carouselFiles', { files: filesOf(count) });
    for (served of [50, 5000]) await list(served);
    served = 0;

    const askedByLists = sandbox.calls('ficheros_getFile').length;
    await carousel(300);
    const previews = sandbox.calls('ficheros_getFile').length - askedByLists;
    const ratioOf = async (use: (count: number) => Promise<number>, few: number, many: number) => {
      const ratios: number[] = [];
      for (let round = 0; round < ROUNDS; round++) ratios.push((await use(many)) / (await use(few)));
      return median(ratios);
    };

    return [
      { name: 'Files held: first rows, 5000 against 50', value: await ratioOf(list, 50, 5000), unit: '×', goal: 1.5 },
      { name: 'Carousel: first page, 300 against 3', value: await ratioOf(carousel, 3, 300), unit: '×', goal: 1.5 },
      { name: 'Carousel of 300: previews asked for', value: previews, unit: '', goal: 3 },
    ];
  });
