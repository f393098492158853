/*
 * Shows what a metaform is made of, in tabs for its details, fields, nets and, for its creator,
 * the editors. Nearly all of it comes ready in the route params; the editors are known there by id
 * alone, so their persons are loaded. The pages are built on each render and handed to the pager,
 * while the id of the open tab is kept in local state.
 */
import { type ReactElement, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { InputForm } from '@/components/ui/form/InputForm';
import { Icon } from '@/components/ui/icons/Icon';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { describePerson, type ListedPerson } from '@/containers/picker/PersonRow';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { isSameUser } from '@/core/utils/UserUtils';
import { getUsersByIds } from '@/features/people/actions/users';
import { type TextKey, t } from '@/i18n';
import type { MetaformRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    infoMetaForm: { metaForm: MetaformRecord };
  }
}

const page = (id: string, text: TextKey, content: ReactNode) => ({ id, text: t(text), content });

/**
 * The position serves as key because the lists hold items of different types, with no id field
 * that they all share.
 */
const rows = <Item,>(items: readonly Item[], draw: (item: Item) => ReactElement) => (
  <List
    data={items}
    keyExtractor={(_, place) => String(place)}
    renderItem={({ item }) => draw(item)}
    ListFooterComponent={<ListFinalMark />}
  />
);

/**
 * The lines that describe a person are joined with line breaks into one subtitle: two lines 'a'
 * and 'b' become 'a' above 'b'.
 */
function personRow(person: ListedPerson) {
  const { picture, title, lines } = describePerson(person);
  return <ListRow left={picture} title={title} subtitle={lines.join('\n')} numberOfLines={2} />;
}

export function InfoMetaForm({ route }: ScreenProps<'infoMetaForm'>) {
  const { metaForm } = route.params;
  const { campos = {}, entornosRedesGrupos = [], editores = [], personaCreador } = metaForm;
  // The editors are for the creator's eyes, and only if there are some. The creator is checked
  // before the comparison, so `isSameUser` is not called without one. The selector returns a
  // boolean, so other changes to the user do not redraw the screen.
  const showsEditors = useAppSelector(
    ({ user }) => editores.length > 0 && !!personaCreador && isSameUser(personaCreador, user.user),
  );
  // Without an action there is no request, so people who do not get the tab do not load its
  // persons. The ids travel as one string: [3, 8] becomes '3,8'.
  const editors = useLoad(showsEditors ? getUsersByIds : undefined, { idsPersonas: editores.join(',') });
  // This must hold the id of one of the pages below; 'info' is a page for everyone, unlike
  // 'editors'.
  const [activeView, setActiveView] = useState('info');

  // A field whose `_id` starts with a minus gets a coloured background: '-12' is marked, while
  // '12' yields false, which adds no style.
  const fields = rows(Object.values(campos), ({ _id, nombre = '' }) => (
    <ListRow
      left={<Icon name="check-square" size={20} color={AppColors.secondary} />}
      title={nombre}
      numberOfLines={1}
      style={_id.startsWith('-') && styles.marked}
    />
  ));
  // A missing net or group leaves its side blank, so a net named 'Norte' without a group reads
  // 'Norte > '.
  const nets = rows(entornosRedesGrupos, ({ red, grupo }) => (
    <ListRow title={`${red?.nombre ?? ''} > ${grupo?.nombre ?? ''}`} numberOfLines={3} />
  ));
  // This is built even for people who do not see the tab; the spread in `pages` is what leaves it
  // out.
  const persons = editors.data ? (
    rows(editors.data, personRow)
  ) : (
    <NotLoaded load={editors} icon="users" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
  );

  return (
    <TabbedPages
      activeView={activeView}
      onChangeView={setActiveView}
      pages={[
        page('info', 'MSG_tab_detalles_tarea__TAREAS', <InfoMetaFormDetails metaForm={metaForm} />),
        page('fields', 'MSG_campos', fields),
        page('nets', 'MSG_redes', nets),
        ...(showsEditors ? [page('editors', 'MSG_editores', persons)] : []),
      ]}
    />
  );
}

/**
 * The heading for the creator and the row under it depend on the same check, so a heading does not
 * stand alone.
 */
function InfoMetaFormDetails({ metaForm }: { metaForm: MetaformRecord }) {
  const title = (text: TextKey) => (
    <Text role="heading" style={styles.title}>
      {t(text)}
    </Text>
  );
  return (
    <ScrollView contentContainerStyle={styles.details}>
      {title('MSG_informacion')}
      <InputForm reading id="name" label={t('MSG_nombre')} value={metaForm.nombre ?? ''} />
      <InputForm reading id="description" label={t('MSG_descripcion')} value={metaForm.descripcion ?? ''} />
      {title('MSG_plantilla_de_formulario')}
      <InputForm reading id="template" label={t('MSG_nombre')} value={metaForm.plantillaFormulario?.nombre ?? ''} />
      {metaForm.personaCreador && title('MSG_creador')}
      {metaForm.personaCreador && personRow(metaForm.personaCreador)}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  details: { ...pageColumn, padding: 10 },
  title: { margin: 10, fontSize: 16, fontWeight: 'bold', color: AppColors.secondary },
  marked: { backgroundColor: '#fbfcd0' },
});
