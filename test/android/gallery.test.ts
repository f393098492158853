/*
 * Opens each section of the gallery on one phone, presses through it and expects no faults; it
 * also checks that each screen has a walk.
 */
import { readdirSync } from 'node:fs';
import { afterAll, expect, test } from 'vitest';
import { startSandbox } from '../../sandbox/server';
import { stops } from '../walk/stops';
import { startPhone } from './phone';
import { pressEach } from './steps';

const sandbox = await startSandbox();
const phone = await startPhone(sandbox);

afterAll(async () => {
  phone.stop();
  await sandbox.close();
});

test('every built route has its row in the walks', () => {
  expect(Object.keys(phone.screens).filter((name) => !stops.some(({ route }) => route === name))).toEqual([]);
});

test.each(readdirSync('gallery/sections'))('the gallery shows %s', async (section) => {
  await pressEach(phone, async () => {
    // A new `opening` changes the key of `Providers`, so the section is mounted afresh.
    phone.open('gallery', { section, opening: Math.random() });
    await phone.settle();
    return phone.views();
  });
  expect(phone.takeFaults()).toEqual([]);
});
