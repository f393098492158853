/*
 * Shows one event under a header in its colour, with buttons to close and edit it and a menu to
 * duplicate or delete it. What the header offers depends on the event's permissions. Editing and
 * duplicating read the event afresh and put the editor in place of this screen, while deleting
 * asks for a scope first and ends by going back. Both go through the same `submit`, whose `busy`
 * flag locks the controls meanwhile.
 */
import { type Ref, useRef } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { darken, isLightColor, lighten } from '@/components/ui/ColorUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { openMenu } from '@/components/ui/overlays/openMenu';
import { useInsets } from '@/components/ui/screen/useInsets';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { goBack, replace } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { thenReread } from '@/features/activities/actions/writes';
import type { ActivityRecord } from '@/features/activities/records';
import { t } from '@/i18n';
import { canCancelResourceReservation, canDelete, canEdit } from '../CalendarUtils';
import { EventRows } from '../components/event/EventRows';
import { askToRemove, removeEvent } from '../components/event/removeEvent';
import type { DayEvent } from '../days';
import { readEvent } from '../openEvent';
import { useShownEvent } from '../useShownEvent';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** `activity` is the one whose list of events leads here. */
    calendarEvent: { event: DayEvent; activity?: ActivityRecord };
  }
}

/**
 * Without the inset at the top of the device, which is added to both the height and the padding so
 * that the buttons stay below the status bar.
 */
const HEADER_HEIGHT = 58;

export function CalendarEvent({ route }: ScreenProps<'calendarEvent'>) {
  const { activity } = route.params;
  const event = useShownEvent(route.params.event);
  const { busy, submit } = useSubmit();
  const { top } = useInsets();
  const menuButton = useRef<View>(null);
  // Only six hex digits after a hash are accepted, since the shades below are computed from this
  // value: "#25B174" is kept, while "#2B7", a colour's name or nothing gives the default.
  const color = event.color && /^#[\da-f]{6}$/i.test(event.color) ? event.color : AppColors.eventDefault;
  const statusBarColor = darken(color, 20);

  // The event on show may be in another time zone than the one that the editor saves in.
  const edit = (duplicateEvent?: true) =>
    submit(readEvent({ idEvento: event.idEvento }), (fresh) =>
      replace('newCalendarEvent', { event: fresh, activity, duplicateEvent }),
    );

  async function remove() {
    const scope = await askToRemove(event);
    // Leaving the question without an answer gives no scope, and then nothing is sent.
    if (!scope) return;
    const removal = removeEvent(event, scope);
    // An event opened from an activity is also part of that activity's own data, so the activity
    // is read again after the removal; otherwise its list would go on showing the event. `goBack`
    // is left to `submit`, because a failed removal should keep the event on show.
    await submit(activity ? thenReread(activity.idActividad, removal) : removal, goBack);
  }

  // A permission that is missing leaves `false` in the list, and the filter takes it out. A
  // reservation that may be cancelled gets the same entry as a deletion, and the wording follows
  // `esRecurso`. With no entry left, the menu button is not drawn at all.
  const options = [
    canEdit(event) && { id: 'duplicate', name: t('MSG_duplicar'), run: () => edit(true) },
    (canDelete(event) || canCancelResourceReservation(event)) && {
      id: 'delete',
      name: t(event.esRecurso ? 'MSG_cancelar_reserva__ALMACENES' : 'MSG_eliminar'),
      run: remove,
    },
  ].filter((option) => !!option);
  // The menu is anchored to its button through the ref. Closing it without a choice gives nothing
  // to run.
  const showMenu = async () => (await openMenu(menuButton.current, options))?.run();

  // The text of the status bar is chosen by the lightness of the colour behind it, to stay
  // readable on any event. The busy cover lies over the rows only, which is why the edit and menu
  // buttons are disabled separately; closing remains possible.
  return (
    <View style={AppStyles.container}>
      <StatusBar
        animated
        backgroundColor={statusBarColor}
        barStyle={isLightColor(statusBarColor) === 'claro' ? 'dark-content' : 'light-content'}
      />
      <View
        style={[styles.header, { height: HEADER_HEIGHT + top, paddingTop: top, backgroundColor: lighten(color, 20) }]}
      >
        <RoundButton glyph="times" label={t('MSG_cerrar')} onPress={goBack} />
        <View style={styles.gap} />
        {canEdit(event) && <RoundButton glyph="pen" label={t('MSG_editar')} disabled={busy} onPress={() => edit()} />}
        {options.length > 0 && (
          <RoundButton
            ref={menuButton}
            glyph="ellipsis-vertical"
            label={t('MSG_opciones')}
            disabled={busy}
            onPress={showMenu}
          />
        )}
      </View>
      <View style={AppStyles.container}>
        <EventRows event={event} color={color} />
        {busy && <BusyCover />}
      </View>
    </View>
  );
}

type RoundButtonProps = {
  glyph: GlyphName;
  label: string;
  disabled?: boolean;
  onPress: () => void;
  /**
   * Needed only by the menu button, which `openMenu` uses as its anchor.
   */
  ref?: Ref<View>;
};

/**
 * All but the glyph goes on to `Touchable`, the ref included, so the anchor is the element that is
 * pressed.
 */
function RoundButton({ glyph, ...button }: RoundButtonProps) {
  return (
    <Touchable {...button} style={AppStyles.containerCentered}>
      <CircleIcon name={glyph} size={34} glyphSize={20} color={AppColors.secondary} backgroundColor={AppColors.white} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 9 },
  gap: { flex: 1 },
});
