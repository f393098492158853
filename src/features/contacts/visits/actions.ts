import dayjs from 'dayjs';
import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { rereadActivity } from '@/features/activities/actions/reads';
import { callServer, saveOnServer } from '@/service/callServer';
import type { VisitRecord } from './visitData';

type OfActivity = { idActividad: Id };
type Place = { idRed?: Id; idGrupo?: Id };
type Visit = Place & { emailVisitante: string; json: string; noProgramada?: boolean };

const pick = (answer: { visita?: VisitRecord }) => answer.visita;

export const getResposablesVisita = (place: Place) =>
  callServer('visitas_getResponsablesVisita', place, {
    pick: (answer: { personas?: PersonRecord[] }) => answer.personas ?? [],
  });

/** It is asked for at a press, to edit the visit, so its failure is told like a write's. */
export const getVisitaById = ({ idActividad, idComentario = '' }: OfActivity & { idComentario?: Id }) =>
  callServer(
    'visitas_getVisitaFromId',
    { idActividad_idComentario: `${idActividad}:${idComentario}` },
    { pick, tellsEveryFailure: true },
  );

export const addVisita = (visit: Visit & { idPersonaVisitada?: Id }) => saveOnServer('visitas_addVisita', visit);

type Edit = Visit & OfActivity & { id?: string; menciones: string; idActividadFormulario?: Id };

export const editVisita = ({ id, idActividad, ...visit }: Edit) =>
  saveOnServer(
    'visitas_editarVisita',
    { idActividad_idComentario: id, ...visit },
    { store: () => rereadActivity(idActividad) },
  );

export const resendEmailVisit = ({ idActividad }: OfActivity) =>
  saveOnServer('visitas_reenviarEmailVisita', { idActividad });

export function finishVisit({ idActividad }: OfActivity) {
  const [fechaFin, horaFin] = dayjs().format('DD/MM/YYYY HH:mm').split(' ');
  return saveOnServer(
    'visitas_finalizarVisita',
    { idActividad, fechaFin, horaFin },
    { store: () => rereadActivity(idActividad) },
  );
}

export const cancelVisit = ({ idActividad }: OfActivity) =>
  saveOnServer('visitas_cancelarVisita', { idActividad }, { store: () => rereadActivity(idActividad) });
