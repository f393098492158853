import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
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

const NOTHING = { text: '', internal: false };

export type Target = { kind: 'response' | 'edit'; item: TaskFollowUpRecord; position: number };

type Props = { task: TaskRecord; target?: Target; aim: (target?: Target) => void; onUnsent: (has: boolean) => void };

function useAttachments() {
  const uploader = useRef<FilesUploaderHandle>(null);
  const [uploading, setUploading] = useState(false);
  const [hasFiles, setHasFiles] = useState(false);
  return { uploader, uploading, setUploading, hasFiles, setHasFiles };
}

export function FollowUpForm({ task, target, aim, onUnsent }: Props) {
  // Files attached to a new follow-up must not go with an edit that takes its place.
  const [own, ofEdit] = [useAttachments(), useAttachments()];
  const [text, setText] = useState('');
  const [internal, setInternal] = useState(false);
  const [known, setKnown] = useState<Target>();
  /** What was being written, while an edit takes its place. */
  const [setAside, putAside] = useState(NOTHING);
  if (known !== target) {
    const written = known?.kind === 'edit' ? setAside : { text, internal };
    const isEdit = target?.kind === 'edit';
    setKnown(target);
    putAside(isEdit ? written : NOTHING);
    setText(isEdit ? (target.item.textoPlano ?? '') : written.text);
    setInternal(!!target?.item.interno || (!isEdit && written.internal));
  }
  const users = useMemo(() => involvedPeople(task), [task]);
  const mentions = usePlainMentions(text, setText, users);
  const { busy, submit } = useSubmit();
  const hasText = !!text.trim();
  const edited = target?.kind === 'edit' ? target.item : undefined;
  const { uploader, uploading } = edited ? ofEdit : own;
  const allowed = canCreateComments(task);
  const placeholder = t('MSG_publicar_un_seguimiento__TAREAS');
  const unsent = hasText || !!setAside.text || [own, ofEdit].some((files) => files.hasFiles || files.uploading);
  useEffect(() => onUnsent(unsent), [onUnsent, unsent]);

  const send: ServerAction<unknown> = async (dispatch) => {
    if (!(await uploader.current?.finish())) return CANCELLED;
    const parsed = parseContentToGetMentions({ content: text, users });
    const fields = {
      idTarea: task.idTarea,
      texto: parsed.result,
      idsPersonasMencionadas: parsed.mentions.join(','),
      idSeguimientoResponde: edited ? edited.idSeguimientoResponde : target?.item.idSeguimiento,
      seguimientoInterno: internal,
      files: uploader.current?.getUploadedFiles().map((file) => describeFile(file, 'task')),
    };
    return dispatch(edited ? editCommentTask(edited.idSeguimiento, fields) : addCommentTask(fields));
  };

  const latest = useRef(target);
  useLayoutEffect(() => {
    latest.current = target;
  });

  async function publish() {
    if (!(await submit(send))?.ok) return;
    // An edit may have begun meanwhile. It goes on, and must not bring back what has been sent.
    const other = latest.current !== target && latest.current?.kind === 'edit';
    if (!edited) putAside(NOTHING);
    if (!edited || !other) uploader.current?.resetFiles();
    if (other) return;
    mentions.close();
    setText('');
    setInternal(false);
    aim(undefined);
  }

  function cancel() {
    if (!edited) setInternal(false);
    aim(undefined);
  }

  const files = (of: ReturnType<typeof useAttachments>) => (
    <FilesUploader
      ref={of.uploader}
      canCopyQuelvaFiles
      typeFile={typeFiles.task}
      selectedNet={task.red}
      selectedGroup={task.grupo}
      handleNotifyUploadingFile={({ isUploading }) => of.setUploading(isUploading)}
      handleUploadFileIsUpdated={(files, unsent) => of.setHasFiles(files.length + unsent.length > 0)}
    />
  );

  if (!allowed && !unsent) return null;
  return (
    <View style={styles.form}>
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
          onChange={setInternal}
          labelStyle={styles.internal}
        />
      )}
      <View style={styles.buttons}>
        <AttachButton disabled={busy || !allowed} onPress={() => uploader.current?.openSelectTypeFile()} />
        <IconButton
          icon="at"
          size={24}
          label={t('MSG_menciones')}
          disabled={busy || !allowed}
          onPress={mentions.toggle}
          style={styles.at}
        />
        <Button title={t('MSG_publicar')} disabled={!hasText || uploading || !allowed} busy={busy} onPress={publish} />
      </View>
      <View style={edited && styles.aside}>{files(own)}</View>
      {edited && <View key={edited.idSeguimiento}>{files(ofEdit)}</View>}
      <MentionsList {...mentions.list} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { ...pageColumn, gap: 2, padding: 12, paddingBottom: 6 },
  field: { minHeight: 64, maxHeight: 140, paddingVertical: 10, fontSize: 14, textAlignVertical: 'top' },
  internal: { fontSize: 13 },
  aside: { display: 'none' },
  buttons: { flexDirection: 'row', alignItems: 'center' },
  at: { marginRight: 'auto' },
});
