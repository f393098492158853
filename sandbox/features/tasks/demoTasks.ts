/*
 * Fills a world with demo tasks. `seedTasks` lets `seedOrdinary` make tasks 9 to 150 first,
 * because that returns the activity which the special tasks 1 to 8 use unless they name their own.
 * The first special task is then dressed up by `enrich`, which relies on the checklist and the
 * discussion built for it with five entries each. A ticket's task and some notifications follow,
 * and the rich and the long task go back to the caller. `taskTemplates` is separate: it answers
 * for one net with a fixed template.
 */
import { DAY, HOUR } from '../../core/clock';
import { cycle } from '../../core/helpers';
import type { World } from '../../core/world';
import { personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { addActivity, allActivities } from '../activities/model';
import { demoFile } from '../files/demoFiles';
import { attachForm, printForm } from '../forms/instances';
import { demoTickets } from '../incidences/demoTickets';
import { allTickets } from '../incidences/model';
import { groupById, groupMembers, isInGroup } from '../nets/access';
import { demoGroups, demoNets } from '../nets/demoNets';
import { notify } from '../notifications/ledger';
import {
  type Asking,
  addTask,
  assignable,
  CANCELLED,
  DOING,
  FOR_EVER,
  type FollowUp,
  type Item,
  ORDER_STEP,
  PENDING,
  RESOLVED,
  type Task,
  TOPICS,
  UNRESOLVED,
} from './model';

/** All are the manager's and `regular`'s, and assigned by the manager. */
export const demoTasks = { rich: 1, long: 2, seven: 3, subtask: 4, needsMotive: 5, foreign: 6, ofTicket: 7, forced: 8 };

const [MANAGER, REGULAR] = [1, 2];

const WHAT = [
  'Revisar',
  'Enviar al cliente',
  'Actualizar',
  'Preparar',
  'Imprimir',
  'Corregir',
  'Archivar',
  'Cerrar',
  'Comprobar',
  'Firmar',
  'Presentar',
];
// biome-ignore format: a table
const WHICH = [
  'los planos de cubierta', 'el presupuesto de carpintería', 'la memoria de calidades', 'el informe de estructuras', 'la solicitud de licencia',
  'las mediciones de la planta baja', 'el acta de la visita de obra', 'la certificación mensual', 'el plan de seguridad', 'los detalles de la escalera',
  'el calendario de entregas', 'la propuesta de iluminación', 'el estudio de soleamiento',
];
const TEXTS = [
  'Hay que incluir los cambios de la última reunión.',
  'El cliente lo espera esta semana.',
  '',
  'Conviene hablarlo antes con el equipo de obra.',
];
const STEPS = [
  'Reunir los datos',
  'Hacer el borrador',
  'Pasarlo a revisión',
  'Pedir el visto bueno',
  'Guardar la versión final',
];
const SAID = [
  'Ya tengo la primera versión.',
  '¿Llegamos al viernes?',
  'Sí, solo faltan las cotas.',
  'He cambiado la leyenda como pediste.',
];
const TAGS = [['urgente'], [], ['cliente', 'planos'], [], ['obra']];

/**
 * Ids are the task's id times 1000 plus the place, so task 2 has 2000 to 2039 and lists of up to
 * 1000 items do not collide. About a third is ticked from the top: 2 of 5 items, 14 of 40.
 */
function checklist(world: World, idTarea: number, length: number): Item[] {
  return Array.from({ length }, (_, place) => ({
    idOpcion: idTarea * 1000 + place,
    orden: (place + 1) * ORDER_STEP,
    idPersona: MANAGER,
    createdAt: world.createdAt - DAY,
    texto: length > STEPS.length ? `Revisar la vivienda ${place + 1}` : cycle(STEPS, place),
    color: place % 4 === 1 ? '#ffd670' : '',
    checked: place < length / 3,
  }));
}

/**
 * The last entry is an hour old and each earlier one an hour older. The two lists handed to
 * `cycle` are in opposite order, so the last entry is unread by whichever of the two did not write
 * it.
 */
function discussion(world: World, idTarea: number, length: number): FollowUp[] {
  return Array.from({ length }, (_, place) => ({
    id: idTarea * 1000 + place,
    idPersona: cycle([REGULAR, MANAGER], place),
    texto: cycle(SAID, place),
    files: [],
    fecha: world.createdAt - (length - place) * HOUR,
    unreadBy: new Set(place === length - 1 ? [cycle([MANAGER, REGULAR], place)] : []),
  }));
}

const assigned = (ids: number[], idEstado = PENDING) => ids.map((idPersona) => ({ idPersona, idEstado }));

function seedOrdinary(world: World, today: number) {
  const nets: number[] = [demoNets.lake, demoNets.market, demoNets.contests];
  const holders = [...allActivities(world).values()].filter(
    (activity) =>
      activity.idActividad > 20 &&
      nets.includes(activity.idRed) &&
      !activity.privateWith &&
      [MANAGER, REGULAR].every((id) => isInGroup(world, activity, id)),
  );
  for (let idTarea = 9; idTarea <= 150; idTarea++) {
    // Three tasks in a row share an activity, and the next three move on by two: tasks 9 to 11 ask
    // for index 6, tasks 12 to 14 for 8.
    const { idRed, idGrupo, idActividad } = cycle(holders, Math.floor(idTarea / 3) * 2);
    const idEstado =
      idTarea < 62 ? PENDING : cycle([DOING, RESOLVED, RESOLVED, UNRESOLVED, DOING, RESOLVED, CANCELLED], idTarea);
    const team = cycle(
      [[MANAGER], [MANAGER, REGULAR], [REGULAR, MANAGER, 16], [MANAGER], [MANAGER, 20], [REGULAR]],
      idTarea,
    );
    // Each task is 0.4 of a day older than the one before: 1.4 days before `today` for task 9,
    // 57.8 for task 150.
    const fecha = today - (idTarea - 8) * 0.4 * DAY - DAY;
    // States above `DOING` get a date 10 or 30 days back; the others fall between 3 days late and
    // 20 days ahead.
    const due = today + (idEstado > DOING ? cycle([-10, -30], idTarea) : cycle([2, -3, 20, 0, 8], idTarea)) * DAY;
    // `changedAt` may not come before `fecha`: task 24 would have changed 24.5 days ago but is 7.4
    // days old, so `fecha` wins. A cancelled task keeps its people at `PENDING` and carries the
    // manager in `forcedBy` instead. Where the team leaves the manager out, the manager follows,
    // and so has a part in all of these tasks.
    addTask(world, {
      idTarea,
      idRed,
      idGrupo,
      idActividad,
      idEstado,
      fecha,
      changedAt: Math.max(fecha, today - (idTarea % 25) * DAY - HOUR * 12),
      titulo: `${cycle(WHAT, idTarea)} ${cycle(WHICH, idTarea)}`,
      texto: cycle(TEXTS, idTarea),
      idPersona: cycle([11, MANAGER, 13, REGULAR, MANAGER], idTarea),
      assignments: assigned(team, idEstado === CANCELLED ? PENDING : idEstado),
      forcedBy: idEstado === CANCELLED ? MANAGER : undefined,
      followers: new Set(team.includes(MANAGER) ? [6] : [MANAGER]),
      range: idTarea % 3 ? undefined : { start: due - 7 * DAY, end: due },
      idPrioridad: cycle([3, 4, 2, 3, 5, 1, 3], idTarea),
      idDificultad: cycle([3, 2, 4, 1, 5], idTarea),
      idTemaTarea: idTarea % (TOPICS.length + 1),
      publica: idTarea % 8 !== 0,
      progreso: idEstado === DOING ? cycle([20, 50, 80], idTarea) : 0,
      tags: new Set(cycle(TAGS, idTarea)),
      postponed: new Map(idTarea >= 18 && idTarea <= 20 ? [[MANAGER, cycle([1, 7, FOR_EVER], idTarea)]] : []),
      checklist: idTarea % 4 ? [] : checklist(world, idTarea, 3),
      followUps: idTarea % 7 ? [] : discussion(world, idTarea, 3),
    });
  }
  return (
    holders[0] ?? addActivity(world, { ...demoGroups.withForms, idPersona: MANAGER, texto: 'Tareas de la semana' })
  );
}

function enrich(world: World, task: Task) {
  // Needs a checklist of at least five items. The cast hides that from the compiler, and with
  // fewer the missing ones are undefined, so setting a field on them throws.
  const [, coloured, locked, deleted, converted] = task.checklist as [Item, Item, Item, Item, Item];
  Object.assign(coloured, { color: '#a9def9' });
  locked.locked = true;
  deleted.eliminada = true;
  converted.idTareaBloquea = demoTasks.subtask;
  // The first round makes a form with an agreed text, prints it and ticks its item; the second
  // passes no values, prints nothing and leaves its item open.
  for (const [place, idTemplate] of [5, 4].entries()) {
    const { idActividad } = addActivity(world, {
      ...demoGroups.withForms,
      idPersona: MANAGER,
      texto: 'Formulario de una tarea',
      fecha: world.createdAt - (400 + place) * DAY,
    });
    const form = attachForm(
      world,
      { ...demoGroups.withForms, idActividad, idPersona: MANAGER },
      idTemplate,
      place ? {} : { Acuerdos: 'Entregar el viernes.' },
    );
    if (!place) printForm(world, form);
    // Spreading `coloured` supplies the fields not named here, so its colour has to be cleared.
    // Ids 1010 and 1011, at ten and eleven steps, lie beyond the five items already there.
    task.checklist.push({
      ...coloured,
      idOpcion: 1010 + place,
      orden: (10 + place) * ORDER_STEP,
      color: '',
      checked: !place,
      texto: form.template.nombre,
      form: { id: form.id, idActividad, idTemplate },
    });
  }

  // The second file ends up both in the first follow-up and in `deletedFiles`, which gives the
  // demo a deleted attachment.
  const [kept, removed] = ['Planos de la entrega.pdf', 'Borrador antiguo.pdf'].map((name) =>
    Object.assign(demoFile(world, MANAGER, name), {
      audience: 'organisation:1' as const,
      tipoFichero: 9,
      place: { idTarea: task.idTarea },
    }),
  );
  // Merged by position into the discussion. `answers: 1001` points at the second entry, whose id
  // is 1 * 1000 + 1. The fifth entry has no row here, and `Object.assign` ignores undefined.
  const more: Partial<FollowUp>[] = [
    {
      texto: 'Adjunto nuevos ficheros',
      automatico: true,
      idPersona: MANAGER,
      files: kept && removed ? [kept, removed] : [],
    },
    { texto: `<mencion>${REGULAR}</mencion> ¿puedes mirar la escala?`, editedAt: world.createdAt - HOUR },
    { texto: 'Está a 1:50, como acordamos.', answers: 1001 },
    { texto: 'El cliente aún no lo sabe.', interno: true },
  ];
  for (const [place, followUp] of task.followUps.entries()) Object.assign(followUp, more[place]);
  if (removed) task.deletedFiles.push(removed);
}

/** Gives the tasks that stand on calendars. */
export function seedTasks(world: World) {
  // Rounds the creation time down to a whole day and adds twelve hours, so deadlines counted from
  // it do not shift with the hour at which the world was made.
  const today = Math.floor(world.createdAt / DAY) * DAY + 12 * HOUR;
  const { idRed, idGrupo, idActividad } = seedOrdinary(world, today);
  // `more` is spread last and so overrides any default, the place included. By default task 5 is
  // dated five hours before the creation.
  const special = (idTarea: number, titulo: string, more: Partial<Task> = {}) =>
    addTask(world, {
      idTarea,
      titulo,
      idRed,
      idGrupo,
      idActividad,
      idPersona: MANAGER,
      assignments: assigned([MANAGER, REGULAR]),
      fecha: world.createdAt - idTarea * HOUR,
      ...more,
    });
  // `within(2)` spans five days, from three days back to two ahead.
  const within = (days: number) => ({ start: today - 3 * DAY, end: today + days * DAY });

  const rich = special(demoTasks.rich, 'Entregar el proyecto de ejecución', {
    texto: 'La entrega incluye:\nPlanos\nMemoria',
    html: '<p>La entrega incluye:</p><ul><li>Planos</li><li>Memoria</li></ul>',
    idPrioridad: 4,
    idTemaTarea: 1,
    idUnidadTiempoEstimado: 3,
    unidadesTiempoEstimado: 12,
    progreso: 40,
    range: within(2),
    idCondicionCompletada: 2,
    tags: new Set(['cliente', 'planos']),
    checklist: checklist(world, 1, 5),
    followUps: discussion(world, 1, 5),
  });
  enrich(world, rich);
  const long = special(demoTasks.long, 'Repaso final de las viviendas', {
    range: within(9),
    checklist: checklist(world, 2, 40),
    followUps: discussion(world, 2, 60),
  });
  special(demoTasks.seven, 'Visita conjunta a la obra', {
    assignments: [
      ...assigned([MANAGER, REGULAR, 11, 13, 15, 16, 20]),
      { idPersona: 22, idEstado: PENDING, endedAt: world.createdAt - HOUR },
    ],
    inCharge: 15,
  });
  // Other side of the link that `enrich` sets: the fifth checklist item of the rich task names
  // this one in `idTareaBloquea`, and this one names the rich task as its parent.
  special(demoTasks.subtask, 'Guardar la versión final', { idParent: demoTasks.rich });
  special(demoTasks.needsMotive, 'Resolver la reclamación del vecino', { needsMotive: true, idPrioridad: 5 });
  const foreign = addActivity(world, {
    ...demoGroups.ownerOnly,
    idPersona: MANAGER,
    texto: 'Honorarios de la segunda fase',
    fecha: world.createdAt - 390 * DAY,
  });
  special(demoTasks.foreign, 'Calcular las horas de la segunda fase', {
    ...demoGroups.ownerOnly,
    idActividad: foreign.idActividad,
    publica: false,
  });
  special(demoTasks.forced, 'Pedir muestras de piedra', { idEstado: DOING, forcedBy: MANAGER });

  // Without this ticket task 7 is not made, so the tickets have to be there before the tasks are
  // seeded.
  const ticket = allTickets(world).get(demoTickets.crowded);
  if (ticket) {
    const place = {
      idRed: ticket.scope.idAmbito,
      idGrupo: ticket.section.idSeccion,
      idActividad: ticket.idTicket,
      ofTicket: true,
    };
    ticket.idTarea = special(demoTasks.ofTicket, ticket.titulo, {
      ...place,
      idEstado: DOING,
      assignments: assigned([MANAGER], DOING),
    }).idTarea;
  }

  // Dated 2, 11, 20, 29 and 38 hours before the creation, and the newest alone is marked new.
  for (const [place, idTipoNotificaciones] of [10, 12, 20, 26, 27].entries()) {
    const about = {
      id: `${idActividad}->${rich.idTarea}`,
      texto: rich.titulo,
      fecha: world.createdAt - (place * 9 + 2) * HOUR,
    };
    notify(world, [MANAGER, REGULAR], { ...about, idTipoNotificaciones, idPersonaEmite: 11, nueva: place === 0 });
  }
  return [rich, long];
}

export function taskTemplates(call: Asking, idRed: number) {
  if (idRed !== demoNets.lake) return [];
  const { world } = call;
  // Persons 1 and 2 get into the template's list just when they are among these assignable
  // members.
  const members = assignable(world, groupMembers(world, groupById(world, idRed, 1)));
  return [
    {
      idPlantillaTarea: 1,
      nombrePlantilla: 'Entrega de planos',
      fecha_str: '12/01/2026',
      titulo: 'Entrega de planos',
      publica: true,
      idCondicionCompletada: 2,
      personaAsigna: personRecord(call, personById(world, MANAGER)),
      textoHTML: '<p>Preparar y enviar el juego completo.</p>',
      temaTarea: TOPICS[0],
      prioridad: { idPrioridad: 4 },
      dificultad: { idDificultad: 2 },
      impacto: { idImpacto: 4 },
      tiempoEstimado: { idUnidad: 4, unidades: 2 },
      fechaInicio: null,
      fechaFin: null,
      checklist: STEPS.slice(0, 3).map((texto) => ({ texto, color: '' })),
      personasAsignadas: members
        .filter(({ idPersona }) => idPersona <= REGULAR)
        .map(({ idPersona }) => ({ idPersona })),
    },
  ];
}
