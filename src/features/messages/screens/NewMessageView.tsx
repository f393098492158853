/*
 * Lets the person write a new message or an answer, starting empty, from a draft, or from shared
 * text or files. The fields live in `written`, whereas the attached files stay in the uploader and
 * are asked for through its ref. The draft guard turns both into a draft while there is something
 * unsaved. `send` checks the content, waits for the uploads, dispatches `newMessage`, and tells
 * the guard only after success that there is nothing left to keep.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextEditorQuelva } from '@/components/editor/field/TextEditorQuelva';
import { BusyCover } from '@/components/ui/BusyCover';
import { BareInput } from '@/components/ui/controls/BareInput';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { useMe } from '@/core/store/hooks';
import { prepareContentHtmlToEdit } from '@/core/utils/text/mentions';
import { textToHtml } from '@/core/utils/textToHtml';
import { decodeEntities, getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { describeFiles } from '@/features/files/attach/describeFile';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { typeFiles } from '@/features/files/FilesUtils';
import type { AttachedFile, FileRecord, SharedContentRecord } from '@/features/files/records';
import { useDraftGuard } from '@/features/timeline/drafts/useDraftGuard';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { newMessage } from '../actions';
import { Recipients } from '../components/Recipients';
import { recipientsOfAnswer } from '../MessageUtils';
import type { InternalMessageRecord } from '../records';

/** At most one of them is given. */
type Params = {
  /** To answer. */
  message?: InternalMessageRecord;
  draft?: {
    publicId: string;
    timestamp: number;
    title?: string | null;
    content?: string;
    selectedUsers?: PersonRecord[];
    files?: AttachedFile[];
    /**
     * Present when the draft is of an answer, which then opens as an answer again.
     */
    message?: InternalMessageRecord | null;
  };
  /**
   * Text goes into the editor; content of type 'file' goes to the uploader once that is ready.
   */
  shareDataFromSelector?: SharedContentRecord;
  shareQuelvaFile?: FileRecord;
};

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    newMessage: Params | undefined;
  }
}

