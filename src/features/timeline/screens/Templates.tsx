/*
 * Offers the templates that fit a publication and returns the chosen one to the caller through a
 * callback in the route params. The loaded list is first narrowed to what suits an activity or a
 * comment, then by the search text, and one id at most is ticked. Ticking changes nothing outside;
 * the choice is handed over on accepting. Each row also has a menu with a preview, which needs the
 * template prepared first, and an information box.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { readDate } from '@/core/utils/dates';
import { t } from '@/i18n';
import { getTemplates, prepareTemplate } from '../templates/actions';
import type { TemplateRecord } from '../templates/records';
import { ownerFact, publishedFact, TemplateInfoModal, usersFact } from '../templates/TemplateInfoModal';
import { replaceVariablesInPreview } from '../templates/TemplatesUtils';

/**
 * Name and description are searched as one text. The line break keeps the end of the one from
 * joining the start of the other into a false match.
 */
const findTemplates = findBy(({ nombre, descripcion }: TemplateRecord) => `${nombre ?? ''}\n${descripcion ?? ''}`);

export function Templates({ navigation, route: { params } }: ScreenProps<'templates'>) {
  const { requestParams, isComment, handleSelectedTemplate } = params;
  const load = useLoad(getTemplates, requestParams);
  useOnReturn(load.refresh);
  // Templates marked for comments alone are dropped unless a comment is being written. Missing
  // data gives an empty array here, so emptiness by itself does not mean that the load succeeded.
  const templates = useMemo(
    () => (load.data ?? []).filter(({ doc }) => isComment || !doc?.soloUsarEnComentarios),
    [load.data, isComment],
  );
  const { text, search, found } = useSearch(templates, findTemplates, 500);
  // Starts with the template the caller already had, so it appears ticked when the list opens.
  const [selected, setSelected] = useState(params.idPlantilla);
  const { busy, submit } = useSubmit();

  function openOptions(template: TemplateRecord) {
    // The preview waits for `prepareTemplate` because the variables are replaced in the prepared
    // template, not in the listed one. The push happens in the follow-up, with the busy cover
    // shown meanwhile.
    const preview = () =>
      submit(prepareTemplate(template.idPlantilla, requestParams.idActividadFormulario), (ready) =>
        push('templatePreview', { title: ready.doc?.titulo, html: replaceVariablesInPreview(ready) }),
      );
    const inform = () => openOverlay(({ dismiss }) => <TemplateInfoModal template={template} handleClose={dismiss} />);
    void offer([
      option('preview', t('MSG_previsualizacion'), 'eye', preview),
      option('info', t('MSG_ver_informacion'), 'info-circle', inform),
    ]);
  }

  function accept() {
    // Looks in `templates` and not in `found`, so a ticked template that the search now hides is
    // still returned. An id that matches none hands over undefined, which tells the caller that no
    // template is chosen. Without loaded data the callback is skipped, and the caller keeps what
    // it had.
    if (load.data) handleSelectedTemplate({ template: templates.find(({ idPlantilla }) => idPlantilla === selected) });
    navigation.goBack();
  }

  // The order of the checks matters: `templates` is empty both before the data arrives and when
  // there is nothing to offer, so missing data has to be ruled out first. A search without matches
  // passes both checks and shows an empty list.
  function body() {
    if (!load.data)
      return <NotLoaded load={load} icon="file-lines" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
    if (templates.length === 0)
      return <EmptyState icon="file-lines" title={t('MSG_aun_no_hay_plantillas_disponibles')} />;
    // Pressing the ticked row clears the choice, and pressing another moves it. With 7 ticked, a
    // press on 9 leaves 9, and a second press on 9 leaves none.
    return (
      <List
        data={found}
        keyExtractor={({ idPlantilla }) => String(idPlantilla)}
        keyboardShouldPersistTaps="handled"
        ItemSeparatorComponent={SeparatorItem}
        ListFooterComponent={ListFinalMark}
        renderItem={({ item }) => (
          <TemplateRow
            template={item}
            checked={item.idPlantilla === selected}
            onPress={() => setSelected(item.idPlantilla === selected ? undefined : item.idPlantilla)}
            onOptions={() => openOptions(item)}
          />
        )}
      />
    );
  }

  return (
    <>
      <View style={styles.column}>
        <InfoTextBox message={t('MSG_plantillas_que_puede_usar_para_sus_publicaciones__PLANTILLAS')} />
        <SearchQuelva searchText={text} handleSearch={search} />
        {body()}
      </View>
      <FooterScreen
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={navigation.goBack}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={accept}
      />
      {busy && <BusyCover />}
    </>
  );
}

type RowProps = { template: TemplateRecord; checked: boolean; onPress: () => void; onOptions: () => void };

function TemplateRow({ template, checked, onPress, onOptions }: RowProps) {
  // Its result is not used; the part of the row that depends on the present day is the age of the
  // last update, worked out at each render.
  useToday();
  const { nombre = '', descripcion, updatedAt } = template;
  // The options button is a sibling of the pressable area, so opening the menu does not tick the
  // row. A fact that comes back empty draws no icon, and the icon name serves as key, so the facts
  // of one row need different icons. `fromNow(true)` leaves out the suffix, giving "3 days" rather
  // than "3 days ago".
  return (
    <View style={styles.row}>
      <Touchable role="checkbox" aria-checked={checked} label={nombre} onPress={onPress} style={styles.main}>
        <Icon name={checked ? 'square-check' : 'square'} size={24} color={AppColors.secondary} />
        <View style={styles.texts}>
          <Text numberOfLines={3} style={styles.name}>
            {nombre}
          </Text>
          {!!descripcion && (
            <Text numberOfLines={3} style={styles.description}>
              {descripcion}
            </Text>
          )}
          <View style={styles.marks}>
            {[ownerFact(template), usersFact(template), publishedFact()].map(
              (fact) => fact && <Icon key={fact.icon} name={fact.icon} size={16} color={fact.color} />,
            )}
            {!!updatedAt && (
              <Text style={styles.updated}>{`${t('MSG_actualizado')}: ${readDate(updatedAt).fromNow(true)}`}</Text>
            )}
          </View>
        </View>
      </Touchable>
      <OptionsButton of={nombre} onPress={onOptions} />
    </View>
  );
}

/**
 * `flex: 1` on `main` and `texts` lets long names wrap within the row instead of pushing the
 * options button off its edge.
 */
const styles = StyleSheet.create({
  column: { flex: 1, ...pageColumn },
  row: { flexDirection: 'row' },
  main: { flex: 1, flexDirection: 'row', gap: 14, paddingVertical: 12, paddingLeft: 16 },
  texts: { flex: 1, gap: 3 },
  name: { fontSize: 16, fontWeight: '500', color: AppColors.textPrimary },
  description: { fontSize: 14, color: AppColors.secondary },
  marks: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 3 },
  updated: { flex: 1, fontSize: 12, textAlign: 'right', color: AppColors.success },
});
