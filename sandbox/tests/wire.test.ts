/*
 * Checks the HTTP side of the sandbox: how calls are wrapped, refused, logged and made to fail,
 * and how pages and files are served. Nearly everything turns on one method, SET_MOOD, since its
 * effect is a single number that goes from 0 to 2. Comparing that number with the answer tells
 * whether a call did its work, whatever the caller got to hear.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { ints } from '../core/params';
import { harness } from './harness';

const web = mkdtempSync(path.join(tmpdir(), 'sandbox-site-'));
// The page has an empty head, so any settings found in the served text were put there by the
// server.
writeFileSync(path.join(web, 'index.html'), '<head></head>');
writeFileSync(path.join(web, 'app.js'), 'start()');
afterAll(() => rmSync(web, { recursive: true }));

const { sandbox, post, call } = await harness({ web, gallery: web });
const SET_MOOD = 'personas_setEstadoAnimo';
/**
 * A function, so that each check reads the present value, also after a reset.
 */
const mood = () => sandbox.person('regular').estadoAnimo.idFraseEstadoAnimo;
const setMood = () => call(SET_MOOD, { ...sandbox.credentials('regular'), idFraseEstadoAnimo: '2' });

test('a wrapped call is unwrapped, logged both ways, and good for its own method only', async () => {
  const { TOKEN, idPersona } = sandbox.credentials('regular');
  const params = { TOKEN, idPersona, cargo: 'Diseño & más 🙂' };
  const method = 'personas_cambiarOcupacion';
  // btoa throws on characters beyond Latin-1, such as the emoji in cargo, so the text is
  // percent-encoded first.
  const data = btoa(encodeURIComponent(JSON.stringify(params)));
  const wrapped = await post('formatParams', { methodToGetFormatParams: method, TOKEN, idPersona, data });
  const body = { idPersona, TOKEN, _formatParams: await wrapped.text() };

  expect(await call(method, body)).toMatchObject({ status: 'OK', funcName: method, error: null, errorCodeQel: '0' });
  expect(sandbox.person('regular').ocupacion.cargo).toBe(params.cargo);
  // The log keeps both forms: the unwrapped params and the body as it was sent.
  expect(sandbox.calls(method)).toMatchObject([{ params, body, wrapped: true }]);
  expect((await call('userDefaults_get', body)).error).toMatch(/^Wrong call/);
});

// Each row spoils one thing in an otherwise valid call. The name 'constructor' is one that every
// plain object inherits, so a careless lookup in a table of methods would find it.
test.each([
  ['a foreign id', SET_MOOD, { idPersona: '1' }, 401, /^TOKEN inválido/],
  ['no token', SET_MOOD, { TOKEN: '' }, 401, /^Todas las llamadas/],
  ['a parameter of the wrong kind', SET_MOOD, { idFraseEstadoAnimo: 'x' }, 400, /^Error en los parámetros de entrada/],
  ['an unknown method', 'constructor', {}, 404, /^No existe la función/],
])('%s is refused', async (_, method, params, http, error) => {
  const response = await post(method, { ...sandbox.credentials('regular'), ...params });
  expect(response.status).toBe(http);
  expect(await response.json()).toMatchObject({ status: 'ERROR', error: expect.stringMatching(error) });
});

test('lists are read in every form in which they travel', () => {
  // 0 is falsy but still an id, so it gives [0] and not an empty list.
  expect(['', '7', '7,8', [7, '8'], 0].map((value) => ints(value, 'ids'))).toEqual([[], [7], [7, 8], [7, 8], [0]]);
});

test('a failure strikes as often as asked, and a reset undoes the work', async () => {
  // With times at 1 only the first call fails and leaves the mood at 0; the next one sets it to 2.
  sandbox.fail(SET_MOOD, { error: { text: 'No' }, code: 'c1', times: 1 });
  expect(await setMood()).toMatchObject({ error: { text: 'No' }, errorCodeQel: 'c1' });
  expect(mood()).toBe(0);
  await setMood();
  expect(mood()).toBe(2);
  sandbox.reset();
  expect(mood()).toBe(0);
});

// Both look the same to the caller, a rejected call, but after loseAnswer the work has been done.
test.each([
  ['cut', 0],
  ['loseAnswer', 2],
] as const)('%s gives no answer and leaves the mood at %i', async (fault, expected) => {
  sandbox[fault](SET_MOOD);
  await expect(setMood()).rejects.toThrow();
  expect(mood()).toBe(expected);
});

test.each([
  ['hang', 0],
  ['holdAnswer', 2],
] as const)('%s answers when lifted, with the mood at %i meanwhile', async (fault, expected) => {
  const lift = sandbox[fault](SET_MOOD);
  const answer = setMood();
  // Waits until the server has logged the call; otherwise the mood might be read before the call
  // arrived.
  await expect.poll(() => sandbox.calls(SET_MOOD), { timeout: 10_000 }).toHaveLength(1);
  // The manager's call wins the race, which shows that the held call is still unanswered and does
  // not block others.
  expect(await Promise.race([answer, sandbox.callAs('manager', 'userDefaults_get')])).toEqual({ data: {} });
  expect(mood()).toBe(expected);
  lift();
  expect((await answer).status).toBe('OK');
  expect(mood()).toBe(2);
});

test('pages get the settings, files come as they are, and a missing file is no page', async () => {
  const get = (address: string) => fetch(sandbox.url + address);
  for (const address of ['/', '/recuperarPassword?x=1', '/gallery/']) {
    expect(await (await get(address)).text()).toContain(sandbox.settings.bearerAuthentication);
  }
  expect(await (await get('/gallery/app.js')).text()).toBe('start()');
  expect((await get('/missing.js')).status).toBe(404);
});
