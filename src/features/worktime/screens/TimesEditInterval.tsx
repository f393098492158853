/*
 * Shows a form for the two ends of one chronometer interval, to add a new one or edit one that
 * exists. The ends start from the interval held in the store, each pick replaces one of them, and
 * what is shown and checked is derived from both on each drawing. Saving fills an end left open
 * with the present moment and sends both as plain texts, by a different action for adding and for
 * editing.
 */
import { StyleSheet, Text } from 'react-native';
import { pickDate } from '@/components/ui/dates/pickDate';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { useEdits } from '@/components/ui/form/useEdits';
import { useHeader } from '@/components/ui/headers/useHeader';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { type Id, sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { addTimeInterval, editTimeInterval } from '../actions';
import type { ChronometerIntervalRecord, Moment } from '../records';
import { instantOf, momentText, plainMomentText } from '../timeTexts';
import { useTimeById } from '../useTimes';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without `interval` it adds one. */
    timesEditInterval: { idCronometro: Id; timeName?: string; interval?: ChronometerIntervalRecord };
  }
}

const dateOf = (moment?: Moment | Date) =>
  moment === undefined || moment instanceof Date ? moment : new Date(instantOf(moment));

export function TimesEditInterval({ navigation, route }: ScreenProps<'timesEditInterval'>) {
  const { idCronometro, timeName, interval } = route.params;
  const intervals = useTimeById(idCronometro)?.intervals;
  // The store's copy goes first, as it may be newer than the one the route carried; the route's
  // serves when the store has none with that id.
  const held = (interval && intervals?.find(({ id }) => sameId(id, interval.id))) ?? interval;
  const { values, change } = useEdits<{ start?: Moment | Date; stop?: Moment | Date }>({
    start: held?.startedAt,
    stop: held?.stoppedAt,
  });
  // An empty or zero moment must become undefined here: instantOf gives 0 for it, and the form
  // would show a date around the start of 1970.
  const span = { start: dateOf(values.start || undefined), stop: dateOf(values.stop || undefined) };
  const { busy, submit } = useSubmit();
  // Equal ends pass, and so does an interval with an end still open.
  const backwards = !!span.start && !!span.stop && span.stop < span.start;

  useHeader({
    title: t(
      interval ? 'MSG_edicion_del_intervalo_de_un_cronometro' : 'MSG_anadir_un_nuevo_intervalo_al_cronometro_DESC',
    ),
  });

  async function pick(end: 'start' | 'stop') {
    // Only the stop is held to the start; the start can still be moved past a chosen stop, which
    // backwards then catches.
    const minimum = end === 'stop' ? span.start : undefined;
    const picked = await pickDate({ mode: 'datetime', value: span[end], minimum, maximum: new Date() });
    if (picked) change({ [end]: picked });
  }

  function save() {
    // One instant serves both, so with neither end picked they come out equal. With a start at
    // 10:00 and no stop, a press at 10:30 gives 10:00 to 10:30.
    const now = new Date();
    const { start = now, stop = now } = span;
    // After a lost answer the next press must send the same, or the interval comes twice.
    if (!interval) change({ start, stop });
    const fields = { idCronometro, startedAt: plainMomentText(start), stoppedAt: plainMomentText(stop) };
    void submit(
      interval ? editTimeInterval({ ...fields, idInterval: interval.id }) : addTimeInterval(fields),
      navigation.goBack,
    );
  }

  return (
    <FormPage
      footer={
        <FooterScreen
          cancelBtnText={t('MSG_cerrar')}
          cancelBtnAction={navigation.goBack}
          confirmBtnText={t('MSG_aceptar')}
          confirmBtnAction={save}
          confirmBtnDisabled={backwards}
          confirmBtnBusy={busy}
        />
      }
    >
      <Text style={[styles.heading, styles.kind]}>{t('MSG_cronometro')}</Text>
      <Text style={[styles.heading, styles.name]}>{timeName}</Text>
      <SelectForm
        id="start"
        label={t('MVL_comienzo_del_intevalo')}
        selectedItemValue={momentText(span.start)}
        handleOpenSelect={pick}
      />
      <SelectForm
        id="stop"
        label={t('MVL_fin_del_intevalo')}
        selectedItemValue={momentText(span.stop)}
        disabled={!span.start}
        errorMessage={backwards && t('MVL_el_fin_no_puede_ser_anterior_al_comienzo')}
        handleOpenSelect={pick}
      />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  heading: { fontWeight: 'bold', textAlign: 'center' },
  kind: { fontSize: 14, color: AppColors.primary },
  name: { marginTop: 4, marginBottom: 24, fontSize: 18, color: AppColors.textPrimary },
});
