/*
 * Answers the read requests of the task panel: columns of tasks by state, single tasks, and the
 * values offered in its filters. Nearly all of them start from myTasks, so a person gets only what
 * they may see. The main method narrows that list with FILTERS, splits it by state, sorts each
 * column with SORTS and cuts one page out of each. The one write here is tareas_getTareas clearing
 * unread marks when asked to.
 */
import { DAY, readTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, flag, int, ints, optional, record, text, wrongParam } from '../../core/params';
import { listedPerson } from '../../directory/personRecord';
import { allScopes } from '../incidences/model';
import { groupMembers, myGroup, myGroups, myNets } from '../nets/access';
import { taskTemplates } from './demoTasks';
import { active, assignable, involvedIn, isClosed, myTasks, type Task, TOPICS } from './model';
import { tagRecord, taskRecord } from './records';

const version = fixed(4);

/**
 * Sort keys by the name used in orden. A task without a range gets 0, which puts it first in
 * ascending order and last in descending order.
 */
const SORTS: Record<string, (task: Task) => number> = {
  fecha: (task) => task.fecha,
  cambioEstado: (task) => task.changedAt,
  fechaInicio: (task) => task.range?.start ?? 0,
  fechaFin: (task) => task.range?.end ?? 0,
  prioridad: (task) => task.idPrioridad,
  dificultad: (task) => task.idDificultad,
};

/**
 * Each name here becomes two filters through bound, such as fechaInicioDesde and fechaInicioHasta.
 */
const DATES = {
  fecha: SORTS.fecha,
  fechaCambioEstado: SORTS.cambioEstado,
  fechaInicio: SORTS.fechaInicio,
  fechaFin: SORTS.fechaFin,
};

/**
 * Lets a filter take one value or an array of them: 3 becomes [3], and [3, 4] stays as it is.
 */
const list = (value: unknown) => [value].flat();
/**
 * True when at least one wanted id is among the task's own. Wanted values pass through Number, so
 * the text 3 matches the number 3. An empty list matches nothing.
 */
const among = (wanted: unknown, ...own: number[]) => list(wanted).some((id) => own.includes(Number(id)));

/**
 * Whole days past the end of the range, rounded down: a day and a half late gives 1, half a day
 * early gives -1. A closed task is measured at its last state change, so its delay stops growing.
 * Without a range the result is 0.
 */
function daysLate({ world }: Call, task: Task) {
  const until = isClosed(task.idEstado) ? task.changedAt : world.clock.now();
  return task.range ? Math.floor((until - task.range.end) / DAY) : 0;
}

type Test = (task: Task, wanted: unknown, call: Call) => boolean;

/** A day without its time stands for all of it. */
const bound = (name: string, timeOf: ((task: Task) => number) | undefined, isEnd: boolean): [string, Test] => [
  name + (isEnd ? 'Hasta' : 'Desde'),
  (task, wanted, { me }) => {
    // The hour is filled in only when the value has none. For a Hasta filter a bare day runs to
    // 23:59:59 and 10:30 runs to 10:30:59; for Desde they start at 00:00:00 and 10:30:00. The time
    // is read in the person's own zone.
    const [day, hour = isEnd ? '23:59' : '00:00'] = String(wanted).split(' ');
    const limit = readTime(`${day} ${hour}:${isEnd ? '59' : '00'}`, me.timeZone) ?? wrongParam(name);
    const time = timeOf?.(task);
    // A time of 0 stands for a missing range, so such a task fails both bounds instead of passing
    // every Hasta.
    return !!time && (isEnd ? time <= limit : time >= limit);
  },
];

/**
 * One test per filter name, and a task has to pass all those sent. A name without an entry is
 * refused, which is why ANDtags and ANDasignados are listed although they filter nothing.
 */
const FILTERS: Record<string, Test> = {
  idPersonaAsigna: (task, ids) => among(ids, task.idPersona),
  idPersonaAsignada: (task, ids) => among(ids, ...active(task).map(({ idPersona }) => idPersona)),
  // Keeps tasks that have at least one active assignee other than the assigner.
  noAutoasignadas: (task) => active(task).some(({ idPersona }) => idPersona !== task.idPersona),
  titulo: (task, words) => list(words).some((word) => task.titulo.toLowerCase().includes(String(word).toLowerCase())),
  idCondicionCompletada: (task, id) => among(id, task.idCondicionCompletada),
  idsDificultades: (task, ids) => among(ids, task.idDificultad),
  idsPrioridades: (task, ids) => among(ids, task.idPrioridad),
  publica: (task, wanted) => task.publica === wanted,
  idsRedes: (task, ids) => among(ids, task.idRed),
  idsRedesExcluidas: (task, ids) => !among(ids, task.idRed),
  idsGrupos: (task, ids) => among(ids, task.idGrupo),
  deIncidencias: (task, wanted) => task.ofTicket === !!wanted,
  intervaloDefinido: (task, wanted) => !!task.range === !!wanted,
  conRetrasoMayor: (task, days, call) => daysLate(call, task) >= Number(days),
  // Requires a delay above 0, so with 3 days it keeps delays of 1 to 3 and drops tasks that are on
  // time or have no range.
  conRetrasoMenor: (task, days, call) => daysLate(call, task) > 0 && daysLate(call, task) <= Number(days),
  // All the wanted tags must be on the task, unlike the id filters, where one match is enough.
  tags: (task, tags) => list(tags).every((tag) => task.tags.has(String(tag))),
  ANDtags: () => true,
  ANDasignados: () => true,
  ...Object.fromEntries(
    Object.entries(DATES).flatMap(([name, timeOf]) => [bound(name, timeOf, false), bound(name, timeOf, true)]),
  ),
};

