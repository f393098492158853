import { push } from '@/core/navigation/navigation';
import type { Id } from '@/core/utils/sameId';
import type { ActivityRecord, CommentRecord } from '@/features/activities/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import type { ServerAction } from '@/service/callServer';
import type { NewTaskFields, TaskChecklistItemRecord, TaskRecord } from './records';

export type TaskNet = Pick<NetRecord, 'idRed' | 'nombre' | 'entorno'>;

export type TaskPlace = { red: TaskNet; grupo: GroupRecord };

type FromItem = { task: TaskRecord; item: TaskChecklistItemRecord };

export type NewTaskParams = {
  /** The task to work on. Without it, one is created. */
  task?: TaskRecord;
  activity?: { idActividad?: Id; red?: NetRecord; grupo?: GroupRecord };
  comment?: { idComentario?: Id };
  /** A ticket's scope and section stand in for them. */
  net?: TaskNet;
  group?: GroupRecord;
  /** Creates it in place of `addTask`: a ticket keeps its own task. */
  create?: (task: NewTaskFields) => ServerAction<{ idTarea?: Id } | undefined>;
  defaultTitle?: string;
  defaultText?: string;
  createSubtask?: { task: TaskRecord };
  duplicateTask?: { task: TaskRecord; createInNewActivity?: boolean };
  /** The new task takes the item's place, while a subtask leaves the item as its link. */
  createTaskFromChecklistItemTask?: FromItem;
  createSubtaskFromChecklistItemTask?: FromItem;
};

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    tasks: { activity: ActivityRecord; comment?: CommentRecord; tasks?: TaskRecord[] };
    tasksPanel: undefined;
    taskInfo: { task: TaskRecord };
    newTask: NewTaskParams | undefined;
  }
}

/** Opens the form of a task that will hang where this one does. */
export const newTaskBeside = ({ idActividad, idComentario, red, grupo }: TaskRecord, params?: NewTaskParams) =>
  push('newTask', {
    activity: { idActividad, red, grupo },
    comment: { idComentario },
    ...params,
  });
