/*
 * The server calls for visits: reading one, listing the people who can receive it, and adding,
 * editing, finishing, cancelling or announcing it again. Writes go through `saveOnServer`, and
 * those that change a visit name in `store` what brings the activity up to date on the device.
 * Adding, finishing and cancelling also pass a `lookUp`, which finds out from the server's present
 * state whether the write has taken place.
 */
import dayjs from 'dayjs';
import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { getActividad, rereadActivity, showPublished } from '@/features/activities/actions/reads';
import { foundPublished } from '@/features/activities/actions/writes';
import { callServer, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, foundWhole, holds } from '@/service/found';
import { parseVisitData, type VisitRecord } from './visitData';

type OfActivity = { idActividad: Id };
type Place = { idRed?: Id; idGrupo?: Id };
type Visit = Place & { emailVisitante: string; json: string; noProgramada?: boolean };

const pick = (answer: { visita?: VisitRecord }) => answer.visita;

export const getResposablesVisita = (place: Place) =>
  callServer('visitas_getResponsablesVisita', place, {
    pick: (answer: { personas?: PersonRecord[] }) => answer.personas ?? [],
  });

/**
 * The server wants both ids in one text, in the same form as a visit's `_id`: activity 12 with
 * comment 34 is asked for as "12:34".
 */
export const readVisit = (
  { idActividad, idComentario = '' }: OfActivity & { idComentario?: Id },
  options?: { tellsEveryFailure: true },
) =>
  callServer(
    'visitas_getVisitaFromId',
    { idActividad_idComentario: `${idActividad}:${idComentario}` },
    { pick, ...options },
  );

/** It is asked for at a press, to edit the visit, so its failure is told like a write's. */
export const getVisitaById = (visit: OfActivity & { idComentario?: Id }) =>
  readVisit(visit, { tellsEveryFailure: true });

/** A visit is a thread in its net. Somebody may be expected several times. */
const foundVisit = (visit: Visit) =>
  foundWhole(
    foundPublished(visit, () => true),
    ({ idActividad, comentarios }) =>
      found(
        readVisit({ idActividad, idComentario: comentarios?.[0]?.idComentario }),
        (held) => holds(parseVisitData(held?.texto), { ...parseVisitData(visit.json) }) && idActividad,
      ),
  );

export const addVisita = (visit: Visit & { idPersonaVisitada?: Id }) =>
  saveOnServer('visitas_addVisita', visit, {
    // The activity's id is the part of `_id` before the colon, so "12:34" gives "12". An answer
    // without a visit gives undefined, and `store` then has nothing to show.
    pick: (answer?: { visita?: VisitRecord }): Id | undefined => answer?.visita?._id?.split(':')[0],
    store: (idActividad) => (idActividad ? showPublished(idActividad, Number(visit.idRed)) : undefined),
    lookUp: heard(({ idActividad }: { idActividad?: Id }) => idActividad, foundVisit(visit)),
  });

type Edit = Visit & OfActivity & { id?: string; menciones: string; idActividadFormulario?: Id };

/**
 * `id` is the visit's `_id` and travels under the joined name. `idActividad` is taken out of what
 * is sent and serves only to reread the activity afterwards.
 */
export const editVisita = ({ id, idActividad, ...visit }: Edit) =>
  saveOnServer(
    'visitas_editarVisita',
    { idActividad_idComentario: id, ...visit },
    {
      store: () => rereadActivity(idActividad),
      repeatable: true,
    },
  );

/**
 * Nothing is reread after this one, and unlike the edit it is not marked as repeatable.
 */
export const resendEmailVisit = ({ idActividad }: OfActivity) =>
  saveOnServer('visitas_reenviarEmailVisita', { idActividad });

/** A visit that is over can neither be finished nor cancelled. */
const isOver = (idActividad: Id) =>
  found(getActividad({ idActividad }), (activity) => {
    // Both rights false means over; one of them true means still open. A missing right is not
    // taken for a refusal: it throws, since otherwise an activity that came without permissions
    // would pass for a finished visit.
    const { puedeFinalizarVisita, puedeCancelarVisita } = activity?.permisos?.visitas ?? {};
    const rights = [puedeFinalizarVisita, puedeCancelarVisita];
    if (rights.includes(undefined)) throw new Error('Nobody knows whether the visit is over');
    return !rights.some(Boolean);
  });

export function finishVisit({ idActividad }: OfActivity) {
  // Date and time are cut from one reading of the clock. Two readings around midnight could pair
  // the old day with the new day's 00:00.
  const [fechaFin, horaFin] = dayjs().format('DD/MM/YYYY HH:mm').split(' ');
  return saveOnServer(
    'visitas_finalizarVisita',
    { idActividad, fechaFin, horaFin },
    { store: () => rereadActivity(idActividad), repeatable: true, lookUp: isOver(idActividad) },
  );
}

export const cancelVisit = ({ idActividad }: OfActivity) =>
  saveOnServer(
    'visitas_cancelarVisita',
    { idActividad },
    { store: () => rereadActivity(idActividad), repeatable: true, lookUp: isOver(idActividad) },
  );
