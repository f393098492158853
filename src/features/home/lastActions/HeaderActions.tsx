/*
 * Builds the strip above the home's columns from the signed-in user: a line with the last
 * successful sign-in, and a row of buttons. The user's permissions pick the buttons out of the
 * shared creations, joined by a stopwatch entry defined here. A press hands push to the button's
 * own open, so the row needs no knowledge of where a button leads. The number of active times
 * feeds only the badge on the stopwatch.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useMe } from '@/core/store/hooks';
import {
  canCreateCalendarEvents,
  canCreateMessages,
  canCreateNotebookPages,
  canCreateTask,
  canMeasureTime,
  canSeePlusButton,
} from '@/core/utils/UserUtils';
import { type Creation, creations } from '@/features/plusButton/creations';
import { useActiveTimes } from '@/features/worktime/useTimes';
import { t } from '@/i18n';

/**
 * Shaped as a Creation so that it can stand in the same row as the shared ones. Its key serves as
 * the label, as the React key and as the mark by which the badge finds its button.
 */
const times: Creation = { key: 'MSG_cronometros', color: 'success', icon: 'stopwatch', open: (go) => go('times') };

/** The last sign-in, and a button for each thing that the person can create. */
export function HeaderActions() {
  const user = useMe();
  const running = useActiveTimes().length;
  // A refused permission leaves false in the array, and the filter drops it. The order here is the
  // order on screen. The activity, officeDocument and link entries have no check of their own and
  // depend on the condition round the whole row.
  const buttons: Creation[] = [
    creations.activity,
    canCreateNotebookPages(user) && creations.notebookPage,
    canCreateTask(user) && creations.task,
    canCreateMessages(user) && creations.message,
    canCreateCalendarEvents(user) && creations.calendarEvent,
    creations.officeDocument,
    creations.link,
    canMeasureTime(user) && times,
  ].filter((button) => !!button);
  const lastAccess = t('MSG_ultimo_inicio_de_sesion');

  return (
    <View>
      <View style={styles.lastAccess}>
        {user?.datosLogin && (
          <>
            <Touchable compact label={lastAccess} onPress={() => push('sessions')}>
              <Text style={styles.text}>{lastAccess}: </Text>
            </Touchable>
            <Text style={[styles.text, styles.bold]}>{user.datosLogin.ultimoAccesoExitoso}</Text>
          </>
        )}
      </View>
      {(canSeePlusButton(user) || canMeasureTime(user)) && (
        <View style={styles.buttons}>
          {buttons.map(({ key, icon, color, open }) => (
            <Touchable key={key} label={t(key)} onPress={() => open(push)} style={styles.button}>
              <Icon name={icon} solid={icon !== 'calendar-plus'} size={28} color={AppColors[color]} />
              {key === times.key && running > 0 && <Badge value={running} size={16} style={styles.badge} />}
            </Touchable>
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * All eight buttons take 352 at their full width of 44, and can shrink to 36 each, 288 in all, on
 * a narrower screen. The badge is positioned absolutely, so that it does not push the icon aside
 * when it appears.
 */
const styles = StyleSheet.create({
  lastAccess: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    paddingVertical: 8,
    backgroundColor: 'rgba(255, 255, 255, 0.9)',
  },
  text: { fontSize: 15, color: AppColors.textPrimary },
  bold: { fontWeight: 'bold' },
  buttons: {
    flexDirection: 'row',
    justifyContent: 'space-evenly',
    paddingVertical: 4,
    backgroundColor: AppColors.white,
  },
  button: { flexShrink: 1, width: 44, minWidth: 36, alignItems: 'center' },
  badge: { position: 'absolute', top: 2, right: 0 },
});
