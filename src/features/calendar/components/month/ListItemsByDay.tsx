/*
 * Draws the panel under the month grid for one day: a title bar with a fold button, a retry row
 * when loading has failed, and the day's events along a vertical line. The rows come in already
 * sorted, and their `opensSection` flag alone decides where a heading and a circle appear. A press
 * travels from the card through its row to the timeline, which opens the event at once or fetches
 * its task first. Folding and loading are the parent's state; only the wait for a task is held
 * here.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { IconButton } from '@/components/ui/controls/IconButton';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { Loading } from '@/components/ui/Loading';
import { List } from '@/components/ui/screen/List';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { navigate } from '@/core/navigation/navigation';
import { DAY_MS } from '@/core/utils/durations';
import { sentenceCase } from '@/core/utils/text/letters';
import { getTaskById } from '@/features/tasks/actions/tasks';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { ALL_DAY, type DayEvent, type DayRow } from '../../days';
import { tellGone } from '../../openEvent';
import { dayText, type Wall } from '../../wallClock';
import { EventCard } from './EventCard';

type Props = {
  day: Wall;
  today: Wall;
  rows: DayRow[];
  /**
   * A failure doesn't empty the panel: rows that are already held stay listed below the retry row.
   */
  load: { isAwaited: boolean; failed: boolean; retry: () => void };
  folded: boolean;
  onFold: () => void;
};

function titleOf(day: Wall, today: Wall) {
  // The distance in days, moved up by one, is the index: yesterday gives -1 + 1 = 0, today 1,
  // tomorrow 2. A day five ahead gives 6, which finds nothing, so the title falls back to the
  // date. Both values must be midnights, or the index would be a fraction and miss too.
  const near = (['MSG_ayer', 'MSG_hoy', 'MSG_manana'] as const)[(day - today) / DAY_MS + 1];
  return sentenceCase(near ? `${t('MVL_eventos_de')} ${t(near)}` : `${t('MVL_eventos_del')} ${dayText(day, 'll')}`);
}

export function ListItemsByDay({ day, today, rows, load, folded, onFold }: Props) {
  return (
    <View style={AppStyles.container}>
      <View style={styles.bar}>
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {titleOf(day, today)}
        </Text>
        <IconButton
          icon={folded ? 'chevron-down' : 'chevron-up'}
          size={20}
          label={t('MSG_calendario')}
          aria-expanded={!folded}
          onPress={onFold}
        />
      </View>
      {load.failed && (
        <View style={styles.failure}>
          <Text style={styles.failureText}>{t('MVL_no_se_han_podido_cargar_los_eventos')}</Text>
          <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={load.retry} />
        </View>
      )}
      {/* Another day starts at its top. */}
      <Timeline key={day} rows={rows} awaited={load.isAwaited} failed={load.failed} />
    </View>
  );
}

/**
 * The load state comes as two booleans because memo compares props shallowly: an object built anew
 * on each render would defeat it. For the same reason `rows` must keep its identity while the
 * day's events are unchanged.
 */
type TimelineProps = { rows: DayRow[]; awaited: boolean; failed: boolean };

/** Paging through the months leaves the day's cards as they are. */
const Timeline = memo(function Timeline({ rows, awaited, failed }: TimelineProps) {
  const { busy, submit } = useSubmit();

  function goToEvent(event: DayEvent) {
    // An event without `QuelvaData` leaves `idEntidad` undefined. Number() makes that NaN, which
    // differs from everything, so such an event takes the plain calendar route.
    const { idEntidad, id = '' } = event.QuelvaData ?? {};
    // The task screen is given the whole task, so it is fetched before navigating. An empty answer
    // means there is nothing to open, and the user is told so instead.
    if (Number(idEntidad) !== typeEntities.tarea) navigate('calendarEvent', { event });
    else
      void submit(toldIfFails(getTaskById({ idTarea: id })), (task) =>
        task ? navigate('taskInfo', { task }) : tellGone(),
      );
  }

  // "No events" is claimed only once the day's events are known. While they are awaited a spinner
  // stands here, and after a failure the list shows neither, since the row above it already
  // speaks.
  const nothing = awaited ? <Loading /> : <Text style={styles.empty}>{t('MSG_no_hay_eventos')}</Text>;
  return (
    <>
      <List
        data={rows}
        keyExtractor={({ event }) => event.id}
        initialNumToRender={6}
        windowSize={5}
        renderItem={({ item }) => <TimelineRow row={item} onOpen={goToEvent} />}
        ListEmptyComponent={failed ? null : nothing}
        contentContainerStyle={[styles.list, rows.length > 0 && styles.clearOfButton]}
      />
      {busy && <BusyCover />}
    </>
  );
});

/** A stretch of the line that runs down the day, with a circle where a section begins. */
function TimelineRow({
  row: { event, section, opensSection },
  onOpen,
}: {
  /**
   * On the later days of a timed event this is a copy that carries `fakeData`, and that same copy
   * is what `onOpen` receives.
   */
  row: DayRow;
  onOpen: (event: DayEvent) => void;
}) {
  // The space between cards is padding inside the detail column, not a margin between rows. The
  // rail therefore stretches over it and the pieces of line meet; a margin would break the line at
  // each card.
  return (
    <View style={styles.row}>
      <View style={styles.rail}>
        <View style={styles.line} />
        {opensSection && <View style={styles.circle} />}
      </View>
      <View style={styles.detail}>
        {opensSection && (
          <Text role="heading" style={[styles.time, section === ALL_DAY && styles.allDay]}>
            {section === ALL_DAY ? t('MSG_todo_el_dia') : section}
          </Text>
        )}
        <EventCard event={event} onPress={() => onOpen(event)} />
      </View>
    </View>
  );
}

/**
 * Shared by the rail's width, the circle and the heading's line height, which keeps the heading's
 * text level with its circle.
 */
const CIRCLE = 22;

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 18,
    paddingRight: 8,
    backgroundColor: AppColors.lightGray,
  },
  title: { flex: 1, fontSize: 16, fontWeight: '500', color: AppColors.secondary },
  list: { ...pageColumn, flexGrow: 1, paddingTop: 12 },
  clearOfButton: { paddingBottom: 88 },
  empty: { padding: 32, fontSize: 16, textAlign: 'center', color: AppColors.closeIconColor },
  failure: { flexDirection: 'row', alignItems: 'center', paddingLeft: 18 },
  failureText: { flex: 1, color: AppColors.closeIconColor },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 14 },
  rail: { width: CIRCLE, alignItems: 'center' },
  line: { flex: 1, width: 2, backgroundColor: AppColors.gray },
  circle: {
    position: 'absolute',
    width: CIRCLE,
    height: CIRCLE,
    borderRadius: CIRCLE / 2,
    borderWidth: 2,
    borderColor: AppColors.gray,
    backgroundColor: AppColors.white,
  },
  detail: { flex: 1, gap: 6, paddingBottom: 12 },
  time: { fontSize: 15, lineHeight: CIRCLE, fontWeight: 'bold', color: AppColors.textSecondary },
  allDay: { color: AppColors.highlight },
});
