/*
 * Lists a ticket's comments below a form for adding one, with files attached. The form keeps the
 * text itself, while the files live in the uploader and are reached through a ref; two flags
 * mirror the uploader's state so that the form can react to it. Publishing first lets the uploader
 * finish, then sends text and files as one comment, and clears the form only on success. The list
 * draws what the ticket holds, so a new comment appears through an updated ticket and not through
 * the form.
 */
import { memo, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { Button } from '@/components/ui/controls/Button';
import { AttachButton } from '@/components/ui/controls/IconButton';
import { Input } from '@/components/ui/controls/Input';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { describeFiles } from '@/features/files/attach/describeFile';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { FileIconList } from '@/features/files/components/FileIconList';
import { typeFiles } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { addIncidenceComment } from '../../actions/tickets';
import { asGroup, asNet, canCreateComments } from '../../IncidencesUtils';
import type { IncidenceCommentRecord, IncidenceRecord } from '../../records';
import { Portrait } from './AffectedPersons';
import { openFile } from './IncidenceFiles';

export function IncidenceComments({ ticket }: { ticket: IncidenceRecord }) {
  return (
    <>
      <CommentForm ticket={ticket} />
      <List
        data={ticket.comentarios}
        keyExtractor={({ idComentario }) => String(idComentario)}
        renderItem={({ item }) => <Comment comment={item} />}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={pageColumn}
        ItemSeparatorComponent={() => <SeparatorItem />}
        ListEmptyComponent={<EmptyState icon="comments" title={t('MVL_no_hay_comentarios')} />}
        ListFooterComponent={ListFinalMark}
      />
    </>
  );
}

/**
 * Rights can be lost while somebody is typing, since they are worked out from the current ticket
 * on each render. The form therefore distinguishes being allowed to comment from holding something
 * unsent, and disappears only when neither is true.
 */
function CommentForm({ ticket }: { ticket: IncidenceRecord }) {
  const { idTicket, ambito, seccion } = ticket;
  const allowed = canCreateComments(ticket);
  const uploader = useRef<FilesUploaderHandle>(null);
  const [text, setText] = useState('');
  const [uploading, setUploading] = useState(false);
  const [hasFiles, setHasFiles] = useState(false);
  const { busy, submit } = useSubmit();
  // The trimmed text decides whether there is anything to publish and is what gets sent, while the
  // field keeps the text as typed. Three spaces leave an empty string here, so the publish button
  // stays disabled.
  const texto = text.trim();
  const placeholder = t('MSG_publicar_un_seguimiento__TAREAS');
  // Covers files as well as text, and also an upload that has only begun, when no file may be in
  // the list yet. Leaving the screen in any of these states goes through mayDiscard.
  const unsent = !!texto || hasFiles || uploading;
  useLeaveGuard(unsent, mayDiscard);

  // Runs as a single action inside submit, so that the form is busy during the wait for the files
  // too and not only during the request. The order matters: the uploaded files are read after
  // finish, when the list is complete.
  const send: ServerAction<unknown> = async (dispatch) => {
    // An unfinished upload, or an uploader that is not mounted, ends the action as cancelled
    // before any request is made. A comment is thus not sent without files that its author
    // attached.
    if (!(await uploader.current?.finish())) return CANCELLED;
    const files = uploader.current?.getUploadedFiles() ?? [];
    const ficheros = files.length > 0 ? describeFiles(files, 'ticketComment') : undefined;
    return dispatch(addIncidenceComment({ idTicket, texto, ficheros }));
  };

  // A failed or cancelled sending returns before the clearing, so text and files stay in place for
  // another attempt. Files are cleared through the handle because the uploader owns them.
  async function publish() {
    if (!(await submit(send))?.ok) return;
    setText('');
    uploader.current?.resetFiles();
  }

  // With text, files or an upload pending, the form stays although commenting is no longer
  // allowed: the notice explains why, the controls are disabled and the text remains visible.
  // Returning null on the missing right alone would make a half-written comment vanish.
  if (!allowed && !unsent) return null;
  return (
    <View style={styles.form}>
      <FailureNotice text={!allowed && t('MVL_ya_no_se_puede_comentar_este_ticket')} />
      <Input
        multiline
        aria-label={placeholder}
        placeholder={placeholder}
        value={text}
        onChangeText={setText}
        editable={allowed && !busy}
        style={styles.field}
      />
      <View style={styles.buttons}>
        <AttachButton disabled={busy || !allowed} onPress={() => uploader.current?.openSelectTypeFile()} />
        <Button title={t('MSG_publicar')} disabled={!texto || uploading || !allowed} busy={busy} onPress={publish} />
      </View>
      <FilesUploader
        ref={uploader}
        canCopyQuelvaFiles
        typeFile={typeFiles.comment}
        selectedNet={ambito && asNet(ambito)}
        selectedGroup={ambito && seccion && asGroup(ambito, seccion)}
        handleNotifyUploadingFile={({ isUploading }) => setUploading(isUploading)}
        handleUploadFileIsUpdated={(files, unsent) => setHasFiles(files.length + unsent.length > 0)}
      />
    </View>
  );
}

/**
 * The person id that marks a comment as having no human author. Such a comment gets no portrait,
 * whereas one without any persona still gets one, because undefined differs from -1.
 */
const BY_THE_PLATFORM = -1;
/** By the comment's kind. The blue is a tint, so that the text's own colours stay readable on it. */
const BOXES: Partial<Record<number, object>> = {
  0: { backgroundColor: '#eee' },
  2: { backgroundColor: '#1976D226', borderLeftWidth: 4, borderLeftColor: '#1976D2' },
};

/**
 * Memoised on the comment object, so typing in the form or a new entry in the list leaves rows
 * with unchanged records alone. A text for supervisors takes precedence, and an empty one falls
 * back to the common text. A comment without a kind looks up -1, which has no entry in BOXES, and
 * so gets a plain box; kind 0 is a real entry, which is why the fallback uses ?? and not ||.
 */
const Comment = memo(({ comment }: { comment: IncidenceCommentRecord }) => (
  <View style={styles.comment}>
    {comment.persona?.idPersona !== BY_THE_PLATFORM && <Portrait person={comment.persona} />}
    <View style={[styles.box, BOXES[comment.tipo?.id ?? -1]]}>
      <HTMLRender selectable text={comment.textoSupervisores || comment.texto} />
      {comment.ficheros?.map((file) => (
        <Touchable key={file.idFichero} label={file.nombre ?? ''} onPress={() => openFile(file)} style={styles.file}>
          <FileIconList file={file} iconSize={25} />
          <Text numberOfLines={1} ellipsizeMode="middle" style={styles.fileName}>
            {file.nombre}
          </Text>
        </Touchable>
      ))}
      <Text numberOfLines={1} style={styles.date}>
        {[comment.fecha_str, comment.antiguedad && `(${comment.antiguedad})`].join(' ')}
      </Text>
    </View>
  </View>
));

const styles = StyleSheet.create({
  form: { ...pageColumn, gap: 8, padding: 12 },
  field: { minHeight: 88, maxHeight: 160, paddingVertical: 10, textAlignVertical: 'top' },
  buttons: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  comment: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: 12 },
  box: { flex: 1, gap: 6, padding: 10, borderRadius: 8 },
  file: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingRight: 8,
    borderRadius: 6,
    backgroundColor: AppColors.sidebarHeaderSection,
  },
  fileName: { flex: 1, fontSize: 14, color: AppColors.textPrimary },
  date: { fontSize: 12, color: AppColors.closeIconColor },
});
