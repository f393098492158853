/*
 * Shows the metaforms as a searchable grid, where a press runs one and a long press offers its
 * options. The grid is drawn from the store, and the load serves to fill it and to tell whether it
 * could be filled. Opening either screen first fetches the full record, and that request shares
 * one `submit` with the deletion, so a single busy cover serves both.
 */
import { StyleSheet, Text } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import { QuelvaGlyphIcon } from '@/components/ui/icons/Icon';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useColumnScreenIcons } from '@/components/ui/screen/useColumnScreenIcons';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { type Id, sameId } from '@/core/utils/sameId';
import { isOnlyReadUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { deleteMetaForm, getMetaForm, getMetaForms } from '../actions/metaforms';
import type { MetaformRecord } from '../records';

const SEARCH_REST_MS = 500;
/**
 * Made once outside the component, so the search gets the same function on every render.
 */
const findMetaFormsByText = findBy(({ nombre }: MetaformRecord) => nombre);

export function MetaForms() {
  const user = useMe();
  const metaForms = useAppSelector((state) => state.metaForms.metaForms);
  const load = useLoad(getMetaForms);
  // Refreshing on return picks up what changed while another screen was in front, and the records
  // in the store stay on view meanwhile.
  useOnReturn(load.refresh);
  const { text, search, found } = useSearch<MetaformRecord>(metaForms, findMetaFormsByText, SEARCH_REST_MS);
  const { numColumns, iconSize } = useColumnScreenIcons();
  const { busy, submit } = useSubmit();

  // The record is fetched by id and not taken from the grid, so the next screen starts from a
  // current one. If it has been deleted in the meantime the answer is empty, and an alert is shown
  // instead of a screen that has nothing to draw.
  const open = (route: 'metaForm' | 'infoMetaForm', idMetaformulario: Id) =>
    submit(toldIfFails(getMetaForm({ idMetaformulario })), (metaForm) =>
      metaForm ? push(route, { metaForm }) : showAlert(t('MSG_atencion'), t('MVL_el_metaformulario_ya_no_existe')),
    );

  // Nothing is sent until the confirmation resolves to true; any other answer leaves the metaform
  // as it is.
  async function remove(idMetaformulario: Id) {
    const buttons = { acceptText: t('MSG_eliminar_meta_formulario'), destructive: true, cancelable: false };
    if (await confirm(t('MSG_atencion'), t('MSG_desea_eliminar_meta_formulario'), buttons))
      await submit(deleteMetaForm({ idMetaformulario }));
  }

  // For a person who may only read, the last two entries are false, so the menu offers just the
  // information. The same entity goes into the link with its id and name, so the link screen need
  // not look it up.
  async function showOptions({ _id, nombre }: MetaformRecord) {
    const entity = { idMetaformulario: _id, nombre };
    const link = { entity, idEntity: typeEntities.metaformulario, idAction: idAccion.abrir };
    const mayWrite = !isOnlyReadUser(user);
    const solid = { solid: true };
    await offer([
      option('info', t('MSG_ver_informacion'), 'circle-info', () => open('infoMetaForm', _id), solid),
      mayWrite && option('create-link', t('MSG_crear_enlace'), 'share-nodes', () => push('newLink', link), solid),
      mayWrite && option('delete', t('MSG_eliminar'), 'trash-can', () => remove(_id), solid),
    ]);
  }

  // The cells of a row share its width evenly: 4 columns give 25% each. With an `iconSize` of 60
  // the cell is 70 high and the glyph 40, which leaves 30 for the name. The highlight colour marks
  // metaforms that list the signed-in user among their editors.
  const cell = (metaForm: MetaformRecord) => (
    <Touchable
      label={metaForm.nombre ?? ''}
      onPress={() => open('metaForm', metaForm.idMetaformulario)}
      onLongPress={() => showOptions(metaForm)}
      style={[styles.cell, { width: `${100 / numColumns}%`, height: iconSize + 10 }]}
    >
      <QuelvaGlyphIcon
        name="glyph-quelva-metaformularios"
        size={iconSize / 1.5}
        color={metaForm.editores?.some((id) => sameId(id, user?.idPersona)) ? AppColors.highlight : AppColors.secondary}
      />
      <Text numberOfLines={2} style={styles.name}>
        {metaForm.nombre}
      </Text>
    </Touchable>
  );

  // This covers only the case where there is nothing to show and no answer yet. Records left in
  // the store from before are drawn at once, even if the new load fails, and an answer with no
  // metaforms goes on to the empty state of the grid.
  if (metaForms.length === 0 && !load.data)
    return <NotLoaded load={load} icon="table" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  // The column count is also the key, so a change such as a rotation from 3 to 5 columns mounts a
  // new list instead of changing the count of a living one.
  return (
    <>
      <SearchQuelva searchText={text} handleSearch={search} />
      <List
        key={numColumns}
        numColumns={numColumns}
        data={found}
        keyExtractor={({ idMetaformulario }) => String(idMetaformulario)}
        renderItem={({ item }) => cell(item)}
        contentContainerStyle={styles.grid}
        ListEmptyComponent={<EmptyState icon="table" title={t('MSG_no_hay_elementos')} />}
        ListFooterComponent={ListFinalMark}
      />
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  grid: { flexGrow: 1, paddingTop: 12 },
  cell: { alignItems: 'center', justifyContent: 'flex-start', paddingHorizontal: 6 },
  name: { paddingHorizontal: 4, fontSize: 13, textAlign: 'center', color: AppColors.primary },
});
