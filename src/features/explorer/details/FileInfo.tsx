/*
 * Draws a file's page: preview, name, download progress, buttons and details. `useLocalCopy` tells
 * whether the device has a copy and supplies `open` and `remove`; the preview's frame and the main
 * button share that same `open`. `Progress` follows the download in the store by the file's id,
 * while `Preview` chooses between the server's picture, the local copy and a plain icon.
 */
import { memo, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { cancelDownload } from '@/features/files/download/downloads';
import {
  extensionesImagenes,
  extensionesPrevisualizacion,
  extensionOf,
  getTypeFile,
  getURLFile,
  isInfected,
} from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { FileDetails } from './FileDetails';
import { useLocalCopy } from './useLocalCopy';

/** One page of the carousel. */
export const FileInfo = memo(({ file }: { file: FileRecord }) => {
  // `path` counts only when `hasCopy` is true, which is why `Preview` gets it under that
  // condition.
  const { path, hasCopy, isDownloading, open, remove } = useLocalCopy(file);
  // Disables both the frame and the main button, as either one calls `open`.
  const isBlocked = isInfected(file);
  const { ofimatica, permisos } = file;
  // The online button needs the file's permissions, the `iniciarEnCollabora` flag and an address;
  // if one is missing, it is left out. `puedeEditar` only chooses its label, edit or show.
  const urlCollabora = permisos && ofimatica?.iniciarEnCollabora ? ofimatica.collabora?.urlCollabora : undefined;

  // The progress wrapper stays in place without a download, and its minimum height keeps some room
  // free above the buttons. During a download the cancel button replaces the main one.
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Touchable label={file.nombre ?? ''} disabled={isBlocked} onPress={open} style={styles.frame}>
        <Preview file={file} localPath={hasCopy ? path : undefined} />
      </Touchable>
      <Text role="heading" selectable style={styles.name}>
        {file.nombre}
      </Text>
      <View style={styles.progress}>{isDownloading && <Progress file={file} />}</View>
      <View style={styles.buttons}>
        {!!urlCollabora && (
          <Button
            type="outline"
            color={AppColors.highlight}
            icon={getTypeFile(extensionOf(file)).iconName}
            title={t(permisos?.puedeEditar ? 'MSG_editar_online' : 'MSG_mostrar')}
            onPress={() => push('collabora', { urlCollabora })}
          />
        )}
        {isDownloading ? (
          <Button title={t('MVL_cancelar')} onPress={() => cancelDownload(file.idFichero)} style={styles.main} />
        ) : (
          <Button
            icon={hasCopy ? undefined : 'download'}
            title={t(hasCopy ? 'MSG_abrir' : 'MSG_descargar')}
            disabled={isBlocked}
            onPress={open}
            style={styles.main}
          />
        )}
      </View>
      <FileDetails file={file} />
      {hasCopy && (
        <Button
          type="outline"
          color={AppColors.error}
          icon="eraser"
          title={t('MSG_eliminar_copia_local_del_archivo')}
          onPress={remove}
          style={styles.remove}
        />
      )}
    </ScrollView>
  );
});

function Progress({ file }: { file: FileRecord }) {
  // Selected here and not in the page, so that a step of the download redraws this part alone. A
  // file without a download entry gives undefined.
  const progress = useAppSelector(({ downloadManager }) => downloadManager.downloadFiles[file.idFichero]?.progress);
  // Undefined and 0 both count as not yet started and show the scanning text; the bar takes over
  // from the first progress above 0.
  if (!progress) return <Text style={styles.scanning}>{`${t('MSG_escaneando_en_busca_de_virus')} ...`}</Text>;
  return <UploadingProgress typeProcessFile="downloading" uploadProgress={progress} showPercentageProgress />;
}

function Preview({ file, localPath }: { file: FileRecord; localPath?: string }) {
  const extension = extensionOf(file);
  const [localUri, setLocalUri] = useState<string>();
  // Holds the addresses that failed rather than one flag, so that a broken layer does not hide the
  // other and a new address gets its own try.
  const [failed, setFailed] = useState<readonly string[]>([]);
  // Only a picture can be shown from its local copy. A PDF on the device gives undefined here and
  // depends on the server's preview, if its extension has one.
  const localPicture = extensionesImagenes.includes(extension) ? localPath : undefined;
  useEffect(() => {
    // The path has to be turned into an address that an image can show, which takes a moment. If
    // that fails, the server's preview or the icon simply stays.
    if (localPicture) files.showableUri(localPicture).then(setLocalUri, () => {});
    // Clears the address when the path changes or goes, so that a removed copy does not stay on
    // show.
    return () => setLocalUri(undefined);
  }, [localPicture]);

  // The sharper local copy lies over the server's preview, which shows until it has been drawn.
  const server = extensionesPrevisualizacion.includes(extension) && getURLFile({ file, preview: true });
  // Later layers are drawn over earlier ones, so the local copy has to come second. With both
  // present the list is [server, local]; if the local one fails, [server]; if both fail, it is
  // empty and the icon appears. The filter also drops the `false` of an extension without a
  // preview.
  const layers = [server, localUri].filter((uri): uri is string => !!uri && !failed.includes(uri));
  const { iconName, color } = getTypeFile(extension);
  if (!layers.length) return <Icon name={iconName} light size={100} color={color} />;
  return layers.map((uri) => (
    <ImageQuelva
      key={uri}
      aria-hidden
      source={{ uri }}
      resizeMode="cover"
      onError={() => setFailed([...failed, uri])}
      style={styles.picture}
    />
  ));
}

/**
 * `picture` is positioned absolutely so that the layers cover each other instead of lining up. It
 * repeats the frame's 200 by 150 and its radius of 10, so these values have to change together.
 */
const styles = StyleSheet.create({
  page: { ...pageColumn, paddingVertical: 20 },
  frame: {
    alignSelf: 'center',
    alignItems: 'center',
    width: 200,
    height: 150,
    borderRadius: 10,
    backgroundColor: AppColors.white,
    boxShadow: '0 1px 6px rgba(0, 0, 0, 0.3)',
  },
  picture: { position: 'absolute', width: 200, height: 150, borderRadius: 10 },
  name: {
    marginTop: 20,
    paddingHorizontal: 16,
    paddingVertical: 10,
    fontSize: 16,
    fontWeight: '500',
    textAlign: 'center',
    color: AppColors.textPrimary,
    backgroundColor: AppColors.lightGray,
  },
  progress: { minHeight: 20, justifyContent: 'center' },
  scanning: { padding: 12, textAlign: 'center', color: AppColors.textSecondary },
  buttons: { flexDirection: 'row', justifyContent: 'space-evenly', marginBottom: 12 },
  main: { minWidth: 150 },
  remove: { alignSelf: 'center', marginTop: 16 },
});
