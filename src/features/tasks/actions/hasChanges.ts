/*
 * Tells whether a task already shows a set of requested changes. `asSent` puts the record into the
 * form of a request so that plain values can be compared, while people, tags and being in charge
 * are checked against the task's lists. One unmet change makes the whole answer false.
 */
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { holds } from '@/service/found';
import type { TaskChangeFields, TaskRecord } from '../records';
import { activeAssignments, dayOf } from '../rules/analysis';

/**
 * Drops empty pieces: "3,,5" gives "3" and "5", and an absent text gives none.
 */
const listed = (joined: string | undefined) => joined?.split(',').filter(Boolean) ?? [];
/**
 * Line breaks and repeated spaces become one space, so layout alone makes no difference.
 */
const folded = (text: string | undefined) => (text ?? '').replace(/\s+/g, ' ').trim();
/**
 * A task without a day gives -1, which no formatted day can equal.
 */
const sentDay = (date: string | undefined) => dayOf(date)?.format('DD/MM/YYYY') ?? -1;

/** The record in the words in which changes are sent. */
const asSent = (task: TaskRecord) => ({
  titulo: folded(task.titulo),
  texto: folded(getTextWithoutHTML(task.textoHTML)),
  publica: task.publica,
  noRecibirNotificaciones: task.noRecibirNotificaciones,
  progreso: task.progreso,
  idCondicionCompletada: task.idCondicionCompletada,
  idTemaTarea: task.temaTarea?.idTemaTarea,
  idPrioridad: task.prioridad?.idPrioridad,
  idDificultad: task.dificultad?.idDificultad,
  idImpacto: task.impacto?.idImpacto,
  idUnidadTiempoEstimado: task.tiempoEstimado?.idUnidad,
  unidadesTiempoEstimado: task.tiempoEstimado?.unidades,
  fechaInicio: sentDay(task.fechaInicio),
  fechaFin: sentDay(task.fechaFin),
});

/** Whether the task has all these changes. */
export function hasChanges(
  task: TaskRecord,
  { idTarea: _, ...changes }: TaskChangeFields,
  isMe: (person: { idPersona: number }) => boolean,
) {
  // Takes out what names people or tags to add or remove, as these have no single field to
  // compare.
  const { addIdsPersonasAsignadas, delIdsPersonasAsignadas, addTags, delTags, ...others } = changes;
  const { autoasignar, setYoMeEncargo, unsetYoMeEncargo, titulo, texto, ...values } = others;
  const people = activeAssignments(task);
  // Turned into text because `listed` gives texts; a number would never match.
  const ids = people.map(({ idPersona }) => String(idPersona));
  const tags = task.tags?.map(({ tag }) => tag) ?? [];
  const inCharge = task.idPersonaEncargada;
  // Absent changes pass, because `every` on an empty list is true and `some` is false. With
  // `addTags` "a,b" and only "a" on the task, the answer is false.
  return (
    holds(asSent(task), { ...values, titulo: titulo && folded(titulo), texto: texto && folded(texto) }) &&
    listed(addIdsPersonasAsignadas).every((id) => ids.includes(id)) &&
    !listed(delIdsPersonasAsignadas).some((id) => ids.includes(id)) &&
    listed(addTags).every((tag) => tags.includes(tag)) &&
    !listed(delTags).some((tag) => tags.includes(tag)) &&
    (!autoasignar || people.some(isMe)) &&
    (!setYoMeEncargo || (!!inCharge && isMe({ idPersona: inCharge }))) &&
    (!unsetYoMeEncargo || !inCharge)
  );
}
