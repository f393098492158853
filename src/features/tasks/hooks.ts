import { useEffect, useMemo } from 'react';
import { useAppDispatch, useAppSelector, useMe } from '@/core/store/hooks';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { addActivityTaskToTasksObject, getTaskById } from './actions/tasks';
import type { TaskRecord } from './records';
import { taskAnalysis } from './rules/analysis';
import { liveItems } from './rules/checklist';

export const useTaskAnalysis = (task: TaskRecord) => taskAnalysis(task, useMe());

/**
 * The stored copy of the task that a screen was opened with, kept current while the screen lives. What the home or a
 * search lists is too short to be stored, so the screen has to read it.
 */
export function useTask(given: TaskRecord): TaskRecord {
  const dispatch = useAppDispatch();
  const { idTarea } = given;
  useEffect(() => {
    // Only stored tasks follow pushes.
    if (given.permisos) dispatch(addActivityTaskToTasksObject({ tasks: [given] }));
  }, [dispatch, given]);
  useOnReconnect(() => void dispatch(getTaskById({ idTarea })));
  return useAppSelector(({ tasks }) => tasks.tasks[idTarea]) ?? given;
}

/** The items that are not deleted, with the ticks that are still on their way. */
export function useChecklist({ idTarea, checklist }: TaskRecord) {
  const ticks = useAppSelector(({ tasks }) => tasks.waitingTicks[idTarea]);
  return useMemo(
    () =>
      liveItems({ checklist }).map((item) => {
        const checked = ticks?.[item.idOpcion];
        return checked === undefined ? item : { ...item, checked };
      }),
    [checklist, ticks],
  );
}
