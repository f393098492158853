import dayjs from 'dayjs';
import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { getActividad, getActividadesDePersonaRedGrupo, rereadActivity } from '@/features/activities/actions/reads';
import type { ActivityRecord } from '@/features/activities/records';
import { callServer, saveOnServer } from '@/service/callServer';
import { found, foundWhole, holds, newSince } from '@/service/found';
import { parseVisitData, type VisitRecord } from './visitData';

type OfActivity = { idActividad: Id };
type Place = { idRed?: Id; idGrupo?: Id };
type Visit = Place & { emailVisitante: string; json: string; noProgramada?: boolean };

const pick = (answer: { visita?: VisitRecord }) => answer.visita;

export const getResposablesVisita = (place: Place) =>
  callServer('visitas_getResponsablesVisita', place, {
    pick: (answer: { personas?: PersonRecord[] }) => answer.personas ?? [],
  });

const readVisit = (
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

/** A visit is a thread in its net, under the visitor's name. The same person may have come before. */
function foundVisit({ idRed, idGrupo, json }: Visit) {
  const { method, params } = getActividadesDePersonaRedGrupo({ red: { idRed: Number(idRed) }, idsGrupos: idGrupo });
  const sent = parseVisitData(json);
  return foundWhole(
    found(callServer<{ arrayActividades?: ActivityRecord[] } | undefined>(method, params), (page, { before, isMe }) => {
      const held = Object.values(before.activities.activities).filter((activity) => !!activity);
      return newSince(held, page?.arrayActividades ?? [], 'idActividad').find(
        ({ persona, titulo, texto }) => isMe(persona) && `${titulo} ${texto}`.includes(sent?.nombreVisitante ?? ''),
      );
    }),
    ({ idActividad, comentarios }) =>
      found(readVisit({ idActividad, idComentario: comentarios?.[0]?.idComentario }), (visit) =>
        holds(parseVisitData(visit?.texto), { ...sent }),
      ),
  );
}

export const addVisita = (visit: Visit & { idPersonaVisitada?: Id }) =>
  saveOnServer('visitas_addVisita', visit, { lookUp: foundVisit(visit) });

type Edit = Visit & OfActivity & { id?: string; menciones: string; idActividadFormulario?: Id };

export const editVisita = ({ id, idActividad, ...visit }: Edit) =>
  saveOnServer(
    'visitas_editarVisita',
    { idActividad_idComentario: id, ...visit },
    {
      store: () => rereadActivity(idActividad),
      lookUp: found(
        callServer('visitas_getVisitaFromId', { idActividad_idComentario: id }, { pick }),
        (held) => held?.texto === visit.json,
      ),
      repeatable: true,
    },
  );

export const resendEmailVisit = ({ idActividad }: OfActivity) =>
  saveOnServer('visitas_reenviarEmailVisita', { idActividad });

/** A visit that is over can neither be finished nor cancelled. */
const isOver = (idActividad: Id) =>
  found(getActividad({ idActividad }), (activity) => {
    const { puedeFinalizarVisita, puedeCancelarVisita } = activity?.permisos?.visitas ?? {};
    const rights = [puedeFinalizarVisita, puedeCancelarVisita];
    if (rights.includes(undefined)) throw new Error('Nobody knows whether the visit is over');
    return !rights.some(Boolean);
  });

export function finishVisit({ idActividad }: OfActivity) {
  const [fechaFin, horaFin] = dayjs().format('DD/MM/YYYY HH:mm').split(' ');
  return saveOnServer(
    'visitas_finalizarVisita',
    { idActividad, fechaFin, horaFin },
    { store: () => rereadActivity(idActividad), lookUp: isOver(idActividad) },
  );
}

export const cancelVisit = ({ idActividad }: OfActivity) =>
  saveOnServer(
    'visitas_cancelarVisita',
    { idActividad },
    { store: () => rereadActivity(idActividad), lookUp: isOver(idActividad) },
  );
