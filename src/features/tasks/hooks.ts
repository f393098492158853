import { useMemo, useState } from 'react';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useToday } from '@/components/ui/useToday';
import { useAppDispatch, useAppSelector, useMe } from '@/core/store/hooks';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getTaskById } from './actions/tasks';
import type { TaskRecord } from './records';
import { taskAnalysis } from './rules/analysis';
import { liveItems } from './rules/checklist';

export function useTaskAnalysis(task: TaskRecord) {
  useToday();
  return taskAnalysis(task, useMe());
}

/**
 * The stored copy of the task that a screen was opened with. A record from elsewhere, such as the home or a search, may
 * be short or older than ours, and follows no pushes: then the screen reads the task.
 */
export function useTask(given: TaskRecord, { readsAlways = false } = {}) {
  const { idTarea } = given;
  const held = useAppSelector(({ tasks }) => tasks.tasks[idTarea]);
  const [isCurrent] = useState(!readsAlways && held === given && !!given.permisos);
  const load = useLoad(isCurrent ? undefined : getTaskById, { idTarea });
  const dispatch = useAppDispatch();
  useOnReconnect(() => isCurrent && dispatch(getTaskById({ idTarea })));
  return { task: held ?? given, load };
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
