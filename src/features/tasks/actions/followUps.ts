import { type Id, sameId } from '@/core/utils/sameId';
import { wordsOf } from '@/features/activities/actions/lookUps';
import type { AttachedFileRecord } from '@/features/files/attach/describeFile';
import { t } from '@/i18n';
import { found, newSince } from '@/service/found';
import { filesOfFollowUp } from '../rules/analysis';
import { tasksSlice } from '../tasksSlice';
import { RECENT, saveTasks } from './taskCall';
import { getTaskById, inTask, thenReread } from './tasks';

export type FollowUpFields = {
  idTarea: string;
  texto: string;
  /** "idPersona:idEntorno" pairs, joined by commas. */
  idsPersonasMencionadas?: string;
  idSeguimientoResponde?: Id;
  files?: readonly AttachedFileRecord[];
  idFicheroEliminado?: Id;
  textoAutomatico?: boolean;
  seguimientoInterno?: boolean;
};

const paramsOf = ({ files, ...fields }: FollowUpFields) => ({
  ...Object.fromEntries(Object.entries(fields).filter(([, value]) => value)),
  ...(files?.length && { ficheros: JSON.stringify(files) }),
});

/** The server may complete a name with the extension. */
const isNamed = ({ nombreFichero, extensionFichero }: AttachedFileRecord, name: string | undefined) =>
  name === nombreFichero || name === `${nombreFichero}.${extensionFichero}`;

const foundFollowUp = ({ idTarea, texto, files, textoAutomatico }: FollowUpFields) =>
  found(getTaskById({ idTarea }), (task, { before, isMe }) => {
    const earlier = before.tasks.tasks[idTarea];
    return (
      !!earlier &&
      newSince(earlier.seguimientos, task?.seguimientos ?? [], 'idSeguimiento').some(
        (one) =>
          isMe(one.persona) &&
          wordsOf(one.texto) === wordsOf(texto) &&
          (one.ficheros?.length ?? 0) === (files?.length ?? 0) &&
          // The texts about files are all alike, so the names must tell.
          (!textoAutomatico ||
            !!files?.every((file) => filesOfFollowUp(one).some(({ nombre }) => isNamed(file, nombre)))),
      )
    );
  });

export const addCommentTask = (fields: FollowUpFields) =>
  thenReread(
    fields.idTarea,
    saveTasks(
      'tareas_addSeguimientoTarea',
      { ...RECENT, ...paramsOf(fields) },
      fields.idFicheroEliminado
        ? inTask(
            fields.idTarea,
            ({ ficherosEliminados }) =>
              !!ficherosEliminados?.some(({ idFichero }) => sameId(idFichero, fields.idFicheroEliminado)),
          )
        : { lookUp: foundFollowUp(fields) },
    ),
  );

export const editCommentTask = (idSeguimiento: Id, fields: FollowUpFields) =>
  thenReread(
    fields.idTarea,
    saveTasks(
      'tareas_editSeguimientoTarea',
      { ...paramsOf(fields), idSeguimiento },
      {
        // Its new files must not come twice.
        setsValues: !fields.files?.length,
        ...inTask(fields.idTarea, (task, { before }) => {
          const [earlier, now] = [before.tasks.tasks[fields.idTarea], task].map((held) =>
            held?.seguimientos?.find((one) => sameId(one.idSeguimiento, idSeguimiento)),
          );
          const isNewer = !!now?.fechaModificacion && now.fechaModificacion !== earlier?.fechaModificacion;
          return isNewer && wordsOf(now.texto) === wordsOf(fields.texto);
        }),
      },
    ),
  );

export const deleteCommentTask = ({ idTarea, idSeguimiento }: { idTarea: string; idSeguimiento: Id }) =>
  saveTasks(
    'tareas_deleteSeguimientoTarea',
    { idSeguimiento },
    {
      store: () => tasksSlice.actions.TASKS_DELETE_COMMENT_SUCCESS({ idTarea, idComment: idSeguimiento }),
      ...inTask(
        idTarea,
        ({ seguimientos }) => !!seguimientos && !seguimientos.some((one) => sameId(one.idSeguimiento, idSeguimiento)),
      ),
    },
  );

// A task's files come and go only through its follow-ups.
export const addTaskFile = (idTarea: string, file: AttachedFileRecord) =>
  addCommentTask({ idTarea, texto: t('MSG_adjunto_nuevos_ficheros__TAREAS'), files: [file], textoAutomatico: true });

export const removeTaskFile = (idTarea: string, idFicheroEliminado: Id) =>
  addCommentTask({
    idTarea,
    texto: t('MSG_se_ha_eliminado_el_fichero__TAREAS'),
    idFicheroEliminado,
    textoAutomatico: true,
  });