const place = { version, idRed: int, idGrupo: int };

export const taskPanel: Feature = {
  methods: {
    tareas_getTareasDeIdPersona: method(
      {
        version,
        idsEstados: ints,
        filtros: record,
        orden: text,
        soloTotales: fixed(0),
        numTareas: int,
        soloFollower: flag,
        idOffset: optional(int),
      },
      (call, { idsEstados, filtros, orden, numTareas, soloFollower, idOffset = 0 }) => {
        // With no filters sent, every accepts the task at once, so the whole visible list goes on
        // to the columns.
        const found = myTasks(call).filter(
          (task) =>
            (!soloFollower || task.followers.has(call.me.idPersona)) &&
            Object.entries(filtros).every(([name, wanted]) => (FILTERS[name] ?? wrongParam(name))(task, wanted, call)),
        );
        const orders = orden.split(',');
        // A full set of five orders follows the sequence 1, 2, 4, 3, 5, not the numbers: state 4
        // takes the third order and state 3 the fourth. A shorter set is matched by position in
        // idsEstados. Where no order is found, newest first applies.
        const columns = idsEstados.map((idEstado, index) => {
          // All five orders may come, also when fewer states are asked for.
          const order = orders[orders.length === 5 ? [1, 2, 4, 3, 5].indexOf(idEstado) : index] ?? '-fecha';
          const key = SORTS[order.replace(/^[-+]/, '')] ?? wrongParam('orden');
          // filter makes a new array, so sorting one column leaves found untouched. Equal keys
          // fall back to the higher idTarea first in both directions, which keeps pages stable.
          const tasks = found
            .filter((task) => task.idEstado === idEstado)
            .sort((a, b) => (order.startsWith('-') ? -1 : 1) * (key(a) - key(b)) || b.idTarea - a.idTarea);
          return { idEstado, tasks };
        });
        const byState = <Value>(value: (tasks: Task[]) => Value) =>
          Object.fromEntries(columns.map(({ idEstado, tasks }) => [idEstado, value(tasks)]));
        // With idOffset 20 and numTareas 20 this is 40: the page holds positions 20 to 39, and 40
        // is the next offset if the column reaches that far. The same offset applies to all
        // columns.
        const end = idOffset + numTareas;
        return {
          arrayTareasPorEstado: byState((tasks) => tasks.slice(idOffset, end).map((task) => taskRecord(call, task))),
          totalPorEstados: byState((tasks) => tasks.length),
          // A page that is just full promises another, which is then empty.
          idOffsetNextPorEstado: byState((tasks) => (tasks.length >= end ? String(end) : null)),
        };
      },
    ),

    tareas_getTareas: method({ version, idsTareas: ints, paraVer: flag }, (call, { idsTareas, paraVer }) => {
      // Ids that don't exist or that the person may not see are left out without an error, and the
      // result keeps the stored order, not the requested one.
      const tasks = myTasks(call).filter(({ idTarea }) => idsTareas.includes(idTarea));
      // Built before the unread marks go, because nuevo is read from unreadBy. In the reverse
      // order the reader would never see an entry as new.
      const arrayTareas = tasks.map((task) => taskRecord(call, task));
      if (paraVer)
        for (const followUp of tasks.flatMap(({ followUps }) => followUps)) followUp.unreadBy.delete(call.me.idPersona);
      return { arrayTareas };
    }),

    tareas_getTags: method({ version }, (call) => ({
      arrayTags: [...new Set(myTasks(call).flatMap(({ tags }) => [...tags]))].sort().map(tagRecord),
    })),

    tareas_getPersonasAsignables: method(place, (call, { idRed, idGrupo }) => {
      // idRed may be the number of a ticket scope. Then its supervisors can be assigned and
      // idGrupo is not looked at; otherwise the members of the group are.
      const scope = allScopes(call.world).find(({ idAmbito }) => idAmbito === idRed);
      const ids = scope?.supervisors ?? groupMembers(call.world, myGroup(call, idRed, idGrupo).group);
      return { arrayPersonas: assignable(call.world, ids).map((person) => listedPerson(call, person)) };
    }),

    tareas_getPersonasFiltros: method({ version, mirarPublicas: flag }, (call) => ({
      arrayPersonas: assignable(call.world, new Set(myTasks(call).flatMap(involvedIn))).map((person) =>
        listedPerson(call, person),
      ),
    })),

    tareas_getRedesFiltros: method({ version, mirarPublicas: flag }, (call) => {
      // Offers only nets that have a visible task, so the filter has no net that would come up
      // empty.
      const withTasks = new Set(myTasks(call).map(({ idRed }) => idRed));
      const nets = myNets(call).filter(({ idRed }) => withTasks.has(idRed));
      return {
        arrayRedes: nets.map((net) => ({
          idRed: net.idRed,
          nombre: net.nombre,
          grupos: myGroups(call, net).map(({ idGrupo, nombre }) => ({ idGrupo, nombre })),
        })),
      };
    }),

    grupos_getTemasTareas: method(place, () => TOPICS),
    grupos_getPlantillasDeTareas: method(place, (call, { idRed }) => ({
      arrayPlantillasTareas: taskTemplates(call, idRed),
    })),
  },
};
