import { beforeEach, describe, expect, test } from 'vitest';
import type { RootState } from '@/core/store/store';
import type { Outcome, ServerAction } from '@/service/callServer';
import { patience } from '@/service/echoes';
import type { Who } from '../sandbox/directory/accounts';
import type { appOnSandbox } from './sandbox';

type App = Awaited<ReturnType<typeof appOnSandbox>>;

export type LostAnswer = {
  /** The method whose answer is lost. */
  method: string;
  /** Tells rows of one method apart. */
  name?: string;
  who?: Who;
  /** What the screen has loaded before the press. */
  open?: () => ServerAction[];
  /** What each press dispatches. */
  press: (state: RootState) => ServerAction;
  /** What the platform holds, as a list or a number that one press changes by one. */
  held: () => Promise<unknown[] | number | null | undefined>;
  /** It makes something, and the same again tomorrow is meant anew. */
  makes?: true;
  /** Its push takes away what is pressed, so there is no next press. */
  vanishes?: true;
  /** Only a push tells that it was done, and the server may forget those that a broken socket missed. */
  mayComeTwice?: true;
};

const DAY_MS = 86_400_000;
const MINUTE_MS = 60_000;
const PATIENCE = { ...patience };

/** For each write: however its answer gets lost and however often it is sent, the platform does it once. */
export function testLostAnswers({ sandbox, signIn, breakLink }: App, rows: LostAnswer[]) {
  describe.each(rows.map((row) => [[row.method, row.name].filter(Boolean).join(': '), row] as const))(
    '%s',
    (_, row) => {
      const { method, who = 'regular', open, press, held, makes, vanishes, mayComeTwice } = row;
      let send: () => Promise<Outcome>;
      let changed: () => Promise<number>;

      async function start(loads = open?.() ?? []) {
        const { dispatch, getState } = await signIn(who);
        for (const load of loads) expect(await dispatch(load)).toMatchObject({ ok: true });
        const count = async () => {
          const holds = await held();
          return Array.isArray(holds) ? holds.length : Number(holds ?? 0);
        };
        const before = await count();
        changed = async () => Math.abs((await count()) - before);
        send = () => dispatch(press(getState()));
        Object.assign(patience, PATIENCE);
      }

      beforeEach(async () => {
        sandbox.shortenLists();
        await start();
      });

      test('a lost answer goes unnoticed', async () => {
        sandbox.loseAnswer(method, { times: 1 });
        expect(await send()).toMatchObject({ ok: true });
        expect(await changed()).toBe(1);
      });

      test.each([false, true])('what was done while nothing came through is found later: %s', async (isForgotten) => {
        if (isForgotten) sandbox.forgetMissed();
        const lift = [sandbox.cut('*'), sandbox.delay('formatParams', 0), sandbox.loseAnswer(method)];
        const reconnect = await breakLink();
        patience.ms = 50;
        expect(await send()).toMatchObject({ ok: false, failure: { kind: 'noAnswer' } });
        for (const end of lift) end();
        await reconnect();
        if (!isForgotten) Object.assign(patience, PATIENCE);
        if (!vanishes) expect(await send()).toMatchObject({ ok: true });
        expect(await changed()).toBe(isForgotten && mayComeTwice ? 2 : 1);
      });

      test('what never reached the server is done by the next press', async () => {
        sandbox.fail(method, { http: 502, error: null, times: 1 });
        patience.ms = 50;
        const first = await send();
        expect(await changed()).toBe(first.ok ? 1 : 0);
        if (!first.ok) expect(await send()).toMatchObject({ ok: true });
        expect(await changed()).toBe(1);
        const [tried, done] = sandbox.calls(method).map(({ params }) => params.transactionID);
        if (makes) expect(done).toBe(tried);
      });

      test.runIf(makes).each([
        ['yesterday on another device', DAY_MS, []],
        // The server tells many times to the minute, and what its clock says only to the second.
        ['a moment ago', 10_000, undefined],
      ])('what was made %s never passes for the new one', async (_, later, loads) => {
        sandbox.clock.advance(MINUTE_MS - (sandbox.clock.now() % MINUTE_MS));
        expect(await send()).toMatchObject({ ok: true });
        sandbox.clock.advance(later);
        await start(loads);
        patience.ms = 50;
        sandbox.fail(method, { http: 502, error: null, times: 1 });
        const { ok } = await send();
        expect(await changed()).toBe(ok ? 1 : 0);
      });
    },
  );
}
