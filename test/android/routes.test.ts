import { afterAll, expect, inject, test } from 'vitest';
import { startSandbox } from '../../sandbox/server';
import { hasChanged, type Stop, stepsTo, stops } from '../walk/stops';
import type { Disk } from './modules';
import { startPhone } from './phone';
import { diskOf } from './signedIn';
import { PRESSES, pressEach, until } from './steps';
import { within } from './views';

declare module 'vitest' {
  interface ProvidedContext {
    share: { index: number; of: number };
  }
}

const { index, of } = inject('share');
const inTurn = stops.toSorted((a, b) => String(a.as).localeCompare(String(b.as)));

const sandbox = await startSandbox();
let running: Running | undefined;

afterAll(async () => {
  running?.phone.stop();
  await sandbox.close();
});

/** Gives the function that puts the disk back as it is now. */
function noteDisk({ stores, secrets, files }: Disk) {
  const parts = [...stores.values(), secrets, files].map((part: Map<string, unknown>) => ({ part, noted: [...part] }));
  return () => {
    for (const { part, noted } of parts) {
      part.clear();
      for (const [key, value] of noted) part.set(key, value);
    }
  };
}

async function start(who: Stop['as']) {
  sandbox.reset();
  const phone = await startPhone(sandbox, who === 'nobody' ? undefined : diskOf(sandbox, who));
  const { getStackRoutes } = phone.navigation;
  phone.open('main');
  await until(() => getStackRoutes().some(({ name }) => name !== 'splash'));
  await phone.settle();
  const [base = { name: '', key: '' }] = getStackRoutes();
  return { phone, who, base, state: phone.getStore().getState(), restoreDisk: noteDisk(phone.disk) };
}

type Running = Awaited<ReturnType<typeof start>>;

/** Puts the phone back to where it was after its start, unless that takes more than closing screens. */
async function leave({ phone, base, state, restoreDisk }: Running) {
  if (PRESSES > 0 || hasChanged(sandbox) || phone.dialogs.length > 0) return false;
  phone.navigation.closeAllBut([base.name as never]);
  phone.returnTo(state);
  restoreDisk();
  await phone.settle();
  return true;
}

test.for(inTurn.filter((_, place) => place % of === index))('opens $name', async (stop, { onTestFailed }) => {
  const last = running;
  running = undefined;
  const goesOn = last?.who === stop.as && last.base.name !== stop.route;
  if (!goesOn) last?.phone.stop();
  const walker = goesOn ? last : await start(stop.as);
  const { phone, base } = walker;
  onTestFailed(phone.stop);
  const { push, resetTo, getNavigation, getStackRoutes } = phone.navigation;
  const steps = await stepsTo(stop, sandbox);

  let opened = false;
  await pressEach(phone, async () => {
    // By its key the home stays mounted under another screen: drawing it anew costs more than most screens do.
    if (stop.route === base.name) resetTo(base.name as never);
    else getNavigation()?.resetRoot({ index: 0, routes: [base] });
    for (const { route, params } of steps) {
      if (route !== base.name) push(route as never, params as never);
      await phone.settle();
    }
    const route = getStackRoutes().at(-1);
    const shown = within(phone.views().filter((view) => view.props.screenId === route?.key));
    // A press may have removed what the screen is about, so only the first opening must succeed.
    if (!opened)
      expect([route?.name, shown.length > 0, ...phone.takeFaults()]).toEqual([stop.endsAt ?? stop.route, true]);
    opened = true;
    return route?.name === stop.route ? shown : [];
  });
  const isBack = await leave(walker);
  expect([...phone.takeFaults(), ...sandbox.crashes()]).toEqual([]);
  if (isBack) running = walker;
  else phone.stop();
});
