/*
 * Makes a spreadsheet of a person's agenda and hands it over in two steps. `askReport` builds the
 * file at once, keeps it under a new id and answers with that id; a push later says that it is
 * ready, and `downloadReport` then delivers it to the same person.
 */
import { DAY } from '../../core/clock';
import { type Call, method } from '../../core/feature';
import { flag, int, ints, optional, type ParamsOf, readParams, text } from '../../core/params';
import { pusher } from '../../core/push';
import { refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { defineState } from '../../core/world';
import { spreadsheet, XLSX_TYPE } from '../../drawing/spreadsheet';
import { agendaOf, eventRecord } from './agenda';

export const monthWindow = {
  yearStart: int,
  monthStart: int,
  dateStart: int,
  yearEnd: int,
  monthEnd: int,
  dateEnd: int,
};

/**
 * Months count from 0 and the end date is included: 2024, 2, 1 to 2024, 2, 31 covers March, with 1
 * April as the exclusive end.
 */
export const spanOf = (asked: ParamsOf<typeof monthWindow>) =>
  [
    Date.UTC(asked.yearStart, asked.monthStart, asked.dateStart),
    Date.UTC(asked.yearEnd, asked.monthEnd, asked.dateEnd) + DAY,
  ] as const;

const WORK_MS = 1500;

const reports = defineState(() => new Map<string, { idPersona: number; bytes: Buffer }>());

export function askReport(call: Call) {
  const { world, me } = call;
  const filters = {
    soloAceptados: flag,
    idPersonaCreador: optional(int),
    idsCalendariosNoSeleccionados: optional(ints),
  };
  const asked = readParams({ ...monthWindow, ...filters }, call.raw);
  // Without a creator asked for, each event is compared with its own owner and passes. Events
  // without an invitation count as accepted.
  const rows = agendaOf(call, ...spanOf(asked))
    .filter(({ event }) => event.idPersona === (asked.idPersonaCreador ?? event.idPersona))
    .map((one) => eventRecord(call, one))
    .filter(({ idCalendario }) => !asked.idsCalendariosNoSeleccionados?.includes(Number(idCalendario)))
    .filter(({ estasInvitado }) => !asked.soloAceptados || (estasInvitado?.estado ?? 'ACEPTADO') === 'ACEPTADO')
    .map((event) => [event.titulo, event.fechaInicioStr, event.fechaFinStr, event.ubicacion.ubicacion.ubicacion]);

  const idPeticionInforme = `informe-${world.newId()}`;
  const bytes = spreadsheet([['Título', 'Inicio', 'Fin', 'Ubicación'], ...rows]);
  reports(world).set(idPeticionInforme, { idPersona: me.idPersona, bytes });
  const data = { idPeticionInforme, nextCall: 'calendar_descargarInforme' };
  setTimeout(
    () => pusher(world).toPerson(me.idPersona, { tipo: 'calendar', subtipo: 'informeOK', data }),
    WORK_MS,
  ).unref();
  return { idPeticionInforme };
}

export const downloadReport = method({ idPeticionInforme: text }, ({ world, me }, { idPeticionInforme }) => {
  // An unknown id and another person's report get the same refusal. A delivered report is kept, so
  // it can be fetched again.
  const report = reports(world).get(idPeticionInforme);
  // This refusal comes with 200, as some of the file host's do.
  if (report?.idPersona !== me.idPersona) return refuse('El informe ya no está disponible', { http: 200 });
  return new Reply(XLSX_TYPE, report.bytes);
});
