/*
 * Plays a finger on the page with touch events sent over the DevTools protocol, which ties it to
 * Chromium. A gesture is one `down`, some `move`s and an `up`.
 */
import { setTimeout } from 'node:timers/promises';
import type { Page } from '@playwright/test';

export type Point = { x: number; y: number };
export type Pointer = {
  down: (at: Point) => Promise<unknown>;
  move: (to: Point) => Promise<unknown>;
  up: () => Promise<unknown>;
};

export async function finger(page: Page): Promise<Pointer> {
  const browser = await page.context().newCDPSession(page);
  return {
    down: (at) => browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [at] }),
    // Faster than a hand, a swipe flies past the next page.
    move: async (to) => {
      await setTimeout(20);
      await browser.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [to] });
    },
    // The protocol wants no points at the end of a touch, so the list is empty.
    up: () => browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }),
  };
}
