import type { PersonRecord } from '@/core/records';
import { defineSlice } from '@/core/store/defineSlice';

export interface TasksState {
  tasks: Record<string, unknown>;
  tasksByState: Record<string, number[]>;
  countTasksByState: Record<string, number>;
  idOffsetByState: Record<string, unknown>;
  topicsByNetGroup: Record<string, unknown[]>;
  error: string | null;
  tags: unknown[];
  currentTasksPanel: 'for-me' | 'assigned' | 'my-community' | 'following';
  assignablePeople: Record<string, PersonRecord[]>;
  usersToFilters: { publicas?: PersonRecord[]; noPublicas?: PersonRecord[] };
  netsToFilters: { publicas?: unknown[]; noPublicas?: unknown[] };
  templates: Record<string, unknown[]>;
  updatedTasksByStates: number | null;
  updatedTasks: number | null;
}

const initial: TasksState = {
  tasks: {},
  tasksByState: {},
  countTasksByState: {},
  idOffsetByState: {},
  topicsByNetGroup: {},
  error: null,
  tags: [],
  currentTasksPanel: 'for-me',
  assignablePeople: {},
  usersToFilters: {},
  netsToFilters: {},
  templates: {},
  updatedTasksByStates: null,
  updatedTasks: null,
};

export const tasksSlice = defineSlice(initial, 'TASKS_RESET', {
  TASKS_PANEL_RESET: (): Partial<TasksState> => ({
    tasksByState: {},
    countTasksByState: {},
    idOffsetByState: {},
    assignablePeople: {},
    currentTasksPanel: 'for-me',
    updatedTasksByStates: null,
    updatedTasks: null,
  }),
});
