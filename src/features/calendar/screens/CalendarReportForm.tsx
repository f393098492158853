/*
 * Collects a date range and optional filters for an events report, and asks the service for it on
 * confirm. The form holds three pieces of state: the period, the filters already added, and the
 * one still being built in the box. A filter starts with a type, gains a value, and moves to the
 * added list when the user presses add; only added ones go into the request. The calendars arrive
 * as a route parameter, and those not selected are what gets sent. Once the request is accepted,
 * the user acknowledges a message and leaves the form.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { type Dispatch, type SetStateAction, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { pickDate } from '@/components/ui/dates/pickDate';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { UsersSelector } from '@/containers/UsersSelector';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { sentenceCase } from '@/core/utils/text/letters';
import { bestUserName } from '@/core/utils/UserUtils';
import { getRelatedUsers } from '@/features/people/actions/users';
import { t } from '@/i18n';
import { getCalendarEventsReport, type ReportFilters } from '../actions/events';
import { formStyles } from '../components/editor/EventForm';
import { INVITATIONS } from '../mapEvents';
import type { CalendarSelection } from '../records';

/**
 * Declaration merging adds this route's parameters to the shared interface, which is what gives
 * `route.params` its type in the component below.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    calendarReportForm: { selectedCalendars: CalendarSelection };
  }
}

/**
 * The form keeps start no later than end: the picker sets a lower bound for end, and `pick` moves
 * end when start passes it.
 */
type Period = { name: string; start: Dayjs; end: Dayjs };
/**
 * `id` doubles as the field name in the request. In `value`, `name` is what the user reads and
 * `sent` is what the service gets. Presence is tested on `value` itself, so a "no" answer, whose
 * `sent` is false, still counts as answered.
 */
type Filter = { id: keyof ReportFilters; name: string; value?: { name: string; sent: number | boolean | undefined } };

const CUSTOM = t('MVL_valor_personalizado');

/**
 * Takes one `today`, so the four ranges are worked out from the same instant. On 31 March 2023,
 * subtracting a month is clamped to 28 February, and the month's bounds then give 1 to 28
 * February. The two yearly choices share a start and differ in the end: today, or 31 December.
 */
function periodsAt(today: Dayjs): (Period & { id: string })[] {
  const lastMonth = today.subtract(1, 'month');
  return [
    { id: 'last30Days', name: t('MVL_ultimos_30_dias'), start: today.subtract(31, 'day'), end: today },
    { id: 'lastMonth', name: t('MVL_mes_anterior'), start: lastMonth.startOf('month'), end: lastMonth.endOf('month') },
    { id: 'thisYear', name: t('MVL_este_ano'), start: today.startOf('year'), end: today },
    {
      id: 'thisYearComplete',
      name: t('MVL_este_ano_completo'),
      start: today.startOf('year'),
      end: today.endOf('year'),
    },
  ];
}

