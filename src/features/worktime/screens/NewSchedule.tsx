/*
 * Shows the form that creates a disconnection schedule or, when the route brings one, edits or
 * deletes it. The fields start from fieldsOf, the choosers and inputs record their changes through
 * useEdits, and save turns the result into the server's parameters. An edit is laid over a fresh
 * reading of the schedule, so only the fields touched here replace what the server has. Saving and
 * deleting share one useSubmit, whose `busy` holds back the buttons.
 */
import dayjs from 'dayjs';
import { StyleSheet } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { pickDate } from '@/components/ui/dates/pickDate';
import { floatingLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { useEdits } from '@/components/ui/form/useEdits';
import { useHeader } from '@/components/ui/headers/useHeader';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { getWeekDays } from '@/core/utils/SchedulesUtils';
import { sameId } from '@/core/utils/sameId';
import { sentenceCase } from '@/core/utils/text/letters';
import { t } from '@/i18n';
import { overNewest } from '@/service/overNewest';
import { addSchedule, deleteSchedule, getSchedules, updateSchedule } from '../disconnection/actions';
import { selectDays } from '../disconnection/DaysSelect';
import { type DisconnectionScheduleRecord, isAllDay, MIDNIGHT } from '../disconnection/digitalDisconnectionSlice';

/**
 * Merges this screen's parameters into the shared interface, so that they are declared beside the
 * code that reads them.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a schedule, it creates one. */
    newSchedule: { schedule?: DisconnectionScheduleRecord } | undefined;
  }
}

const IN_FORCE =
  'MSG_el_horario_que_intenta_eliminar_esta_asignado_ahora_mismo_es_necesario_desasignarlo_o_cambiar_a_otro_horario_antes_de_eliminarlo';

/** The hours are one field, since they make sense only together. */
const fieldsOf = (schedule?: DisconnectionScheduleRecord) => ({
  name: schedule?.nombre ?? '',
  days: schedule?.diasSemana ?? [],
  hours: {
    startHour: schedule?.horaInicio ?? '',
    finishHour: schedule?.horaFin ?? '',
    allDay: isAllDay(schedule),
  },
});

export function NewSchedule({ navigation, route }: ScreenProps<'newSchedule'>) {
  const schedule = route.params?.schedule;
  const { values, edits, change } = useEdits(fieldsOf(schedule));
  const { name, days, hours } = values;
  const { startHour, finishHour, allDay } = hours;
  // Writes the whole `hours` object, because edits replace a field entirely and a lone startHour
  // would drop the other two. The form ids allDay, startHour and finishHour have to match its
  // keys, since they arrive here as `field`.
  const changeHours = (field: string, value: string | boolean) => change({ hours: { ...hours, [field]: value } });
  const { busy, submit } = useSubmit();

  useHeader({ title: t(schedule ? 'MSG_editar_horario' : 'MSG_nuevo_horario') });

  async function chooseDays() {
    const chosen = await selectDays(days);
    // A choice that yields nothing leaves the days alone. An empty array is truthy, so it does
    // clear them.
    if (chosen) change({ days: chosen });
  }

  async function chooseHour(field: 'startHour' | 'finishHour') {
    // The picker works on a full date, so a fixed day carries the hour and only the 'HH:mm' part
    // is kept afterwards. A field still empty opens at the current time.
    const picked = await pickDate({
      mode: 'time',
      value: dayjs(`2000-01-01 ${hours[field] || dayjs().format('HH:mm')}`).toDate(),
    });
    if (picked) changeHours(field, dayjs(picked).format('HH:mm'));
  }

  function save() {
    // Days ['0', '1', '2'] travel as '0,1,2'. A whole day is sent as MIDNIGHT at both ends, while
    // the hours chosen before stay in the form and come back if the switch is turned off.
    const paramsOf = ({ name, days, hours }: typeof values) => ({
      nombre: name,
      diasSemana: days.join(','),
      horaInicio: hours.allDay ? MIDNIGHT : hours.startHour,
      horaFin: hours.allDay ? MIDNIGHT : hours.finishHour,
    });
    // If the name was changed elsewhere while this form only changed the days, the new name is
    // kept and the days are those chosen here. A new schedule has nothing to merge with and sends
    // all its values.
    const saving = schedule
      ? overNewest(getSchedules(), (schedules) => {
          // When the fresh list no longer has the schedule, the copy that the screen was opened
          // with serves as the base.
          const newest = schedules.find(({ idDDHorario }) => sameId(idDDHorario, schedule.idDDHorario)) ?? schedule;
          return updateSchedule(schedule.idDDHorario, paramsOf({ ...fieldsOf(newest), ...edits }));
        })
      : addSchedule(paramsOf(values));
    void submit<unknown>(saving, navigation.goBack);
  }

  async function remove(doomed: DisconnectionScheduleRecord) {
    if (!(await confirmDeletion('', t('MSG_desea_eliminar_el_horario_PREGUNTA')))) return;
    // A schedule that is in force is not sent for deletion. The person is told to unassign it or
    // switch to another first, and the screen stays open.
    if (doomed.esHorarioSeleccionado) await showAlert(t('MSG_error'), t(IN_FORCE));
    else await submit(deleteSchedule(doomed), navigation.goBack);
  }

  // Saving needs a name that is more than spaces, at least one day, and either the whole day or
  // both hours. The delete button appears only for an existing schedule.
  return (
    <FormPage
      footer={
        <FooterScreen
          cancelBtnText={t('MSG_cancelar')}
          cancelBtnAction={navigation.goBack}
          confirmBtnText={t('MSG_guardar')}
          confirmBtnAction={save}
          confirmBtnDisabled={!(name.trim() && days.length && (allDay || (startHour && finishHour)))}
          confirmBtnBusy={busy}
        />
      }
    >
      <InputForm
        id="name"
        {...floatingLabel(t('MSG_nombre'), name)}
        value={name}
        onChangeText={(_, name) => change({ name })}
      />
      <SelectForm
        id="days"
        label={sentenceCase(t('MSG_duracion_dias__TAREAS'))}
        selectedItemValue={getWeekDays({ days })}
        handleOpenSelect={chooseDays}
      />
      <SwitchForm id="allDay" horizontal label={t('MSG_dia_completo')} value={allDay} onValueChange={changeHours} />
      {!allDay && (
        <>
          <SelectForm
            id="startHour"
            label={t('MSG_hora_de_inicio')}
            selectedItemValue={startHour}
            handleOpenSelect={chooseHour}
          />
          <SelectForm
            id="finishHour"
            label={t('MSG_hora_de_finalizacion')}
            selectedItemValue={finishHour}
            handleOpenSelect={chooseHour}
          />
        </>
      )}
      {schedule && (
        <Button
          type="outline"
          color={AppColors.error}
          title={t('MSG_eliminar_horario')}
          disabled={busy}
          onPress={() => remove(schedule)}
          style={styles.delete}
        />
      )}
    </FormPage>
  );
}

const styles = StyleSheet.create({ delete: { alignSelf: 'center', width: 200, marginTop: 12 } });
