import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import { launchOptions, phone, SHORT_LIVED } from './e2e/support/browser';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // Of those that this process may use: a percentage would count all that the machine has.
  workers: Math.ceil(availableParallelism() * 0.75),
  timeout: 120_000,
  expect: { timeout: 15_000 },
  // A test that needs its second try is named at the end of the run, to be mended.
  retries: process.env.CI ? 1 : 0,
  forbidOnly: !!process.env.CI,
  reporter: 'line',
  use: {
    ...phone,
    reuseContext: true,
    actionTimeout: 15_000,
    screenshot: 'only-on-failure',
    launchOptions: launchOptions(...SHORT_LIVED),
  },
});
