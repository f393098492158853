import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { NotSent } from '@/components/ui/progress/NotSent';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import type { UploadedFileRecord } from '../records';
import { isRestricted } from './describeFile';
import { FilesSelect } from './FilesSelect';
import { createUploaderHandle, type FilesUploaderHandle, type UploaderOptions } from './uploaderHandle';
import { isPicked, nameOf, type QueueListeners } from './uploadQueue';
import { useUploadQueue } from './useUploadQueue';

export type { FilesUploaderHandle };

type Props = UploaderOptions & {
  ref?: Ref<FilesUploaderHandle>;
  /** Who can see what is being written: a file can be kept from some of them. */
  users?: readonly PersonRecord[] | null;
  /** Asks for `users` once more when they are needed and haven't come. */
  readUsers?: ServerAction<readonly PersonRecord[]>;
  /** Such as a chat. What could not be sent waits there, also after a restart; otherwise it ends with the uploader. */
  place?: Id;
  showNumFilesUploaded?: boolean;
  showPercentageProgress?: boolean;
  /**
   * Once for each finished file, with its address on the phone unless it was copied on the server. Return a promise
   * where that address is still read after a wait.
   */
  uploadFileCallback?: (file: UploadedFileRecord, localUri?: string) => unknown;
  /** Attaches each finished file to what is on show, for a screen without a composer. */
  attach?: QueueListeners['attach'];
  /** With the address on the phone of each file whose upload starts. */
  selectedImageCallback?: (localUri: string) => void;
  /** True while files are being uploaded or copied: a composer must not send meanwhile. */
  handleNotifyUploadingFile?: (state: { isUploading: boolean }) => void;
  /** Once, as soon as the handle can be used. */
  handleUploadFileIsReady?: () => void;
  /** After every change of the list, or of the files that could not be sent. */
  handleUploadFileIsUpdated?: QueueListeners['onChange'];
};

/** How every composer attaches files. It is driven through its handle, and draws only its progress and a count. */
export function FilesUploader({
  ref,
  users,
  readUsers,
  place,
  showNumFilesUploaded = true,
  showPercentageProgress,
  ...props
}: Props) {
  const { queue, files, unsent, sending, progress } = useUploadQueue(
    {
      onStart: (source) => isPicked(source) && props.selectedImageCallback?.(source.uri),
      onFile: (file, source) => props.uploadFileCallback?.(file, isPicked(source) ? source.uri : undefined),
      attach: props.attach,
      onBusy: (isUploading) => props.handleNotifyUploadingFile?.({ isUploading }),
      onChange: props.handleUploadFileIsUpdated,
    },
    place,
  );
  const options = useRef(props);
  useLayoutEffect(() => {
    options.current = props;
  });
  const [handle] = useState(() => createUploaderHandle(queue, () => options.current));
  useImperativeHandle(ref, () => handle);

  const tellReady = useEffectEvent(() => props.handleUploadFileIsReady?.());
  useEffect(() => void tellReady(), []);

  const [showsList, setShowsList] = useState(false);
  if (showsList && !files.length) setShowsList(false);
  const count =
    `${files.length} ${t(files.length === 1 ? 'MSG_archivo_adjunto' : 'MSG_ficheros_adjuntos')}`.toLowerCase();
  const warning = files.some((file) => isRestricted(file, users))
    ? ` *${t('MSG_hay_restricciones_de_visibilidad')}`
    : '';

  async function forgetUnsent() {
    const entries = unsent.map((file, id) => ({ id, name: nameOf(file.source), file }));
    const chosen = entries.length > 1 ? await chooseOption(entries) : entries[0];
    if (chosen && (await confirmDeletion(t('MSG_pregunta_eliminar_archivo'), chosen.name))) queue.forget([chosen.file]);
  }

  return (
    <View>
      {sending && sending.total > 1 && (
        <Text style={styles.batch}>
          {t('TEMPLATE_subiendo_NUM_de_TOTAL', { num: sending.num, total: sending.total })}
        </Text>
      )}
      {progress && <UploadingProgress {...progress} showPercentageProgress={showPercentageProgress} />}
      {unsent.length > 0 && (
        <NotSent
          text={`${t('MVL_sin_subir')}: ${unsent.map(({ source }) => nameOf(source)).join(', ')}`}
          retry={handle.retry}
          discard={forgetUnsent}
        />
      )}
      {showNumFilesUploaded && files.length > 0 && (
        <Touchable label={count + warning} onPress={() => setShowsList(true)} style={styles.countLine}>
          <Text style={styles.count}>
            {count}
            <Text style={styles.warning}>{warning}</Text>
          </Text>
        </Touchable>
      )}
      {showsList && (
        <FilesSelect
          queue={queue}
          files={files}
          typeFile={props.typeFile}
          users={users}
          readUsers={readUsers}
          onClose={() => setShowsList(false)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  batch: { paddingTop: 4, fontSize: 12, textAlign: 'center', color: AppColors.highlight },
  countLine: { paddingHorizontal: 15 },
  count: { fontSize: 14, color: AppColors.link },
  warning: { color: AppColors.warning },
});
