/*
 * Plays the fingerprint or face sensor and the passing of time in the page. giveSensor must come
 * before the page is opened, because its presets are set ahead of the page's own scripts.
 */
import type { Page } from '@playwright/test';
import type { BiometricAnswer } from '../../src/platform/biometrics';
import type { OS } from '../../src/platform/os';

export const giveSensor = (page: Page, os: OS = 'android') =>
  page.addInitScript((os) => {
    window.quelvaPresets = {
      system: { os },
      biometrics: { hasSensor: true },
      permissions: { results: { faceId: 'granted' } },
    };
  }, os);

export async function answerPrompt(page: Page, answer: BiometricAnswer) {
  // An answer given before the prompt is up would have nothing to answer.
  await page.waitForFunction(() => window.quelva?.biometrics.prompting);
  await page.evaluate((answer) => window.quelva.biometrics.answer(answer), answer);
}

/** Leaves the app and comes back so many minutes later. */
export const stayAway = (page: Page, minutes: number) =>
  page.evaluate((minutes) => {
    window.quelva.appState.set('background');
    // Keeps the clock in force, so repeated absences add up: 5 and then 10 minutes make 15.
    const { now } = Date;
    Date.now = () => now() + minutes * 60_000;
    window.quelva.appState.set('active');
  }, minutes);
