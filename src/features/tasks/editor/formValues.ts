/*
 * Turns task records and templates into the values of the form, and those values back into the
 * fields that the server takes. The person's edits are kept apart from the values: edited records
 * them, withEdits lays them over a base, and taskChanges compares the result with that base to
 * send only the differences. New tasks skip the comparison and send their fields whole through
 * newTaskFields. The functions hold no state, so callers must keep the edits and pass the matching
 * base each time.
 */
import dayjs from 'dayjs';
import type { PersonRecord } from '@/core/records';
import { mergeLists } from '@/core/utils/mergeLists';
import { type Id, sameId } from '@/core/utils/sameId';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import type {
  NewTaskFields,
  TaskChangeFields,
  TaskChecklistItemRecord,
  TaskFields,
  TaskRecord,
  TaskTemplateRecord,
  TaskTopicRecord,
} from '../records';
import { liveItems } from '../rules/checklist';
import { assignedPeople } from '../rules/people';
import { dayOf, getGenericTopic, optionsOf, tasksFinishConditions } from '../TasksUtils';

/**
 * The id tells the entries of a list apart; the server gets idCondicionCompletada and, for a new
 * task, unitaria. Where unitaria is undefined, the type was read from a condition and does not say
 * which.
 */
type TaskType = { id: number; name: string; idCondicionCompletada: number; unitaria?: boolean };

export type TaskFormValues = {
  typeTask: TaskType;
  title: string;
  description: string;
  topicTask: TaskTopicRecord;
  priority: number;
  difficulty: number;
  impact: number;
  isPublic: boolean;
  /**
   * The two days below are filled even when this is false, so it is this flag that decides whether
   * they are sent.
   */
  hasDate: boolean;
  /** Days, as `dayText` writes them. */
  startDate: string;
  finishDate: string;
  /** The unit. */
  estimatedTime: number;
  /**
   * Kept as typed, so it may be empty or not a number; amountOf does the reading.
   */
  estimatedTimeAmount: string;
  progress: string;
  noNotifications: boolean;
  people: readonly PersonRecord[];
  /** What a template or the duplicated task offers to copy. */
  checklist: readonly TaskChecklistItemRecord[];
  copyChecklist: boolean;
  idPlantillaTarea?: Id;
};

/** What the person has changed, and whom they found assigned when they first chose the people. */
export type Edits = Partial<TaskFormValues> & { peopleBefore?: readonly PersonRecord[] };

// biome-ignore format: a table
const [EACH, ALL, FIRST] = [
  { id: 1, name: t('MSG_una_tarea_por_persona__TAREAS'), idCondicionCompletada: 1, unitaria: true },
  { id: 2, name: t('MSG_compartida_todos_han_de_completarla__TAREAS'), idCondicionCompletada: 2, unitaria: false },
  { id: 3, name: t('MSG_compartida_el_primero_que_termine__TAREAS'), idCondicionCompletada: 1, unitaria: false },
] as const;

/**
 * The first and the third type share condition 1 and differ only in unitaria, so the condition
 * alone cannot tell them apart.
 */
export const taskTypes: readonly TaskType[] = [EACH, ALL, FIRST];

/**
 * Here the id is the condition itself, unlike in the table above, where type 3 has condition 1. An
 * unknown condition gets an empty name.
 */
const condition = (id: number): TaskType => ({ id, name: tasksFinishConditions[id] ?? '', idCondicionCompletada: id });
export const finishConditions = optionsOf(tasksFinishConditions).map(({ id }) => condition(id));

/**
 * Used for priority, difficulty and impact where a record has none.
 */
const MEDIUM = 3;
/**
 * The units of estimated time with which a template switches the dates of the form on.
 */
const DAYS_AND_MONTHS = [4, 5];

/**
 * Without a date this gives today, because dayjs reads undefined as now.
 */
export const dayText = (date?: dayjs.ConfigType) => dayjs(date).format('YYYY-MM-DD');
/**
 * Turns 2026-04-03 into 03/04/2026.
 */
const forServer = (day: string) => dayjs(day).format('DD/MM/YYYY');
/**
 * Undefined without a unit or a readable number. Text such as "2.5" gives 2, and "0" is a valid
 * amount, which is why NaN is tested and not falseness.
 */
const amountOf = ({ estimatedTime, estimatedTimeAmount }: TaskFormValues) => {
  const amount = Number.parseInt(estimatedTimeAmount, 10);
  return estimatedTime && !Number.isNaN(amount) ? amount : undefined;
};
/**
 * Gives an empty string for an empty list; taskChanges uses that to leave the field out.
 */
