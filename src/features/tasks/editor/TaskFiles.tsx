/*
 * Lists the files that belong to a task in up to three sections: its own, those of its forms and
 * those of its activity. The activity is taken from the store or loaded once the tab has been in
 * view. Files are added through FilesUploader, and a removed one disappears at once but returns if
 * the server refuses.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { normalizeFileName } from '@/core/utils/TextUtils';
import { getAllActivityFiles } from '@/features/activities/ActivityUtils';
import { getActividad } from '@/features/activities/actions/reads';
import { findActivity } from '@/features/activities/activitiesSlice';
import { describeFile } from '@/features/files/attach/describeFile';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { FileIconList } from '@/features/files/components/FileIconList';
import { downloadAndOpen } from '@/features/files/download/downloadAndOpen';
import { typeFiles } from '@/features/files/FilesUtils';
import { useShownFiles } from '@/features/files/useShownFiles';
import { estaRedCifrada } from '@/features/nets/NetUtils';
import { type TextKey, t } from '@/i18n';
import { addTaskFile, removeTaskFile } from '../actions/followUps';
import type { TaskOperations } from '../components/useTaskOperations';
import type { TaskFileRecord, TaskFormFileRecord, TaskRecord } from '../records';
import { canCreateComments, canDeleteTaskFile, getTaskFiles } from '../TasksUtils';

/**
 * The two kinds are told apart by the presence of idFichero: only a TaskFileRecord, which has one,
 * opens in the carousel or can be removed.
 */
type Entry = TaskFileRecord | TaskFormFileRecord;
type Row = { key: string; heading?: string; file?: Entry };

/**
 * An empty section gives no heading either. The title is part of each key because the same file
 * may appear in two sections, and an entry without idFichero is keyed by its index.
 */
const section = (title: TextKey, files: readonly Entry[] = []): Row[] =>
  files.length === 0
    ? []
    : [
        { key: title, heading: t(title) },
        ...files.map((file, index) => ({ key: `${title}-${'idFichero' in file ? file.idFichero : index}`, file })),
      ];

export function TaskFiles({
  task,
  operations,
  inView,
}: {
  task: TaskRecord;
  operations: TaskOperations;
  inView: boolean;
}) {
  const dispatch = useAppDispatch();
  const uploader = useRef<FilesUploaderHandle>(null);
  // Ids hidden from the task's own section, including those whose removal is still under way.
  const [deleted, setDeleted] = useState<readonly Id[]>([]);
  const [seen, setSeen] = useState(false);
  // Set during render and guarded by its own value, so it happens once. It never goes back to
  // false, so leaving the tab does not withdraw the load.
  if (inView && !seen) setSeen(true);
  // A ticket's task holds the ticket's id in that field.
  const idActividad = task.esIncidencia ? undefined : task.idActividad;
  const activity = useAppSelector((state) => findActivity(state, idActividad));
  // There is a loader only if the tab has been seen, the task belongs to an activity and the store
  // does not have it yet. The empty id merely satisfies the type, for without an id there is no
  // loader.
  const load = useLoad(seen && idActividad && !activity ? getActividad : undefined, { idActividad: idActividad ?? '' });

  const { files } = useShownFiles(getTaskFiles(task));
  const own = files.filter(({ idFichero }) => !deleted.includes(idFichero));
  // The task's own files come first. Until the activity is there its section receives undefined,
  // which counts as no files.
  const rows = [
    ...section('MSG_archivos_en_la_tarea__TAREAS', own),
    ...section('MSG_ficheros_de_formularios__TAREAS', task.ficherosActividadesFormularios),
    ...section('MSG_archivos_en_la_actividad_y_en_sus_comentarios', activity && getAllActivityFiles(activity)),
  ];

  function open(file: Entry) {
    if ('idFichero' in file) return push('carouselFiles', { files: [file] });
    // The address is switched from download=0 to download=1 before the file is fetched; one
    // without that parameter is left as it is.
    const url = file.urlFichero?.replace('download=0', 'download=1');
    // A form's file can be listed before it exists. Then, or without an address, the person is
    // told to fill in the form first.
    if (file.existe && url) {
      return operations.submit(() => downloadAndOpen({ url, fileName: normalizeFileName(file.nombre) }));
    }
    return showAlert(t('MSG_atencion'), t('MSG_es_necesario_rellenar_el_formulario_antes_de_intentar_abrirlo__TAREAS'));
  }

  async function remove({ idFichero, nombre }: TaskFileRecord) {
    if (!(await confirmDeletion(t('MSG_pregunta_eliminar_archivo'), nombre))) return;
    // Hides the row before the request is sent. The updates work on the current list, so two
    // removals at the same time do not overwrite each other.
    setDeleted((ids) => [...ids, idFichero]);
    const outcome = await operations.submit(removeTaskFile(task.idTarea, idFichero));
    // A missing outcome counts as a failure too, and only this id is taken off the list, which
    // makes its row visible again.
    if (!outcome?.ok) setDeleted((ids) => ids.filter((id) => id !== idFichero));
  }

  const fileRow = (file: Entry) => (
    <ListRow
      left={<FileIconList file={file} />}
      title={file.nombre ?? ''}
      subtitle={file.fecha_str}
      onPress={() => open(file)}
      accessory={
        'idFichero' in file && canDeleteTaskFile(file) && <RemoveButton of={file.nombre} onPress={() => remove(file)} />
      }
    />
  );

  // The uploader stays mounted whatever the list shows, because the floating button opens it
  // through the ref. For an encrypted net it gets no place. Rows already known are shown while the
  // activity loads, with LoadHint above them; NotLoaded appears only when there are no rows and
  // the load is running or has failed, and EmptyState when there is truly nothing to list.
  return (
    <View style={AppStyles.container}>
      <FilesUploader
        ref={uploader}
        canCopyQuelvaFiles
        showNumFilesUploaded={false}
        place={estaRedCifrada(task.red) ? undefined : `task ${task.idTarea}`}
        typeFile={typeFiles.task}
        selectedNet={task.red}
        selectedGroup={task.grupo}
        attach={(file) => dispatch(addTaskFile(task.idTarea, describeFile(file, 'task')))}
      />
      {rows.length > 0 ? (
        <>
          <LoadHint loads={[load]} />
          <List
            data={rows}
            renderItem={({ item }) =>
              item.file ? fileRow(item.file) : <SidebarItemHeader text={item.heading ?? ''} />
            }
            ListFooterComponent={ListFinalMark}
          />
        </>
      ) : load.loading || load.failure ? (
        <NotLoaded load={load} icon="file" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      ) : (
        <EmptyState icon="file" title={t('MSG_no_hay_elementos')} />
      )}
      {canCreateComments(task) && (
        <FloatingActionButton
          label={t('MVL_adjuntar_archivos')}
          buttonColor={AppColors.highlight}
          icon={{ name: 'plus', color: AppColors.white, size: 25 }}
          onPress={() => uploader.current?.openSelectTypeFile()}
        />
      )}
    </View>
  );
}
