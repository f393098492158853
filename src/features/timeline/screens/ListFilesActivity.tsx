/*
 * Shows the files of an activity or a comment and attaches new ones. The floating button opens the
 * picker through the uploader's ref, the uploader hands each uploaded file to `attach`, and
 * `attach` dispatches the write that ties it to the post. A counter of running attachments keeps a
 * cover over the list meanwhile. The list itself comes from the `useFilesActivities` hook, so
 * nothing here adds the new file to it by hand.
 */
import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch } from '@/core/store/hooks';
import { addFileToActivity } from '@/features/activities/actions/writes';
import { ListElements } from '@/features/activities/elements/ListElements';
import { useFilesActivities } from '@/features/activities/useFilesActivities';
import { describeFile } from '@/features/files/attach/describeFile';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { typeFiles } from '@/features/files/FilesUtils';
import type { UploadedFileRecord } from '@/features/files/records';
import { estaRedCifrada } from '@/features/nets/NetUtils';
import { t } from '@/i18n';
import { inTurn } from '@/service/inTurn';

/** The files of an activity or a comment, for somebody who may attach more. */
export function ListFilesActivity({ route: { params } }: ScreenProps<'listFilesActivity'>) {
  const { activity, comment } = params;
  const dispatch = useAppDispatch();
  const files = useFilesActivities({ activity, comment });
  // Null until the uploader below has mounted, hence the optional call in the button.
  const uploader = useRef<FilesUploaderHandle>(null);
  // The next upload of a batch may end while the one before is still being attached.
  const [attaching, setAttaching] = useState(0);
  // Decides both whether a folder is demanded and whether the uploader is told the group at all;
  // without the demand it gets null.
  const needsFolder = !!activity.grupo?.carpetaObligatoria;

  // Runs once per uploaded file and may overlap with itself. The comment id stays undefined when
  // the files belong to the activity.
  async function attach(file: UploadedFileRecord) {
    const post = { idActividad: activity.idActividad, idComentario: comment?.idComentario };
    // The updater form matters because overlapping calls would otherwise count from a stale value.
    // Two files go 0, 1, 2, 1, 0, and the cover goes away at the last step rather than when the
    // first one ends.
    setAttaching((count) => count + 1);
    // The key holds the activity's id alone, so attachments to the activity and to any of its
    // comments share the same turn.
    const outcome = await dispatch(
      inTurn(
        `files:${activity.idActividad}`,
        addFileToActivity({ ...post, fichero: describeFile(file, 'addedToActivity') }),
      ),
    );
    setAttaching((count) => count - 1);
    // Handed back so that the uploader learns how the attachment ended.
    return outcome;
  }

  // `place` names the post to the uploader: activity 12 with comment 5 gives "post 12 5". It is
  // left undefined when the net is an encrypted one.
  return (
    <>
      <View style={AppStyles.container}>
        <ListElements typeElement="files" options={files} activity={activity} comment={comment} />
        <FloatingActionButton
          label={t('MVL_adjuntar_archivos')}
          buttonColor={AppColors.activityColor}
          icon={{ name: 'paperclip', color: AppColors.white, size: 25 }}
          onPress={() => uploader.current?.openSelectTypeFile()}
        />
        {attaching > 0 && (
          <View style={styles.cover}>
            <View style={styles.box}>
              <ActivityIndicator size="large" color={AppColors.primary} aria-label={t('MVL_cargando')} />
              <Text style={styles.text}>{t('MSG_actualizando_actividad')}</Text>
            </View>
          </View>
        )}
      </View>
      <FilesUploader
        ref={uploader}
        canCopyQuelvaFiles
        showNumFilesUploaded={false}
        place={estaRedCifrada(activity.red) ? undefined : `post ${activity.idActividad} ${comment?.idComentario ?? ''}`}
        typeFile={comment ? typeFiles.comment : typeFiles.activity}
        activity={activity}
        selectedNet={activity.red}
        selectedGroup={needsFolder ? activity.grupo : null}
        isRequiredFolder={needsFolder}
        attach={attach}
      />
    </>
  );
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: AppColors.darkGrayWithOpacity,
  },
  box: { alignItems: 'center', gap: 14, width: 200, padding: 20, borderRadius: 12, backgroundColor: AppColors.white },
  text: { fontSize: 15, textAlign: 'center', color: AppColors.textPrimary },
});