const idsOf = (people: readonly PersonRecord[]) => people.map(({ idPersona }) => idPersona).join(',');
/**
 * Keeps the people of the first list who are not in the second, matched by id and in their own
 * order.
 */
const without = (people: readonly PersonRecord[], others: readonly PersonRecord[]) =>
  people.filter(({ idPersona }) => !others.some((other) => sameId(other.idPersona, idPersona)));

/**
 * The part that tasks and templates have in common. Dates, progress, notifications and copying are
 * completed by the callers, as they differ between the two.
 */
function presets(fields: TaskFields) {
  // A topic id of 0 or none stands for the generic topic. In the description, a break is put
  // between adjoining paragraphs before the tags go, so that they stay apart by a blank line.
  const { idTemaTarea = 0, nombre } = fields.temaTarea ?? {};
  return {
    typeTask: condition(fields.idCondicionCompletada === 1 ? 1 : 2),
    title: fields.titulo ?? '',
    description: getTextWithoutHTML(fields.textoHTML?.replaceAll('</p><p>', '</p><br><p>')),
    topicTask: idTemaTarea ? { idTemaTarea, nombre } : getGenericTopic(),
    priority: fields.prioridad?.idPrioridad ?? MEDIUM,
    difficulty: fields.dificultad?.idDificultad ?? MEDIUM,
    impact: fields.impacto?.idImpacto ?? MEDIUM,
    isPublic: !!fields.publica,
    startDate: dayText(dayOf(fields.fechaInicio)),
    finishDate: dayText(dayOf(fields.fechaFin)),
    estimatedTime: fields.tiempoEstimado?.idUnidad ?? 0,
    estimatedTimeAmount: String(fields.tiempoEstimado?.unidades || ''),
    people: assignedPeople(fields),
    // A form that has been filled in belongs to its own task.
    checklist: liveItems(fields).filter(({ idActividadFormulario }) => !idActividadFormulario),
  };
}

/**
 * Whether there are dates depends on the start alone.
 */
export const valuesOfTask = (task: Omit<TaskRecord, 'idTarea'>): TaskFormValues => ({
  ...presets(task),
  hasDate: !!task.fechaInicio,
  progress: String(task.progreso ?? 0),
  noNotifications: !!task.noRecibirNotificaciones,
  copyChecklist: false,
});

/**
 * Starts from an empty record, which gives medium levels, progress 0 and today for both days. The
 * type is replaced because a record could not yield the third one.
 */
export const newValues = (title = '', description = ''): TaskFormValues => ({
  ...valuesOfTask({ publica: true }),
  typeTask: FIRST,
  title,
  description,
});

/** Without a template the fields stay as the last one left them. */
export function templateValues(template?: TaskTemplateRecord): Partial<TaskFormValues> {
  // An empty checklist is enough to stop the copying, even if copyChecklist is still true from the
  // template before.
  if (!template) return { checklist: [], idPlantillaTarea: undefined };
  const values = presets(template);
  // Progress and notifications are not among these values, so a template leaves what the form has
  // for them.
  return {
    ...values,
    hasDate: DAYS_AND_MONTHS.includes(values.estimatedTime),
    copyChecklist: values.checklist.length > 0,
    idPlantillaTarea: template.idPlantillaTarea,
  };
}

/** The person's changes over the record. What they left alone follows whatever colleagues do meanwhile. */
export function withEdits(base: TaskFormValues, { people, peopleBefore = [], ...edits }: Edits): TaskFormValues {
  // A three-way merge: if the person found 1 and chose 1 and 3, while the base now has 4, the
  // result is 3 and 4. Untouched people give undefined here, and those of the base remain.
  const merged = people && mergeLists(people, peopleBefore, base.people, ({ idPersona }) => String(idPersona));
  return { ...base, ...edits, ...(merged && { people: merged }) };
}

/** A field that is put back to the record's value counts as untouched again. */
export function edited(base: TaskFormValues, edits: Edits, change: Partial<TaskFormValues>): Edits {
  // The people of the base are stored with the choice, as withEdits needs them to tell an addition
  // from someone who was already there.
  const next: Edits = { ...edits, ...change, ...(change.people && { peopleBefore: base.people }) };
  for (const field of Object.keys(change) as (keyof TaskFormValues)[]) {
    // Compared as JSON because topics and people are fresh objects that would never be identical.
    // The order counts too, so the same people in another order remain an edit, though taskChanges
    // then finds nobody to add or remove.
    if (JSON.stringify(change[field]) === JSON.stringify(base[field])) delete next[field];
  }
  // Without a choice of people, the list found before has no use and would make the edits look
  // non-empty.
  if (!next.people) delete next.peopleBefore;
  return next;
}

