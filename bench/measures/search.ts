/*
 * Checks that a search does not slow down as its results pile up. It adds 2100 activities that
 * match, opens the search and scrolls through its pages in one run inside the browser, where each
 * page is timed from its answer.
 */
import { accounts } from '../../sandbox/directory/accounts';
import { addActivity } from '../../sandbox/features/activities/model';
import { demoNets } from '../../sandbox/features/nets/demoNets';
import { type Measure, ratio, upTo } from '../measure';
import { atHome, push, shows, time } from '../phones';

/** Scrolls on to the 102nd page, and gives each page's time from its answer. */
const PAGE_THROUGH = `(async () => {
  const counter = [...document.querySelectorAll('[dir]')].findLast((text) => text.textContent.startsWith('Resultados obtenidos'));
  const hits = () => Number(counter.textContent.match(/[0-9]+/));
  let list = document.querySelector('[data-testid=search-hit]');
  while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement;
  const scrolling = setInterval(() => (list.scrollTop = list.scrollHeight), 30);
  const times = [];
  for (let before = hits(); before < 2040; before = hits()) {
    const took = await probe.timeWithCall('busquedas_buscarEnRedGrupo', () => {}, () => hits() > before);
    times.push(took.fromAnswer);
  }
  clearInterval(scrolling);
  return times;
})()`;

export const measure: Measure = async (bench) => {
  const place = { idPersona: accounts.developer.idPersona, idRed: demoNets.environment, idGrupo: 1 };
  // More than the 2040 hits at which the scrolling stops, so that the last pages are still full
  // ones.
  for (const number of upTo(2100)) {
    addActivity(bench.sandbox.world, { ...place, titulo: `Zócalo ${number}`, texto: 'Medición' });
  }
  const page = await atHome(bench, bench.sandbox, 'developer');
  await time(page, push('search', { searchText: 'zocalo' }), shows('Resultados obtenidos: 20+'));
  const times = await page.evaluate<number[]>(PAGE_THROUGH);
  // The first page came with the opening, so the times begin at page 2. With 20 hits a page, the
  // two slices are pages 2 to 8 and 96 to 102.
  return [ratio('Search, from the answer: page 100 against page 2', [times.slice(0, 7), times.slice(-7)], 1.5)];
};
