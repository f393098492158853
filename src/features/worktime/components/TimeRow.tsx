/*
 * Draws one chronometer of a list: what it measures, its name, when it last started or stopped,
 * its time and the controls. The record is looked up by id in the store, so the row follows the
 * changes made there. Pressing play or stop dispatches a server action chosen from the record's
 * state, and the other options come from a menu. The two go through separate submits, so a pending
 * start or stop doesn't turn the menu button into a spinner, and a pending option doesn't block
 * the play button.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { stopwatchDuration } from '@/core/utils/durations';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import type { Id } from '@/core/utils/sameId';
import { findPerson } from '@/features/people/usersSlice';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import type { ChronometerRecord } from '../records';
import { startMeasuring, stopMeasuring } from '../startMeasuring';
import { canUse } from '../TimesUtils';
import { momentText } from '../timeTexts';
import { useTimeById } from '../useTimes';
import { CounterDuration } from './CounterDuration';
import { chooseTimeOption, lookOf, NOTES_TEXT, openNotes } from './timeOptions';

export type TimeRowProps = {
  keyView: string;
  /** Given in a list of several persons' chronometers. */
  owners?: readonly PersonRecord[];
};

/**
 * Starting or stopping is decided by the record as it was when the row was rendered, so a press
 * does what the icon showed.
 */
const toggle =
  (time: ChronometerRecord, keyView: string): ServerAction =>
  (dispatch, getState) => {
    // Read when the action runs, not at render, so that startMeasuring gets the view's list as it
    // is at the press.
    const among = getState().times.timesByView[keyView];
    return dispatch(time.activo ? stopMeasuring(time) : startMeasuring(time, { among }));
  };

/**
 * Returns undefined for a chronometer that is stopped and has no last stop. The row takes that as
 * never having run and puts a text of its own there, in the warning colour.
 */
function subtitleOf({ activo, lastActivity, lastStopAt }: ChronometerRecord) {
  if (activo) return t('MVL_iniciado_el', { fecha: momentText(lastActivity) });
  return lastStopAt ? t('MVL_detenido_el', { fecha: momentText(lastStopAt) }) : undefined;
}

/**
 * Passing owners changes the layout: the avatar appears and the icon shrinks from 34 to 20 to sit
 * on its corner. Without owners the icon stands alone.
 */
export function TimeRow({ id, keyView, owners }: TimeRowProps & { id: Id }) {
  const time = useTimeById(id);
  // This one belongs to the options menu: while it is busy, the menu button is disabled and shows
  // the spinner.
  const { busy, submit } = useSubmit();
  // The second of two quick presses would record an interval of no length, which nobody can delete.
  const toggling = useSubmit();
  // The record can be gone from the store while the list still holds its id, and then the row
  // draws nothing. This return has to stay below the hooks, which React needs to run in the same
  // order at every render.
  if (!time) return null;
  const { nombre = '', activo, startedAt, duration = 0 } = time;
  const subtitle = subtitleOf(time);
  // Stays undefined without owners, for a person who isn't among them and for one without a
  // picture. In the last two cases the avatar is still drawn, with a null source.
  const picture = owners && findPerson(owners, time.idPersona)?.urlImagen;

  // The stored duration is in seconds and stopwatchDuration takes milliseconds, so a stopped
  // chronometer with 90 passes 90000. A running one leaves that conversion to CounterDuration,
  // which gets the seconds as they are.
  return (
    <View testID="chronometer" style={styles.row}>
      <View style={styles.kind}>
        {owners && <UserQuelvaAvatar size={42} source={picture ? { uri: normalizeQuelvaUrlImage(picture) } : null} />}
        <Icon {...lookOf(time)} size={owners ? 20 : 34} style={owners && styles.overAvatar} />
      </View>
      <View style={styles.texts}>
        <ListItemTitle numberOfLines={3}>{nombre}</ListItemTitle>
        <ListItemTitle subtitle style={!subtitle && styles.neverRan}>
          {subtitle ?? t('MSG_no_se_ha_ejecutado_aun')}
        </ListItemTitle>
        <View style={styles.controls}>
          <View style={[styles.counter, !!activo && styles.running]}>
            <IconButton
              icon={activo ? 'square' : 'play'}
              solid
              size={20}
              color={activo ? AppColors.timesColor : AppColors.primary}
              label={`${t(activo ? 'MVL_detener_cronometro' : 'MVL_iniciar_cronometro')}: ${nombre}`}
              disabled={!canUse(time) || toggling.busy}
              onPress={() => toggling.submit(toggle(time, keyView))}
            />
            {activo ? (
              <CounterDuration startedAt={startedAt} duration={duration} />
            ) : (
              <Text style={styles.total}>{stopwatchDuration(duration * 1000)}</Text>
            )}
          </View>
          {!!time.tieneNotas && (
            <IconButton
              icon="note"
              solid
              color={AppColors.buttonYellow}
              label={`${NOTES_TEXT}: ${nombre}`}
              onPress={() => openNotes(time)}
            />
          )}
        </View>
      </View>
      <Touchable
        label={`${t('MSG_opciones')}: ${nombre}`}
        disabled={busy}
        onPress={() => chooseTimeOption(time, submit)}
        style={styles.button}
      >
        {busy ? (
          <ActivityIndicator aria-label={t('MVL_cargando')} color={AppColors.primary} />
        ) : (
          <Icon name="ellipsis-vertical" size={24} color={AppColors.closeIconColor} />
        )}
      </Touchable>
    </View>
  );
}

/**
 * The running background appends the alpha byte 26 to the success colour, 38 of 255 or about 15%.
 * This works only while that colour is written as six hex digits.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 12,
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.lightGray,
  },
  kind: { width: 46, alignItems: 'center' },
  overAvatar: { position: 'absolute', right: -6, bottom: -6 },
  texts: { flex: 1, gap: 2 },
  neverRan: { color: AppColors.warning },
  controls: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 4 },
  counter: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 16,
    borderRadius: 22,
    backgroundColor: AppColors.lightGray,
  },
  running: { backgroundColor: `${AppColors.success}26` },
  total: { fontSize: 18, fontVariant: ['tabular-nums'], color: AppColors.secondary },
  button: { alignItems: 'center' },
});
