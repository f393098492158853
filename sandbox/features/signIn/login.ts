/*
 * Signs people in and out. A sign-in checks the password, then, for those with the second factor,
 * hands out a challenge and expects the same call again with the code, and only then opens a
 * session. The other methods test a token and end a session by its id.
 */
import { formatTime } from '../../core/clock';
import { type Feature, openMethod } from '../../core/feature';
import { int, optional, text } from '../../core/params';
import { jsonReply } from '../../core/reply';
import { closeSession, findSession, openSession, sessionById } from '../../core/sessions';
import { checkPassword, takeFailures } from './password';
import { challenge, checkCode, hasSecondFactor } from './secondFactor';

export const login: Feature = {
  methods: {
    login_login: openMethod(
      { login: text, password: text, recordar: text, actualizarSession: int, TOKEN_ID: optional(text) },
      ({ world, headers, ip }, params) => {
        // Wrong passwords and blocked accounts are refused in here, so everything below deals with
        // the right password.
        const person = checkPassword(world, params.login, params.password);
        const { idPersona, interno, activo } = person;
        const persona = { idPersona, idEntorno: activo ? person.idEntorno : 0, interno };
        const necesitaDobleFactor = hasSecondFactor(world, person);

        // Confirming one's password opens no session.
        if (!activo || params.actualizarSession === 0) return { persona, necesitaDobleFactor };
        if (necesitaDobleFactor) {
          // The first call ends here with the challenge's token; the second repeats the password
          // and brings the code in TOKEN_ID.
          if (!params.TOKEN_ID) return { persona, necesitaDobleFactor, TOKEN: challenge(world, idPersona).token };
          checkCode(world, person, params.TOKEN_ID);
        }

        // The failures are taken only once both steps are passed, so a right password with a wrong
        // code does not reset the count.
        person.datosLogin = {
          ultimoAccesoExitoso: formatTime(world.clock.now(), person.timeZone),
          numIntentosErroneosAntesDeIntentoExitoso: takeFailures(world, person),
        };
        const session = openSession(world, idPersona, { userAgent: headers['user-agent'], ip });
        return { persona, necesitaDobleFactor, TOKEN: session.token, SESSION_ID: session.id };
      },
    ),

    login_isValidTOKEN: openMethod({}, ({ world, raw }) => ({
      validTOKEN: findSession(world, raw.TOKEN, raw.idPersona) !== undefined,
    })),

    // The device has wiped its token by now: knowing the session's id is the right to end it.
    salir: openMethod({ sessionID: optional(text) }, ({ world }, { sessionID }) => {
      const session = sessionById(world, sessionID);
      if (session) closeSession(world, session);
      return jsonReply(session ? 1 : 0);
    }),
  },
};
