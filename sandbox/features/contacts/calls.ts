import { DAY, formatTime, MINUTE } from '../../core/clock';
import type { Call } from '../../core/feature';
import { defineState, type World } from '../../core/world';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';

type PhoneCall = {
  idHistorialLlamada: number;
  idPersona: number;
  numeroTelefono: string;
  startedAt: number;
  seconds: number;
};
type Subject = { idActividad: number; idComentario?: string };

/** By the id of an activity or of a comment. */
const histories = defineState(() => new Map<string, PhoneCall[]>());

const keyOf = ({ idActividad, idComentario }: Subject) => String(idComentario ?? idActividad);

/** What the phone app reports after a call. */
export function logCall(
  world: World,
  subject: Subject,
  idPersona: number,
  numeroTelefono: string,
  startedAt = world.clock.now(),
) {
  const earlier = histories(world).get(keyOf(subject)) ?? [];
  const call = {
    idHistorialLlamada: world.newId(),
    idPersona,
    numeroTelefono,
    startedAt,
    seconds: 95 + 140 * earlier.length,
  };
  histories(world).set(keyOf(subject), [...earlier, call]);
}

export function seedCalls(world: World, subject: Subject) {
  logCall(world, subject, 18, '213', world.createdAt - 2 * DAY);
  logCall(world, subject, 18, '960 000 412', world.createdAt - DAY - 35 * MINUTE);
}

/** `historialDeLlamadas` */
export const callHistory = (call: Call, subject: Subject) =>
  (histories(call.world).get(keyOf(subject)) ?? []).map(({ idPersona, startedAt, seconds, ...entry }) => ({
    ...entry,
    persona: listedPerson(call, personById(call.world, idPersona)),
    inicioStr: formatTime(startedAt, call.me.timeZone).slice(0, 16),
    inicio: new Date(startedAt).toISOString(),
    fin: new Date(startedAt + seconds * 1000).toISOString(),
  }));
