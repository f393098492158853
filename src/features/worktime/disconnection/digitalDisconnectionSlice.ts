/*
 * Keeps the disconnection schedules, sorted and with numeric days, next to the state of the
 * warning. The changes are grouped in two sets, one for schedules and one for the message, so that
 * the types of each can be exported as a list; the server actions pass those lists as keepPushed.
 * As long as the schedules are null, changes to a single one leave them null, so a partial list is
 * never mistaken for one that has been read.
 */
import type { Flag } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';

export interface DisconnectionScheduleRecord {
  idDDHorario: number;
  nombre?: string;
  /** 0 is Monday. */
  diasSemana?: number[];
  /** "HH:mm" */
  horaInicio?: string;
  horaFin?: string;
  /** The one schedule that is in force. */
  esHorarioSeleccionado?: Flag;
}

export const MIDNIGHT = '00:00';

/**
 * Both hours have to be midnight. Without a schedule, or with only one hour at midnight, the
 * answer is false.
 */
export const isAllDay = (hours?: Pick<DisconnectionScheduleRecord, 'horaInicio' | 'horaFin'>) =>
  hours?.horaInicio === MIDNIGHT && hours.horaFin === MIDNIGHT;

export interface DigitalDisconnectionState {
  /** Null until they have been read. */
  schedules: DisconnectionScheduleRecord[] | null;
  showMessage: boolean;
  minutesToDisconnecction: number;
}

const initial: DigitalDisconnectionState = { schedules: null, showMessage: false, minutesToDisconnecction: 0 };

/** By name. Days may come as texts, which would be added to as such and name other days. */
const inOrder = (schedules: DisconnectionScheduleRecord[]) =>
  sortByKeys(
    schedules.map((schedule) => ({ ...schedule, diasSemana: schedule.diasSemana?.map(Number) })),
    ({ nombre }) => nombre?.toLowerCase(),
  );

/**
 * Null stays null here, which is how the update below tells a list not read yet from an empty one.
 */
const without = ({ schedules }: DigitalDisconnectionState, id: number) =>
  schedules?.filter(({ idDDHorario }) => !sameId(idDDHorario, id)) ?? null;

/**
 * Rewrites the flag on every schedule, so choosing one also clears the one before. Without an id
 * none matches and all are cleared.
 */
const selecting = ({ schedules }: DigitalDisconnectionState, id?: number) => ({
  schedules:
    schedules?.map((schedule) => ({ ...schedule, esHorarioSeleccionado: sameId(schedule.idDDHorario, id) })) ?? null,
});

const scheduleChanges = {
  // Removing by id and adding again serves new and changed schedules alike and leaves no
  // duplicates. Sorting again is needed because the name may have changed.
  DIGITAL_DISCONNECTION_UPDATE_SCHEDULE(state, { schedule }: { schedule: DisconnectionScheduleRecord }) {
    const others = without(state, schedule.idDDHorario);
    return others ? { schedules: inOrder([...others, schedule]) } : state;
  },
  DIGITAL_DISCONNECTION_DELETE_SCHEDULE: (state, { idDDHorario }: { idDDHorario: number }) => ({
    schedules: without(state, idDDHorario),
  }),
  // An id that isn't in the list leaves the state as it is. Going on would clear the flag
  // everywhere and look as if nothing were in force.
  DIGITAL_DISCONNECTION_ASSIGN_SCHEDULE: (state, { idDDHorario }: { idDDHorario: number }) =>
    state.schedules?.some((schedule) => sameId(schedule.idDDHorario, idDDHorario))
      ? selecting(state, idDDHorario)
      : state,
  DIGITAL_DISCONNECTION_UNASSIGN_SCHEDULE: (state) => selecting(state),
} satisfies Cases<typeof initial>;

const messageChanges = {
  DIGITAL_DISCONNECTION_SHOW_MESSAGE: (_, { minutes }: { minutes: number }) => ({
    showMessage: true,
    minutesToDisconnecction: minutes,
  }),
  // Sets the minutes back along with the flag, so no old count is left behind.
  DIGITAL_DISCONNECTION_RESET_MESSAGE: () => ({ showMessage: false, minutesToDisconnecction: 0 }),
} satisfies Cases<typeof initial>;

export const digitalDisconnectionSlice = defineSlice(initial, 'DIGITAL_DISCONNECTION_RESET', {
  ...messageChanges,
  ...scheduleChanges,
  // Replaces the whole list, whatever was there before.
  DIGITAL_DISCONNECTION_GET_SCHEDULES: (_, { schedules }: { schedules: DisconnectionScheduleRecord[] }) => ({
    schedules: inOrder(schedules),
  }),
});

export const SCHEDULE_CHANGES = typesOf(scheduleChanges);

export const MESSAGE_CHANGES = typesOf(messageChanges);
