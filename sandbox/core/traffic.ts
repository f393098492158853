import type { IncomingHttpHeaders } from 'node:http';
import type { RawParams } from './params';
import { defineState, type World } from './world';

export type LoggedCall = {
  method: string;
  /** As the method read them: unwrapped, numbers still as text. */
  params: RawParams;
  /** The JSON body as it was posted. */
  body: RawParams;
  wrapped: boolean;
  headers: IncomingHttpHeaders;
};

export type LoggedEvent = { event: string; data: RawParams };

export type Fault =
  | { kind: 'fail'; error: unknown; code: string; http: number }
  /** The work waits for `until`; "late" does it at once and only the answer waits. */
  | { kind: 'hold' | 'late'; until: () => Promise<unknown> }
  | { kind: 'cut' | 'loseAnswer' | 'breakOff' }
  /** The caller hears of a 504, or of nothing, while the work goes on. */
  | { kind: 'giveUp'; after: number; work: number; breaks: boolean }
  | { kind: 'slow'; bytesPerSecond: number }
  | { kind: 'alter'; change: (data: unknown) => unknown };

export type FaultRule = {
  method: string;
  fault: Fault;
  times: number;
  when: (params: RawParams, method: string) => boolean;
};

/** What tests read and steer of the wire. */
export const traffic = defineState(() => ({
  calls: [] as LoggedCall[],
  events: [] as LoggedEvent[],
  rules: new Set<FaultRule>(),
  /** Exceptions of methods: faults of the sandbox itself. */
  crashes: [] as unknown[],
  socketsBlocked: false,
  pushesMuted: false,
  missedForgotten: false,
  listsShortened: false,
}));

/** A record as a list gives it: whole, or under `shortenLists` only the fields that the platform promises there. */
export function listed<Whole extends object, Key extends keyof Whole>(
  world: World,
  whole: Whole,
  promised: readonly Key[],
) {
  if (!traffic(world).listsShortened) return whole;
  return Object.fromEntries(promised.map((key) => [key, whole[key]])) as Pick<Whole, Key>;
}

const LOG_LIMIT = 10_000;

export function appendToLog<Entry>(log: Entry[], entry: Entry) {
  if (log.push(entry) > LOG_LIMIT) log.shift();
}

/** "u" names "u/12" too, and "*" every method. */
export const isNamed = (name: string, method: string) =>
  name === '*' || name === method || method.startsWith(`${name}/`);

/** The newest rule that applies wins. */
export function takeFault(rules: Set<FaultRule>, { method, params }: LoggedCall): Fault | undefined {
  const rule = [...rules].findLast((rule) => isNamed(rule.method, method) && rule.when(params, method));
  if (rule && --rule.times <= 0) rules.delete(rule);
  return rule?.fault;
}
