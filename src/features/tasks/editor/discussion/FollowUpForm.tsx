/*
 * Draws the form that writes a follow-up on a task: a new one, an answer to another or a change to
 * an existing one, depending on which target the parent passes. Text, tick and file flags are kept
 * here as state, while the files themselves stay with the uploader and are reached through its
 * ref. Publishing runs the send action through useSubmit, which waits for the uploads, gathers the
 * fields and dispatches them. The form empties itself and releases its target only after a
 * successful result. Meanwhile an effect tells the parent whether something is still unsent.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MentionsList } from '@/components/editor/mentions/MentionsList';
import { usePlainMentions } from '@/components/editor/mentions/usePlainMentions';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { AttachButton, IconButton } from '@/components/ui/controls/IconButton';
import { Input } from '@/components/ui/controls/Input';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { pageColumn } from '@/components/ui/theme';
import { parseContentToGetMentions } from '@/core/utils/TextUtils';
import { describeFile } from '@/features/files/attach/describeFile';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { typeFiles } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { addCommentTask, editCommentTask } from '../../actions/followUps';
import type { TaskFollowUpRecord, TaskRecord } from '../../records';
import { involvedPeople } from '../../rules/people';
import { canCreateComments, canCreateInternalComments } from '../../TasksUtils';
import { TargetLine } from '../TargetLine';

/** A follow-up, and its number in the list. */
export type Target = { item: TaskFollowUpRecord; position: number };

/**
 * With neither edited nor answered, the form writes a follow-up that stands on its own.
 */
type Props = {
  task: TaskRecord;
  /** The follow-up that this changes. Without it, this writes a new one. */
  edited?: Target;
  /** The follow-up that the new one answers. */
  answered?: Target;
  /** The target was cancelled, or what was aimed at it has been sent. */
  release: (target: Target) => void;
  /** An edit takes its place for a while. */
  hidden?: boolean;
  /**
   * Called with true while there is text, a file or an upload that would be lost, and with false
   * once that is over or the form unmounts.
   */
  onUnsent: (has: boolean) => void;
};

