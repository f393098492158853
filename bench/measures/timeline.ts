import { storeSession } from '../../e2e/support/session';
import { openRoute } from '../../e2e/support/walk';
import { growActivities } from '../../sandbox/features/activities/demoActivities';
import { demoNets } from '../../sandbox/features/nets/demoNets';
import { type Measure, median } from '../measure';

const FEW = 20;
const MANY = 2000;
const ROUNDS = 9;
const place = { idRed: demoNets.register, idGrupo: 1 };

/** From the opening of the route until its first card is laid out. */
const STOPWATCH = `() => {
  const began = performance.now();
  window.stopwatch = new Promise((resolve) => {
    const observer = new MutationObserver(() => {
      const first = document.querySelector('[data-testid^=activity-]');
      if (!first) return;
      observer.disconnect();
      first.getBoundingClientRect();
      resolve(performance.now() - began);
    });
    observer.observe(document.body, { subtree: true, childList: true });
  });
}`;

export const measure: Measure = async ({ sandbox, onPhone }) => {
  const open = (size: number) =>
    onPhone(async (page) => {
      sandbox.reset();
      growActivities(sandbox.world, size, 1000, sandbox.world.createdAt, place);
      const [net] = await sandbox.callAs<object[]>('regular', 'redes_getRedesDeIdsRedes', { idsRedes: place.idRed });
      await storeSession(page, sandbox, 'regular');
      await page.goto('/');
      await page.getByRole('button', { name: /^Timeline \(/ }).waitFor();
      await page.waitForTimeout(500);
      await page.evaluate(`(${STOPWATCH})()`);
      await openRoute(page, 'timeline', { net });
      return page.evaluate(() => globalThis.stopwatch);
    });

  const rounds: { few: number; many: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) rounds.push({ few: await open(FEW), many: await open(MANY) });
  const [few, many] = [median(rounds.map(({ few }) => few)), median(rounds.map(({ many }) => many))];
  return [
    { name: `Net of ${MANY} activities: first card`, value: many, unit: 'ms' },
    { name: `  ${MANY} against ${FEW}`, value: many / few, unit: '×', goal: 1.3 },
  ];
};
