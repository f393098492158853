/*
 * Holds the server actions for disconnection schedules and for the warning before one takes
 * effect. Adding or updating waits for the server and stores the schedule it answers with.
 * Choosing the schedule in force and postponing show their result at once and undo it on failure.
 * The person's own record holds a copy of the schedule in force, so actions that may change that
 * schedule also read the record again.
 */
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { getUserData } from '@/features/session/actions/userData';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import { optimistically } from '@/service/optimistically';
import { afterReading } from '@/service/soon';
import {
  type DisconnectionScheduleRecord,
  digitalDisconnectionSlice,
  MESSAGE_CHANGES,
  SCHEDULE_CHANGES,
} from './digitalDisconnectionSlice';

const { actions } = digitalDisconnectionSlice;

export const showDigitalDisconnectionMessage = actions.DIGITAL_DISCONNECTION_SHOW_MESSAGE;
export const resetDigitalDisconnectionMessage = actions.DIGITAL_DISCONNECTION_RESET_MESSAGE;

/** The server knows a schedule's id under two names. */
const bothIds = (idDDHorario: number) => ({ idDDHorario, idHorario: idDDHorario });

export const getSchedules = () =>
  callServer(
    'desconexionDigital_getHorarios',
    {},
    {
      // An answer without a list counts as an empty one, so the store goes from null to [] and the
      // schedules are known to have been read. Each schedule also gets a list of days.
      pick: (answer?: { arrayHorarios?: DisconnectionScheduleRecord[] }) =>
        listOrEmpty(answer?.arrayHorarios).map((one) => ({ ...one, diasSemana: listOrEmpty(one.diasSemana) })),
      store: (schedules) => actions.DIGITAL_DISCONNECTION_GET_SCHEDULES({ schedules }),
      keepPushed: SCHEDULE_CHANGES,
    },
  );

type Schedule = { nombre: string; diasSemana: string; horaInicio: string; horaFin: string };

type SavedSchedule = { horario?: DisconnectionScheduleRecord } | undefined;

/**
 * Without a schedule in the answer there is nothing to put in the list, so the whole list is read
 * again.
 */
function storeSchedule(answer: SavedSchedule) {
  const schedule = answer?.horario;
  if (!schedule) return getSchedules();
  // The person's own record repeats the hours of the schedule in force.
  const own = schedule.esHorarioSeleccionado ? [getUserData()] : [];
  return [actions.DIGITAL_DISCONNECTION_UPDATE_SCHEDULE({ schedule }), ...own];
}

/**
 * The schedules must have been read first, because lookUp finds the new one by comparing the list
 * before with the list after.
 */
export const addSchedule = (schedule: Schedule) =>
  afterReading(
    ({ digitalDisconnection }) => !!digitalDisconnection.schedules,
    getSchedules(),
    saveOnServer<SavedSchedule>('desconexionDigital_addHorario', schedule, {
      store: storeSchedule,
      lookUp: found(getSchedules(), (schedules, { before }) => {
        // The name alone could match an older schedule, so the candidates are first narrowed to
        // ids that weren't there before. The match is wrapped as horario to have the shape of the
        // server's answer.
        const added = newSince(before.digitalDisconnection.schedules, schedules, 'idDDHorario');
        const horario = added.find((one) => holds(one, { nombre: schedule.nombre }));
        return horario && { horario };
      }),
    }),
  );

export const updateSchedule = (idDDHorario: number, schedule: Schedule) =>
  saveOnServer<SavedSchedule>(
    'desconexionDigital_updateHorario',
    { ...bothIds(idDDHorario), ...schedule },
    { store: storeSchedule, repeatable: true },
  );

/**
 * The lookUp reads the list again and takes the deletion as done when no schedule has the id any
 * more.
 */
export const deleteSchedule = ({ idDDHorario }: { idDDHorario: number }) =>
  saveOnServer('desconexionDigital_delHorario', bothIds(idDDHorario), {
    store: () => actions.DIGITAL_DISCONNECTION_DELETE_SCHEDULE({ idDDHorario }),
    repeatable: true,
    lookUp: found(getSchedules(), (schedules) => !schedules.some((held) => held.idDDHorario === idDDHorario)),
  });

const select = (idDDHorario?: number) =>
  idDDHorario === undefined
    ? actions.DIGITAL_DISCONNECTION_UNASSIGN_SCHEDULE()
    : actions.DIGITAL_DISCONNECTION_ASSIGN_SCHEDULE({ idDDHorario });

/**
 * Assigning and unassigning share the key 'schedule', as both change the same choice. An undefined
 * id means no schedule at all: select then unassigns, and the call carries no ids.
 */
const putInForce = (method: string, idDDHorario?: number) =>
  optimistically(
    {
      key: 'schedule',
      show: select(idDDHorario),
      // Goes back to the schedule flagged in the state it is given. If none was flagged, find
      // yields undefined and select unassigns.
      undo: ({ digitalDisconnection }) =>
        select(digitalDisconnection.schedules?.find((schedule) => schedule.esHorarioSeleccionado)?.idDDHorario),
      keepPushed: ['DIGITAL_DISCONNECTION_GET_SCHEDULES'],
    },
    saveOnServer(method, idDDHorario === undefined ? {} : bothIds(idDDHorario), {
      store: () => getUserData(),
      repeatable: true,
    }),
  );

export const assignSchedule = ({ idDDHorario }: { idDDHorario: number }) =>
  putInForce('desconexionDigital_asignarHorario', idDDHorario);

export const unassignSchedule = () => putInForce('desconexionDigital_desasignarHorarios');

/** Postpones the disconnection by `tiempo` minutes, or for the rest of the day. A failure brings the warning back. */
export const noDigitalDisconnectionToday = ({ tiempo }: { tiempo?: number } = {}): ServerAction =>
  optimistically(
    {
      key: 'postponement',
      show: resetDigitalDisconnectionMessage(),
      // There is a warning to bring back only if one was showing, and it returns with the minutes
      // it had. Otherwise undo gives undefined.
      undo: ({ digitalDisconnection: { showMessage, minutesToDisconnecction: minutes } }) =>
        showMessage ? showDigitalDisconnectionMessage({ minutes }) : undefined,
      keepPushed: MESSAGE_CHANGES,
    },
    saveOnServer('desconexionDigital_posponerHorario', { tiempo: tiempo || undefined }, { meantAnew: true }),
  );
