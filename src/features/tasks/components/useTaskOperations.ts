/*
 * Gathers the actions a person can take on a task into one object that cards and screens share.
 * The hook creates it once per component; its methods read the user, the chronometers and the tags
 * from the store when they are called, so the object stays the same while the data moves on. Most
 * actions go through submit, whose busy flag the hook returns beside them. The object also serves
 * as the Operations of the menu that it opens itself.
 */
import { useState } from 'react';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer } from '@/components/ui/sheet/menuEntries';
import { push } from '@/core/navigation/navigation';
import { type Dispatch, getStore } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { openEntity } from '@/features/links/decodeLink';
import { selectTags } from '@/features/tags/selectTags';
import { startMeasuring, stopMeasuring } from '@/features/worktime/startMeasuring';
import { runningTimeOf } from '@/features/worktime/timesSlice';
import { toldIfFails } from '@/service/callServer';
import { changeStateTask, editTask, getTaskById, type StateChange } from '../actions/tasks';
import type { TaskRecord, TaskTagRecord } from '../records';
import { isValidNewTag, needMotiveToCloseTask, taskAnalysis, tasksState } from '../TasksUtils';
import { askMotive } from './TaskMotiveClose';
import { type OptionsPlace, taskOptions } from './taskOptions';

type Submit = ReturnType<typeof useSubmit>['submit'];

/**
 * Checked against general and personal states alike, whichever of the two is being changed.
 */
const CLOSING_STATES = [3, 4, 5];

function createOperations(submit: Submit, onDeleted?: () => void) {
  const { getState } = getStore();
  const dispatch: Dispatch = getStore().dispatch;
  // A function and not a value, since the object outlives changes of the user's record.
  const me = () => getState().user.user;
  const runningTime = ({ idTarea }: TaskRecord) => runningTimeOf(getState(), { idTarea });
  // The tags as the selector last returned them, by task. A caller may still hold a record from
  // before the edit, and reopening with its tags would undo the changes on screen.
  const tagsAsLeft = new Map<string, readonly TaskTagRecord[]>();

  const operations = {
    submit,

    async changeState(task: TaskRecord, asked: Omit<StateChange, 'idTarea'>) {
      const change = { ...asked, idTarea: task.idTarea };
      // The general state counts before the personal one. With neither it is 0, which is no
      // closing state, so no motive is asked.
      const state = change.idNuevoEstado ?? change.idNuevoEstadoPersona ?? 0;
      // If the task needs a motive and the state is 3, 4 or 5, the change is sent from askMotive's
      // callback with the text added. Otherwise it goes through submit, and onDeleted is handed
      // over only when the new state is eliminada.
      if (needMotiveToCloseTask(task) && CLOSING_STATES.includes(state)) {
        await askMotive((motivacion) => dispatch(changeStateTask({ ...change, motivacion })));
      } else await submit(changeStateTask(change), state === tasksState.eliminada ? onDeleted : undefined);
    },

    /** Who starts measuring has begun to work, so their own state follows. */
    toggleMeasuring(task: TaskRecord) {
      const { idTarea } = task;
      const running = runningTime(task);
      if (running) return submit(stopMeasuring(running));
      const { asignacionUsuario, estadosAlcanzablesPersona } = taskAnalysis(task, me());
      // Only somebody whose own state is 1 and who can reach 2 is moved on; a person already in
      // another state keeps it.
      const begins = asignacionUsuario?.idEstado === 1 && estadosAlcanzablesPersona.includes(2);
      // Handed to startMeasuring instead of being run here, so the state does not change merely
      // because the button was pressed.
      const onAgreed = () => begins && void dispatch(changeStateTask({ idTarea, idNuevoEstadoPersona: 2 }));
      return submit(async () => {
        const started = await dispatch(startMeasuring({ idTarea }, { onAgreed }));
        // The record lists the person's chronometers, and this may be the first.
        if (started.ok) void dispatch(getTaskById({ idTarea }));
        // The outcome goes back to submit, while the refresh of the record runs on without being
        // waited for.
        return started;
      });
    },

    async openOptions(task: TaskRecord, place: OptionsPlace) {
      await offer(taskOptions(task, { user: me(), place, measuring: !!runningTime(task), operations }));
    },

    async editTags({ idTarea, tags }: TaskRecord) {
      // Each tag is sent by addRemoveTag as it is added or removed; the list returned at the end
      // is only remembered, not sent.
      const left = await selectTags({
        object: `task ${idTarea}`,
        tags: tagsAsLeft.get(idTarea) ?? tags,
        suggestions: getState().tasks.tags,
        isValidNewTag,
        addRemoveTag: (action, tag) => dispatch(editTask({ idTarea, [action === 'add' ? 'addTags' : 'delTags']: tag })),
      });
      tagsAsLeft.set(idTarea, left);
    },

    /** The activity or the ticket that the task hangs from. */
    openPlace({ esIncidencia, idActividad }: TaskRecord) {
      if (!idActividad) return;
      if (esIncidencia) void submit(openEntity({ tipo: 'ticketIncidencia', idTicket: idActividad }));
      else push('activities', { idActivity: idActividad });
    },

    // The screen opens only if the load delivers a task; a failure leaves the person where they
    // are.
    openTask: (idTarea: Id, route: 'taskInfo' | 'newTask' = 'taskInfo') =>
      submit(toldIfFails(getTaskById({ idTarea })), (task) => task && push(route, { task })),
  };
  return operations;
}

export type TaskOperations = ReturnType<typeof createOperations>;

/** What a person can do with a task, on whichever screen. `operations` never changes, so it redraws no card. */
export function useTaskOperations(onDeleted?: () => void) {
  const { busy, submit } = useSubmit();
  // The initialiser runs on the first render only, so the submit and onDeleted of that render are
  // the ones kept. An onDeleted must not rely on values from later renders.
  const [operations] = useState(() => createOperations(submit, onDeleted));
  return { busy, operations };
}
