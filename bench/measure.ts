import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server';

/** One line of the report. A value above its `goal` fails the run. */
export type Figure = { name: string; value: number; unit: string; goal?: number };

export type Bench = {
  /** Serves the web build; reset for each measure. */
  sandbox: Sandbox;
  /** Where the blank Expo app is served. */
  blankUrl: string;
  /** Runs the work on a new phone, with nothing stored or cached. */
  onPhone: <Result>(work: (page: Page) => Promise<Result>) => Promise<Result>;
};

/** `measures/name.ts` exports one of these as `measure`: it drives the built app from outside. */
export type Measure = (bench: Bench) => Promise<Figure[]>;

/** `measures/name.inApp.ts` exports one of these as `measure`: it is bundled with the app's modules and runs in the page. */
export type InAppMeasure = () => Figure[] | Promise<Figure[]>;

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;