export function NewMessageView({ route }: ScreenProps<'newMessage'>) {
  const { draft, message, shareDataFromSelector: shared, shareQuelvaFile } = route.params ?? {};
  // A draft decides alone: one without a message is a new message.
  const answered = draft ? draft.message : message;
  const sharedText = shared && shared.type !== 'file' ? textToHtml(shared.value.text) : '';
  const me = useMe();
  // Computed once, on mount. The stored subject is HTML-escaped, so it is decoded for the input:
  // "Cubiertas &amp; zinc" becomes "Re: Cubiertas & zinc". As `||` is used, an answer's draft with
  // an empty title gets this subject too. A draft, shared text or a file from the app counts as
  // unsaved before anything is typed.
  const [written, setWritten] = useState(() => ({
    asunto: draft?.title || (answered ? `Re: ${decodeEntities(answered.asunto)}` : ''),
    texto: sharedText || prepareContentHtmlToEdit(draft?.content ?? ''),
    recipients: answered ? recipientsOfAnswer(answered, me) : (draft?.selectedUsers ?? []),
    unsaved: !!(draft || sharedText || shareQuelvaFile),
  }));
  const { asunto, texto, recipients, unsaved } = written;
  // Keeps the first text for the editor's `initHTML`, so what is typed is not fed back into it on
  // each keystroke.
  const [firstText] = useState(texto);
  const uploader = useRef<FilesUploaderHandle>(null);
  // A ref, so that `send` sees the state of this moment and not the one of the last drawing.
  const isUploading = useRef(false);
  const { busy, submit } = useSubmit();
  // A function because the uploader owns the list: each call gets the files of that moment, or
  // none before it is mounted.
  const attached = () => uploader.current?.getUploadedFiles() ?? [];
  // Merges into the latest state, so two changes in a row both survive. Any call marks the message
  // as unsaved, even with no field given.
  const change = (changes: Partial<typeof written>) =>
    setWritten((before) => ({ ...before, ...changes, unsaved: true }));
  const changeText = (html: string) => change({ texto: html });

  useHeader({ title: answered ? t('MSG_respuesta_a_mensaje') : undefined });
  const sent = useDraftGuard({
    unsaved,
    draft,
    // Called when a draft is wanted, and so reads the attached files then.
    toDraft: () => ({
      idEntidad: typeEntities.mensaje,
      idMensaje: answered?.idMensaje,
      asunto,
      texto,
      adjuntos: attached(),
      destinatarios: recipients.map(({ idPersona }) => ({ idPersona })),
    }),
    prepare: async () => uploader.current?.finish(),
  });

  // Runs when the uploader reports that it is ready, as its handle is needed here. The first
  // source that applies is used and the others are ignored.
  function attachWhatCame() {
    if (draft?.files?.length) uploader.current?.setUploadedFiles(draft.files);
    else if (shared?.type === 'file') void uploader.current?.uploadShareFile({ shareFiles: shared.values });
    else if (shareQuelvaFile) void uploader.current?.copyFile(shareQuelvaFile);
  }

  function send() {
    if (isUploading.current) return void showAlert(t('MSG_atencion'), t('MSG_subiendo_archivos'));
    // The confirm button only tests the raw HTML, so "<p></p>" would enable it; here the tags are
    // taken off first, and a message without text is stopped.
    if (!getTextWithoutHTML(texto).trim())
      return void showAlert(t('MSG_atencion'), t('MVL_no_hay_contenido_en_el_mensaje'));
    const sending: ServerAction = async (dispatch) => {
      // Uploads must be finished before `attached()` is read below. If they do not finish, nothing
      // is sent and the outcome is a cancellation.
      if (!(await uploader.current?.finish())) return CANCELLED;
      // Recipients travel as pairs joined by commas: persons 5 and 8 in environments 1 and 3 give
      // "5:1,8:3". The person's own `idEntorno` goes before the one inside `entorno`.
      const outcome = await dispatch(
        newMessage({
          asunto,
          texto,
          idsPersonasEntornosPara: recipients
            .map(({ idPersona, idEntorno, entorno }) => `${idPersona}:${idEntorno ?? entorno?.idEntorno}`)
            .join(','),
          ficheros: describeFiles(attached(), 'message'),
          idMensajeDelQueEsRespuesta: answered?.idMensaje,
        }),
      );
      // After a failure the guard is not told, so the text still counts as unsaved.
      if (outcome.ok) sent();
      return outcome;
    };
    void submit(sending);
  }

  // An answer shows neither recipients nor subject, but both were filled in on mount and are sent
  // all the same.
  return (
    <>
      {!answered && (
        <>
          <Recipients chosen={recipients} onChange={(chosen) => change({ recipients: chosen })} />
          <View style={styles.subject}>
            <BareInput
              aria-label={t('MSG_asunto')}
              placeholder={t('MSG_asunto')}
              value={asunto}
              onChangeText={(typed) => change({ asunto: typed })}
            />
          </View>
        </>
      )}
      <TextEditorQuelva initHTML={firstText} onEdit={changeText} onTextChange={changeText} />
      <FilesUploader
        // Never emptied: a session that expires asks for the draft's files after the uploader has gone.
        ref={(handle) => {
          uploader.current = handle ?? uploader.current;
        }}
        typeFile={typeFiles.message}
        canCopyQuelvaFiles
        handleUploadFileIsReady={attachWhatCame}
        handleNotifyUploadingFile={(state) => {
          // The files are not part of `written`, so the empty change after this is what marks the
          // message as unsaved when an upload begins or ends.
          isUploading.current = state.isUploading;
          change({});
        }}
      />
      <FooterScreen
        leftComponent={
          <HeaderButton
            glyph="paperclip"
            label={t('MVL_adjuntar_archivos')}
            onPress={() => uploader.current?.openSelectTypeFile()}
          />
        }
        confirmBtnText={t('MSG_publicar')}
        confirmBtnAction={send}
        confirmBtnDisabled={recipients.length === 0 || !asunto.trim() || !texto.trim()}
      />
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  subject: {
    flexDirection: 'row',
    minHeight: 52,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.gray,
  },
});
