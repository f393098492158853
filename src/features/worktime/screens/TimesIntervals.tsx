/*
 * Lists the intervals of one chronometer and leads to the form that adds or edits them. The rows
 * come from the store by the chronometer's id, so an interval changed there is redrawn here, while
 * the route's record supplies the id and the name and decides which buttons appear. useLoad gets
 * rereadTime with that record, and its result matters to the drawing only while the list is empty.
 */
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { stopwatchDuration } from '@/core/utils/durations';
import { t } from '@/i18n';
import { rereadTime } from '../actions';
import type { ChronometerIntervalRecord, ChronometerRecord } from '../records';
import { canAddIntervals, canEditIntervals } from '../TimesUtils';
import { momentText } from '../timeTexts';
import { useTimeById } from '../useTimes';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    timesIntervals: { cronometro: ChronometerRecord };
  }
}

/**
 * Being added by hand wins: an interval both added and later edited shows only the first remark.
 * An empty list of changes gives none.
 */
function remarkOn({ manual, changes }: ChronometerIntervalRecord) {
  if (manual) return { text: t('MVL_intervalo_anadido_manualmente'), color: '#489cf6' };
  return changes?.length ? { text: t('MVL_intervalo_editado'), color: '#ff8c00' } : undefined;
}

/**
 * Without onEdit the row has no button. The duration is held in seconds and shown from
 * milliseconds, so 90 becomes 90000, and a missing one counts as 0.
 */
function IntervalRow({ interval, onEdit }: { interval: ChronometerIntervalRecord; onEdit?: () => void }) {
  const remark = remarkOn(interval);
  // Used twice: as the row's text and in the button's label, which so tells one row's button from
  // the next.
  const dates = `${momentText(interval.startedAt)} - ${momentText(interval.stoppedAt)}`;
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        {remark && <Text style={[styles.remark, { color: remark.color }]}>{remark.text}</Text>}
        <Text numberOfLines={2} style={[styles.dates, { color: interval.color || AppColors.closeIconColor }]}>
          {dates}
        </Text>
        <Text style={styles.duration}>{stopwatchDuration((interval.duration ?? 0) * 1000)}</Text>
      </View>
      {onEdit && <IconButton icon="pen-to-square" label={`${t('MSG_editar')}: ${dates}`} onPress={onEdit} />}
    </View>
  );
}

export function TimesIntervals({ route }: ScreenProps<'timesIntervals'>) {
  const { cronometro } = route.params;
  const { idCronometro, nombre: timeName } = cronometro;
  const load = useLoad(rereadTime, cronometro);
  // Undefined means that no list is held, unlike an empty array, which is truthy and so brings up
  // the empty state even before the load has data.
  const intervals = useTimeById(idCronometro)?.intervals;
  // Called without an interval it opens the form for adding one.
  const edit = (interval?: ChronometerIntervalRecord) =>
    push('timesEditInterval', { idCronometro, timeName, interval });
  return (
    <>
      <List
        data={intervals}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <IntervalRow interval={item} onEdit={canEditIntervals(cronometro) ? () => edit(item) : undefined} />
        )}
        ListEmptyComponent={
          intervals || load.data ? (
            <EmptyState icon="stopwatch" title={t('MSG_no_hay_elementos')} />
          ) : (
            <NotLoaded load={load} icon="stopwatch" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
          )
        }
        ListFooterComponent={ListFinalMark}
        contentContainerStyle={styles.roomForButton}
      />
      {canAddIntervals(cronometro) && <FloatingActionButton onPress={() => edit()} />}
    </>
  );
}

/**
 * The padding of roomForButton lets the last row scroll clear of the floating button.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 12,
    paddingRight: 4,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.lightGray,
  },
  texts: { flex: 1, alignItems: 'center', gap: 2 },
  remark: { fontSize: 13, fontWeight: '500' },
  dates: { fontSize: 14, textAlign: 'center' },
  duration: { fontSize: 20, fontVariant: ['tabular-nums'], color: AppColors.secondary },
  roomForButton: { paddingBottom: 100 },
});
