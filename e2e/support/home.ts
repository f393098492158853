/*
 * Reaches into the running app through `window.quelva`, so the app has to be loaded before its
 * stack or state is touched.
 */
import type { Page } from '@playwright/test';

export const stackOf = (page: Page) =>
  page.evaluate(() => window.quelva.navigation.getStackRoutes().map(({ name }) => name));

export const setAppState = (page: Page, state: 'active' | 'background') =>
  page.evaluate((state) => window.quelva.appState.set(state), state);

export const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();
