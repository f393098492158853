/*
 * Sends failing calls to a fake server and checks what the error report tells of them: which
 * parameters are left out, where the token is replaced, which failures send no report and what is
 * stored of an uncaught error. Reports go out without being awaited, so the tests run on fake
 * timers and advance them by 100 ms before they look at the calls that the server got.
 */
import { fakeServer, offline, refusal } from '@test/fakeServer';
import { session, signedInStore } from '@test/store';
import { beforeEach, expect, test, vi } from 'vitest';
import type { AppStore } from '@/core/store/store';
import { setUncaughtErrorHandler } from '@/platform/uncaughtErrors';
import { callServer } from '../callServer';
import { reportedParams } from './reportedParams';
import { catchErrors, reportStoredError } from './uncaught';

vi.mock('@/platform/uncaughtErrors', () => ({ setUncaughtErrorHandler: vi.fn() }));

const REPORT = 'error_enviarInformeDeError';

let store: AppStore;

// The picture address carries the token, so an uncaught error stored together with the dock would
// leak it.
beforeEach(async () => {
  vi.useFakeTimers();
  store = await signedInStore({ dock: { perfil: { urlImagen: `/picture?t=${session.token}` } } });
});

// Whether a name is left out can depend on its surroundings: data goes only where a wrapper name
// stands beside it, and descripcion only for methods that begin with redes_. A text that parses as
// JSON is cleaned inside, while '[sin json' merely looks like JSON and stays as it was.
test.each([
  ['m', { idPersona: 7, TOKEN: 't', SESSION_ID: 's', password: 'p', texto: 'hola' }, { idPersona: 7, texto: 'hola' }],
  [
    'm',
    { TOKEN_ID: '1', sessionID: 's', idRecordarPassword: 'x', idB64: 'y', a: { apiKey: 'k', b: 1 } },
    { a: { b: 1 } },
  ],
  ['m', { idPersona: 7, _formatParams: 'opaque' }, { idPersona: 7 }],
  ['m', { methodToGetFormatParams: 'm', data: 'base64' }, { methodToGetFormatParams: 'm' }],
  ['m', { data: 'tree', descripcion: 'shown' }, { data: 'tree', descripcion: 'shown' }],
  ['m', { pdf: 'JVBER', firmaBase64: 'f', imagenFirma: 'i', telefono: '600', idFirma: 3 }, { idFirma: 3 }],
  ['m', { doc: '{"a":[{"password":"p","b":1}]}', texto: '[sin json' }, { doc: '{"a":[{"b":1}]}', texto: '[sin json' }],
  ['redes_addRed', { nombre: 'Red', descripcion: 'mail login' }, { nombre: 'Red' }],
  [
    'm',
    [
      { name: 'password', data: 'p' },
      { name: 'idRed', data: '1' },
    ],
    [{ name: 'idRed', data: '1' }],
  ],
])('a report of %s with %j tells only %j', (ws, body, told) => {
  expect(JSON.parse(reportedParams({ config: { data: JSON.stringify(body) } }, ws))).toEqual(told);
});

test('a report names the call and the person, escapes its mail and quotes no token', async () => {
  const server = fakeServer({ m: () => refusal(`El TOKEN ${session.token} <b>falla</b>\nmás`) });
  await store.dispatch(callServer('m'));
  await vi.advanceTimersByTimeAsync(100);
  // The report's call carries credentials of its own, which must be set aside before the last
  // check searches the rest for secrets.
  const { TOKEN: _token, SESSION_ID: _session, ...report } = server.callsTo(REPORT)[0]?.params ?? {};
  expect(report).toMatchObject({ paramsWS: 'm', params: '{"idPersona":"7"}', email: 'ana@example.org' });
  const { subject, html } = JSON.parse(report.vorlim as string);
  // The subject ends with the first line break of the error, so "más" is missing, and its tags
  // stay as they are. Only the html part is escaped.
  expect(subject).toMatch(/^errorMovil: \[versión: [\d.]+\] El TOKEN … <b>falla<\/b>\n$/);
  expect(html).toContain('&lt;b&gt;falla');
  expect(JSON.stringify(report)).not.toContain('secret');
});

test('a token inside an address is not reported with the parameters', async () => {
  const server = fakeServer({ m: () => refusal('No') });
  await store.dispatch(callServer('m', { url: `/p?t=${session.token}` }, { type: 'files' }));
  await vi.advanceTimersByTimeAsync(100);
  expect(server.callsTo(REPORT)[0]?.params.params).toContain('"url":"/p?t=…"');
});

// The server refuses the report as well. That the 404 still counts one report shows that a failed
// report doesn't cause another.
test.each([
  [offline, 0],
  [() => new Response('', { status: 502 }), 0],
  [() => refusal('No se ha definido ningún cambio'), 0],
  [() => new Response('', { status: 404 }), 1],
])('failure %# sends %s', async (m, reports) => {
  const server = fakeServer({ m, [REPORT]: () => refusal('Tampoco') });
  await store.dispatch(callServer('m'));
  await vi.advanceTimersByTimeAsync(100);
  expect(server.callsTo(REPORT)).toHaveLength(reports);
});

test('a burst of invalid-token failures is reported once', async () => {
  const server = fakeServer({ m: () => refusal('TOKEN inválido') });
  // The calls fail at 0, 1500, 3000 and 6000 ms. Each failure restarts the window of 2000 ms, so
  // the third is still in the burst though it comes 3000 ms after the first. The fourth comes 3000
  // ms after the third and is reported again.
  for (const pause of [1500, 1500, 3000, 100]) {
    await store.dispatch(callServer('m'));
    await vi.advanceTimersByTimeAsync(pause);
  }
  expect(server.callsTo(REPORT)).toHaveLength(2);
});

test('an uncaught error is kept without secrets until its report gets through', async () => {
  const server = fakeServer({ [REPORT]: offline });
  catchErrors(store);
  // The mock has kept the handler that catchErrors registered. It is called here as the platform
  // would call it, with false for an error that is not fatal.
  vi.mocked(setUncaughtErrorHandler).mock.lastCall?.[0](new Error(`boom ${session.token}`), false);
  await vi.advanceTimersByTimeAsync(100);
  const kept = localStorage.getItem('quelva:error');
  expect(kept).toContain('boom');
  expect(kept).not.toContain('secret');

  for (const _ of [1, 2]) store.dispatch(reportStoredError());
  await vi.advanceTimersByTimeAsync(100);
  expect(server.callsTo(REPORT).map(({ params }) => params.errorStr)).toEqual(['boom …', 'boom …']);
});
