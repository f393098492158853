/*
 * Lists account actions for the shared lost-answer tests and runs them against an app on the
 * sandbox. In each row `press` performs the action through the app's own code, and `held` reads
 * what the sandbox holds, not what the app's store believes. `held` gives either a number or a
 * list.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import type { PersonRecord } from '@/core/records';
import { cleanName } from '@/core/utils/person/names';
import { hasPassword } from '../../../sandbox/directory/person';
import * as doubleFactor from './actions/doubleFactor';
import { setTypeNotificationCanReceive } from './actions/notificationTypes';
import { updatePassword } from './actions/password';
import * as profile from './actions/profile';
import { closeSession, getSessions } from './actions/sessions';

/**
 * Awaited at the top level, because the helpers and rows below need the running sandbox.
 */
const app = await appOnSandbox();
const { callAs } = app.sandbox;

/**
 * Turns a test of the person's record into a `held` function that gives 1 when it fits and 0 when
 * not. The record is fetched anew on each call.
 */
const me = (fits: (user: PersonRecord) => unknown) => async () =>
  Number(!!fits(await callAs<PersonRecord>('regular', 'personas_getDatosPersonaDeIdPersona', { tratarVersion: true })));

/**
 * Shared by `press` and `held`, so that the check looks for the very password that was set.
 */
const password = 'Otra.clave.2027';

const rows: LostAnswer[] = [
  {
    method: 'login_updatePassword',
    press: () => updatePassword({ password }),
    held: async () => Number(hasPassword(app.sandbox.person('regular'), password)),
  },
  {
    method: 'personas_cambiarDatosPersonales',
    // What was taken away comes back as a placeholder.
    press: () => profile.updatePersonalData({ nombre: 'Diego', apellido1: 'Vega', apellido2: '' }),
    held: me(({ apellido2 }) => !cleanName(apellido2)),
  },
  {
    method: 'personas_cambiarTimeZone',
    press: () => profile.updateTimeZone({ timeZone: 'America/Bogota' }),
    held: me(({ timeZone }) => timeZone === 'America/Bogota'),
  },
  {
    method: 'login_activarDobleFactor',
    press: () => doubleFactor.activeDesactiveDoubleFactor({ active: true }),
    held: async () => Number((await callAs<{ dobleFactor: boolean }>('regular', 'login_getDobleFactor')).dobleFactor),
  },
  {
    method: 'personas_unsetOpcionListadoNotificaciones',
    press: () => setTypeNotificationCanReceive({ idTipoNotificaciones: 3, activar: false }),
    // Gives the notification types that are still active, so switching one off should shorten the
    // list.
    held: async () =>
      (
        await callAs<{ arrayListadoNotificaciones: { activo: boolean }[] }>(
          'regular',
          'personas_getListadoNotificaciones',
        )
      ).arrayListadoNotificaciones.filter(({ activo }) => activo),
  },
  {
    method: 'sessionsPersona_cerrarSesionDePersona',
    who: 'manager',
    // Loads the sessions into the store, where `press` looks for one to close.
    open: () => [getSessions()],
    press({ sessions }) {
      // Passes over the session in use. Without a second one there is nothing to close, so the row
      // fails with a clear error.
      const other = sessions.sessions?.find(({ actual }) => !actual);
      if (!other) throw new Error('No other session is open');
      return closeSession(other);
    },
    // Lists the sessions on the server, the current one included.
    held: async () =>
      (await callAs<{ arraySesiones: unknown[] }>('manager', 'sessionsPersona_getSesionesDeIdPersona')).arraySesiones,
  },
];

testLostAnswers(app, rows);