export function FollowUpForm({ task, edited, answered, release, hidden, onUnsent }: Props) {
  // An edit wins over an answer if both are given. The target line, the internal mark and the
  // release all follow this one value.
  const target = edited ?? answered;
  const uploader = useRef<FilesUploaderHandle>(null);
  const [uploading, setUploading] = useState(false);
  const [hasFiles, setHasFiles] = useState(false);
  // Kept without a setter, so it holds the text from the first render even if the record is read
  // again. That makes it the fixed point that unsent compares with; another follow-up needs a new
  // instance of the form.
  const [textAtFirst] = useState(edited?.item.textoPlano ?? '');
  const [text, setText] = useState(textAtFirst);
  const [ticked, setTicked] = useState(false);
  // An answer to an internal follow-up, or an edit of one, is internal whatever the tick says. The
  // check box is disabled in that case, so it shows the forced value.
  const internal = ticked || !!target?.item.interno;
  const users = useMemo(() => involvedPeople(task), [task]);
  const mentions = usePlainMentions(text, setText, users);
  const { busy, submit } = useSubmit();
  const hasText = !!text.trim();
  const allowed = canCreateComments(task);
  const placeholder = t('MSG_publicar_un_seguimiento__TAREAS');
  // Blanks at either end do not count as a change: an edit of "Hola" that now reads "Hola " is not
  // unsent. Files count even without text, and so does an upload that is still running.
  const unsent = text.trim() !== textAtFirst.trim() || hasFiles || uploading;
  // The cleanup takes the report back, so a form that unmounts with text in it does not leave the
  // parent believing that something is unsent.
  useEffect(() => {
    onUnsent(unsent);
    return () => onUnsent(false);
  }, [onUnsent, unsent]);

  // The tick belongs to the text that it was set for.
  const [known, setKnown] = useState(answered);
  // Setting state during the render makes React render again at once, before the old tick is
  // painted. Recording the new value in known first is what ends the repetition. With text already
  // typed the tick stays, so a private message does not turn public because another answer was
  // chosen.
  if (known !== answered) {
    setKnown(answered);
    if (!hasText) setTicked(false);
  }

  // Nothing is dispatched if the uploader is absent or its finish gives a falsy result. The wait
  // has to come before getUploadedFiles is read below, or files still on their way would be left
  // out of the fields.
  const send: ServerAction<unknown> = async (dispatch) => {
    if (!(await uploader.current?.finish())) return CANCELLED;
    const parsed = parseContentToGetMentions({ content: text, users });
    // An edit passes on the follow-up that the original already answered, so changing the text
    // does not detach it from its thread. A new follow-up points to the answered one, or to none.
    const fields = {
      idTarea: task.idTarea,
      texto: parsed.result,
      idsPersonasMencionadas: parsed.mentions.join(','),
      idSeguimientoResponde: edited ? edited.item.idSeguimientoResponde : answered?.item.idSeguimiento,
      seguimientoInterno: internal,
      files: uploader.current?.getUploadedFiles().map((file) => describeFile(file, 'task')),
    };
    return dispatch(edited ? editCommentTask(edited.item.idSeguimiento, fields) : addCommentTask(fields));
  };

  // On any result that is not ok this returns early, so text, tick and files remain for another
  // try. An edit does not clear its text, because the release makes the parent remove that form.
  // The target is the one from the render in which the button was pressed, which lets the parent
  // recognise it.
  async function publish() {
    if (!(await submit(send))?.ok) return;
    mentions.close();
    uploader.current?.resetFiles();
    if (!edited) {
      setText('');
      setTicked(false);
    }
    if (target) release(target);
  }

  // Text and files are left alone here. A cancelled answer therefore goes on as an ordinary new
  // follow-up, whereas a cancelled edit disappears with its form.
  function cancel() {
    setTicked(false);
    if (target) release(target);
  }

  // If the permission is lost while something is unsent or being edited, the form stays with a
  // notice and disabled controls, so the text can still be read. This return has to come after all
  // the hooks, whose order may not vary between renders.
  if (!allowed && !unsent && !edited) return null;
  return (
    <View style={[styles.form, hidden && styles.hidden]}>
      {!allowed && <FailureNotice text={t('MVL_ya_no_se_puede_escribir_en_esta_tarea')} />}
      {target && (
        <TargetLine
          text={
            edited
              ? t('TEMPLATE_editando_el_seguimiento_REF__TAREAS', { ref: target.position })
              : `${t('MVL_en_respuesta_a')} #${target.position}`
          }
          onCancel={cancel}
        />
      )}
      <Input
        multiline
        aria-label={placeholder}
        placeholder={placeholder}
        editable={allowed && !busy}
        style={styles.field}
        {...mentions.input}
      />
      {canCreateInternalComments(task) && (
        <CheckBox
          label={t('MSG_mensaje_interno_visible_solo_por_las_personas_implicadas_en_la_tarea')}
          color="#baadfa"
          checked={internal}
          disabled={!!target?.item.interno}
          onChange={setTicked}
          labelStyle={styles.internal}
        />
      )}
      <View style={styles.buttons}>
        <AttachButton disabled={busy || !allowed} onPress={() => uploader.current?.openSelectTypeFile()} />
        <IconButton
          icon="at"
          size={24}
          label={t('MSG_menciones')}
          aria-expanded={mentions.list.open}
          disabled={busy || !allowed}
          onPress={mentions.toggle}
          style={styles.at}
        />
        <Button title={t('MSG_publicar')} disabled={!hasText || uploading || !allowed} busy={busy} onPress={publish} />
      </View>
      <FilesUploader
        ref={uploader}
        canCopyQuelvaFiles
        typeFile={typeFiles.task}
        selectedNet={task.red}
        selectedGroup={task.grupo}
        handleNotifyUploadingFile={({ isUploading }) => setUploading(isUploading)}
        handleUploadFileIsUpdated={(files, unsent) => setHasFiles(files.length + unsent.length > 0)}
      />
      <MentionsList {...mentions.list} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { ...pageColumn, gap: 2, padding: 12, paddingBottom: 6 },
  field: { minHeight: 64, maxHeight: 140, paddingVertical: 10, fontSize: 14, textAlignVertical: 'top' },
  internal: { fontSize: 13 },
  hidden: { display: 'none' },
  buttons: { flexDirection: 'row', alignItems: 'center' },
  at: { marginRight: 'auto' },
});
