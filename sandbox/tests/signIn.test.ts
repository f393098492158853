/*
 * Walks through the ways into an account: password, second factor, mailed reminder, invitation and
 * switching between linked accounts. Tests take codes and links from the sandbox's mails and move
 * its clock instead of waiting. Many of them repeat a step that has just succeeded, to show that
 * it works only once, so the order of calls inside a test matters. The harness renews the world
 * after each test, which undoes changed passwords, locks and clock moves.
 */
import { expect, test } from 'vitest';
import { DAY, MINUTE } from '../core/clock';
import { type Account, accounts, DEMO_PASSWORD } from '../directory/accounts';
import { demoInvitations } from '../features/signIn/guestInvitations';
import { harness } from './harness';

const { sandbox, call } = await harness();
/**
 * The query is part of the name because call puts it into the address unchanged, while the session
 * goes in the body.
 */
const OWN_RECORD = 'personas_getDatosPersonaDeIdPersona?tratarVersion=1';
const NEW_PASSWORD = 'Otra.clave.2027';
/**
 * Can be read once for the whole file, since a reset replaces the world but keeps the settings.
 */
const bearer = { authorization: sandbox.settings.bearerAuthentication };

/**
 * Parameters given by a test come last and replace the defaults, for instance a wrong password or
 * the code of the second factor.
 */
const login = (account: Account, params = {}) =>
  call('login_login', {
    login: accounts[account].email,
    password: DEMO_PASSWORD,
    recordar: 'SIEMPRE',
    actualizarSession: '1',
    ...params,
  });

test('a session lasts from login to "salir"', async () => {
  // This failure is deliberate: the record read below must report one wrong attempt before the
  // successful one.
  await login('regular', { password: 'wrong' });
  const { TOKEN, SESSION_ID, persona } = (await login('regular')).data;
  const session = { TOKEN, idPersona: String(persona.idPersona) };
  expect((await call(OWN_RECORD, session)).data).toMatchObject({
    nombreCompleto: 'Diego Navarro Gil',
    idsEntornosPersona: [1],
    datosLogin: { numIntentosErroneosAntesDeIntentoExitoso: 1 },
  });
  expect((await call('login_isValidTOKEN', session)).data).toEqual({ validTOKEN: true });
  // Signing out names the session, not the token, yet the token must stop being valid with it.
  await call('salir', { sessionID: SESSION_ID });
  expect((await call('login_isValidTOKEN', session)).data).toEqual({ validTOKEN: false });
});

test('who may not come in gets no token', async () => {
  expect((await login('blocked')).error).toMatch(/bloqueada/);
  expect((await login('invited')).error).toBe('Login incorrecto');
  // A deregistered person is recognised and answered with data, so the missing token is what keeps
  // them out.
  expect((await login('deregistered')).data).toMatchObject({ persona: { idEntorno: 0 } });
  expect((await login('deregistered')).data.TOKEN).toBeUndefined();
  expect((await login('regular', { actualizarSession: 0 })).data.TOKEN).toBeUndefined();
});

test('five wrong passwords lock the account for a while', async () => {
  // The sixth attempt has the right password and is still refused, which tells a lock from a plain
  // wrong password.
  for (let attempt = 0; attempt < 5; attempt++) await login('regular', { password: 'wrong' });
  expect((await login('regular')).error).toMatch(/^Superado el número máximo/);
  // The clock belongs to the world, so it is read from the sandbox at each use; one kept from
  // before a reset would move an old world.
  sandbox.clock.advance(5 * MINUTE);
  expect((await login('regular')).status).toBe('OK');
});

test('the second factor: the first token opens nothing, the mailed code works once', async () => {
  // This login succeeds and returns a token, but that token serves just to ask for the code by
  // mail.
  const first = { TOKEN: (await login('secondFactor')).data.TOKEN, idPersona: '4' };
  expect((await call(OWN_RECORD, first)).error).toMatch(/^TOKEN inválido/);
  await call('login_getTOKEN', { ...first, enviarEmail: '1' });
  const TOKEN_ID = sandbox.mails(accounts.secondFactor.email)[0]?.code;

  // A wrong code comes first, to show that it does not use up the right one.
  expect((await login('secondFactor', { TOKEN_ID: '0' })).status).toBe('ERROR');
  const { TOKEN } = (await login('secondFactor', { TOKEN_ID })).data;
  // The new token replaces the first one, while the person stays the same.
  expect((await call(OWN_RECORD, { ...first, TOKEN })).status).toBe('OK');
  expect((await login('secondFactor', { TOKEN_ID })).status).toBe('ERROR');
});

/**
 * Opens the link in the latest mail to the account, as its reader would. It returns what the
 * server says of the request, together with parameters ready for login_updatePassword, which a
 * test can spoil one at a time.
 */
