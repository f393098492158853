import { setTimeout as sleep } from 'node:timers/promises';
import { sentMail } from './core/mail';
import { type Oddity, oddAnswer } from './core/oddAnswers';
import type { RawParams } from './core/params';
import { isOnline, pusher } from './core/push';
import { closeSession, openSession, sessionsOf } from './core/sessions';
import { type Fault, type FaultRule, isNamed, traffic } from './core/traffic';
import type { World } from './core/world';
import { type Who, whoIs } from './directory/accounts';
import { personById } from './directory/persons';
import { type Chance, chanceOf } from './drawing/landscape/chance';

/** Which calls of the method a fault strikes; without these, all until it is lifted. */
type Scope = { times?: number; when?: FaultRule['when'] };
type Failure = { error?: unknown; code?: string; http?: number };

export const TECHNICAL_TEXT = "TypeError: Cannot read properties of undefined (reading 'rows')";

/** What a test can read and steer. Every fault gives back the function that lifts it. */
export function controls(world: () => World) {
  const person = (who: Who) => personById(world(), whoIs(who));

  function addFault(method: string, fault: Fault, { times = Infinity, when = () => true }: Scope = {}) {
    const { rules } = traffic(world());
    const rule = { method, fault, times, when };
    rules.add(rule);
    return () => void rules.delete(rule);
  }

  const gate = (kind: 'hold' | 'late') => (method: string, scope?: Scope) => {
    let open = () => {};
    const opened = new Promise<void>((resolve) => {
      open = resolve;
    });
    const lift = addFault(method, { kind, until: () => opened }, scope);
    return () => {
      lift();
      open();
    };
  };

  const turnOn = (unkindness: 'socketsBlocked' | 'pushesMuted' | 'missedForgotten' | 'listsShortened') => () => {
    const state = traffic(world());
    state[unkindness] = true;
    return () => {
      state[unkindness] = false;
    };
  };

  return {
    /** The person as the platform keeps them; a test may change them before the app asks. */
    person,
    /** A new session, in the form in which the app keeps it. */
    credentials(who: Who) {
      const { idPersona, idEntorno, interno } = person(who);
      const { token, id } = openSession(world(), idPersona);
      return {
        TOKEN: token,
        SESSION_ID: id,
        idPersona,
        idEntornoPersona: idEntorno,
        idsEntornosPersona: String(idEntorno),
        interno: interno ? 1 : 0,
      };
    },
    /** Calls a method as that person would from another device. Gives its result, or throws its refusal. */
    async callAs<Result = unknown>(who: Who, method: string, params: RawParams = {}): Promise<Result> {
      const session = openSession(world(), whoIs(who));
      const body = JSON.stringify({ TOKEN: session.token, idPersona: session.idPersona, ...params });
      const answer = await (await fetch(`${world().url}/${method}`, { method: 'POST', body })).json();
      closeSession(world(), session);
      if (answer.status === 'ERROR') throw new Error(answer.error);
      return answer.data;
    },
    expireSessions(who: Who) {
      for (const session of sessionsOf(world(), whoIs(who))) closeSession(world(), session);
    },

    calls: (method = '*') => traffic(world()).calls.filter((call) => isNamed(method, call.method)),
    /** The data of each such event that sockets have emitted. */
    emitted: (event: string) => traffic(world()).events.flatMap((entry) => (entry.event === event ? [entry.data] : [])),
    mails: (to?: string) => sentMail(world()).filter((mail) => to === undefined || mail.to === to),
    crashes: () => traffic(world()).crashes,

    /** Refuses without doing the work. `{ http: 502, error: null }` is a busy server. */
    fail: (method: string, { error = 'Fallo de prueba', code = '0', http = 400, ...scope }: Failure & Scope = {}) =>
      addFault(method, { kind: 'fail', error, code, http }, scope),
    /** The server's own exception: a 500 whose text is meant for its programmers. */
    blowUp: (method: string, scope?: Scope) =>
      addFault(method, { kind: 'fail', error: TECHNICAL_TEXT, code: '0', http: 500 }, scope),
    delay: (method: string, milliseconds: number, scope?: Scope) =>
      addFault(method, { kind: 'hold', until: () => sleep(milliseconds, null, { ref: false }) }, scope),
    /** Calls wait, undone, until the fault is lifted. */
    hang: gate('hold'),
    /** The work is done at once; its answer, stale by then, waits until the fault is lifted. */
    holdAnswer: gate('late'),
    /** The connection breaks and the work is not done. */
    cut: (method: string, scope?: Scope) => addFault(method, { kind: 'cut' }, scope),
    /** The work is done, then the connection breaks. */
    loseAnswer: (method: string, scope?: Scope) => addFault(method, { kind: 'loseAnswer' }, scope),
    /**
     * Cuts this part of all connections and loses this part of all answers, and counts them. A seed's n-th call of a
     * method by a person always fares the same, whatever else is under way.
     */
    weakNetwork(seed: number, part: { cut: number; lost: number }) {
      const chances = new Map<string, Chance>();
      function draw({ idPersona, methodToGetFormatParams = '' }: RawParams, method: string) {
        const caller = `${seed} ${idPersona} ${method} ${methodToGetFormatParams}`;
        const chance =
          chances.get(caller) ??
          chanceOf([...caller].reduce((sum, sign) => Math.imul(sum, 31) + sign.charCodeAt(0), 0));
        chances.set(caller, chance);
        return chance();
      }
      const struck = { cut: 0, lost: 0 };
      let drawn = 0;
      addFault('*', { kind: 'loseAnswer' }, { when: () => drawn < part.cut + part.lost && ++struck.lost > 0 });
      // The newer rule is asked first, so it draws for both.
      const isCut = (params: RawParams, method: string) => {
        drawn = draw(params, method);
        return drawn < part.cut && ++struck.cut > 0;
      };
      addFault('*', { kind: 'cut' }, { when: isCut });
      return struck;
    },
    /** A gateway answers 504, or the connection breaks, after 300 ms, and the work is only done after `work`. */
    giveUp: (
      method: string,
      { breaks = false, work = 1500, ...scope }: Scope & { breaks?: boolean; work?: number } = {},
    ) => addFault(method, { kind: 'giveUp', after: 300, work, breaks }, scope),
    /** Half of the bytes arrive. */
    breakOff: (method: string, scope?: Scope) => addFault(method, { kind: 'breakOff' }, scope),
    /** The work is done, and its answer's data is changed on the way. */
    alter: (method: string, change: (data: unknown) => unknown, scope?: Scope) =>
      addFault(method, { kind: 'alter', change }, scope),
    /** Answers keep their form but not their care: see `oddAnswers.ts`. */
    oddRecords: (oddity: Oddity, scope?: Scope) => addFault('*', { kind: 'alter', change: oddAnswer(oddity) }, scope),
    throttle: (method: string, bytesPerSecond: number, scope?: Scope) =>
      addFault(method, { kind: 'slow', bytesPerSecond }, scope),

    /** Whether a socket of the person is connected and announced. Pushes made before the first one reach nobody. */
    isOnline: (who: Who) => isOnline(world(), whoIs(who)),
    push: (who: Who, payload: unknown) => pusher(world()).toPerson(whoIs(who), payload),
    /** Turns new sockets away until it is lifted. */
    blockSockets: turnOn('socketsBlocked'),
    /** Sockets connect but hear nothing, and nothing is kept for later. */
    mutePushes: turnOn('pushesMuted'),
    /** A socket that returns hears nothing of what it missed. */
    forgetMissed: turnOn('missedForgotten'),
    /** Lists carry only the fields that the platform promises in them (`listed`). */
    shortenLists: turnOn('listsShortened'),
  };
}
