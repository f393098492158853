/*
 * Lists the events that belong to an activity, or to one of its comments, and leads to each of
 * them or to the form for a new one. The events come from the store's copy of the activity when
 * there is one and otherwise from the route's parameters. Pressing a row first reads the whole
 * event from the server, and only then opens its screen. The activity travels along to both
 * screens, so that they know where the person came from.
 */
import { StyleSheet, Text } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { darken } from '@/components/ui/ColorUtils';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { findActivity } from '@/features/activities/activitiesSlice';
import type { ActivityRecord, CommentRecord, PostEventRecord } from '@/features/activities/records';
import { useOpenPost } from '@/features/activities/useOpenPost';
import { t } from '@/i18n';
import { getTypeCalendarId } from '../CalendarUtils';
import { wallAt } from '../components/event/eventTexts';
import { readEvent } from '../openEvent';
import { useCatalogues } from '../useCatalogues';
import { spanText } from '../wallClock';

/**
 * Adds this route to the shared parameter type, from which `ScreenProps` and `push` take their
 * checks.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    calendarEventsActivity: { activity: ActivityRecord; comment?: CommentRecord };
  }
}

export function CalendarActivityEvents({ route }: ScreenProps<'calendarEventsActivity'>) {
  const { comment } = route.params;
  const held = useAppSelector((state) => findActivity(state, route.params.activity.idActividad));
  // The copy in the route is as old as the moment when the screen was opened; the store's copy
  // follows later changes, such as an event added from here.
  const activity = held ?? route.params.activity;
  const post = useOpenPost(route.params);
  const timeZone = useAppSelector(({ user }) => user.user?.timeZone);
  const { busy, submit } = useSubmit();
  useCatalogues();
  // With the activity in the store only `post` is asked, even if it is undefined, so a comment
  // that has gone shows no events instead of its old ones. Without it, the route's comment comes
  // before the route's activity.
  const events = (held ? post : (comment ?? activity))?.eventos ?? [];

  function row({
    item: { idEvento, idCalendario, titulo = '', color, fechaInicio, fechaFin },
  }: {
    /**
     * A post keeps just a short form of its events, which is enough for a row but not for the
     * event's own screen.
     */
    item: PostEventRecord;
  }) {
    // The record holds instants, so each is turned into wall time in the person's zone before the
    // span is written. The same text serves the label that a screen reader speaks.
    const dates = spanText(wallAt(fechaInicio, timeZone), wallAt(fechaFin, timeZone));
    // The screen opens with the event that was just read, not with the row's data. If the read
    // fails, `readEvent` tells why and this list stays.
    const open = () =>
      submit(readEvent({ idEvento, idCalendario }), (event) => push('calendarEvent', { event, activity }));
    return (
      <Touchable
        label={`${titulo}, ${dates}`}
        onPress={open}
        style={[styles.event, { backgroundColor: darken(color || AppColors.eventDefault, 10) }]}
      >
        <Text style={[styles.text, styles.title]}>{titulo}</Text>
        <Text style={styles.text}>{dates}</Text>
      </Touchable>
    );
  }

  // The comment is undefined when the events are the activity's own, and the form then gets the
  // activity alone.
  const add = () =>
    push('newCalendarEvent', {
      idTypeCalendar: getTypeCalendarId('activities'),
      currentDay: new Date(),
      activity,
      comment,
    });
  // The button for a new event stands outside the choice between list and empty state, so the
  // first event can be added too.
  return (
    <>
      {events.length === 0 ? (
        <EmptyState icon="calendar-days" title={t('MSG_no_hay_eventos')} />
      ) : (
        <List
          data={events}
          keyExtractor={({ idEvento }) => String(idEvento)}
          renderItem={row}
          ListHeaderComponent={
            <Text role="heading" style={styles.heading}>{`${t('MSG_eventos')}: ${events.length}`}</Text>
          }
          ListFooterComponent={ListFinalMark}
          contentContainerStyle={styles.list}
        />
      )}
      <FloatingActionButton label={t('MSG_nuevo_evento')} buttonColor={AppColors.highlight} onPress={add} />
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  list: { ...pageColumn, gap: 10, padding: 16 },
  heading: { fontSize: 16, fontWeight: '500', color: AppColors.secondary },
  event: { gap: 2, padding: 12, borderRadius: 8 },
  text: { fontSize: 14, color: AppColors.white },
  title: { fontSize: 16, fontWeight: 'bold' },
});
