import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server';

/** One line of the report. A value above its `goal` fails the run, unless it `failsNothing`. */
export type Figure = {
  name: string;
  value: number;
  unit: string;
  goal?: number;
  failsNothing?: boolean;
  detail?: string;
};

export type Bench = {
  /** Serves the web build; reset for each measure. */
  sandbox: Sandbox;
  /** Where the blank Expo app is served. */
  blankUrl: string;
  /** Runs the work on a new phone, with nothing stored or cached. */
  onPhone: <Result>(work: (page: Page) => Promise<Result>) => Promise<Result>;
  /** One more platform, until the measure ends. */
  newSandbox: () => Promise<Sandbox>;
  /** A new phone whose pages have the `probe`, until the measure ends. */
  newPhone: (sandbox: Sandbox) => Promise<Page>;
  /** The same bench with a browser that only interprets its scripts. */
  withoutCompiler: () => Promise<Bench>;
};

/** `measures/name.ts` exports one of these as `measure`: it drives the built app from outside. */
export type Measure = (bench: Bench) => Promise<Figure[]>;

/** `measures/name.inApp.ts` exports one of these as `measure`: it is bundled with the app's modules and runs in the page. */
export type InAppMeasure = () => Figure[] | Promise<Figure[]>;

export type Both<Value> = [few: Value, many: Value];

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;

export const upTo = (length: number) => Array.from({ length }, (_, index) => index + 1);

/**
 * The two sizes take turns, so that a busy spell of the machine strikes both, and at going first, since a list pays
 * for clearing away the one before it.
 */
export async function inTurns<Size, Result>(
  rounds: number,
  sizes: Both<Size>,
  use: (size: Size, round: number) => Promise<Result>,
) {
  const results: Both<Result[]> = [[], []];
  for (let round = 0; round < rounds; round++) {
    for (const side of round % 2 ? ([1, 0] as const) : ([0, 1] as const)) {
      results[side].push(await use(sizes[side], round));
    }
  }
  return results;
}

export const pick = <Result>([few, many]: Both<Result[]>, value: (result: Result) => number): Both<number[]> => [
  few.map(value),
  many.map(value),
];

/** Of the medians. Other work only ever adds time, so best rounds far below them tell of a busy machine. */
export function ratio(name: string, [few, many]: Both<number[]>, goal?: number, unit = 'ms'): Figure {
  const both = (of: (values: number[]) => number) =>
    [many, few].map((values) => Number(of(values).toPrecision(3))).join(' against ');
  const best = few.length > 1 ? `; best ${both((values) => Math.min(...values))}` : '';
  return { name, value: median(many) / median(few), unit: '×', goal, detail: `${both(median)} ${unit}${best}` };
}

/** A count of nothing would meet any goal, so where something must happen it is no figure. */
export const count = (name: string, value: number, goal: number): Figure => ({
  name,
  value: goal > 0 && value === 0 ? NaN : value,
  unit: '',
  goal,
});