/** What the server takes as the form holds it. */
const plainParams = (values: TaskFormValues) => ({
  publica: values.isPublic,
  idTemaTarea: values.topicTask.idTemaTarea,
  idCondicionCompletada: values.typeTask.idCondicionCompletada,
  idPrioridad: values.priority,
  idDificultad: values.difficulty,
  idImpacto: values.impact,
  noRecibirNotificaciones: values.noNotifications,
});

export function newTaskFields(values: TaskFormValues): NewTaskFields {
  const { typeTask, checklist } = values;
  // Both conditions are needed: the switch can be on with nothing to copy.
  const copies = values.copyChecklist && checklist.length > 0;
  // Ids and order numbers of the source stay behind, since they belong to the other checklist; the
  // sequence in the array carries the order. Undefined fields vanish when this is written as JSON.
  const items = checklist.map(({ texto, color, idFormularioPlantilla }) => ({
    texto,
    color,
    idFormularioPlantilla,
  }));
  // The template id goes along only when its items are copied. An empty description is sent as
  // null, and the dates, with the request for an event, only if hasDate is set.
  return {
    ...plainParams(values),
    titulo: values.title,
    texto: values.description || null,
    idUnidadTiempoEstimado: values.estimatedTime,
    idsPersonasAsignadas: idsOf(values.people),
    unitaria: typeTask.unitaria,
    unidadesTiempoEstimado: amountOf(values),
    ...(values.hasDate && {
      fechaInicio: forServer(values.startDate),
      fechaFin: forServer(values.finishDate),
      crearEvento: true as const,
    }),
    ...(copies && { opciones: JSON.stringify(items), idPlantillaTarea: values.idPlantillaTarea }),
  };
}

/** `before` are the values that the server has, if they are newer than the record. */
export function taskChanges(task: TaskRecord, edits: Edits, before = valuesOfTask(task)): TaskChangeFields {
  // Untouched fields take their value from before, so they compare as equal below and are not
  // sent.
  const now = withEdits(before, edits);
  const held: Record<string, unknown> = plainParams(before);
  // Strict comparison is enough, as plainParams yields ids, levels and flags but no objects.
  const plain = Object.entries(plainParams(now)).filter(([name, value]) => value !== held[name]);
  // Blanks at the ends alone are no change, but a changed text is sent as typed. Emptied text
  // gives an empty string, which differs from undefined and so clears the field.
  const text = (field: 'title' | 'description') =>
    now[field].trim() === before[field].trim() ? undefined : now[field];
  // Unit and amount are sent as a pair: going from unit 3 to 4 with amount 2 sends 4 and 2. A unit
  // without a readable amount sends 0, and removing the unit sends no amount.
  const newEstimate = now.estimatedTime !== before.estimatedTime || amountOf(now) !== amountOf(before);
  // Dates that were just switched on are new even if the days shown have not been touched.
  const newDates = !before.hasDate || now.startDate !== before.startDate || now.finishDate !== before.finishDate;
  const [added, removed] = [idsOf(without(now.people, before.people)), idsOf(without(before.people, now.people))];
  // Undefined stands for a field without change. Dates go as a pair of days, or as a pair of -1
  // when they were switched off; if there were none before or now, neither is sent. Progress is
  // compared as a number, so "050" equals "50".
  return {
    idTarea: task.idTarea,
    ...Object.fromEntries(plain),
    titulo: text('title'),
    texto: text('description'),
    idUnidadTiempoEstimado: newEstimate ? now.estimatedTime : undefined,
    unidadesTiempoEstimado: newEstimate && now.estimatedTime ? (amountOf(now) ?? 0) : undefined,
    ...(now.hasDate && newDates && { fechaInicio: forServer(now.startDate), fechaFin: forServer(now.finishDate) }),
    ...(!now.hasDate && before.hasDate && { fechaInicio: -1 as const, fechaFin: -1 as const }),
    ...(Number.parseInt(now.progress, 10) !== Number.parseInt(before.progress, 10) && { progreso: now.progress }),
    ...(added && { addIdsPersonasAsignadas: added }),
    ...(removed && { delIdsPersonasAsignadas: removed }),
  };
}
