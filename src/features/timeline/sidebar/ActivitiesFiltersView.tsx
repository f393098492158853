/*
 * Composes filters one at a time in a modal and hands the whole set back through the overlay's
 * promise. The person picks a kind and then its value, or two days for a range; adding moves the
 * composed filter to the list and empties the composer. The work is done on local state, so
 * closing the modal leaves the applied filters as they were. Only confirming resolves with the new
 * set, which includes the switch for closed activities.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { pickDate } from '@/components/ui/dates/pickDate';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { readDate } from '@/core/utils/dates';
import { type TextKey, t } from '@/i18n';
import { type AppliedFilters, FILTER_KINDS, type Filter, TASK_VALUES } from './filters';

/**
 * Picked days are kept as text in this form. The same text is shown to the person and goes
 * unchanged into the request parameters.
 */
const DAY = 'DD/MM/YYYY';

/**
 * A filter in the making, where each part may still be missing. It becomes a `Filter` when added.
 */
type Composed = { id?: Filter['id']; value?: string; until?: string };

/**
 * `Object.keys` gives plain strings; the cast brings back the key type, so the id of a chosen
 * option can be used as a kind or value without further checks.
 */
const optionsOf = <Key extends string>(table: Record<Key, { name: TextKey }>) =>
  (Object.keys(table) as Key[]).map((id) => ({ id, name: t(table[id].name) }));

/**
 * Serves both the composer and the added entries. A task value is stored as a key and shown
 * translated, a range reads "01/02/2026 - 01/03/2026", and a missing value gives nothing to show.
 */
function valueText({ id, value, until }: Composed) {
  if (id === 'tareas') return value && t(TASK_VALUES[value as keyof typeof TASK_VALUES].name);
  return until ? `${value} - ${until}` : value;
}

/** Gives the filters to apply, or nothing when the person cancels. */
export const askForFilters = (applied: AppliedFilters) =>
  openOverlay<AppliedFilters>(({ resolve, dismiss }) => (
    <ActivitiesFiltersView applied={applied} apply={resolve} close={dismiss} />
  ));

type Props = { applied: AppliedFilters; apply: (filters: AppliedFilters) => void; close: () => void };

