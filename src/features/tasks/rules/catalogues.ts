/*
 * Gives the names and colours of a task's states, priorities and other choices by their numeric
 * id. The names are translated once, while the module loads, so they keep the language of that
 * moment. The ids are what the records carry, so a changed key here would give existing tasks
 * another name.
 */
import { AppColors } from '@/components/ui/theme';
import { type TextKey, t } from '@/i18n';
import type { TaskTopicRecord } from '../records';

/**
 * Partial, so that a lookup has to reckon with an id that has no entry.
 */
export type Catalogue = Partial<Record<number, string>>;

const texts = (keys: Record<number, TextKey>): Catalogue =>
  Object.fromEntries(Object.entries(keys).map(([id, key]) => [id, t(key)]));

export const tasksStateValue = texts({
  1: 'MSG_pendiente__TAREAS',
  2: 'MSG_en_curso__TAREAS',
  3: 'MSG_cerrada_no_resuelta__TAREAS',
  4: 'MSG_cerrada_resuelta__TAREAS',
  5: 'MSG_cancelada__TAREAS',
  6: 'MSG_eliminada__TAREAS',
});

/**
 * 6 has a name but no colour, so `stateColor` gives grey for it.
 */
export const tasksStateColor: Catalogue = {
  1: AppColors.taskStateWaiting,
  2: AppColors.taskStateDoing,
  3: AppColors.taskStateNotDone,
  4: AppColors.taskStateDone,
  5: AppColors.taskStateCanceled,
};

export const tasksPriority = texts({
  1: 'MSG_prioridad_muyBaja__TAREAS',
  2: 'MSG_prioridad_baja__TAREAS',
  3: 'MSG_prioridad_mediana__TAREAS',
  4: 'MSG_prioridad_urgente__TAREAS',
  5: 'MSG_prioridad_muyUrgente__TAREAS',
});

export const tasksPriorityColor: Catalogue = {
  1: AppColors.taskPriority1,
  2: AppColors.taskPriority2,
  3: AppColors.taskPriority3,
  4: AppColors.taskPriority4,
  5: AppColors.taskPriority5,
};

export const tasksDifficulty = texts({
  1: 'MSG_dificultad_muyBaja__TAREAS',
  2: 'MSG_dificultad_baja__TAREAS',
  3: 'MSG_dificultad_mediana__TAREAS',
  4: 'MSG_dificultad_alta__TAREAS',
  5: 'MSG_dificultad_muyAlta__TAREAS',
});

export const tasksImpacts = texts({
  1: 'MSG_muy_bajo__TAREAS',
  2: 'MSG_bajo__TAREAS',
  3: 'MSG_medio__TAREAS',
  4: 'MSG_alto__TAREAS',
  5: 'MSG_muy_alto__TAREAS',
});

/**
 * The ids skip 1, so they cannot be taken for positions in a list.
 */
export const tasksUnitTime = texts({
  0: 'MSG_indefinido__TAREAS',
  2: 'MSG_duracion_minutos__TAREAS',
  3: 'MSG_duracion_horas__TAREAS',
  4: 'MSG_duracion_dias__TAREAS',
  5: 'MSG_duracion_meses__TAREAS',
});

/**
 * The override comes after the spread, so only minutes are shortened.
 */
export const tasksUnitTimeAbrev: Catalogue = { ...tasksUnitTime, 2: t('MSG_minuto_abrev') };

export const tasksFinishConditions = texts({ 1: 'MSG_cond_uno__LANG', 2: 'MSG_cond_todos__LANG' });

/**
 * These are ids of options, while a record says the same with the flag `publica`: 2 is private,
 * not falsy.
 */
export const tasksVisibility = texts({ 1: 'MSG_publica__TAREAS', 2: 'MSG_privada__TAREAS' });

/**
 * Translated at each call, unlike the catalogues, and a new object each time.
 */
export const getGenericTopic = (): TaskTopicRecord => ({ idTemaTarea: 0, nombre: t('MSG_tema_generico') });

/**
 * A missing id becomes 0, which has no colour and so ends in grey.
 */
export const stateColor = (idEstado = 0) => tasksStateColor[idEstado] ?? AppColors.gray;
export const priorityColor = (idPrioridad = 0) => tasksPriorityColor[idPrioridad] ?? AppColors.gray;

/** A catalogue as the options of a sheet, by ascending id. */
export const optionsOf = (catalogue: Catalogue) =>
  Object.entries(catalogue).map(([id, name = '']) => ({ id: Number(id), name }));
