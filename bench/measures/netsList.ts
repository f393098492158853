import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import type { World } from '../../sandbox/core/world';
import { accounts } from '../../sandbox/directory/accounts';
import { personById } from '../../sandbox/directory/persons';
import { allNets, myNets } from '../../sandbox/features/nets/access';
import { NET_TYPES, newNet } from '../../sandbox/features/nets/model';
import { type Measure, median } from '../measure';

const FEW = 50;
const MANY = 2000;
const ROUNDS = 5;

function growNets(world: World, size: number) {
  const me = personById(world, accounts.regular.idPersona);
  for (let count = myNets({ world, me }).length; count < size; count++) {
    const idRed = world.newId();
    const fields = { idEntorno: me.idEntorno, idCreador: me.idPersona, idTipoRed: NET_TYPES.conversacion };
    allNets(world).set(
      idRed,
      newNet(world, { ...fields, idRed, nombre: `Obra ${(count * 7919) % size}`, imagen: 'red_1.png' }),
    );
  }
}

/** From the push of the route until its first tile is laid out. */
const OPEN = `new Promise((resolve) => {
  const began = performance.now();
  const observer = new MutationObserver(() => {
    const first = document.querySelector('[data-testid=tiles] [aria-label^="Mi Quelva"]');
    if (!first) return;
    observer.disconnect();
    first.getBoundingClientRect();
    resolve(performance.now() - began);
  });
  observer.observe(document.body, { subtree: true, childList: true });
  window.quelva.navigation.push('nets');
})`;

async function open(page: Page) {
  await page.waitForTimeout(1000);
  const time = await page.evaluate<number>(OPEN);
  await page.waitForTimeout(1000);
  await page.getByRole('button', { name: 'Menú principal' }).last().click();
  // The dock replaces the screen, and leaves the list in the store.
  await page.getByRole('button', { name: 'Organización' }).last().click();
  await page.getByRole('heading', { name: 'Personas' }).waitFor();
  return time;
}

export const measure: Measure = async ({ sandbox, onPhone }) => {
  const use = (size: number) =>
    onPhone(async (page) => {
      sandbox.reset();
      growNets(sandbox.world, size);
      await storeSession(page, sandbox, 'regular');
      await page.goto('/');
      await page.getByTestId('home').waitFor();
      return { first: await open(page), held: await open(page) };
    });

  const rounds: Record<'few' | 'many', Awaited<ReturnType<typeof use>>>[] = [];
  for (let round = 0; round < ROUNDS; round++) rounds.push({ few: await use(FEW), many: await use(MANY) });
  const time = (size: 'few' | 'many', step: 'first' | 'held') => median(rounds.map((round) => round[size][step]));
  const ratio = (step: 'first' | 'held') => time('many', step) / time('few', step);

  return [
    { name: `${MANY} nets: first tiles, with their fetch`, value: time('many', 'first'), unit: 'ms' },
    { name: `  ${MANY} against ${FEW}`, value: ratio('first'), unit: '×' },
    { name: `${MANY} nets: first tiles, with the list held`, value: time('many', 'held'), unit: 'ms' },
    { name: `  ${MANY} against ${FEW}`, value: ratio('held'), unit: '×', goal: 1.5 },
  ];
};
