import { afterAll, expect, inject, test } from 'vitest';
import { startSandbox } from '../../sandbox/server';
import { stepsTo, stops } from '../walk/stops';
import { startPhone } from './phone';
import { diskOf } from './signedIn';
import { pressEach, until } from './steps';
import { within } from './views';

declare module 'vitest' {
  interface ProvidedContext {
    share: { index: number; of: number };
  }
}

const sandbox = await startSandbox();
afterAll(() => sandbox.close());

const { index, of } = inject('share');

test.for(stops.filter((_, place) => place % of === index))('opens $name', async (stop, { onTestFinished }) => {
  sandbox.reset();
  const steps = await stepsTo(stop, sandbox);
  const phone = await startPhone(sandbox, stop.as === 'nobody' ? undefined : diskOf(sandbox, stop.as));
  onTestFinished(phone.stop);
  const { push, resetTo, getNavigation, getStackRoutes } = phone.navigation;
  phone.open('main');
  await until(() => getStackRoutes().some(({ name }) => name !== 'splash'));
  await phone.settle();
  const [{ name: base, key } = { name: '', key: '' }] = getStackRoutes();

  let opened = false;
  await pressEach(phone, async () => {
    // By its key the home stays mounted under another screen: drawing it anew costs more than most screens do.
    if (stop.route === base) resetTo(base as never);
    else getNavigation()?.resetRoot({ index: 0, routes: [{ name: base, key }] });
    for (const { route, params } of steps) {
      if (route !== base) push(route as never, params as never);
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
  expect([...phone.takeFaults(), ...sandbox.crashes()]).toEqual([]);
});
