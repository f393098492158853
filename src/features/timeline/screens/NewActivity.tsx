/*
 * Lays out the editor for a publication and leaves its state to `useComposer`, which supplies the
 * title, the opening text, the busy flag and the submit handler. The params decide the variant: a
 * comment has no title field, and a closing thread brings up a warning. The people who may be
 * mentioned are loaded by the composer and serve the editor and the uploader alike. The editor's
 * shared data is reset when the screen goes away.
 */
import { useEffect, useMemo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { resetEditorData } from '@/components/editor/editorData';
import { TextEditorQuelva } from '@/components/editor/field/TextEditorQuelva';
import { BusyCover } from '@/components/ui/BusyCover';
import { BareInput } from '@/components/ui/controls/BareInput';
import { AttachButton } from '@/components/ui/controls/IconButton';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { FilesUploader } from '@/features/files/attach/FilesUploader';
import { typeFiles } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { ChosenRows, Header } from '../compose/Header';
import { commentedId } from '../compose/publication';
import { useComposer } from '../compose/useComposer';

/**
 * Given to the input as its limit, so characters beyond it cannot be typed.
 */
const LONGEST_TITLE = 80;

/** Writes an activity or a comment, new or edited, and the text that closes or reopens a thread. */
export function NewActivity({ route: { params } }: ScreenProps<'newActivity'>) {
  const { selectedNet, selectedGroup, selectedUserNewThread, close } = params;
  const isComment = !!commentedId(params);
  const composer = useComposer(params);
  const users = composer.candidates.data;
  // The row for everybody is added when there are at least two candidates: three people give four
  // rows, one person gives one. While the candidates are not there, the value stays undefined.
  const mentionable = useMemo(
    () => (users && users.length > 1 ? [{ idPersona: 'all', nombre: t('MSG_todos') }, ...users] : users),
    [users],
  );
  const needsFolder = !!selectedGroup.carpetaObligatoria;

  useHeader({ title: isComment ? t('MSG_nuevo_comentario') : undefined });
  // The function is returned, not called, so React runs it as the cleanup on unmount. Calling it
  // here instead would wipe the editor data just after the first render.
  useEffect(() => resetEditorData, []);
  // Warns on opening, and again only if `close` changes to another truthy value; typing does not
  // bring the alert back.
  useEffect(() => {
    if (close)
      void showAlert(
        t('MSG_cerrar_actividad'),
        t('MVL_usted_se_dispone_a_cerrar_un_hilo_tenga_en_cuenta_que_habra_personas_que_no_podran_volver_a_escribir'),
      );
  }, [close]);

  // Reads the ref at the moment of the press, since the uploader mounts together with this button.
  const paperclip = <AttachButton onPress={() => composer.uploader.current?.openSelectTypeFile()} />;
  // The busy cover lies inside the container, so it does not reach the footer; that is why the
  // footer disables its button and drops the paperclip by itself while busy. The props spread from
  // the composer come last in the editor and in the uploader, so they win over a prop of the same
  // name written before them. A new thread with a chosen user uploads its files as comment files
  // although it still shows the title field.
  return (
    <>
      <Header {...params} />
      <View style={AppStyles.container}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
          <ChosenRows {...params} />
          {!isComment && (
            <View style={styles.titleLine}>
              <BareInput
                multiline
                aria-label={t('MSG_escribe_un_titulo_opcional')}
                placeholder={t('MSG_escribe_un_titulo_opcional')}
                maxLength={LONGEST_TITLE}
                value={composer.titulo}
                onChangeText={composer.changeTitle}
                style={styles.title}
              />
            </View>
          )}
          <TextEditorQuelva
            canMention
            canAddImages
            statsEnabled
            initHTML={composer.opening.html}
            placeholder={t('MSG_escribe_aqui_para_mencionar_a_personas_pulsa_ARROBA')}
            usersCanBeMentioned={mentionable}
            {...composer.editorProps}
          />
        </ScrollView>
        {/* The uploader stays clear of it, so that the upload of the text's pictures can be cancelled. */}
        {composer.busy && <BusyCover />}
      </View>
      <FilesUploader
        ref={composer.uploader}
        canCopyQuelvaFiles
        typeFile={isComment || selectedUserNewThread ? typeFiles.comment : typeFiles.activity}
        selectedNet={selectedNet}
        selectedGroup={needsFolder ? selectedGroup : null}
        isRequiredFolder={needsFolder}
        users={users}
        readUsers={composer.readCandidates}
        {...composer.uploaderProps}
      />
      <FooterScreen
        leftComponent={!composer.busy && paperclip}
        confirmBtnText={t('MSG_publicar')}
        confirmBtnAction={composer.handleSubmit}
        confirmBtnDisabled={!composer.hasText || composer.busy}
      />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, ...pageColumn },
  titleLine: {
    flexDirection: 'row',
    paddingHorizontal: 20,
    paddingTop: 6,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.lightGray,
  },
  title: { fontSize: 18, fontWeight: '500', color: AppColors.primary },
});
