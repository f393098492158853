/*
 * Shows people their own open sessions and lets them close one. Each session is presented under a
 * key hashed from its id, and closing works by hashing the caller's sessions again until one
 * matches. Nothing has to be stored for the keys.
 */
import { createHash } from 'node:crypto';
import { DAY, formatTime, HOUR, MINUTE } from '../../core/clock';
import { type Feature, method } from '../../core/feature';
import { text } from '../../core/params';
import { refuse } from '../../core/refusal';
import { closeSession, openSession, type Session, sessionsOf } from '../../core/sessions';
import { accounts } from '../../directory/accounts';

/**
 * The first match wins, so the order matters: an iPhone's browser also says "like Mac OS X" and
 * must meet iOS first. The word boundaries keep "ios" from matching inside a word such as "kiosk".
 */
const FAMILIES = { Android: /android/i, iOS: /iphone|ipad|\bios\b/i, Windows: /windows/i, 'Mac OS X': /mac os/i };

const familyOf = ({ userAgent }: Session) =>
  Object.entries(FAMILIES).find(([, mark]) => mark.test(userAgent))?.[0] ?? 'Other';

/** Not the session's id, which would open its socket to whoever reads the list. */
const keyOf = ({ id }: Session) => createHash('sha256').update(id).digest('hex').slice(0, 24);

const demoDevices = [
  { client: 'Quelva Web', userAgent: 'Windows NT 10.0', ip: '192.0.2.24', age: 35 * MINUTE },
  { client: 'App de Quelva', userAgent: 'iPad', ip: '198.51.100.7', age: 19 * HOUR },
  { client: 'Quelva Escritorio', userAgent: 'Mac OS X', ip: '192.0.2.61', age: 3 * DAY },
  { client: 'Quelva Web', userAgent: 'Android', ip: '203.0.113.90', age: 11 * DAY },
];

export const openSessions: Feature = {
  seed(world) {
    // The age is split off because a session stores the moment of last access, counted back from
    // the creation of the world.
    for (const { age, ...device } of demoDevices) {
      openSession(world, accounts.manager.idPersona, { ...device, lastAccess: world.createdAt - age });
    }
  },

  methods: {
    sessionsPersona_getSesionesDeIdPersona: method({}, ({ world, me, session: current }) => ({
      arraySesiones: sessionsOf(world, me.idPersona).map((session) => ({
        key: keyOf(session),
        nombre: session.client,
        ua: { os: { family: familyOf(session) } },
        ip: session.ip,
        fechaUltimoAcceso: formatTime(session.lastAccess, me.timeZone),
        actual: session === current,
      })),
    })),

    sessionsPersona_cerrarSesionDePersona: method({ key: text }, ({ world, me }, { key }) => {
      // Only the caller's sessions are searched, so a key from another person's list ends in the
      // 404.
      const session = sessionsOf(world, me.idPersona).find((each) => keyOf(each) === key);
      closeSession(world, session ?? refuse('No existe la sesión', { http: 404 }));
    }),
  },
};
