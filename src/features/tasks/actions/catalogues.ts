/*
 * Reads the lists that task forms and filters choose from: tags, topics, templates and people or
 * nets. Each action takes the list out of its answer with `pick` and hands it to `store`, which
 * files it in the tasks slice, with the place or the filter's scope where the list depends on one.
 */
import type { PersonRecord } from '@/core/records';
import type { TaskFilterNetRecord, TaskTagRecord, TaskTemplateRecord, TaskTopicRecord } from '../records';
import { getGenericTopic } from '../rules/catalogues';
import { type Place, tasksSlice } from '../tasksSlice';
import { readTasks } from './taskCall';

const { actions } = tasksSlice;

/**
 * An answer without people gives an empty list, not undefined.
 */
const personsOf = (answer?: { arrayPersonas?: PersonRecord[] }) => answer?.arrayPersonas ?? [];

export const getTagsTasks = () =>
  readTasks(
    'tareas_getTags',
    {},
    {
      // The tags come wrapped in an object; without it the list is empty.
      pick: (answer?: { arrayTags?: TaskTagRecord[] }) => answer?.arrayTags ?? [],
      store: (tags) => actions.TASKS_GET_TAGS_SUCCESS({ tags }),
      keepPushed: ['TASKS_UPDATE_TAGS'],
    },
  );

/** The generic topic leads the list. */
export const getTopicTasks = (place: Place) =>
  readTasks('grupos_getTemasTareas', place, {
    // Here the answer is the list itself. With no topics, the generic one still stands alone; with
    // three, the list has four.
    pick: (topics: TaskTopicRecord[] = []) => [getGenericTopic(), ...topics],
    // The place goes along, so that the reducer knows whose topics these are.
    store: (topics) => actions.TASKS_GET_TOPICS_SUCCESS({ ...place, topics }),
  });

export const getTaskTemplates = (place: Place) =>
  readTasks('grupos_getPlantillasDeTareas', place, {
    pick: (answer?: { arrayPlantillasTareas?: TaskTemplateRecord[] }) => answer?.arrayPlantillasTareas ?? [],
    store: (templates) => actions.TASKS_TEMPLATES_TASK({ ...place, templates }),
  });

export const getAssignablePeople = (place: Place) =>
  readTasks('tareas_getPersonasAsignables', place, {
    pick: personsOf,
    store: (users) => actions.TASKS_GET_ASSIGNABLE_PEOPLE_SUCCESS({ ...place, users }),
  });

/**
 * The flag travels to the server as 0 or 1 but reaches the store as the boolean.
 */
export const getUsersToFilters = ({ mirarPublicas }: { mirarPublicas: boolean }) =>
  readTasks(
    'tareas_getPersonasFiltros',
    { mirarPublicas: Number(mirarPublicas) },
    { pick: personsOf, store: (users) => actions.TASKS_USERS_TO_FILTERS({ users, mirarPublicas }) },
  );

export const getNetsToFilters = ({ mirarPublicas }: { mirarPublicas: boolean }) =>
  readTasks(
    'tareas_getRedesFiltros',
    { mirarPublicas: Number(mirarPublicas) },
    {
      pick: (answer?: { arrayRedes?: TaskFilterNetRecord[] }) => answer?.arrayRedes ?? [],
      // The flag is stored with the nets, as it decided which ones were asked for.
      store: (nets) => actions.TASKS_NETS_TO_FILTERS({ nets, mirarPublicas }),
    },
  );
