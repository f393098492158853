/*
 * Shows the checklist of a task with the form for writing items above it, either as an ordinary
 * list or as one that can be reordered by dragging. The menus and the form share one target, kept
 * here: a menu sets it to say what the next text is for, and the form clears it once that is done.
 * Changes go out as store actions or through operations, and the items shown come back through
 * useChecklist. The parent owns the sorting flag.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { Switch } from '@/components/ui/controls/Switch';
import { DragList } from '@/components/ui/gestures/DragList';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch } from '@/core/store/hooks';
import { getActividad } from '@/features/activities/actions/reads';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { sortChecklist, tickChecklistItem } from '../../actions/checklist';
import { ChecklistProgress, ChecklistRow } from '../../components/checklist/ChecklistRow';
import type { TaskOperations } from '../../components/useTaskOperations';
import { useChecklist } from '../../hooks';
import type { TaskChecklistItemRecord as Item, TaskRecord } from '../../records';
import { canCreateChecklist, canEditChecklistItem, canShowOptionsChecklistItem } from '../../TasksUtils';
import { openItemOptions, openListOptions, type Target } from './itemOptions';
import { TaskChecklistForm } from './TaskChecklistForm';

type Props = {
  task: TaskRecord;
  operations: TaskOperations;
  sorting: boolean;
  setSorting: (on: boolean) => void;
  onUnsent: (has: boolean) => void;
};

const TICK_PAUSE_MS = 500;
/**
 * The distance left after the last item, wide enough to fit many later halvings between
 * neighbours.
 */
const ORDER_STEP = 65536;
/**
 * Ids are compared and used as list keys in this string form.
 */
const keyOf = ({ idOpcion }: Item) => String(idOpcion);

export function TaskChecklistEditor({ task, operations, sorting, setSorting, onUnsent }: Props) {
  const dispatch = useAppDispatch();
  const { idTarea } = task;
  const items = useChecklist(task);
  // Undefined means that the next text is a new item for the end of the list.
  const [target, aim] = useState<Target>();
  const context = { task, operations, aim };
  const arranges = canCreateChecklist(task);
  // Looks the item up again in the current list, because the one inside target is as it was when
  // the menu was opened. It is undefined once the item has gone.
  const edited = target?.kind === 'edit' ? items.find((item) => keyOf(item) === keyOf(target.item)) : undefined;
  // An edit depends on the right to that very item; in all other cases, also when the edited item
  // has disappeared, the right to create items decides.
  const mayWrite = edited ? canEditChecklistItem(edited) : arranges;
  // A list with fewer than two items has no order to change, so it stays an ordinary list even
  // with sorting on.
  const dragging = sorting && items.length > 1;

  // Reads the activity first and opens the form only if one comes back; an empty result brings up
  // the message about missing access.
  const openForm = ({ idActividad = '' }: Item) =>
    operations.submit(toldIfFails(getActividad({ idActividad })), (activity) =>
      activity
        ? push('form', { activity, idTask: idTarea })
        : showAlert(
            t('MSG_atencion'),
            t('MSG_no_tiene_acceso_a_este_formulario_compruebe_sus_permisos_con_el_administrador'),
          ),
    );

  // Receives the list already in its new order, with the index where the item landed. Only that
  // item gets a new number, so its neighbours need no update.
  function drop({ data, to }: { data: Item[]; to: number }) {
    const [before, item, after] = [data[to - 1]?.orden, data[to], data[to + 1]?.orden];
    // Takes the middle between the neighbours, with 0 standing for a missing one before. Between
    // 65536 and 131072 the item gets 98304, ahead of a first item at 65536 it gets 32768, and
    // after a last item at 131072 it gets 196608.
    const orden = after === undefined ? (before ?? 0) + ORDER_STEP : ((before ?? 0) + after) / 2;
    if (item) void dispatch(sortChecklist({ idTarea, item }, orden));
  }

  // Used by both lists. While dragging, ticking is off and the handle takes the place of the
  // options button, so a drag cannot set off either of them.
  const row = (item: Item) => (
    <ChecklistRow
      item={item}
      onTick={dragging ? undefined : (on) => dispatch(tickChecklistItem({ idTarea, item }, on, TICK_PAUSE_MS))}
      openSubtask={(id) => operations.openTask(id)}
      openForm={() => openForm(item)}
    >
      {dragging && <Icon name="grid" size={22} color={AppColors.darkGray} style={styles.handle} />}
      {!dragging && canShowOptionsChecklistItem(item) && (
        <OptionsButton of={item.texto} onPress={() => openItemOptions(item, context)} />
      )}
    </ChecklistRow>
  );

  // The form stays mounted whatever list is shown, so switching between sorting and reading does
  // not lose typed text. In the ordinary list, taps on a row's controls work with the keyboard
  // still open.
  return (
    <View style={AppStyles.container}>
      <TaskChecklistForm {...{ idTarea, target, edited, aim, onUnsent }} allowed={mayWrite} />
      {arranges && items.length > 0 && (
        <View style={styles.bar}>
          <Switch label={t('MSG_activar_ordenacion')} value={sorting} onValueChange={setSorting} style={styles.sorting}>
            <Text style={styles.label}>{t('MSG_activar_ordenacion')}</Text>
          </Switch>
          <Button
            type="clear"
            icon="ellipsis-v"
            title={t('MSG_opciones')}
            onPress={() => openListOptions(items, context)}
          />
        </View>
      )}
      {items.length === 0 ? (
        <EmptyState icon="check-square" title={t('MSG_no_hay_elementos')} />
      ) : (
        <ChecklistProgress items={items} />
      )}
      {dragging && <DragList data={items} keyOf={keyOf} renderItem={row} onReorder={drop} />}
      {!dragging && items.length > 0 && (
        <List
          data={items}
          keyExtractor={keyOf}
          renderItem={({ item }) => row(item)}
          keyboardShouldPersistTaps="handled"
          ListFooterComponent={ListFinalMark}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 12 },
  sorting: { gap: 10 },
  label: { fontSize: 14, color: AppColors.secondary },
  handle: { padding: 12 },
});
