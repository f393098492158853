/*
 * The text field for adding a checklist item, inserting one before another, or editing one,
 * depending on target. Starting an edit puts the unfinished text of a new item aside, and ending
 * it brings that text back. Since the person can go on typing while a request is under way,
 * publishing compares what was sent with what the field holds afterwards before it clears
 * anything.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Input } from '@/components/ui/controls/Input';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { t } from '@/i18n';
import { addChecklistOptionTask, editChecklistOptionTask } from '../../actions/checklist';
import type { TaskChecklistItemRecord as Item } from '../../records';
import { TargetLine } from '../TargetLine';
import type { Target } from './itemOptions';

type Props = {
  idTarea: string;
  target?: Target;
  /** The item of an edit as it is now: its place goes along with the text. */
  edited?: Item;
  /**
   * Called without a target to return to plain adding at the end.
   */
  aim: (target?: Target) => void;
  /** Once it is false, what has been typed is only kept for the person to copy. */
  allowed: boolean;
  onUnsent: (has: boolean) => void;
};

export function TaskChecklistForm({ idTarea, target, edited, aim, allowed, onUnsent }: Props) {
  const [text, setText] = useState('');
  // The target that the current text belongs to, kept to notice a change of the prop.
  const [known, setKnown] = useState<Target>();
  /** The text of a new item, while an edit takes its place. */
  const [setAside, putAside] = useState('');
  // Runs during render, so React renders again before the old text can appear under the new
  // target. With "milk" typed, editing the item "bread" puts "milk" aside and shows "bread";
  // cancelling shows "milk" again. Going from one edit straight to another keeps the text already
  // set aside.
  if (known !== target) {
    const own = known?.kind === 'edit' ? setAside : text;
    const isEdit = target?.kind === 'edit';
    setKnown(target);
    putAside(isEdit ? own : '');
    setText(isEdit ? (target.item.texto ?? '') : own);
  }
  const { busy, submit } = useSubmit();
  const texto = text.trim();
  const placeholder = t('MSG_checklist_addItem_accion__TAREAS');
  // Text set aside counts as unsent too. The cleanup withdraws the report, so an unmounted form
  // does not keep the leave guard up.
  useEffect(() => {
    onUnsent(!!texto || !!setAside);
    return () => onUnsent(false);
  }, [onUnsent, texto, setAside]);

  // After an await, publish still sees the text and target of the render it was pressed in; this
  // ref gives it the current ones.
  const latest = useRef({ text, target });
  useLayoutEffect(() => {
    latest.current = { text, target };
  });

  async function publish() {
    const isEdit = target?.kind === 'edit';
    // Prefers the item as it is now, and falls back on the one from the menu if it has left the
    // list. For a new item, antesDe is undefined unless a place was chosen.
    const outcome = await (isEdit
      ? submit(editChecklistOptionTask({ idTarea, item: edited ?? target.item }, { texto }))
      : submit(addChecklistOptionTask({ idTarea, texto, antesDe: target?.item.idOpcion })));
    if (!outcome?.ok) return;
    // The person may have gone on writing, or begun an edit, which must not bring back what has been sent.
    const { current: now } = latest;
    // Compares the untrimmed texts, so even an added space counts as having gone on writing.
    const empties = now.text === text;
    if (isEdit) {
      // Ends the edit only if it is still the same one and its text is unchanged; dropping the
      // target then restores the text set aside.
      if (now.target === target && empties) aim(undefined);
      return;
    }
    // An edit begun meanwhile has moved the sent text aside, so it is removed there, unless it
    // differs from what was sent.
    if (now.target?.kind === 'edit') return putAside((own) => (own === text ? '' : own));
    if (empties) setText('');
    // The insertion point is used up even if more has been typed, so the next item goes to the
    // end.
    if (now.target === target) aim(undefined);
  }

  // Placed after all the hooks, which have to run in the same order on each render.
  if (!allowed && !texto && !setAside) return null;

  return (
    <View style={styles.form}>
      {!allowed && <FailureNotice text={t('MVL_ya_no_se_puede_escribir_en_esta_tarea')} />}
      {target && (
        <TargetLine
          text={`${t(target.kind === 'edit' ? 'MSG_editar' : 'MSG_insertar_antes_de')}: ${target.item.texto}`}
          onCancel={() => aim(undefined)}
        />
      )}
      <View style={styles.line}>
        <Input
          multiline
          editable={allowed}
          aria-label={placeholder}
          placeholder={placeholder}
          value={text}
          onChangeText={setText}
          style={styles.field}
          containerStyle={styles.grows}
        />
        <Button title={t('MSG_publicar')} disabled={!texto || !allowed} busy={busy} onPress={publish} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { padding: 12, paddingBottom: 4 },
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  grows: { flex: 1 },
  field: { maxHeight: 120, fontSize: 14 },
});
