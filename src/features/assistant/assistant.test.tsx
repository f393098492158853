/*
 * Tests the assistant at two levels: the pure functions that turn a reply into an outcome, and the
 * conversation hook run against a fake server with fake time. The helper `converse` says one
 * phrase and hands back a `wait` that moves the clock. The reply comes after 2000 ms and its
 * follow-up 1000 ms later, so the tests stop between those moments to close the screen or sign
 * out.
 */
import { fakeServer, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import * as links from '@/features/links/decodeLink';
import { t } from '@/i18n';
import { DONE } from '@/service/callServer';
import { leaveSession } from '@/service/leaveSession';
import { type AssistantReplyRecord, outcomeOf, withColoredHeadings } from './outcome';
import { type AnalysedDocument, useConversation } from './useConversation';

const puzzled = t('MSG_no_te_he_entendido');
const opening = { tipo: 'accion', enrutador: { operacion: 'abrir', data: { tipo: 'red', idRed: 1 } } } as const;
const words = { tipo: 'texto', data: { reproducible: true, texto: '<b>Hola</b>' } };

// The action that opens something expects just some string as its message, since the phrase is
// picked at random. The long text has no `reproducible`, so it is shown and not spoken.
test.each<[AssistantReplyRecord, object]>([
  [{ tipo: 'otro' }, { message: puzzled, speak: puzzled }],
  [words, { message: '<b>Hola</b>', speak: 'Hola' }],
  [{ tipo: 'texto', data: { texto: 'Largo' } }, { show: 'Largo' }],
  [opening, { message: expect.any(String), carryOut: opening.enrutador }],
  [
    { tipo: 'accion', enrutador: { operacion: 'imprimir' } },
    { speak: t('MVL_esta_accion_todavia_no_esta_disponible_en_a_aplicacion') },
  ],
])('the answer %j', (reply, outcome) => {
  expect(outcomeOf(reply)).toEqual(outcome);
});

test('only the opening tags of headings are coloured', () => {
  expect(withColoredHeadings('<h2>h2o</h2>')).toBe('<h2 style="color: #17233D">h2o</h2>');
});

async function converse(reply: () => unknown, document?: AnalysedDocument) {
  // Must come before the hook and the server's delay start, or their timers would run on the real
  // clock.
  vi.useFakeTimers();
  const store = await signedInStore();
  const server = fakeServer({ quirbo_message: () => new Promise((answer) => setTimeout(() => answer(reply()), 2000)) });
  const hook = renderHook(() => useConversation(document), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  // Emptied in place, because the list hangs on window and would carry over what an earlier test
  // had spoken.
  window.quelva.speech.spoken.length = 0;
  // The promise is not awaited: it settles when the reply comes, and that needs the clock to be
  // moved by `wait`.
  act(() => void hook.result.current.say('Una frase'));
  return { ...hook, server, wait: (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms)) };
}

test.each([
  ['words, while it is open', words, 'nothing', ['Hola'], 0],
  ['words, after closing', words, 'close', [], 0],
  ['an action, after closing', opening, 'close', [], 1],
  ['an action, after signing out', opening, 'signOut', [], 0],
])('an answer of %s', async (_, reply, meanwhile, spoken, actions) => {
  // Clearing the spy keeps the calls of one row out of the count of the next.
  const route = vi
    .spyOn(links, 'createFakeLink')
    .mockReturnValue(async () => DONE)
    .mockClear();
  const { unmount, wait } = await converse(() => reply);
  // At 2500 ms the reply has arrived but its follow-up, due at 3000 ms, has not. Closing or
  // signing out falls in that gap, and the next wait goes past it to 3500 ms.
  await wait(2500);
  if (meanwhile !== 'nothing') unmount();
  if (meanwhile === 'signOut') leaveSession('signOut');
  await wait(1000);
  expect([window.quelva.speech.spoken, route.mock.calls.length]).toEqual([spoken, actions]);
});

test("a document's name is no markup, its id goes with the phrase, and a failure ends the wait", async () => {
  const { result, server, wait } = await converse(() => refusal('No'), { idFichero: 9, nombre: '<img>.pdf' });
  await wait(1000);
  expect(result.current.waiting).toBe(true);
  // Index 0 is the person's phrase, said at once; with a document the first opening line joins
  // after 500 ms, so it stands at index 1.
  expect(result.current.messages[1]?.text).toContain('"&lt;img&gt;.pdf"');
  await wait(1500);
  expect(result.current.waiting).toBe(false);
  expect(server.callsTo('quirbo_message')[0]?.params).toMatchObject({ frase: 'Una frase', idFichero: '9' });
});
