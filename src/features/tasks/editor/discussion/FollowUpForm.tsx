import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MentionsList } from '@/components/editor/mentions/MentionsList';
import { usePlainMentions } from '@/components/editor/mentions/usePlainMentions';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { AttachButton, IconButton } from '@/components/ui/controls/IconButton';
import { Input } from '@/components/ui/controls/Input';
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
import { canCreateInternalComments } from '../../TasksUtils';
import { TargetLine } from '../TargetLine';

const NOTHING = { text: '', internal: false };

export type Target = { kind: 'response' | 'edit'; item: TaskFollowUpRecord; position: number };

type Props = { task: TaskRecord; target?: Target; aim: (target?: Target) => void; onUnsent: (has: boolean) => void };

export function FollowUpForm({ task, target, aim, onUnsent }: Props) {
  const uploader = useRef<FilesUploaderHandle>(null);
  const [text, setText] = useState('');
  const [internal, setInternal] = useState(false);
  const [uploading, setUploading] = useState(false);
  const [hasFiles, setHasFiles] = useState(false);
  const [known, setKnown] = useState<Target>();
  /** What was being written, while an edit takes its place. */
  const [setAside, putAside] = useState(NOTHING);
  if (known !== target) {
    const own = known?.kind === 'edit' ? setAside : { text, internal };
    const isEdit = target?.kind === 'edit';
    setKnown(target);
    putAside(isEdit ? own : NOTHING);
    setText(isEdit ? (target.item.textoPlano ?? '') : own.text);
    setInternal(!!target?.item.interno || (!isEdit && own.internal));
  }
  const users = useMemo(() => involvedPeople(task), [task]);
  const mentions = usePlainMentions(text, setText, users);
  const { busy, submit } = useSubmit();
  const hasText = !!text.trim();
  const edited = target?.kind === 'edit' ? target.item : undefined;
  const placeholder = t('MSG_publicar_un_seguimiento__TAREAS');
  const unsent = hasText || !!setAside.text || hasFiles || uploading;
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

  async function publish() {
    if (!(await submit(send))?.ok) return;
    // An edit may have begun meanwhile, and must not bring back what has been sent.
    if (!edited) putAside(NOTHING);
    uploader.current?.resetFiles();
    mentions.close();
    setText('');
    setInternal(false);
    aim(undefined);
  }

  function cancel() {
    if (!edited) setInternal(false);
    aim(undefined);
  }

  return (
    <View style={styles.form}>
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
        editable={!busy}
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
        <AttachButton disabled={busy} onPress={() => uploader.current?.openSelectTypeFile()} />
        <IconButton
          icon="at"
          size={24}
          label={t('MSG_menciones')}
          disabled={busy}
          onPress={mentions.toggle}
          style={styles.at}
        />
        <Button title={t('MSG_publicar')} disabled={!hasText || uploading} busy={busy} onPress={publish} />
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
  buttons: { flexDirection: 'row', alignItems: 'center' },
  at: { marginRight: 'auto' },
});
