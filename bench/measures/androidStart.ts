/*
 * Counts the modules that the Android bundle runs in two situations, each on a phone booted for
 * it: one only receives a push, the other opens the app up to the home. The first is stopped
 * before the second boots.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import { setup } from '../../test/android/bundle';
import { diskOf } from '../../test/android/signedIn';
import type { Measure } from '../measure';

/** Modules run by the Android walk's bundle, a development one: the released app runs somewhat fewer. */
export const measure: Measure = async ({ sandbox }) => {
  // The phone module is imported dynamically so that it loads after `setup`; a static import would
  // load first.
  setup();
  const { bootPhone } = await import('../../test/android/phone');

  const asleep = await bootPhone(sandbox, diskOf(sandbox, 'regular'));
  asleep.receivePush({ data: { payload: JSON.stringify({ category: 1, title: 'Marta', body: 'Hola' }) } });
  // Polls without a limit of its own.
  while (asleep.notices.length === 0) await sleep(5);
  const forPush = asleep.modulesRun();
  asleep.stop();

  const phone = await bootPhone(sandbox, diskOf(sandbox, 'regular'));
  phone.open('main');
  while (!phone.has('home')) await sleep(1);
  const toHome = phone.modulesRun();
  phone.stop();

  return [
    { name: 'Android: modules run for a background push', value: forPush, unit: '', goal: 450 },
    { name: 'Android: modules run up to the home', value: toHome, unit: '', goal: 1300 },
  ];
};
