/*
 * Turns stored tasks into the records that go out to one particular person. taskRecord is the
 * centre: it takes the rights from taskRights once, resolves ids to persons and places, and hands
 * checklist items, follow-ups and form files to the helpers above it. Much of the result depends
 * on who asks, such as permissions, unread marks, postponed days and internal follow-ups, so a
 * record made for one person must not be sent to another. tasksOf does the same for all visible
 * tasks of one holder.
 */
import { ageOf, iso } from '../../core/clock';
import { escapeHtml } from '../../core/reply';
import { mentionsAsLinks, mentionsAsWords } from '../../directory/mentions';
import { personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { fileRecord } from '../files/fileRecords';
import { allInstances } from '../forms/instances';
import { allTickets } from '../incidences/model';
import { allNets } from '../nets/access';
import { idsOfChronometers } from '../worktime/chronometerTable';
import {
  type Asking,
  allTasks,
  type FollowUp,
  type Item,
  maySee,
  neighboursOf,
  type Task,
  TOPICS,
  taskRights,
} from './model';

/**
 * Escapes first and adds the line breaks afterwards; the other way round, the break elements would
 * be escaped too and show up as text.
 */
export const asHtml = (plain: string) => escapeHtml(plain).replaceAll('\n', '<br>');

const TAG_COLORS = ['#1479BB', '#E8387C', '#2e7d32', '#ef6c00', '#9c27b0'];

/**
 * The colour comes from the length of the tag, so nothing has to be stored for it. A tag of 7
 * characters gives 7 % 5 = 2, the third colour, and tags of equal length share one.
 */
export const tagRecord = (tag: string) => ({
  tag,
  color: TAG_COLORS[tag.length % TAG_COLORS.length],
  puedeEliminar: true,
});

const person = (call: Asking, idPersona: number) => personRecord(call, personById(call.world, idPersona));

/**
 * Finds the names of the net and the group a task belongs to. For a ticket's task these are the
 * ticket's scope and section, which are not looked for among the nets.
 */
function placeOf({ world }: Asking, { ofTicket, idActividad, idRed, idGrupo }: Task) {
  // Left undefined for an ordinary task, and also when the ticket no longer exists; the names
  // below then come from the net, or stay undefined if there is none either.
  const ticket = ofTicket ? allTickets(world).get(idActividad) : undefined;
  const net = allNets(world).get(idRed);
  return {
    red: { idRed, nombre: (ticket?.scope ?? net)?.nombre, entorno: { idEntorno: (ticket?.scope ?? net)?.idEntorno } },
    grupo: { idGrupo, nombre: (ticket?.section ?? net?.groups.find((group) => group.idGrupo === idGrupo))?.nombre },
  };
}

/**
 * Makes the record of one checklist item, with rights that narrow those of the task by the state
 * of the item itself.
 */
function itemRecord(call: Asking, task: Task, item: Item) {
  const { idOpcion, orden, texto, color, checked, eliminada = false, locked = false, idTareaBloquea, form } = item;
  // Once a task has been made from the item, it can no longer be edited, ticked or deleted here. A
  // locked item loses only its deletion.
  const edits = taskRights(task, call.me).puedeCrearChecklist && !idTareaBloquea;
  // An item with a form can't become a task, and neither can an item in a ticket's task, in line
  // with puedeCrearSubtareas.
  const converts = edits && !form && !task.ofTicket;
  return {
    idOpcion,
    orden,
    texto,
    color,
    checked,
    eliminada,
    idTareaBloquea: idTareaBloquea ? String(idTareaBloquea) : null,
    idActividadFormulario: form ? String(form.id) : null,
    idActividad: String(form?.idActividad ?? task.idActividad),
    idFormularioPlantilla: form?.idTemplate ?? null,
    fechaCreacion: iso(item.createdAt),
    persona: person(call, item.idPersona),
    permisos: {
      puedeEditar: edits,
      bloqueado: locked,
      puedeChequear: edits,
      puedeCambiarColor: edits,
      puedeEliminar: edits && !locked,
      puedeConvertirSubtarea: converts,
      puedeConvertirNuevaTarea: converts,
    },
  };
}

function followUpRecord(call: Asking, followUp: FollowUp) {
  // Both flags are optional in storage and go out as plain booleans.
  const { id, idPersona, texto, automatico = false, interno = false } = followUp;
  // Authors may change their own entries, but an automatic one belongs to nobody, even if it
  // carries the person's id.
  const owns = idPersona === call.me.idPersona && !automatico;
  // The plain text gets its line breaks before the numeric entities are decoded, so a break
  // element that someone typed as text stays text. An entity with code 39 becomes an apostrophe.
  return {
    idSeguimiento: id,
    automatico,
    interno,
    idSeguimientoResponde: followUp.answers ?? null,
    texto: mentionsAsLinks(call.world, texto),
    textoPlano: mentionsAsWords(call.world, texto)
      .replaceAll('<br>', '\n')
      .replace(/&#(\d+);/g, (_, code) => String.fromCharCode(code)),
    persona: person(call, idPersona),
    antiguedad: ageOf(call, followUp.fecha),
    fechaModificacion: iso(followUp.editedAt),
    nuevo: followUp.unreadBy.has(call.me.idPersona),
    ficheros: followUp.files.map((file) => fileRecord(call, file)),
    permisos: { puedeEditar: owns, puedeEliminar: owns },
  };
}

/**
 * Lists the PDF of each form in the checklist. An item without a form, or whose form instance is
 * gone, adds nothing.
 */
function formFiles(call: Asking & { raw?: Record<string, unknown> }, task: Task) {
  return task.checklist.flatMap(({ form }) => {
    const instance = form && allInstances(call.world).get(form.id);
    if (!instance) return [];
    const query = `idFichero=${instance.pdf?.idFichero}&download=0&idPersona=${call.me.idPersona}&TOKEN=${call.raw?.TOKEN}`;
    // An instance without a PDF is still listed, and existe is then false.
    return {
      nombre: `${instance.template.nombre}.pdf`,
      fecha_str: ageOf(call, instance.createdAt),
      urlFichero: `${call.origin}/ficheros_getFile?${query}`,
      existe: !!instance.pdf,
    };
  });
}

/**
 * Builds the full record of a task for the person who asks. It doesn't check whether they may see
 * it, so callers have to choose the tasks through maySee, myTask or myTasks first.
 */
export function taskRecord(call: Asking, task: Task) {
  const { world, me } = call;
  const {
    idTarea,
    titulo,
    texto,
    publica,
    progreso,
    idCondicionCompletada,
    idTemaTarea,
    forcedBy,
    noRecibirNotificaciones,
  } = task;
  // Kept in a variable because it serves twice: it goes out as permisos and decides whether
  // internal follow-ups are included.
  const permisos = taskRights(task, me);
  // Task and activity ids go out as text. Assignments include ended ones, told apart by fechaFin.
  // The checklist is sorted into a copy, and the follow-ups are reversed after filter and map have
  // made a new array, so newest come first while the stored lists keep their order. A task without
  // html gets its description converted by asHtml.
  return {
    titulo,
    texto,
    publica,
    progreso,
    idCondicionCompletada,
    idTemaTarea,
    noRecibirNotificaciones,
    permisos,
    ...placeOf(call, task),
    idTarea: String(idTarea),
    numSeqTarea: `T-${idTarea}`,
    textoHTML: task.html ?? asHtml(texto),
    estado: { idEstado: task.idEstado, manual: !!forcedBy, persona: forcedBy ? person(call, forcedBy) : undefined },
    personaAsigna: person(call, task.idPersona),
    personasAsignadas: task.assignments.map(({ idPersona, idEstado, endedAt }) => ({
      idPersona,
      idEstado,
      fechaFin: iso(endedAt),
      persona: person(call, idPersona),
    })),
    idPersonaEncargada: task.inCharge ?? null,
    personasFollowers: [...task.followers].map((idPersona) => person(call, idPersona)),
    temaTarea: TOPICS.find((topic) => topic.idTemaTarea === idTemaTarea) ?? { idTemaTarea: 0, nombre: 'Tema genérico' },
    prioridad: { idPrioridad: task.idPrioridad },
    dificultad: { idDificultad: task.idDificultad },
    impacto: { idImpacto: task.idImpacto },
    tiempoEstimado: { idUnidad: task.idUnidadTiempoEstimado, unidades: task.unidadesTiempoEstimado },
    fecha: iso(task.fecha),
    fechaInicio: iso(task.range?.start),
    fechaFin: iso(task.range?.end),
    fechaUltimoCambioEstado: iso(task.changedAt),
    aplazada: task.postponed.get(me.idPersona) ?? 0,
    tags: [...task.tags].map(tagRecord),
    idActividad: String(task.idActividad),
    idComentario: task.idComentario ?? null,
    noPertenece: !neighboursOf(world, task).includes(me.idPersona),
    esIncidencia: task.ofTicket,
    padre: task.idParent ? { idTarea: String(task.idParent) } : null,
    checklist: task.checklist.toSorted((a, b) => a.orden - b.orden).map((item) => itemRecord(call, task, item)),
    seguimientos: task.followUps
      .filter(({ interno }) => !interno || permisos.puedeEscribirSeguimientosInternos)
      .map((followUp) => followUpRecord(call, followUp))
      .reverse(),
    ficherosEliminados: task.deletedFiles.map(({ idFichero, name }) => ({
      idFichero: String(idFichero),
      nombre: name,
    })),
    ficherosActividadesFormularios: formFiles(call, task),
    idsMisCronometros: idsOfChronometers(world, me.idPersona, { idTarea }),
  };
}

/** The `tareas` of an activity, a comment or a ticket. */
export const tasksOf = (call: Asking, holder: { idActividad: number; idComentario?: string; ofTicket?: boolean }) =>
  [...allTasks(call.world).values()]
    .filter(
      (task) =>
        task.idActividad === holder.idActividad &&
        task.idComentario === holder.idComentario &&
        task.ofTicket === !!holder.ofTicket,
    )
    .filter((task) => maySee(call.world, task, call.me.idPersona))
    .map((task) => taskRecord(call, task));