function ActivitiesFiltersView({ applied, apply, close }: Props) {
  const [showClosed, setShowClosed] = useState(applied.showClosed);
  // Changes build a new array, so the one passed in `applied` is not altered by a modal that is
  // later cancelled.
  const [filters, setFilters] = useState(applied.filters);
  const [composed, setComposed] = useState<Composed>({});
  // Undefined until a kind is chosen. It keeps the comparator and the value disabled, and tells
  // `confirm` whether a filter was left without adding.
  const kind = composed.id && FILTER_KINDS[composed.id];
  const isRange = composed.id === 'fechaCreacionHilo';
  // A range needs both days. The add button depends on this, and so does the cast in `add`.
  const complete = !!composed.value && (!isRange || !!composed.until);

  // Kinds already in the list are not offered, so each appears at most once. The entries use the
  // kind as their key, and two filters of one kind would overwrite each other's request
  // parameters.
  async function chooseKind() {
    const chosen = await chooseOption(
      optionsOf(FILTER_KINDS).filter(({ id }) => !filters.some((one) => one.id === id)),
    );
    if (chosen)
      setComposed({ id: chosen.id, value: chosen.id === 'fechaUltimaNovedad' ? dayjs().format(DAY) : undefined });
  }

  // `field` names the part of the composed filter to fill: `until` is the end of a range, and
  // `value` is everything else.
  async function chooseValue(field: 'value' | 'until') {
    const fill = (text: string) => setComposed((before) => ({ ...before, [field]: text }));
    if (composed.id === 'tareas') {
      // Filled before the options open, so leaving them without a choice keeps "si" or the earlier
      // value, and the filter is complete either way.
      fill(composed.value ?? 'si');
      const chosen = await chooseOption(optionsOf(TASK_VALUES));
      if (chosen) fill(chosen.id);
      return;
    }
    // The start of a range is proposed a month back and other days as today: on 15/03/2026 the
    // start opens at 15/02/2026 and the end at 15/03/2026. A day chosen before takes precedence
    // over the proposal.
    const proposed = dayjs().subtract(isRange && field === 'value' ? 1 : 0, 'month');
    const picked = await pickDate({ value: (composed[field] ? readDate(composed[field]) : proposed).toDate() });
    // Closing the picker without a day leaves the field as it was.
    if (picked) fill(dayjs(picked).format(DAY));
  }

  function add() {
    setFilters([...filters, composed as Filter]);
    // Emptying the composer also clears `kind`, so confirming afterwards gives no warning.
    setComposed({});
  }

  async function confirm() {
    const buttons = [{ text: t('MSG_continuar') }, { text: t('MSG_cancelar'), style: 'cancel' as const }];
    const warning = t('MSG_ha_creado_un_filtro_que_todavia_no_ha_anadido__TAREAS');
    // With a kind chosen but not added, the person must agree to lose it. The answer is compared
    // with 0, the place of the continue button, so the order of `buttons` matters. Any other
    // answer keeps the modal open with the composer intact.
    if (!kind || (await showAlert(t('MSG_atencion'), warning, buttons, { cancelable: false })) === 0)
      apply({ filters, showClosed });
  }

  // The id is both the form field's name and the part of `composed` that it shows.
  const dayRow = (id: 'value' | 'until', label: TextKey) => (
    <View style={styles.half}>
      <SelectForm id={id} label={t(label)} selectedItemValue={composed[id]} handleOpenSelect={chooseValue} />
    </View>
  );

  // The comparator follows from the kind, so its options hold a single entry and the answer isn't
  // stored. An entry is removed by identity, which works because the list keeps the same filter
  // objects from one render to the next.
  return (
    <AppModal label={t('MSG_filtrar')} onClose={close}>
      <HeaderModal title={t('MSG_filtrar')} onCloseModal={close} />
      <ScrollView contentContainerStyle={styles.page}>
        <SwitchForm
          id="closed"
          horizontal
          label={t('MSG_mostrar_actividades_cerradas__ACTIVIDADES')}
          value={showClosed}
          onValueChange={(_, on) => setShowClosed(on)}
        />
        <View style={styles.composer}>
          <SelectForm
            id="filter"
            label={t('MSG_filtro')}
            selectedItemValue={kind && t(kind.name)}
            handleOpenSelect={chooseKind}
          />
          <SelectForm
            id="comparator"
            label={t('MSG_comparador')}
            selectedItemValue={kind && t(kind.comparator)}
            disabled={!kind}
            handleOpenSelect={() => chooseOption(kind && [{ id: kind.comparator, name: t(kind.comparator) }])}
          />
          {isRange ? (
            <View style={styles.range}>
              {dayRow('value', 'MSG_fecha_inicio')}
              {dayRow('until', 'MSG_fecha_final')}
            </View>
          ) : (
            <SelectForm
              id="value"
              label={t('MSG_valor')}
              placeholder={t('MSG_valor')}
              selectedItemValue={valueText(composed)}
              disabled={!kind}
              handleOpenSelect={chooseValue}
            />
          )}
          <Button title={t('MSG_anadir')} disabled={!complete} onPress={add} style={styles.add} />
        </View>
        {filters.length > 0 && <Text role="heading" style={styles.title}>{`- ${t('MSG_filtros')} -`}</Text>}
        {filters.map((filter) => (
          <Entry key={filter.id} filter={filter} remove={() => setFilters(filters.filter((one) => one !== filter))} />
        ))}
      </ScrollView>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={close}
        confirmBtnText={t('MSG_aplicar')}
        confirmBtnAction={confirm}
      />
    </AppModal>
  );
}

/**
 * Name and comparator are looked up from the kind, as the filter itself stores only its id and
 * values.
 */
function Entry({ filter, remove }: { filter: Filter; remove: () => void }) {
  const { name, comparator } = FILTER_KINDS[filter.id];
  const lines = [
    [t('MSG_filtro'), t(name)],
    [t('MSG_comparador'), t(comparator)],
    [t('MSG_valor'), valueText(filter)],
  ];
  return (
    <View style={styles.entry}>
      <View style={styles.half}>
        {lines.map(([label, value]) => (
          <Text key={label} style={styles.line}>
            <Text style={styles.label}>{label}: </Text>
            {value}
          </Text>
        ))}
      </View>
      <RemoveButton of={t(name)} onPress={remove} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { ...pageColumn, padding: 10 },
  composer: { marginVertical: 12, paddingVertical: 6, borderRadius: 10, backgroundColor: '#f3f0f0' },
  range: { flexDirection: 'row' },
  half: { flex: 1, gap: 2 },
  add: { alignSelf: 'center', margin: 10, paddingHorizontal: 32 },
  title: { margin: 8, fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: 10,
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.gray,
  },
  line: { fontSize: 15, color: AppColors.textPrimary },
  label: { color: AppColors.textSecondary },
});
