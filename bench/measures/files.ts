/*
 * Times the first rows of file screens with many files against few, and counts the previews a
 * carousel asks for when it opens. A single page serves all the openings: it is sent to a screen,
 * watched, left to settle and taken back, so that the next opening starts from the same place. The
 * lists have to be filled once before they are timed.
 */
import { count, inTurns, type Measure, ratio, upTo } from '../measure';
import { atHome, calm, goBack, has, time } from '../phones';

const ROUNDS = 9;

const filesOf = (count: number) =>
  upTo(count).map((number) => ({
    idFichero: 900_000 + number,
    nombre: `Acta ${number}.pdf`,
    extension: 'pdf',
    size: 2000,
    fecha_str: '01/02/2026 10:00',
  }));

export const measure: Measure = async (bench) => {
  const { sandbox } = bench;
  const page = await atHome(bench, sandbox, 'regular');
  // A list's first opening gets all its files in one page. Later ones get no answer, and show what is held.
  let served = 0;
  await page.route('**/ficheros_getFicherosDePersona', async (route) => {
    if (served) await route.fulfill({ json: { status: 'OK', data: filesOf(served) } });
  });

  async function open(route: string, params: object) {
    // Reading the parameters' text is not the app's work.
    await page.evaluate((params) => Object.assign(window, { params }), params);
    const ms = await time(page, `quelva.navigation.push('${route}', params)`, has('[aria-label^="Acta 1.pdf"]'));
    await calm(page);
    await goBack(page);
    return ms;
  }
  const list = (count: number) => open('files', { filesTo: 'users', filesToUser: { idPersona: count, nombre: 'Ana' } });
  const carousel = (count: number) => open('carouselFiles', { files: filesOf(count) });
  // The loop assigns the outer variable that the route reads, so person 50 is answered with 50
  // files and person 5000 with 5000.
  for (served of [50, 5000]) await list(served);
  served = 0;

  // The sandbox's calls pile up over the whole run, so the carousel's share is a difference, taken
  // before the timed rounds open more carousels.
  const askedByLists = sandbox.calls('ficheros_getFile').length;
  await carousel(300);
  const previews = sandbox.calls('ficheros_getFile').length - askedByLists;

  return [
    ratio('Files held: first rows, 5000 against 50', await inTurns(ROUNDS, [50, 5000], list), 1.5),
    ratio('Carousel: first page, 300 against 3', await inTurns(ROUNDS, [3, 300], carousel), 1.5),
    count('Carousel of 300: previews asked for', previews, 3),
  ];
};
