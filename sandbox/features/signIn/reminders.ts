/*
 * Handles links for setting a password, both for a forgotten one and for activating an account. A
 * request is stored under the secret of its link, then marked as opened, used and names saved as
 * its page makes its calls. Those calls carry the shared bearer, so each is checked against a
 * request of the person it names. Signed-in persons change their password through the same update
 * method, without any request.
 */
import { DAY, HOUR } from '../../core/clock';
import { authenticate, type Feature, type OpenCall, openMethod } from '../../core/feature';
import { sendMail } from '../../core/mail';
import { int, optional, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState, newSecret, type World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { organisationById } from '../../directory/organisations';
import type { Person } from '../../directory/person';
import { personByEmail, personById } from '../../directory/persons';
import { setPassword } from './password';

/** A request to set a password. Its page also saves the names, in a call of their own before or after. */
type Reminder = { idPersona: number; expiresAt: number; opened: boolean; used: boolean; namesSaved: boolean };

/**
 * Keyed by the secret that the link carries as x.
 */
const reminders = defineState(() => new Map<string, Reminder>());

/** The links that lie in the mailbox from the start, and the persons they were sent to. */
export const demoReminders = { valid: 22, used: 23, expired: 26, activation: accounts.invited.idPersona };

/**
 * A link lives one day from sentAt, not from the call: the seed's three-day-old request is expired
 * from the start.
 */
function sendReminder(world: World, origin: string, person: Person, sentAt = world.clock.now()) {
  const key = newSecret();
  const reminder = {
    idPersona: person.idPersona,
    expiresAt: sentAt + DAY,
    opened: false,
    used: false,
    namesSaved: false,
  };
  reminders(world).set(key, reminder);
  const link = `${origin}/recuperarPassword?x=${key}`;
  // A person without a password hash has never set one, so the mail speaks of activation and its
  // link carries an extra y=1.
  const mail = person.passwordHash
    ? { subject: 'Restablezca su contraseña', text: 'Elija una contraseña nueva. El enlace caduca en un día.', link }
    : {
        subject: 'Active su cuenta de Quelva',
        text: 'Le damos la bienvenida. Solo falta su contraseña.',
        link: `${link}&y=1`,
      };
  sendMail(world, { to: person.email, ...mail }, sentAt);
  return reminder;
}

/** Every installed app knows the bearer, so it counts only together with an open request of that person. */
function checkBearer({ world, headers, raw }: OpenCall, candidates: (Reminder | undefined)[]) {
  if (headers.authorization !== world.bearer) refuse('Wrong call. Authentication error', { http: 401 });
  const idPersona = int(raw.idPersona, 'idPersona');
  // An undefined candidate, from an unknown key, simply fails to match. At expiresAt itself the
  // request is already refused, in line with caducada below.
  const reminder =
    candidates.find((candidate) => candidate?.idPersona === idPersona && world.clock.now() < candidate.expiresAt) ??
    refuse('La solicitud no existe, ya se ha usado o ha caducado', { http: 403 });
  return { reminder, person: personById(world, idPersona) };
}

/** The person whose names a call with the bearer may save. */
export function personOfOpenReminder(call: OpenCall): Person {
  // A request stays open for names until both halves are done. After names first, used is still
  // false and they may be saved again; once the password follows, the request drops out. With the
  // password first, one saving of names remains.
  const open = [...reminders(call.world).values()].filter(
    ({ opened, used, namesSaved }) => opened && !(used && namesSaved),
  );
  const { reminder, person } = checkBearer(call, open);
  reminder.namesSaved = true;
  return person;
}

export const passwordReminders: Feature = {
  seed(world) {
    const send = (idPersona: number, age: number) =>
      sendReminder(world, world.url, personById(world, idPersona), world.createdAt - age);
    send(demoReminders.expired, 3 * DAY);
    // The request returned is the same object that the map holds, so these marks take effect in
    // the stored state.
    Object.assign(send(demoReminders.used, 5 * HOUR), { used: true, namesSaved: true });
    send(demoReminders.valid, 2 * HOUR);
    send(demoReminders.activation, HOUR);
  },

  methods: {
    login_recordarPassword_Email: openMethod({ email: text }, ({ world, origin }, { email }) => {
      const person = personByEmail(world, email);
      // The answer is the same for every address, so that it tells nobody who has an account.
      if (person?.activo && !person.bloqueada) sendReminder(world, origin, person);
    }),

    login_getDatosRecordatorioPassword: openMethod({ idRecordarPassword_crypt: text }, ({ world }, params) => {
      const reminder = reminders(world).get(params.idRecordarPassword_crypt) ?? refuse('El enlace no es válido');
      const { idPersona, idEntorno, email, nombre, apellido1, apellido2 } = personById(world, reminder.idPersona);
      const { regexp, formatopassword } = organisationById(idEntorno);
      // Marked even when the link is expired or used, as the page needs its answer to say so.
      // Names can be saved only after this call.
      reminder.opened = true;
      return {
        caducada: world.clock.now() >= reminder.expiresAt,
        usada: reminder.used,
        persona: { idPersona, email, nombre, apellido1, apellido2 },
        regexp,
        formatoPassword: formatopassword,
      };
    }),

    login_updatePassword: openMethod({ password: text, idRecordarPassword: optional(text) }, (call, params) => {
      const { world, headers } = call;
      // A call without the authorization header comes from a signed-in person, who is identified
      // by the session.
      if (!headers.authorization) return setPassword(world, authenticate(call).me, params.password);
      const named = reminders(world).get(params.idRecordarPassword ?? '');
      // A used request is left out of the candidates, so it meets the same refusal as an unknown
      // one.
      const { reminder, person } = checkBearer(call, named?.used ? [] : [named]);
      demand(!person.bloqueada);
      // The password may be refused by the organisation's rule, so used is set only afterwards and
      // the link can be tried again.
      setPassword(world, person, params.password);
      reminder.used = true;
    }),
  },
};
