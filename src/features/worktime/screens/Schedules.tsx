/*
 * Lists the digital disconnection schedules and lets the person put one in force, open one or
 * create one. The rows are drawn from the store, while useLoad fetches them and tells whether an
 * empty list is a real answer. The switches dispatch straight from the row, and the editing
 * happens in the newSchedule screen.
 */
import { StyleSheet, View } from 'react-native';
import { Switch } from '@/components/ui/controls/Switch';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { GroupedPage, RowGroup } from '@/components/ui/screen/RowGroup';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getWeekDays } from '@/core/utils/SchedulesUtils';
import { t } from '@/i18n';
import { assignSchedule, getSchedules, unassignSchedule } from '../disconnection/actions';
import { type DisconnectionScheduleRecord, isAllDay } from '../disconnection/digitalDisconnectionSlice';

function ScheduleRow({ schedule }: { schedule: DisconnectionScheduleRecord }) {
  const dispatch = useAppDispatch();
  // The defaults let a schedule without a name or days still be drawn, with an empty title and no
  // days passed to getWeekDays.
  const { nombre = '', diasSemana = [], horaInicio, horaFin } = schedule;
  // A whole-day schedule has its own text, so its hours are not shown as a range.
  const hours = isAllDay(schedule)
    ? t('MSG_dia_completo')
    : t('TEMPLATE_de_HORAINICIO_a_HORAFIN', { horaInicio, horaFin });
  // Turning the switch on assigns this row's schedule. Turning it off calls unassignSchedule
  // without an id, since it lifts whichever one is in force.
  return (
    <ListRow
      title={nombre}
      subtitle={[getWeekDays({ days: diasSemana }), hours].map((line) => (
        <ListItemTitle key={line} subtitle numberOfLines={1}>
          {line}
        </ListItemTitle>
      ))}
      onPress={() => push('newSchedule', { schedule })}
      accessory={
        <Switch
          label={nombre}
          value={!!schedule.esHorarioSeleccionado}
          onValueChange={(on) => dispatch(on ? assignSchedule(schedule) : unassignSchedule())}
        />
      }
    />
  );
}

export function Schedules() {
  const load = useLoad(getSchedules);
  // Coming back from newSchedule reads the list again, so that what was saved or deleted there
  // shows here.
  useOnReturn(load.refresh);
  const schedules = useAppSelector(({ digitalDisconnection }) => digitalDisconnection.schedules);
  // "No elements" is claimed only once a load has brought data. Until then, or after a failure,
  // NotLoaded takes its place.
  const empty = load.data ? (
    <EmptyState icon="calendar" title={t('MSG_no_hay_elementos')} />
  ) : (
    <NotLoaded load={load} icon="calendar" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
  );
  return (
    <>
      <GroupedPage>
        <InfoTextBox
          message={t('MSG_crea_tu_horario_de_trabajo_y_activalo_para_respetar_tu_desconexion_digital')}
          style={styles.info}
        />
        {!schedules?.length ? (
          empty
        ) : (
          <RowGroup>
            {schedules.map((schedule) => (
              <ScheduleRow key={schedule.idDDHorario} schedule={schedule} />
            ))}
          </RowGroup>
        )}
        <View style={styles.roomForButton} />
      </GroupedPage>
      <FloatingActionButton onPress={() => push('newSchedule')} />
    </>
  );
}

/**
 * The 60 of height below the last row let it scroll clear of the floating button.
 */
const styles = StyleSheet.create({ info: { margin: 0, marginBottom: 0 }, roomForButton: { height: 60 } });
