/*
 * Builds a list of task filters for one panel and hands it over through the overlay's resolve. The
 * screen holds two pieces of state: the entries already in the list, and the one draft that
 * Builder shows and edits through the setter it is given. A draft becomes an entry only when it is
 * added, while a preset appends finished entries directly. The table typeOfFiltres decides which
 * comparators a draft can have and how its value is entered. Until the list is applied, the edits
 * live in this component alone.
 */
import dayjs from 'dayjs';
import { type Dispatch, type SetStateAction, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { pickDate } from '@/components/ui/dates/pickDate';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { confirm } from '@/components/ui/overlays/confirm';
import type { OverlayControls } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { formatDate, readDate } from '@/core/utils/dates';
import { getTeams } from '@/features/people/actions/teams';
import { t } from '@/i18n';
import { getNetsToFilters, getUsersToFilters } from '../../actions/catalogues';
import type { PanelId } from '../../records';
import { scopeKey } from '../../tasksSlice';
import {
  comparatorName,
  type FilterValue,
  filtersComparators,
  getGruposDeFiltros,
  getTypeOfFiltresByPanel,
  newEntry,
  type TaskFilterEntry,
  typeOfFiltres,
} from './filterTypes';

/** The line that is being built. */
type Draft = Pick<TaskFilterEntry, 'type' | 'comparator'> & Partial<Pick<TaskFilterEntry, 'value' | 'value2'>>;

type Props = OverlayControls<readonly TaskFilterEntry[]> & {
  panel: PanelId;
  appliedFilters: readonly TaskFilterEntry[];
};

export function TasksFilters({ panel, appliedFilters, resolve, dismiss, busy }: Props) {
  const me = useMe();
  // The applied filters only seed the list. Adding and removing build new arrays, so the caller's
  // own array stays as it was.
  const [entries, setEntries] = useState(appliedFilters);
  const [draft, setDraft] = useState<Draft>();
  const title = t('MSG_filtrar_tareas__TAREAS');
  // A type with a format is a range of dates and needs both ends. Any other type needs just a
  // value whose name is not empty, so a net without a group is complete, and a text field that was
  // cleared is not.
  const isComplete = !!draft?.value?.name && (!typeOfFiltres[draft.type].format || !!draft.value2);

  async function loadPreset() {
    const preset = await chooseOption(getGruposDeFiltros(me));
    // The preset goes after the entries that are there already. The updater form reads the list as
    // it stands when the sheet closes, not as it was before the await. The presets are built anew
    // at each opening, so loading one twice gives separate entries.
    if (preset) setEntries((before) => [...before, ...preset.entries]);
  }

  function add() {
    if (!draft?.value) return;
    setEntries([...entries, newEntry(draft.type, draft.comparator, draft.value, draft.value2)]);
    // With the draft gone, the fields are empty again and apply has nothing to warn about.
    setDraft(undefined);
  }

  async function apply() {
    const warning = t('MSG_ha_creado_un_filtro_que_todavia_no_ha_anadido__TAREAS');
    const buttons = { acceptText: t('MSG_continuar'), cancelText: t('MSG_cancelar'), cancelable: false };
    // Any draft triggers the question, even one with only a type chosen. Accepting resolves with
    // the entries alone and leaves the draft out; refusing keeps the screen open with both intact.
    if (!draft || (await confirm(t('MSG_atencion'), warning, buttons))) resolve(entries);
  }

  return (
    <AppModal label={title} onClose={dismiss}>
      <HeaderModal title={title} onCloseModal={dismiss} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <SelectForm
          id="preset"
          label={t('MVL_filtros_preconfigurados')}
          placeholder={t('MSG_cargar_filtro')}
          handleOpenSelect={loadPreset}
        />
        <Builder panel={panel} draft={draft} onChange={setDraft} />
        <Button
          type="outline"
          icon="plus"
          title={t('MSG_anadir')}
          disabled={!isComplete}
          onPress={add}
          style={styles.add}
        />
        {entries.length > 0 && <Text role="heading" style={styles.heading}>{`- ${t('MSG_filtros')} -`}</Text>}
        {entries.map((entry) => (
          <Line key={entry.id} entry={entry} onRemove={() => setEntries(entries.filter((other) => other !== entry))} />
        ))}
      </ScrollView>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_aplicar')}
        confirmBtnAction={apply}
        confirmBtnBusy={busy}
      />
    </AppModal>
  );
}

/**
 * The raw state setter is passed down, so that Builder can change the latest draft after an await.
 */
type BuilderProps = { panel: PanelId; draft?: Draft; onChange: Dispatch<SetStateAction<Draft | undefined>> };

function Builder({ panel, draft, onChange }: BuilderProps) {
  // Users and nets are stored by scope, so these two panels read other lists than the rest. The
  // same scope serves for the key and for the request.
  const scope = { mirarPublicas: panel === 'my-community' || panel === 'following' };
  const users = useAppSelector(({ tasks }) => tasks.usersToFilters[scopeKey(scope)]);
  const nets = useAppSelector(({ tasks }) => tasks.netsToFilters[scopeKey(scope)]);
  // The loader is handed over only while the slice has no list for this scope; the same goes for
  // the nets below.
  const usersLoad = useLoad(users ? undefined : getUsersToFilters, scope);
  const netsLoad = useLoad(nets ? undefined : getNetsToFilters, scope);
  // Teams matter to a single filter type, so they are requested once the draft has that type. They
  // are read from the load's own data, not from the slice.
  const teamsLoad = useLoad(draft?.type === 'asignadoEnEquipo' ? getTeams : undefined);
  const type = draft && typeOfFiltres[draft.type];
  // Merges into the draft as it is at that moment. Without a draft it does nothing, since
  // comparator and value mean nothing before a type is chosen.
  const change = (fields: Partial<Draft>) => onChange((before) => before && { ...before, ...fields });
  const valueText = { label: t('MSG_valor'), placeholder: t('MSG_valor') };
  // Only whole nets can be left out.
  const groups = draft?.comparator === 'eq' ? draft.value?.groups : undefined;

  async function chooseType() {
    const chosen = await chooseOption(getTypeOfFiltresByPanel(panel));
    if (!chosen) return;
    const { comparators, options, format } = typeOfFiltres[chosen.id];
    // What was typed or picked stays for a type that takes the same kind of value.
    const keeps = !options && !type?.options && !format === !type?.format;
    // Carries over the name alone, and for dates rewrites it in the new type's format: going from
    // "fecha" to "fechaInicio" turns DD/MM/YYYY HH:mm into DD/MM/YYYY. Picked options are dropped,
    // because their ids belong to the old type's list.
    const kept = (value?: FilterValue) =>
      keeps && value ? { name: format ? formatDate(value.name, format) : value.name } : undefined;
    // The first comparator listed is the default: "le" for a priority, "contains" for a title, and
    // "eq" for a type that lists none.
    const comparator = comparators?.[0] ?? 'eq';
    onChange({ type: chosen.id, comparator, value: kept(draft?.value), value2: kept(draft?.value2) });
  }

  async function chooseComparator() {
    const chosen = draft && (await chooseOption(filtersComparators(draft.type)));
    // A net's group goes only with "eq", so a new comparator clears it; otherwise "ne" would keep
    // a group that is no longer on show. Values without groups, such as dates, keep their second
    // part.
    if (chosen) change({ comparator: chosen.id, ...(draft.value?.groups && { value2: undefined }) });
  }

  async function chooseValue(field: 'value' | 'value2', options: FilterValue[] = []) {
    const chosen = await chooseOption(
      options.map((option) => ({ ...option, Valor: option.name })),
      { isFormSelect: true },
    );
    // The order of the keys matters. Choosing "value" clears the group of the former net, while
    // choosing "value2" overwrites the undefined just before it and leaves the net alone.
    if (chosen) change({ value2: undefined, [field]: chosen });
  }

  async function chooseDate(field: 'value' | 'value2') {
    const text = draft?.[field]?.name;
    // The picker opens at the date already set. Without one, the start is proposed a month back
    // and the end at the present moment.
    const value = (text ? readDate(text) : dayjs().subtract(field === 'value' ? 1 : 0, 'month'))?.toDate();
    const picked = await pickDate({ value, mode: type?.format?.includes('HH') ? 'datetime' : 'date' });
    // The date is kept as text in the type's format, the same text that is shown and later sent. A
    // cancelled picker leaves the draft untouched.
    if (picked) change({ [field]: { name: dayjs(picked).format(type?.format) } });
  }

  // The value control follows the type: two date pickers with a format, a selector with options,
  // and otherwise a text field, which also stands there locked while no type is chosen.
  return (
    <>
      <LoadHint loads={[usersLoad, netsLoad, teamsLoad]} />
      <SelectForm id="type" label={t('MSG_filtro')} selectedItemValue={type?.name} handleOpenSelect={chooseType} />
      <SelectForm
        id="comparator"
        label={t('MSG_comparador')}
        selectedItemValue={draft && comparatorName(draft.type, draft.comparator)}
        disabled={!draft}
        handleOpenSelect={chooseComparator}
      />
      {type?.format ? (
        <View style={styles.pair}>
          {(['value', 'value2'] as const).map((field) => (
            <View key={field} style={styles.fill}>
              <SelectForm
                id={field}
                label={t(field === 'value' ? 'MSG_fecha_inicio' : 'MSG_fecha_final')}
                selectedItemValue={draft?.[field]?.name}
                handleOpenSelect={chooseDate}
              />
            </View>
          ))}
        </View>
      ) : type?.options ? (
        <SelectForm
          id="value"
          {...valueText}
          selectedItemValue={draft?.value?.name}
          handleOpenSelect={(field) => chooseValue(field, type.options?.({ users, nets, teams: teamsLoad.data }))}
        />
      ) : (
        <InputForm
          id="value"
          {...valueText}
          editable={!!draft}
          value={draft?.value?.name ?? ''}
          onChangeText={(_, name) => change({ value: { name } })}
        />
      )}
      {groups && (
        <SelectForm
          id="value2"
          {...valueText}
          selectedItemValue={draft?.value2?.name}
          handleOpenSelect={(field) => chooseValue(field, groups)}
        />
      )}
    </>
  );
}

function Line({
  entry: { type, comparator, value, value2 },
  onRemove,
}: {
  entry: TaskFilterEntry;
  onRemove: () => void;
}) {
  const { name, format } = typeOfFiltres[type];
  // The second value is a range's end or a net's group, and the format tells which: "start - end"
  // for dates, "net > group" for a net.
  const shown = value2 ? `${value.name} ${format ? '-' : '>'} ${value2.name}` : value.name;
  const facts = [
    [t('MSG_filtro'), name],
    [t('MSG_comparador'), comparatorName(type, comparator)],
    [t('MSG_valor'), shown],
  ];
  return (
    <View style={styles.line}>
      <View style={styles.fill}>
        {facts.map(([label, text]) => (
          <Text key={label} numberOfLines={1} style={styles.fact}>
            {label}: <Text style={styles.bold}>{text}</Text>
          </Text>
        ))}
      </View>
      <RemoveButton of={`${name} ${shown}`} onPress={onRemove} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { ...pageColumn, padding: 10, paddingTop: 16 },
  pair: { flexDirection: 'row' },
  fill: { flex: 1 },
  add: { alignSelf: 'flex-end', marginHorizontal: 10 },
  heading: { padding: 12, fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: 10,
    marginBottom: 8,
    padding: 10,
    paddingRight: 0,
    borderRadius: 10,
    backgroundColor: AppColors.lightGray,
  },
  fact: { fontSize: 14, lineHeight: 20, color: AppColors.textPrimary },
  bold: { fontWeight: 'bold' },
});
