/*
 * Draws the top of the task detail screen: the strip behind the status bar, a title, a close
 * button, an edit or view button and a menu. All colours derive from the task's state, so they
 * follow when the state changes. What the user may do is asked of the permission rules on each
 * render and again when the menu opens. Deleting goes through the operations object, while editing
 * navigates to the newTask screen.
 */
import { useIsFocused } from '@react-navigation/native';
import { type Ref, useRef } from 'react';
import { StatusBar, StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { darken, isLightColor, lighten } from '@/components/ui/ColorUtils';
import type { GlyphProps } from '@/components/ui/icons/Icon';
import { confirm } from '@/components/ui/overlays/confirm';
import { openMenu } from '@/components/ui/overlays/openMenu';
import { useInsets } from '@/components/ui/screen/useInsets';
import { offered } from '@/components/ui/sheet/menuEntries';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { goBack, replace } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import type { TaskRecord } from '../../records';
import { canCreateLink, canDelete, canEdit, stateColor, tasksState } from '../../TasksUtils';
import { createTaskLink } from '../taskOptions';
import type { TaskOperations } from '../useTaskOperations';

export function TaskInfoHeader({ task, operations }: { task: TaskRecord; operations: TaskOperations }) {
  const { top } = useInsets();
  // A screen further down the stack can stay mounted, and its StatusBar would then compete with
  // the one in front. Only the focused screen renders one.
  const inFront = useIsFocused();
  // Attached to the menu button and passed to openMenu as its anchor.
  const menuButton = useRef<View>(null);
  const color = stateColor(task.estado?.idEstado);
  // The strip behind the status bar is 20 darker than the state colour and the bar below it 20
  // lighter. The status bar's icons are chosen against this darker one, because it is what lies
  // behind them.
  const barColor = darken(color, 20);
  // Serves the menu entry and the round button alike. Without permission to edit it opens the same
  // screen, and just the button's label and icon change.
  const edit = () => replace('newTask', { task });

  // Deleting is a change of state to eliminada, made through the same operation as other state
  // changes. Nothing is sent unless the question is answered with yes.
  async function remove() {
    const agreed = await confirm(t('MSG_eliminar_tarea__TAREAS'), t('MSG_desea_eliminar_la_tarea'), {
      cancelable: false,
    });
    if (agreed) await operations.changeState(task, { idNuevoEstado: tasksState.eliminada });
  }

  async function showMenu() {
    // Each refused permission leaves a false in the array, so offered has to cope with those as
    // well as with real entries. Every entry carries its own action, which spares a switch on the
    // id.
    const entries = offered([
      canEdit(task) && { id: 'edit', name: t('MSG_editar'), run: edit },
      canCreateLink(task) && { id: 'link', name: t('MSG_crear_enlace'), run: () => createTaskLink(task) },
      canDelete(task) && { id: 'delete', name: t('MSG_eliminar'), run: remove },
    ]);
    const chosen = await openMenu(menuButton.current, entries);
    // Closing the menu without a choice leaves nothing to run, hence the optional call.
    chosen?.run();
  }

  return (
    <>
      {inFront && (
        <StatusBar animated barStyle={isLightColor(barColor) === 'claro' ? 'dark-content' : 'light-content'} />
      )}
      <View style={{ height: top, backgroundColor: barColor }} />
      <View style={[styles.bar, { backgroundColor: lighten(color, 20) }]}>
        <View style={styles.side}>
          <RoundButton label={t('MSG_cerrar')} icon="xmark" onPress={goBack} />
        </View>
        <Text role="heading" style={styles.title}>
          {t('MSG_tarea')}
        </Text>
        <View style={[styles.side, styles.end]}>
          <RoundButton
            label={t(canEdit(task) ? 'MSG_editar' : 'MSG_ver_tarea')}
            icon={canEdit(task) ? 'pen' : 'info'}
            onPress={edit}
          />
          {(canEdit(task) || canDelete(task)) && (
            <RoundButton ref={menuButton} label={t('MSG_opciones')} icon="ellipsis-vertical" onPress={showMenu} />
          )}
        </View>
      </View>
    </>
  );
}

/**
 * Everything but the icon is passed on to Touchable, the ref included. This relies on React
 * handing ref to a function component as an ordinary prop, and it is how the menu gets its anchor.
 */
function RoundButton({
  icon,
  ...button
}: {
  label: string;
  icon: GlyphProps['name'];
  onPress: () => void;
  ref?: Ref<View>;
}) {
  return (
    <Touchable {...button} style={styles.button}>
      <CircleIcon name={icon} solid size={36} color={AppColors.white} backgroundColor={`${AppColors.secondary}40`} />
    </Touchable>
  );
}

/**
 * Both sides have flex 1 and so share the remaining width equally. The title therefore stays
 * centred although there is one button on the left and up to two on the right.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 58,
    paddingHorizontal: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.gray,
  },
  side: { flex: 1, flexDirection: 'row' },
  end: { justifyContent: 'flex-end' },
  title: { fontSize: 18, fontWeight: 'bold', color: AppColors.secondary },
  button: { alignItems: 'center' },
});
