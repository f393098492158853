/*
 * Draws one checklist item as a row and the progress of a whole checklist as a bar. The row
 * changes nothing itself: ticks, subtasks and forms go out through callbacks, and the new look
 * arrives with the next item passed in. Which parts respond depends on both the item's fields and
 * the callbacks the caller supplies, so one row serves for ticking as well as for sorting.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { oncePerDoublePress } from '@/components/ui/doublePress';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { TaskChecklistItemRecord } from '../../records';
import { percentChecked } from '../../rules/checklist';
import { canCheckChecklistItem } from '../../TasksUtils';
import { SubtaskMark } from '../card/parts';

type Props = {
  item: TaskChecklistItemRecord;
  /** Without it the box does nothing, as while the list is being sorted. */
  onTick?: (checked: boolean) => void;
  /**
   * Receives the item's idTareaBloquea, from the underlined text as well as from the subtask mark.
   */
  openSubtask: (idTarea: string) => void;
  /**
   * The form button needs this callback and an idActividadFormulario on the item; either one
   * missing hides it.
   */
  openForm?: () => void;
  /** At the row's end. */
  children?: ReactNode;
};

export function ChecklistRow({ item, onTick, openSubtask, openForm, children }: Props) {
  // The default covers undefined, since texto also serves as the accessible label and goes into
  // oncePerDoublePress.
  const { texto = '', idTareaBloquea } = item;
  // Forced to a boolean so that aria-checked gets a real true or false and a missing value negates
  // to true on the first tick.
  const checked = !!item.checked;
  const tickable = canCheckChecklistItem(item);
  // Two limits are kept apart. tickable belongs to the item and greys the whole row, while active
  // also needs a handler and greys only the box. During sorting an item that could be ticked thus
  // keeps its white background and shows a grey box.
  const active = tickable && !!onTick;
  // onTick is given the wanted value, not the current one. The text opens the subtask through
  // oncePerDoublePress, whereas the mark beside it opens it directly. A missing item colour
  // becomes a transparent border, so texts stay aligned from row to row.
  return (
    <View style={[styles.row, !tickable && styles.locked, { borderLeftColor: item.color || 'transparent' }]}>
      <Touchable
        role="checkbox"
        aria-checked={checked}
        label={texto}
        plain
        disabled={!active}
        onPress={() => onTick?.(!checked)}
        style={styles.box}
      >
        <Icon name={checked ? 'check-square' : 'square'} size={24} color={active ? AppColors.black : AppColors.gray} />
      </Touchable>
      <Text
        onPress={idTareaBloquea ? oncePerDoublePress(texto, () => openSubtask(idTareaBloquea)) : undefined}
        style={[styles.text, !!idTareaBloquea && styles.linked, checked && styles.done]}
      >
        {texto}
      </Text>
      {openForm && !!item.idActividadFormulario && (
        <Touchable label={`${t('MSG_formulario')}: ${texto}`} onPress={openForm} style={styles.mark}>
          <Text style={styles.form}>{t('MSG_formulario')}</Text>
        </Touchable>
      )}
      {!!idTareaBloquea && (
        <Touchable
          label={`${t('MSG_subtarea__TAREAS')}: ${texto}`}
          onPress={() => openSubtask(idTareaBloquea)}
          style={styles.mark}
        >
          <SubtaskMark />
        </Touchable>
      )}
      {children}
    </View>
  );
}

/**
 * Counts exactly the items it is handed, so pass the same list that is drawn as rows. One number
 * feeds the text, the aria value and the width: 75 fills 75% of the track in the link colour, and
 * only 100 switches to the success colour.
 */
export function ChecklistProgress({ items }: { items: readonly TaskChecklistItemRecord[] }) {
  const percent = percentChecked(items);
  const backgroundColor = percent === 100 ? AppColors.success : AppColors.link;
  return (
    <View
      role="progressbar"
      aria-label={t('MSG_checklist__TAREAS')}
      aria-valuenow={percent}
      aria-valuemin={0}
      aria-valuemax={100}
      style={styles.progress}
    >
      <Text style={styles.percent}>{percent}%</Text>
      <View style={styles.track}>
        <View style={[styles.filled, { width: `${percent}%`, backgroundColor }]} />
      </View>
    </View>
  );
}

/**
 * locked must come after row in the style array, or its grey would lose to the white. minWidth 0
 * with flex 1 makes a long text wrap instead of pushing the buttons out of the row.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    borderLeftWidth: 5,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.gray,
    backgroundColor: AppColors.white,
  },
  locked: { backgroundColor: AppColors.lightGray },
  box: { alignItems: 'center' },
  text: { flex: 1, minWidth: 0, paddingVertical: 12, paddingRight: 6, fontSize: 15, color: AppColors.textPrimary },
  linked: { color: AppColors.taskSubtaskInfoText, textDecorationLine: 'underline' },
  done: { textDecorationLine: 'line-through' },
  mark: { marginRight: 4 },
  form: {
    overflow: 'hidden',
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: 4,
    fontSize: 13,
    color: AppColors.white,
    backgroundColor: AppColors.taskInfoForm,
  },
  progress: { gap: 2, paddingHorizontal: 12, paddingBottom: 10 },
  percent: { fontSize: 13, textAlign: 'center', color: AppColors.secondary },
  track: { height: 10, overflow: 'hidden', borderRadius: 5, backgroundColor: AppColors.lightGray },
  filled: { height: 10, borderRadius: 5 },
});