export function CalendarReportForm({ route }: ScreenProps<'calendarReportForm'>) {
  // The initializer runs on the first render only. Opened on 15 May, the form starts with 15 April
  // to 15 June, labelled as custom because it matches none of the offered periods.
  const [period, setPeriod] = useState<Period>(() => ({
    name: CUSTOM,
    start: dayjs().subtract(1, 'month'),
    end: dayjs().add(1, 'month'),
  }));
  const [filters, setFilters] = useState<Filter[]>([]);
  // The filter in the box, not yet part of the report. It is undefined until a type is chosen, and
  // again after it is added.
  const [begun, setBegun] = useState<Filter>();
  const { busy, submit } = useSubmit();
  const { start, end } = period;

  async function choosePeriod() {
    // The periods are computed when the sheet opens, not when the screen mounts, so a form left
    // open past midnight still offers ranges based on the current day. Closing the sheet without a
    // choice keeps the period as it was.
    const chosen = await chooseOption(periodsAt(dayjs()));
    if (chosen) setPeriod(chosen);
  }

  // Serves both date fields: `field` matches the `id` given to each selector and is also the key
  // to replace in the period. Only end gets a minimum, so start can be moved freely.
  async function pick(field: 'start' | 'end') {
    const picked = await pickDate({
      value: period[field].toDate(),
      minimum: field === 'end' ? start.toDate() : undefined,
    });
    if (!picked) return;
    // Changing either date turns the period into a custom one, since a name such as "last month"
    // would no longer describe it.
    const next = { ...period, name: CUSTOM, [field]: dayjs(picked) };
    // A start later than the end drags the end along. With 10 May to 5 June, picking 20 June as
    // start gives 20 June to 20 June, a one-day range rather than an inverted one.
    setPeriod(next.start.isAfter(next.end) ? { ...next, end: next.start } : next);
  }

  async function request() {
    const question = t('MSG_ha_creado_un_filtro_que_todavia_no_ha_anadido__TAREAS');
    const buttons = { acceptText: t('MSG_continuar'), cancelText: t('MSG_cancelar'), cancelable: false };
    // A filter left in the box is not sent, so the user must agree to go on without it. Declining
    // returns to the form with everything kept. The question appears as soon as a type is chosen,
    // even with no value yet.
    if (begun && !(await confirm(t('MSG_atencion'), question, buttons))) return;
    // Dates go out as separate numbers, so the time of day in start and end is dropped. dayjs
    // counts months from 0: 5 March 2024 is sent as 2024, 2, 5. Filters become fields named after
    // their ids. The calendar list is built by exclusion: with 7 selected, 9 not selected and the
    // invitations entry not selected, it is ['9', '-1'], as invitations have their own key here
    // but travel as '-1'.
    const report = getCalendarEventsReport({
      yearStart: start.year(),
      monthStart: start.month(),
      dateStart: start.date(),
      yearEnd: end.year(),
      monthEnd: end.month(),
      dateEnd: end.date(),
      ...Object.fromEntries(filters.map(({ id, value }) => [id, value?.sent])),
      idsCalendariosNoSeleccionados: Object.entries(route.params.selectedCalendars).flatMap(([id, entry]) =>
        entry?.selected ? [] : id === INVITATIONS ? '-1' : id,
      ),
    });
    // The message cannot be dismissed by tapping outside, so the button that goes back is the way
    // on and the same request is not left on screen ready to be sent again.
    await submit(report, () => {
      const text = t('MSG_la_operacion_se_esta_realizando_en_segundo_plano_recibira_un_aviso_cuando_haya_finalizado');
      return showAlert(t('MSG_atencion'), text, [{ text: t('MSG_entendido'), onPress: goBack }], { cancelable: false });
    });
  }

  function add() {
    // Emptying the box after adding matters: it stops `request` from asking about a pending
    // filter, and the type just added is no longer offered.
    if (!begun?.value) return;
    setFilters([...filters, begun]);
    setBegun(undefined);
  }

  return (
    <>
      <ScrollView contentContainerStyle={formStyles.page}>
        <SelectForm
          id="period"
          label={sentenceCase(t('MSG_periodo'))}
          selectedItemValue={period.name}
          handleOpenSelect={choosePeriod}
        />
        <View style={formStyles.sideBySide}>
          <View style={formStyles.share}>
            <SelectForm
              id="start"
              label={t('MSG_fecha_inicio')}
              selectedItemValue={start.format('DD/MM/YYYY')}
              handleOpenSelect={pick}
            />
          </View>
          <View style={formStyles.share}>
            <SelectForm
              id="end"
              label={t('MSG_fecha_final')}
              selectedItemValue={end.format('DD/MM/YYYY')}
              handleOpenSelect={pick}
            />
          </View>
        </View>
        <NewFilter filter={begun} added={filters} onChange={setBegun} onAdd={add} />
        {filters.length > 0 && <Text role="heading" style={styles.heading}>{`- ${t('MSG_filtros')} -`}</Text>}
        {filters.map((filter) => (
          <AddedFilter
            key={filter.id}
            filter={filter}
            onRemove={() => setFilters(filters.filter((one) => one !== filter))}
          />
        ))}
      </ScrollView>
      <FooterScreen
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={goBack}
        confirmBtnText={t('MSG_solicitar_FIRMA_DIGITAL')}
        confirmBtnAction={request}
      />
      {busy && <BusyCover />}
    </>
  );
}

