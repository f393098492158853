/*
 * Holds the requests that create and change tasks, and tells others about it. A change usually
 * runs in the same order: find the task and check the right with allowed, note the audience, alter
 * the stored object, redo the calendar events, then push with announce and notify with tell.
 * create serves both ordinary tasks and those made from a ticket, and moveTo handles every change
 * of general state, including the copy kept on the ticket. The audience is taken before the change
 * so that people who lose access by it still hear of it.
 */
import { DAY, readTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import {
  fixed,
  flag,
  int,
  ints,
  json,
  optional,
  type ParamsOf,
  type Reader,
  readParams,
  text,
  wrongParam,
} from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { permissionsOf } from '../../directory/permissions';
import { allActivities, myPost } from '../activities/model';
import { announce as announceActivity, publishActivity } from '../activities/publish';
import { addEvent, allEvents, dayOf, ownCalendar } from '../calendar/model';
import { markRecent } from '../home/recents';
import { allTickets } from '../incidences/model';
import { announce as announceTicket, supervise } from '../incidences/tickets';
import { myGroup } from '../nets/access';
import { notify } from '../notifications/ledger';
import { seedTasks } from './demoTasks';
import {
  active,
  addTask,
  assignmentOf,
  audienceOf,
  CANCELLED,
  DELETED,
  eventsOf,
  involvedIn,
  isClosed,
  myTask,
  type NewTask,
  ORDER_STEP,
  PENDING,
  type Right,
  stateByRule,
  TASK,
  type Task,
  taskRights,
} from './model';
import { asHtml } from './records';

export const version = fixed(4);

export const NOTICES = { assigned: 10, state: 12, mention: 20, follower: 26, answer: 27 };

/**
 * Pushes a change to the given persons, by default all who may see the task now, and puts the task
 * among the caller's recent entries. Pass the list explicitly when the change itself alters who
 * that is.
 */
export function announce(call: Call, task: Task, subtipo: string, more = {}, to = audienceOf(call.world, task)) {
  const { idTarea, idActividad, titulo, texto } = task;
  call.push.toPersons(to, {
    tipo: 'tareas',
    subtipo,
    data: { idTarea: String(idTarea), idActividad: String(idActividad), ...more },
  });
  markRecent(call, { idEntidad: TASK, idTarea, titulo, texto });
}

/**
 * Leaves a notification for the recipients. The setting noRecibirNotificaciones silences the
 * assigner alone; other recipients still get theirs.
 */
export function tell({ world, me }: Call, task: Task, idTipoNotificaciones: number, recipients: number[]) {
  const wanted = recipients.filter((id) => id !== task.idPersona || !task.noRecibirNotificaciones);
  notify(world, wanted, {
    idTipoNotificaciones,
    id: `${task.idActividad}->${task.idTarea}`,
    idPersonaEmite: me.idPersona,
    texto: task.titulo,
  });
}

/**
 * Gives the task back only if the person holds the right. Visibility is checked first, so a hidden
 * task is refused as nonexistent and not as forbidden.
 */
export function allowed(call: Call, idTarea: number, right: Right) {
  const task = myTask(call, idTarea);
  demand(taskRights(task, call.me)[right]);
  return task;
}

/**
 * Sent in place of a date, it clears the range. The reader below lets it through as it is and
 * turns real dates into midday UTC.
 */
const REMOVED = -1;

/** Day first, always. */
const day: Reader<number> = (value, name) =>
  Number(value) === REMOVED ? REMOVED : (readTime(`${text(value, name)} 12:00:00`, 'UTC') ?? wrongParam(name));
/**
 * Splits at commas and drops empty pieces: a,,b gives a and b. A missing value gives an empty
 * list, so callers needn't test for undefined.
 */
const tagList: Reader<string[]> = (value, name) => optional(text)(value, name)?.split(',').filter(Boolean) ?? [];

const [id, words, ids] = [optional(int), optional(text), optional(ints)];

/**
 * What can be set at creation and by editing alike. All are optional, and undefined means that the
 * request didn't mention the field.
 */
const fields = {
  titulo: words,
  texto: words,
  idTemaTarea: id,
  idCondicionCompletada: id,
  idPrioridad: id,
  idDificultad: id,
  idImpacto: id,
  idUnidadTiempoEstimado: id,
  unidadesTiempoEstimado: id,
  progreso: id,
  fechaInicio: optional(day),
  fechaFin: optional(day),
};

/**
 * Turns request parameters into the part of a task they change, for addTask to spread or for
 * Object.assign to lay over a stored task.
 */
function changesOf(params: ParamsOf<typeof fields>): Partial<Task> {
  const { fechaInicio: start, fechaFin: end } = params;
  // The parameters hold more than task fields, hence the test against fields. Undefined values
  // have to go, or they would wipe stored values when assigned. Dates are left out because they
  // become range.
  const sent = Object.entries(params).filter(
    ([name, value]) => name in fields && !name.startsWith('fecha') && value !== undefined,
  );
  if (start && end && start > end) refuse('La fecha de inicio es posterior a la fecha límite');
  // A new description drops the stored html, which belonged to the old one; taskRecord then
  // derives it from texto. The range changes only when both dates come, and -1 as start removes
  // it. Since -1 is truthy, it passes the same test as a date.
  return {
    ...Object.fromEntries(sent),
    ...(params.texto !== undefined && { html: undefined }),
    ...(start && end && { range: start === REMOVED ? undefined : { start, end } }),
  };
}

/**
 * Rebuilds the calendar events of a task from its present state. Calling it again is harmless to
 * the count, since the old events go first; without that step each edit would add another set.
 */
export function putOnCalendars({ world }: Pick<Call, 'world'>, task: Task) {
  for (const event of eventsOf(world, task)) allEvents(world).delete(event.id);
  // Comes after the deletion, so a task that was deleted or lost its range ends up with no events.
  if (!task.range || task.idEstado === DELETED) return;
  for (const { idPersona } of active(task)) {
    // Each active assignee gets one all-day event on the last day of the range. A task from the
    // 3rd to the 5th shows on the 5th only.
    addEvent(world, {
      idPersona,
      titulo: task.titulo,
      diaCompleto: true,
      idEstadoTarea: task.idEstado,
      idCalendario: ownCalendar(world, idPersona, 'tasks').idCalendario,
      start: dayOf(task.range.end),
      end: dayOf(task.range.end) + DAY,
      QuelvaData: { idEntidad: TASK, id: String(task.idTarea) },
    });
  }
}

const creation = {
  ...fields,
  publica: flag,
  unitaria: flag,
  crearEvento: flag,
  noRecibirNotificaciones: flag,
  idsPersonasAsignadas: ints,
  opciones: optional(json),
  tags: tagList,
  idTareaPadre: id,
  idOpcionPadre: id,
};

/**
 * Creates one or more tasks under a holder, which says where they belong, and tells the audience
 * and the assignees. At least one assignee is required, so the result has at least one task.
 */
function create(
  call: Call,
  params: ParamsOf<typeof creation>,
  holder: Pick<NewTask, 'idRed' | 'idGrupo' | 'idActividad' | 'idComentario' | 'ofTicket'>,
) {
  const { world, me } = call;
  const { publica, noRecibirNotificaciones, idsPersonasAsignadas: persons } = params;
  if (persons.length === 0) wrongParam('idsPersonasAsignadas');
  // With unitaria each person gets a task of their own: persons 7 and 9 become the teams [7] and
  // [9], so two tasks. Otherwise there is one team, [7, 9], and one shared task.
  const tasks = (params.unitaria ? persons.map((id) => [id]) : [persons]).map((team) => {
    // The empty title stands in when none was sent, as changesOf leaves missing fields out. holder
    // follows it, so the place comes from the caller of create. Checklist items get orden 65536,
    // 131072 and so on, in the order sent.
    const task = addTask(world, {
      titulo: '',
      ...changesOf(params),
      ...holder,
      publica,
      noRecibirNotificaciones,
      idPersona: me.idPersona,
      idParent: params.idTareaPadre,
      assignments: team.map((idPersona) => ({ idPersona, idEstado: PENDING })),
      tags: new Set(params.tags),
      checklist: ((params.opciones ?? []) as { texto: string; color?: string }[]).map(
        ({ texto, color = '' }, place) => ({
          texto,
          color,
          checked: false,
          idPersona: me.idPersona,
          createdAt: world.clock.now(),
          idOpcion: world.newId(),
          orden: (place + 1) * ORDER_STEP,
        }),
      ),
    });
    if (params.crearEvento) putOnCalendars(call, task);
    announce(call, task, 'nuevaTarea');
    tell(call, task, NOTICES.assigned, team);
    return task;
  });
  const parent = params.idTareaPadre ? myTask(call, params.idTareaPadre) : undefined;
  const item = parent?.checklist.find(({ idOpcion }) => idOpcion === params.idOpcionPadre);
  if (parent && item) {
    // Links the checklist item to the first new task. From then on itemRecord shows the item as no
    // longer editable.
    item.idTareaBloquea = tasks[0]?.idTarea;
    announce(call, parent, 'checklistModificado', { operacion: 'edit' });
  }
  return tasks;
}

/**
 * Sets the general state and carries it to calendars, people and the ticket. The audience comes
 * from the caller, who worked it out before touching the task.
 */
function moveTo(call: Call, task: Task, idNuevoEstado: number, audience: number[]) {
  const { world } = call;
  const idEstadoPrevio = task.idEstado;
  // Reached when, for example, one assignee finishes but the rule still gives DOING. The personal
  // change is worth a push, but changedAt, the events and the ticket stay as they are.
  if (idNuevoEstado === idEstadoPrevio) return announce(call, task, 'editada');
  Object.assign(task, { idEstado: idNuevoEstado, changedAt: world.clock.now() });
  // Events carry the state of the task, so existing ones are rebuilt, and on deletion removed. A
  // task without events doesn't gain any here.
  if (eventsOf(world, task).length > 0) putOnCalendars(call, task);
  announce(call, task, 'cambioEstado', { idEstadoPrevio, idNuevoEstado }, audience);
  if (idNuevoEstado !== DELETED) tell(call, task, NOTICES.state, involvedIn(task));
  const ticket = task.ofTicket && allTickets(world).get(task.idActividad);
  if (!ticket) return;
  // Freeing the ticket lets incidencias_addTarea give it a new task, which it refuses while
  // idTarea is set. For other states the ticket takes over the state of its task.
  if (idNuevoEstado === DELETED) ticket.idTarea = undefined;
  else ticket.idEstado = idNuevoEstado;
  announceTicket(call, ticket, 'updateTicket');
}

/**
 * Cancelling and deleting have rights of their own: cancelling needs an open task, deleting
 * doesn't. Other states fall back to puedeCambiarEstadoGlobal.
 */
const RIGHT_TO: Record<number, Right> = { [CANCELLED]: 'puedeCancelarTarea', [DELETED]: 'puedeEliminar' };

/**
 * Builds the request for following and for leaving, which differ only in the set operation and in
 * the notice to the assigner, sent on following alone.
 */
const follow = (change: 'add' | 'delete') =>
  method({ version, idTarea: int, idsPersonasFollowers: ints }, (call, { idTarea, idsPersonasFollowers }) => {
    const task = myTask(call, idTarea);
    // People can only add or remove themselves, so the ids merely have to agree with the caller,
    // and the line below uses the caller's own id.
    demand(idsPersonasFollowers.every((idPersona) => idPersona === call.me.idPersona));
    task.followers[change](call.me.idPersona);
    announce(call, task, 'editada');
    if (change === 'add') tell(call, task, NOTICES.follower, [task.idPersona]);
  });

export const tasks: Feature = {
  seed: (world) => {
    // Seeded tasks get their calendar events here, as no request runs for them. Nothing is pushed
    // or notified.
    for (const task of seedTasks(world)) putOnCalendars({ world }, task);
  },
  methods: {
    tareas_addTarea: method(
      { version, ...creation, idRed: int, idGrupo: int, idActividad: id, idComentario: words },
      (call, params) => {
        const { world, me } = call;
        const { idRed, idGrupo, idComentario } = params;
        demand(permissionsOf(me).puedeCrearTareas);
        // With an idActividad the task joins an existing post. Without one, a new activity is
        // published in the group, carrying the title and the description as HTML, because a task
        // needs an activity to belong to.
        const { idActividad } = params.idActividad
          ? myPost(call, { idActividad: params.idActividad, idComentario }).activity
          : myGroup(call, idRed, idGrupo) &&
            publishActivity(call, {
              idRed,
              idGrupo,
              idPersona: me.idPersona,
              titulo: params.titulo,
              texto: asHtml(params.texto ?? ''),
            });
        const created = create(call, params, { idRed, idGrupo, idActividad, idComentario });
        // The new tasks are stored by now, so tasksOf already finds them for this activity when it
        // is announced.
        const activity = allActivities(world).get(idActividad);
        if (activity) announceActivity(call, activity);
        return { idsTareas: created.map(({ idTarea }) => String(idTarea)) };
      },
    ),

    incidencias_addTarea: supervise('Se ha creado una tarea para este ticket', 'puedoSupervisar', (ticket, call) => {
      // A ticket has one task at a time. Deleting that task clears the link in moveTo and makes
      // room for another.
      if (ticket.idTarea) refuse('El ticket ya tiene una tarea');
      // Title and description for a task made without a form to fill in. The ticket's text holds
      // markup while texto is plain, so the elements are cut out. The caller becomes the assignee.
      const fromTicket = {
        titulo: ticket.titulo,
        texto: ticket.texto.replace(/<[^>]*>/g, ''),
        publica: true,
        idsPersonasAsignadas: [call.me.idPersona],
      };
      // In the automatic case the ticket's values replace those of the same name in the request;
      // the rest of the request still counts. readParams then checks either version in the same
      // way.
      const raw = flag(call.raw.automatica, 'automatica') ? { ...call.raw, ...fromTicket } : call.raw;
      const holder = {
        idRed: ticket.scope.idAmbito,
        idGrupo: ticket.section.idSeccion,
        idActividad: ticket.idTicket,
        ofTicket: true,
      };
      ticket.idTarea = create(call, readParams(creation, raw), holder)[0]?.idTarea;
      return { idTarea: String(ticket.idTarea) };
    }),

    tareas_editTarea: method(
      {
        version,
        idTarea: int,
        ...fields,
        addIdsPersonasAsignadas: ids,
        delIdsPersonasAsignadas: ids,
        addTags: tagList,
        delTags: tagList,
        setPublica: flag,
        unsetPublica: flag,
        setNoRecibirNotificaciones: flag,
        unsetNoRecibirNotificaciones: flag,
        autoasignar: flag,
        setYoMeEncargo: flag,
        unsetYoMeEncargo: flag,
      },
      (call, params) => {
        const { world, me } = call;
        const { addTags, delTags, autoasignar, setYoMeEncargo, unsetYoMeEncargo } = params;
        // Some changes are open to people without puedeEditar: someone who assigns themselves
        // isn't on the task yet, for instance. These flags therefore select a right of their own.
        const narrowRight =
          (autoasignar && 'puedeAutoasignar') ||
          (setYoMeEncargo && 'puedeYoMeEncargo') ||
          (unsetYoMeEncargo && 'puedeQuitarYoMeEncargo');
        const task = allowed(
          call,
          params.idTarea,
          narrowRight || (addTags.length + delTags.length > 0 ? 'puedePonerTags' : 'puedeEditar'),
        );
        // Taken before the edit, since removing an assignee or making the task private shrinks the
        // audience, and those who drop out need the push to update their view.
        const before = audienceOf(world, task);
        Object.assign(task, changesOf(params));
        // Two flags make three cases: set, unset, or neither, which leaves the value alone. If
        // both come, set wins.
        if (params.setPublica || params.unsetPublica) task.publica = params.setPublica;
        if (params.setNoRecibirNotificaciones || params.unsetNoRecibirNotificaciones)
          task.noRecibirNotificaciones = params.setNoRecibirNotificaciones;
        if (setYoMeEncargo || unsetYoMeEncargo) task.inCharge = setYoMeEncargo ? me.idPersona : undefined;
        // Additions come before removals, so a tag in both lists ends up removed. The set drops
        // duplicates.
        task.tags = new Set([...task.tags, ...addTags].filter((tag) => !delTags.includes(tag)));
        // Removing an assignee only marks the assignment as ended, so it stays in the records with
        // its end date. active copies the array but not the assignments, so this reaches the
        // stored ones.
        for (const own of active(task))
          if (params.delIdsPersonasAsignadas?.includes(own.idPersona)) own.endedAt = world.clock.now();
        // Runs after the removals, so a person in both lists gets a fresh PENDING assignment.
        // Those already active are skipped and get no second notice. autoasignar takes the caller
        // alone and ignores the list.
        const added = (autoasignar ? [me.idPersona] : (params.addIdsPersonasAsignadas ?? [])).filter(
          (id) => !assignmentOf(task, id),
        );
        task.assignments.push(...added.map((idPersona) => ({ idPersona, idEstado: PENDING })));
        // An edit may change the title, the assignees or the range, all of which the events
        // repeat. A task without events gets them only when an end date is sent.
        if (params.fechaFin || eventsOf(world, task).length > 0) putOnCalendars(call, task);
        announce(call, task, 'editada', {}, [...before, ...added]);
        tell(call, task, NOTICES.assigned, added);
      },
    ),

    tareas_changeEstadoTarea: method(
      { version, idTarea: int, idNuevoEstado: id, idNuevoEstadoPersona: id, volverAPendiente: flag, motivacion: words },
      (call, { idTarea, idNuevoEstado, idNuevoEstadoPersona, volverAPendiente, motivacion }) => {
        const { world, me } = call;
        // A general state takes precedence over a personal one when both come, here and in the
        // right that is checked below.
        const wanted = idNuevoEstado ?? idNuevoEstadoPersona ?? wrongParam('idNuevoEstado');
        const task = allowed(
          call,
          idTarea,
          idNuevoEstado === undefined ? 'puedeCambiarEstadoPersonal' : (RIGHT_TO[wanted] ?? 'puedeCambiarEstadoGlobal'),
        );
        const audience = audienceOf(world, task);
        // Closing may require a reason, and one made of spaces doesn't count. Deleting is exempt,
        // although isClosed includes it.
        if (task.needsMotive && isClosed(wanted) && wanted !== DELETED && !motivacion?.trim())
          refuse('Debe indicar el motivo del cierre');
        // The reason is kept as an ordinary follow-up, escaped like other plain text. Its empty
        // unreadBy means that it isn't shown as new to anyone.
        if (motivacion)
          task.followUps.push({
            id: world.newId(),
            idPersona: me.idPersona,
            texto: asHtml(motivacion),
            fecha: world.clock.now(),
            files: [],
            unreadBy: new Set(),
          });
        const own = assignmentOf(task, me.idPersona);
        // A personal change touches only the caller's own assignment; the general state follows
        // from it further down.
        if (idNuevoEstado === undefined && own) own.idEstado = wanted;
        // Going back to pending from a closed task has to reset the assignees as well. If one were
        // still RESOLVED under condition 1, stateByRule would give RESOLVED again at once. From an
        // open task this happens only with volverAPendiente.
        const restores = wanted === PENDING && (volverAPendiente || isClosed(task.idEstado));
        if (idNuevoEstado && restores) for (const assignment of task.assignments) assignment.idEstado = PENDING;
        // Asking for "pending" hands the general state back to the completion rule.
        if (idNuevoEstado) task.forcedBy = wanted === PENDING ? undefined : me.idPersona;
        // A forced state stands until pending is asked for, so a personal change under it leaves
        // the general state alone. Unforced, the rule decides: asking for pending while someone is
        // still DOING, without a reset, gives DOING.
        moveTo(call, task, task.forcedBy ? (idNuevoEstado ?? task.idEstado) : stateByRule(task), audience);
      },
    ),

    tareas_aplazar: method({ version, idTarea: int, dias: int }, (call, { idTarea, dias }) => {
      // Postponing is personal: the days are stored under the caller, replace an earlier value,
      // and are pushed to the caller alone.
      const task = allowed(call, idTarea, 'puedeAplazar');
      task.postponed.set(call.me.idPersona, dias);
      announce(call, task, 'cambioAplazar', {}, [call.me.idPersona]);
    }),

    tareas_addFollowers: follow('add'),
    tareas_delFollowers: follow('delete'),
  },
};