async function openLink(account: Account) {
  const key = new URL(sandbox.mails(accounts[account].email).at(-1)?.link ?? '').searchParams.get('x');
  const { data } = await call('login_getDatosRecordatorioPassword', { idRecordarPassword_crypt: key });
  return { data, change: { idPersona: data.persona.idPersona, idRecordarPassword: key, password: NEW_PASSWORD } };
}

test('a reminder sets the password of its own person, once, with the bearer', async () => {
  await call('login_recordarPassword_Email', { email: accounts.regular.email });
  const { change } = await openLink('regular');
  // The order matters: the first three each have one thing wrong and must leave the request
  // usable, the fourth uses it, and the fifth repeats the fourth to show that it is spent.
  const attempts = [
    [change, { authorization: 'Bearer other' }, 'ERROR'],
    [{ ...change, idPersona: 1 }, bearer, 'ERROR'],
    [{ ...change, password: 'short' }, bearer, 'ERROR'],
    [change, bearer, 'OK'],
    [change, bearer, 'ERROR'],
  ] as const;
  for (const [params, headers, status] of attempts) {
    expect((await call('login_updatePassword', params, headers)).status).toBe(status);
  }
  // A used link can still be opened, and it reports that it was used, not that it expired.
  expect((await openLink('regular')).data).toMatchObject({ usada: true, caducada: false });
  expect((await login('regular', { password: NEW_PASSWORD })).status).toBe('OK');
});

test('an expired link changes nothing', async () => {
  // The invited account has its mail from the start of the world, so a day on the clock is enough
  // to make the link expire.
  sandbox.clock.advance(DAY);
  const { data, change } = await openLink('invited');
  expect(data.caducada).toBe(true);
  expect((await call('login_updatePassword', change, bearer)).status).toBe('ERROR');
});

test('the bearer saves names only while an opened request lasts', async () => {
  const saveNames = async () =>
    (await call('personas_cambiarDatosPersonales', { idPersona: '10', nombre: 'Eva', apellido1: 'Sanz' }, bearer))
      .status;
  // The same call is made at three moments: before the request is opened, after it has set the
  // password, and once more. Only the middle one may save.
  expect(await saveNames()).toBe('ERROR');
  await call('login_updatePassword', (await openLink('invited')).change, bearer);
  expect(await saveNames()).toBe('OK');
  expect(await saveNames()).toBe('ERROR');
  expect(sandbox.person('invited').nombre).toBe('Eva');
});

test('a switch keeps the token, for willing linked accounts and until they are unlinked', async () => {
  const session = sandbox.credentials('manager');
  // Sends the manager's token with the id of another person, which is refused until a switch has
  // admitted that person to the token.
  const asLinked = () => call(OWN_RECORD, { ...session, idPersona: '101' });
  expect((await asLinked()).status).toBe('ERROR');
  // These calls answer with a bare number, 1 for a switch made and 0 for one refused. They run one
  // after the other, so the switch to 101 comes last.
  expect([await call('u/2', session), await call('u/102', session), await call('u/101', session)]).toEqual([0, 0, 1]);
  expect((await asLinked()).data).toMatchObject({ personasVinculadas: { 1: { entorno: 'Estudio Almendral' } } });

  await call('personas_desasociarOtraPersona', { ...session, idOtraPersona: '101' });
  expect((await asLinked()).status).toBe('ERROR');
  // Linking again takes the other account's own email and password; a session of the manager is
  // not enough.
  const link = { ...session, email: accounts.linked.email };
  expect((await call('personas_asociarOtraPersona', { ...link, password: 'wrong' })).status).toBe('ERROR');
  await call('personas_asociarOtraPersona', { ...link, password: DEMO_PASSWORD });
  expect(await call('u/101', session)).toBe(1);
});

test('an invitation registers its own address, once, with the bearer', async () => {
  const email = demoInvitations.open;
  // The invitation's key is the last part of the path in the mailed link.
  const idB64 = sandbox.mails(email)[0]?.link?.split('/').at(-1);
  const guest = { idB64, email, nombre: 'Olivia', apellidos: 'Paz', password: NEW_PASSWORD };
  // As with the reminder, the faulty attempts come before the valid one, because a success uses up
  // the invitation and would hide why they fail.
  const attempts = [
    [guest, {}, 'ERROR'],
    [{ ...guest, idB64: 'guessed' }, bearer, 'ERROR'],
    [{ ...guest, email: 'other@example.org' }, bearer, 'ERROR'],
    [{ ...guest, password: 'short' }, bearer, 'ERROR'],
    [guest, bearer, 'OK'],
    [guest, bearer, 'ERROR'],
  ] as const;
  for (const [params, headers, status] of attempts) {
    expect((await call('chats_aceptarConversacionExterna', params, headers)).status).toBe(status);
  }
});
