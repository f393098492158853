import { beforeEach, describe, expect, test } from 'vitest';
import type { RootState } from '@/core/store/store';
import type { Outcome, ServerAction } from '@/service/callServer';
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
};

const mayBeDone = { ok: false, failure: { mayBeDone: true } };

/** For each write: however its answer gets lost and however often it is sent, the platform does it once. */
export function testLostAnswers({ sandbox, signIn }: App, rows: LostAnswer[]) {
  describe.each(rows.map((row) => [[row.method, row.name].filter(Boolean).join(': '), row] as const))(
    '%s',
    (_, row) => {
      const { method, who = 'regular', open, press, held } = row;
      let send: () => Promise<Outcome>;
      let changed: () => Promise<number>;

      beforeEach(async () => {
        sandbox.shortenLists();
        const { dispatch, getState } = await signIn(who);
        for (const load of open?.() ?? []) expect(await dispatch(load)).toMatchObject({ ok: true });
        const count = async () => {
          const holds = await held();
          return Array.isArray(holds) ? holds.length : Number(holds ?? 0);
        };
        const before = await count();
        changed = async () => Math.abs((await count()) - before);
        send = () => dispatch(press(getState()));
        sandbox.mutePushes();
      });

      test('a lost answer goes unnoticed', async () => {
        sandbox.loseAnswer(method, { times: 1 });
        expect(await send()).toMatchObject({ ok: true });
        expect([await changed(), sandbox.calls(method).length]).toEqual([1, 1]);
      });

      test('when the look-up fails too, the next press finds what was done', async () => {
        const lift = [sandbox.cut('*'), sandbox.delay('formatParams', 0), sandbox.loseAnswer(method)];
        expect(await send()).toMatchObject(mayBeDone);
        for (const end of lift) end();
        expect(await send()).toMatchObject({ ok: true });
        expect(await changed()).toBe(1);
      });

      test('what never reached the server is done by the next press', async () => {
        sandbox.fail(method, { http: 502, error: null, times: 1 });
        expect(await send()).toMatchObject({ ok: false, failure: { kind: 'noAnswer' } });
        expect(await changed()).toBe(0);
        expect(await send()).toMatchObject({ ok: true });
        expect(await changed()).toBe(1);
        const [first, second] = sandbox.calls(method).map(({ params }) => params.transactionID);
        expect(second).toBe(first);
      });
    },
  );
}
