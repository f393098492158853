/*
 * Shows a month grid with the events of the chosen day, beside or below it. Events come from the
 * store, are filtered by the user's calendar choice and placed on their days; from that one list
 * come both the dots of the grid and the rows of the day. The visible month and the chosen day are
 * separate state, so the user can browse months while the day's list stays. Both feed the loading
 * hook together with the time zone, which also decides what counts as today.
 */
import { useCallback, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useHeader } from '@/components/ui/headers/useHeader';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { HOUR_MS } from '@/core/utils/durations';
import { canCreateCalendarEvents } from '@/core/utils/UserUtils';
import { TimezoneSelector } from '@/features/entities/TimezoneSelector';
import { t } from '@/i18n';
import { saveCalendarLocalPreferences } from '../actions/calendars';
import { getTypeCalendarId } from '../CalendarUtils';
import { CalendarSidebar } from '../components/month/CalendarSidebar';
import { ListItemsByDay } from '../components/month/ListItemsByDay';
import { MonthGrid } from '../components/month/MonthGrid';
import { useCalendarChoice, useMonthsLoad } from '../components/month/useMonthView';
import { firstInView, getMarkedDates, isShown, monthOf, onItsDays, prepareData } from '../days';
import { useCatalogues } from '../useCatalogues';
import { startOfDay, toDeviceDate, type Wall, wallNow } from '../wallClock';

export function CalendarView() {
  const dispatch = useAppDispatch();
  const canCreate = useAppSelector(({ user }) => canCreateCalendarEvents(user.user));
  const held = useAppSelector((state) => state.calendars.mappedEvents);
  const choice = useCalendarChoice();
  // Today depends on the chosen zone, not on the device: 23:30 on 4 January in Madrid is already
  // 07:30 on 5 January in Tokyo.
  const today = useToday(() => startOfDay(wallNow(choice.timeZone)));
  // `today` is only the starting value. When the date changes, the highlighted today moves on, but
  // the day the user is looking at stays.
  const [day, setDay] = useState(today);
  const [month, setMonth] = useState(monthOf(today));
  const [folded, setFolded] = useState(false);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const [choosingZone, setChoosingZone] = useState(false);
  const load = useMonthsLoad(month, day, choice.timeZone);
  useCatalogues();
  useHeader({ toggleSidebar: () => setSidebarOpen(!sidebarOpen) });

  // The store may hold no events yet, and that counts as an empty list. Memoised because dots and
  // rows both derive from it: choosing another day recomputes the rows without filtering
  // everything again.
  const events = useMemo(
    () => (held ?? []).filter((event) => isShown(event, choice)).map((event) => onItsDays(event, today)),
    [held, choice, today],
  );
  const dots = useMemo(() => getMarkedDates(events, choice.calendars, firstInView(month)), [events, choice, month]);
  // The rows stay empty until the load reports `inZone`.
  const rows = useMemo(() => (load.inZone ? prepareData(events, day) : []), [events, day, load.inZone]);

  // Sets the month as well, since the chosen day may belong to a neighbouring month. The stable
  // callback keeps the grid's `onDay` prop unchanged between renders.
  const chooseDay = useCallback((chosen: Wall) => {
    setDay(chosen);
    setMonth(monthOf(chosen));
  }, []);

  // Closes the sidebar along with the selector, so the calendar is in view when the new zone is
  // applied. The zone is saved as a preference, not held in this component.
  function changeZone({ nombre }: { nombre: string }) {
    setChoosingZone(false);
    setSidebarOpen(false);
    dispatch(saveCalendarLocalPreferences({ timeZone: nombre }));
  }

  // On its side, a phone has no room for the day below the month.
  const { width, height } = useWindowDimensions();
  // Both conditions count: an 844 by 390 phone on its side puts the day beside the month, while a
  // 1024 by 768 tablet keeps it below. Side by side, folding shrinks the month to zero width.
  const beside = width > height && height < 600;

  const close = () => setSidebarOpen(false);
  // With `day` at midnight, adding twelve hours proposes noon. A one-hour shift in the conversion
  // to a device date then still falls on the same day, which midnight would not ensure.
  const newEvent = () =>
    push('newCalendarEvent', {
      idTypeCalendar: getTypeCalendarId('personal'),
      currentDay: toDeviceDate(day + 12 * HOUR_MS),
    });
  return (
    <SidebarWrapper
      open={sidebarOpen}
      closeDrawer={close}
      sidebarContent={
        <CalendarSidebar choice={choice} canCreate={canCreate} chooseZone={() => setChoosingZone(true)} close={close} />
      }
    >
      <View style={[styles.calendar, beside && styles.beside]}>
        <ScrollView style={[styles.month, beside && { width: folded ? 0 : '50%' }]}>
          <MonthGrid
            month={month}
            day={day}
            today={today}
            dots={dots}
            folded={folded}
            onMonth={setMonth}
            onDay={chooseDay}
          />
        </ScrollView>
        <ListItemsByDay
          day={day}
          today={today}
          rows={rows}
          load={load}
          folded={folded}
          onFold={() => setFolded(!folded)}
        />
      </View>
      {canCreate && (
        <FloatingActionButton label={t('MSG_nuevo_evento')} buttonColor={AppColors.highlight} onPress={newEvent} />
      )}
      {choosingZone && (
        <TimezoneSelector
          selected={choice.timeZone ?? ''}
          onSelectItem={changeZone}
          onCloseModal={() => setChoosingZone(false)}
        />
      )}
    </SidebarWrapper>
  );
}

const styles = StyleSheet.create({
  calendar: { flex: 1 },
  beside: { flexDirection: 'row' },
  month: { flexGrow: 0 },
});
