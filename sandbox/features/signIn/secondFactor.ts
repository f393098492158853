/*
 * Keeps the second step of signing in and the devices linked to it. The sign-in code asks whether
 * a person has the factor, begins a challenge and checks its code; in between, the code can be
 * sent by e-mail on presenting the challenge's token. Signed-in persons switch the factor on or
 * off and unlink devices.
 */
import { randomInt } from 'node:crypto';
import { DAY, formatTime, HOUR, MINUTE } from '../../core/clock';
import { type Feature, INVALID_TOKEN, method, openMethod } from '../../core/feature';
import { sendMail } from '../../core/mail';
import { flag, int, text } from '../../core/params';
import { refuse } from '../../core/refusal';
import { defineState, newSecret, type World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import type { Person } from '../../directory/person';
import { personById } from '../../directory/persons';
import { countFailure } from './password';

type Device = { idDobleFactorDevice: number; descripcion: string; lastSeen: number };

/** A sign-in between its two steps. Its token opens nothing: it only asks for the code. */
type Challenge = { token: string; code: string; expiresAt: number };

/** The linked devices of each person who has the second factor switched on. */
const devices = defineState(({ createdAt }) => {
  const demo: Device[] = [
    { idDobleFactorDevice: 1, descripcion: 'Móvil de Andrés', lastSeen: createdAt - 19 * HOUR },
    { idDobleFactorDevice: 2, descripcion: 'Tableta de la oficina', lastSeen: createdAt - 12 * DAY },
  ];
  // Being in this map is what switches the factor on. An empty list means switched on with no
  // device linked.
  return new Map([[accounts.secondFactor.idPersona, demo]]);
});

/**
 * Keyed by person, so nobody has more than one challenge at a time.
 */
const challenges = defineState(() => new Map<number, Challenge>());

/**
 * An expired challenge counts as none, though it stays in the map until a new one replaces it.
 */
function openChallenge(world: World, idPersona: number) {
  const challenge = challenges(world).get(idPersona);
  return challenge && world.clock.now() < challenge.expiresAt ? challenge : undefined;
}

export const hasSecondFactor = (world: World, { idPersona }: Person) => devices(world).has(idPersona);

/** Begins the second step. Its `code` is what a linked device would show, to be typed or scanned. */
export function challenge(world: World, idPersona: number): Challenge {
  // An open challenge is reused with its token, code and deadline: asked for at minute 0 and again
  // at minute 9, it still ends at minute 10. The upper bound of randomInt is exclusive, so codes
  // run from 100000 to 999999, always six digits.
  const current = openChallenge(world, idPersona) ?? {
    token: newSecret(),
    code: String(randomInt(100_000, 1_000_000)),
    expiresAt: world.clock.now() + 10 * MINUTE,
  };
  challenges(world).set(idPersona, current);
  return current;
}

export function checkCode(world: World, person: Person, code: string) {
  // Without an open challenge the left side is undefined and equals no text, so that case is
  // refused too. Wrong codes add to the same count as wrong passwords and can lead to the same
  // lock.
  if (openChallenge(world, person.idPersona)?.code !== code.trim()) {
    countFailure(world, person);
    refuse('Login incorrecto. El TOKEN no es válido o ha caducado.', { http: 401 });
  }
  // Deleting the challenge makes the code good for one sign-in only.
  challenges(world).delete(person.idPersona);
}

export const secondFactor: Feature = {
  methods: {
    login_getTOKEN: openMethod({ idPersona: int, TOKEN: text, enviarEmail: flag }, ({ world }, params) => {
      const pending = openChallenge(world, params.idPersona);
      // A missing or expired challenge also fails here, since undefined differs from any token.
      if (pending?.token !== params.TOKEN) refuse(INVALID_TOKEN, { http: 401 });
      // Without the wish for an e-mail, the call only confirms that the challenge is still open.
      if (!params.enviarEmail) return;
      sendMail(world, {
        to: personById(world, params.idPersona).email,
        subject: 'Su TOKEN para entrar en Quelva',
        text: 'Escriba este TOKEN en la aplicación. Sirve una sola vez y caduca en diez minutos.',
        code: pending.code,
      });
    }),

    login_getDobleFactor: method({}, ({ world, me }) => ({ dobleFactor: hasSecondFactor(world, me) })),

    login_activarDobleFactor: method({}, ({ world, me }) => {
      // The check keeps a second activation from replacing the linked devices with an empty list.
      if (!hasSecondFactor(world, me)) devices(world).set(me.idPersona, []);
    }),

    login_desactivarDobleFactor: method({}, ({ world, me }) => {
      // The devices go with the entry, so switching on again begins with none.
      devices(world).delete(me.idPersona);
    }),

    login_dobleFactorGetDispositivos: method({}, ({ world, me }) => ({
      arrayDevices: (devices(world).get(me.idPersona) ?? []).map(({ lastSeen, ...device }) => ({
        ...device,
        ultimaConexionStr: formatTime(lastSeen, me.timeZone),
      })),
    })),

    login_dobleFactorDesvincularDispositivo: method({ idDobleFactorDevice: int }, ({ world, me }, params) => {
      const mine = devices(world).get(me.idPersona) ?? [];
      const index = mine.findIndex((device) => device.idDobleFactorDevice === params.idDobleFactorDevice);
      if (index < 0) refuse('No existe el dispositivo', { http: 404 });
      // A found index means that this is the stored array and not the fallback, so the removal
      // lasts. Unlinking the last device leaves the factor on.
      mine.splice(index, 1);
    }),
  },
};
