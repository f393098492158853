/*
 * Adds, edits and deletes a task's follow-ups, and changes its files by way of them. Additions and
 * edits share `paramsOf`; additions and deletions can look the task up to learn whether they took
 * effect, while a deletion also takes the follow-up out of the store. The file actions write an
 * automatic text and go through `addCommentTask`.
 */
import { type Id, sameId } from '@/core/utils/sameId';
import type { AttachedFileRecord } from '@/features/files/attach/describeFile';
import { t } from '@/i18n';
import { heard } from '@/service/echoes';
import { found } from '@/service/found';
import { tasksSlice } from '../tasksSlice';
import { RECENT, saveTasks } from './taskCall';
import { addingFollowUp, foundFollowUp, getTaskById, thenReread } from './tasks';

export type FollowUpFields = {
  idTarea: string;
  texto: string;
  /** "idPersona:idEntorno" pairs, joined by commas. */
  idsPersonasMencionadas?: string;
  idSeguimientoResponde?: Id;
  files?: readonly AttachedFileRecord[];
  /**
   * Names the file that this follow-up takes off the task.
   */
  idFicheroEliminado?: Id;
  textoAutomatico?: boolean;
  seguimientoInterno?: boolean;
};

/**
 * Empty, zero and false fields are left out: an empty `texto` with `seguimientoInterno` false
 * sends neither. Files go as one JSON text, and only when there are some.
 */
const paramsOf = ({ files, ...fields }: FollowUpFields) => ({
  ...Object.fromEntries(Object.entries(fields).filter(([, value]) => value)),
  ...(files?.length && { ficheros: JSON.stringify(files) }),
});

export const addCommentTask = (fields: FollowUpFields) =>
  addingFollowUp(
    fields.idTarea,
    saveTasks(
      'tareas_addSeguimientoTarea',
      { ...RECENT, ...paramsOf(fields) },
      { lookUp: heard(undefined, foundFollowUp(fields.idTarea, fields.texto, fields.files)) },
    ),
  );

export const editCommentTask = (idSeguimiento: Id, fields: FollowUpFields) =>
  thenReread(
    fields.idTarea,
    saveTasks(
      'tareas_editSeguimientoTarea',
      { ...paramsOf(fields), idSeguimiento },
      // Its new files must not come twice.
      { repeatable: !fields.files?.length },
    ),
  );

/**
 * Only the follow-up's id is sent; the task's id serves the store and the lookup. A task that came
 * without follow-ups does not prove the deletion.
 */
export const deleteCommentTask = ({ idTarea, idSeguimiento }: { idTarea: string; idSeguimiento: Id }) =>
  saveTasks(
    'tareas_deleteSeguimientoTarea',
    { idSeguimiento },
    {
      store: () => tasksSlice.actions.TASKS_DELETE_COMMENT_SUCCESS({ idTarea, idComment: idSeguimiento }),
      repeatable: true,
      lookUp: found(
        getTaskById({ idTarea }),
        (task) => !!task?.seguimientos && !task.seguimientos.some((held) => sameId(held.idSeguimiento, idSeguimiento)),
      ),
    },
  );

// A task's files come and go only through its follow-ups.
export const addTaskFile = (idTarea: string, file: AttachedFileRecord) =>
  addCommentTask({ idTarea, texto: t('MSG_adjunto_nuevos_ficheros__TAREAS'), files: [file], textoAutomatico: true });

/**
 * No file is deleted directly: a follow-up with the file's id carries the removal.
 */
export const removeTaskFile = (idTarea: string, idFicheroEliminado: Id) =>
  addCommentTask({
    idTarea,
    texto: t('MSG_se_ha_eliminado_el_fichero__TAREAS'),
    idFicheroEliminado,
    textoAutomatico: true,
  });