function NewFilter({
  filter,
  added,
  onChange,
  onAdd,
}: {
  filter?: Filter;
  added: Filter[];
  onChange: Dispatch<SetStateAction<Filter | undefined>>;
  onAdd: () => void;
}) {
  const related = useLoad(getRelatedUsers);
  const [picking, setPicking] = useState(false);

  async function chooseType() {
    const types: Filter[] = [
      { id: 'idPersonaCreador', name: t('MSG_creador') },
      { id: 'soloAceptados', name: t('MVL_solo_aceptados') },
    ];
    // Types already added are left out, which keeps ids unique among the filters. The list keys
    // and the fields built in `request` depend on that, as a repeated id would overwrite the
    // earlier value.
    const chosen = await chooseOption(types.filter(({ id }) => !added.some((one) => one.id === id)));
    // A value is kept only for its own type: a person is no answer to a yes-or-no filter.
    if (chosen && chosen.id !== filter?.id) onChange(chosen);
  }

  async function chooseValue() {
    // The creator is picked from a list of people in a modal, so this only opens it; the value is
    // set later by the selector's `onSelectItem`. The other type is answered right here with yes
    // or no.
    if (filter?.id === 'idPersonaCreador') return setPicking(true);
    const value = await chooseOption([
      { id: 'si', name: t('MSG_si'), sent: true },
      { id: 'no', name: t('MSG_no'), sent: false },
    ]);
    // Works on the state at the time of the answer, not at the time the sheet opened. If the box
    // has been emptied meanwhile, `before` is undefined and stays so, instead of becoming a filter
    // without a type.
    if (value) onChange((before) => before && { ...before, value });
  }

  return (
    <View style={styles.box}>
      <SelectForm id="type" label={t('MSG_filtro')} selectedItemValue={filter?.name} handleOpenSelect={chooseType} />
      <SelectForm
        id="comparator"
        label={t('MSG_comparador')}
        selectedItemValue={filter && t('MSG_comparador_es')}
        disabled={!filter}
      />
      <SelectForm
        id="value"
        label={t('MSG_valor')}
        placeholder={t('MSG_valor')}
        selectedItemValue={filter?.value?.name}
        disabled={!filter}
        handleOpenSelect={chooseValue}
      />
      <Button type="clear" icon="plus" title={t('MSG_anadir')} disabled={!filter?.value} onPress={onAdd} />
      <UsersSelector
        modalVisible={picking}
        title={t('MVL_seleccionar_usuarios')}
        data={related.data?.users}
        load={related}
        onSelectItem={({ data: person }) => {
          // The person's name is kept for display, while the report is filtered by `idPersona`.
          const value = { name: bestUserName(person), sent: person.idPersona };
          onChange((before) => before && { ...before, value });
          setPicking(false);
        }}
        onCloseModal={() => setPicking(false)}
      />
    </View>
  );
}

/**
 * Expects a filter with a value, which `add` guarantees; without one, the last line would read
 * "undefined". Nothing is edited here: to change a filter, the user removes it, and its type is
 * offered again.
 */
function AddedFilter({ filter, onRemove }: { filter: Filter; onRemove: () => void }) {
  const lines = [
    `${t('MSG_filtro')}: ${filter.name}`,
    `${t('MSG_comparador')}: ${t('MSG_comparador_es')}`,
    `${t('MSG_valor')}: ${filter.value?.name}`,
  ];
  return (
    <View style={[formStyles.sideBySide, styles.added]}>
      <View style={formStyles.share}>
        {lines.map((line) => (
          <Text key={line} numberOfLines={1} style={styles.line}>
            {line}
          </Text>
        ))}
      </View>
      <HeaderButton
        glyph="trash-can"
        color={AppColors.error}
        label={`${t('MSG_eliminar')}: ${filter.name}`}
        onPress={onRemove}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    margin: 10,
    paddingTop: 14,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: AppColors.gray,
  },
  heading: { margin: 8, fontSize: 16, fontWeight: '500', textAlign: 'center', color: AppColors.secondary },
  added: { marginHorizontal: 10, marginBottom: 8, padding: 10, borderRadius: 8, backgroundColor: AppColors.lightGray },
  line: { fontSize: 14, lineHeight: 20, color: AppColors.textPrimary },
});
