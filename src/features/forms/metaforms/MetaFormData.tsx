/*
 * Shows the results of a metaform run as a wide table that can be searched and whose columns can
 * be picked. Rows and columns are put in order once, on mounting; the search then narrows the rows
 * and the confirmed choice narrows the columns. A row's actions, offered to the metaform's owners,
 * fetch the activity anew before moving to it or its form.
 */
import { useCallback, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { List } from '@/components/ui/screen/List';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { CheckListModal } from '@/containers/CheckListModal';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { isOnlyReadUser } from '@/core/utils/UserUtils';
import { getActividad } from '@/features/activities/actions/reads';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import type { MetaformRecord } from '../records';
import { type Column, HeadRow, ROW_HEIGHT, TableRow, tableWidth } from './resultsTable';
import { fold, type MetaformResults, type ResultRow } from './runMetaform';

const SEARCH_REST_MS = 600;
const FILTER_COLUMNS = t('MVL_filtrar_columnas');

/**
 * Only the typed text is folded here, so `valueToFilter` must already have gone through the same
 * `fold`, or matches are missed.
 */
function find(rows: readonly ResultRow[], text: string) {
  const wanted = fold(text);
  return rows.filter(({ valueToFilter }) => valueToFilter.includes(wanted));
}

const findColumns = findBy(({ nombre }: Column) => nombre);

export function MetaFormData({ metaForm, results }: { metaForm: MetaformRecord; results: MetaformResults }) {
  // The creator and the editors get the actions column, unless their user is read-only.
  const hasActions = useAppSelector(({ user: { user } }) => {
    const owners = [metaForm.personaCreador?.idPersona, ...(metaForm.editores ?? [])];
    return !isOnlyReadUser(user) && owners.some((id) => sameId(id, user?.idPersona));
  });
  // Sorted once and then kept, because a column's place in this array is its id in `ticked` and
  // `chosen`. A new order would make those sets point at other columns.
  const [columns] = useState(() => sortByKeys(Object.values(metaForm.campos ?? {}), ({ index }) => index));
  // Spreading the values gives a fresh array, so sorting leaves the results' map as it was.
  // Activity 7 comes before activity 12.
  const [rows] = useState(() => [...results.metaFormData.values()].sort((a, b) => a.idActividad - b.idActividad));
  // Holds the places, so three columns start as 0, 1 and 2, all ticked.
  const [ticked, setTicked] = useState<ReadonlySet<number>>(() => new Set(columns.keys()));
  // `ticked` follows the check list while it is open, and `chosen` is what the table shows. The
  // table is therefore not redrawn with other columns at each tick.
  const [chosen, setChosen] = useState(ticked);
  const [choosing, setChoosing] = useState(false);
  // With `chosen` holding 0 and 2, the first and third columns are shown, in their sorted order.
  const shown = useMemo(() => columns.filter((_, place) => chosen.has(place)), [columns, chosen]);
  const { text, search, query, found } = useSearch(rows, find, SEARCH_REST_MS);
  const { busy, submit } = useSubmit();
  useHeader({ openMenu: async () => setChoosing(!!(await chooseOption([{ id: 'columns', name: FILTER_COLUMNS }]))) });

  // biome-ignore lint/correctness/useExhaustiveDependencies: every drawing's `submit` does the same
  const showActions = useCallback(async ({ idActividad, idActividadFormulario, permisos }: ResultRow) => {
    // The form is offered only if the row has a form id and the permission to edit it.
    const mayEdit = idActividadFormulario && permisos?.puedeEditarFormulario;
    const option = await chooseOption([
      { id: 'activity', name: t('MVL_mostrar_actividad') },
      ...(mayEdit ? [{ id: 'form', name: t('MVL_mostrar_formulario') }] : []),
    ]);
    if (!option) return;
    // The row may be older than the activity, which can have gone since the search; an empty
    // answer leads to an alert and no navigation.
    await submit(toldIfFails(getActividad({ idActividad })), (activity) => {
      if (!activity) void showAlert(t('MSG_atencion'), t('MSG_la_actividad_solicitada_ya_no_existe'));
      else if (option.id === 'form') push('form', { activity });
      else push('activities', { idActivity: idActividad });
    });
  }, []);

  // The joined places serve as key, so another choice of columns, say '0,2' after '0,1,2', mounts
  // the table anew. The list is keyed by the query in the same way. `getItemLayout` computes
  // offsets without measuring, row 10 starting at ten times `ROW_HEIGHT`, so each row must be
  // exactly that high.
  return (
    <>
      <SearchQuelva searchText={text} handleSearch={search} placeholder={t('MSG_filtrar')} />
      <Text style={styles.count}>{t('TEMPLATE_X_formularios_encontrados', { numero: results.metaFormTotal })}</Text>
      {(hasActions || shown.length > 0) && (
        <ScrollView horizontal key={[...chosen].join()}>
          <View style={{ width: tableWidth(shown, hasActions) }}>
            <HeadRow columns={shown} hasActions={hasActions} />
            <List
              key={query}
              data={found}
              keyExtractor={({ idActividad }) => String(idActividad)}
              getItemLayout={(_, index) => ({ index, length: ROW_HEIGHT, offset: ROW_HEIGHT * index })}
              initialNumToRender={12}
              windowSize={5}
              renderItem={({ item, index }) => (
                <TableRow
                  row={item}
                  columns={shown}
                  tinted={index % 2 === 1}
                  onActions={hasActions ? showActions : undefined}
                />
              )}
            />
          </View>
        </ScrollView>
      )}
      <CheckListModal
        visible={choosing}
        title={FILTER_COLUMNS}
        items={columns}
        idOf={(column) => columns.indexOf(column)}
        find={findColumns}
        describe={({ nombre = '' }) => ({ title: nombre })}
        checked={ticked}
        onChange={setTicked}
        onConfirm={() => {
          setChosen(ticked);
          setChoosing(false);
        }}
        onClose={() => setChoosing(false)}
      />
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({ count: { padding: 10, fontSize: 14, color: AppColors.closeIconColor } });
