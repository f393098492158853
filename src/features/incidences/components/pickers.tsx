/*
 * Lets the user pick a place, meaning a scope and then one of its sections, or a classification
 * within a scope. The exported functions sort the options by how often they were chosen before,
 * open an overlay and return its promise. Inside, a shared frame supplies the header and footer,
 * and a shared searchable list reports the tapped item. Tapping a section or classification only
 * marks it; the overlay resolves when the user accepts.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useLoad } from '@/components/ui/screen/useLoad';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppStyles } from '@/components/ui/theme';
import { CheckRow } from '@/containers/picker/CheckRow';
import { PickerList } from '@/containers/picker/PickerList';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { getSections } from '../actions/scopes';
import { sortByUse } from '../IncidencesUtils';
import type { ClassificationRecord, IncidenceScopeRecord, IncidenceSectionRecord } from '../records';
import { timesChosen } from '../timesChosen';

export type Place = { scope: IncidenceScopeRecord; section: IncidenceSectionRecord };

type Named = { nombre?: string };

const ROW_HEIGHT = 56;
/**
 * Five classifications still fit the action sheet; six open the searchable overlay.
 */
const MOST_IN_A_SHEET = 5;
/**
 * Created once at module level, so useSearch receives the same function on each render.
 */
const byName = findBy(({ nombre }: Named) => nombre);

/**
 * The mark is set by object identity, so chosen must be one of the very objects in items; an equal
 * copy would not appear checked.
 */
function Choices<Item extends Named>({
  items,
  chosen,
  onChoose,
}: {
  items: readonly Item[];
  chosen?: Item;
  onChoose: (item: Item) => void;
}) {
  // Row keys below come from the position in the full list, not in the filtered one: the item at
  // index 3 keeps key "3" even when a search moves it to the top. This needs found to hold the
  // same objects as items, as indexOf would give -1 for copies.
  const { text, search, query, found } = useSearch<Item>(items, byName);
  return (
    <>
      <SearchQuelva searchText={text} handleSearch={search} />
      <PickerList
        items={found}
        query={query}
        rowHeight={ROW_HEIGHT}
        keyExtractor={(item) => String(items.indexOf(item))}
        renderItem={({ item }) => (
          <CheckRow
            single
            title={decodeEntities(item.nombre)}
            checked={item === chosen}
            onPress={() => onChoose(item)}
          />
        )}
        ListFooterComponent={<ListFinalMark />}
      />
    </>
  );
}

type FrameProps<Value> = OverlayControls<Value> & {
  title: string;
  value?: Value;
  onBack?: () => void;
  noFooter?: boolean;
  children: ReactNode;
};

/**
 * Closing and cancelling both go through dismiss, and resolve is called only with a value. Until
 * there is one the confirm button is disabled.
 */
function Frame<Value>({ title, value, resolve, dismiss, onBack, noFooter, children }: FrameProps<Value>) {
  return (
    <AppModal label={title} onClose={dismiss}>
      <HeaderModal title={title} onCloseModal={dismiss} onGoBack={onBack} />
      <View style={AppStyles.container}>{children}</View>
      {!noFooter && (
        <FooterScreen
          addMarginBottom
          cancelBtnText={t('MVL_cancelar')}
          cancelBtnAction={dismiss}
          confirmBtnText={t('MSG_aceptar')}
          confirmBtnDisabled={!value}
          confirmBtnAction={() => value && resolve(value)}
        />
      )}
    </AppModal>
  );
}

function ScopeSelector({ scopes, ...controls }: OverlayControls<Place> & { scopes: readonly IncidenceScopeRecord[] }) {
  const [scope, setScope] = useState<IncidenceScopeRecord>();
  const [section, setSection] = useState<IncidenceSectionRecord>();
  // Kept apart from scope, so that going back to the first step still shows the chosen scope as
  // checked.
  const [atSections, setAtSections] = useState(false);
  const idAmbito = scope?.idAmbito ?? 0;
  // No loader is passed during the first step, so the placeholder id 0 is not used for a request;
  // entering a scope supplies both the loader and the real id.
  const load = useLoad(atSections ? getSections : undefined, { idAmbito });
  // Usage is looked up with a prefix made from the scope, such as "7-" for scope 7, which
  // separates sections of different scopes. The memo keeps the order, and with it the row keys,
  // steady while the user marks a section.
  const sections = useMemo(
    () =>
      load.data && sortByUse(load.data, timesChosen('section'), ({ idSeccion }) => Number(idSeccion), `${idAmbito}-`),
    [load.data, idAmbito],
  );

  // The section is cleared because it belongs to the scope chosen before; otherwise accepting
  // could pair it with the new scope.
  function enter(chosen: IncidenceScopeRecord) {
    setScope(chosen);
    setSection(undefined);
    setAtSections(true);
  }

  // The first step has no footer, since tapping a scope already moves on. Each step renders its
  // own list, so the search text starts empty after switching. Until sections exist, NotLoaded
  // stands in for the list.
  return (
    <Frame
      {...controls}
      title={t(atSections ? 'MSG_seleccionar_seccion__INCIDENCIAS' : 'MSG_seleccionar_ambito__INCIDENCIAS')}
      value={scope && section && { scope, section }}
      onBack={atSections ? () => setAtSections(false) : undefined}
      noFooter={!atSections}
    >
      {!atSections && <Choices items={scopes} chosen={scope} onChoose={enter} />}
      {atSections && sections && <Choices items={sections} chosen={section} onChoose={setSection} />}
      {atSections && !sections && (
        <NotLoaded load={load} icon="bug" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      )}
    </Frame>
  );
}

function ClasificationSelector({
  items,
  ...controls
}: OverlayControls<ClassificationRecord> & { items: readonly ClassificationRecord[] }) {
  const [chosen, setChosen] = useState<ClassificationRecord>();
  return (
    <Frame {...controls} title={t('MSG_clasificacion__INCIDENCIAS')} value={chosen}>
      <Choices items={items} chosen={chosen} onChoose={setChosen} />
    </Frame>
  );
}

/**
 * Sorted once before opening, so the order cannot shift while the overlay is on screen.
 */
export function choosePlace(scopes: readonly IncidenceScopeRecord[]) {
  const sorted = sortByUse(scopes, timesChosen('scope'), ({ idAmbito }) => idAmbito);
  return openOverlay<Place>((controls) => <ScopeSelector {...controls} scopes={sorted} />);
}

/**
 * Short lists go to the action sheet in the order they arrive; longer ones are sorted by use
 * first. An undefined gravedades counts as empty and takes the sheet path.
 */
export function chooseClassification({
  idAmbito,
  gravedades = [],
}: IncidenceScopeRecord): Promise<ClassificationRecord | undefined> {
  // Each option is a copy with id and name added, so the result from the sheet carries those extra
  // fields and is not the same object as the one in gravedades.
  if (gravedades.length <= MOST_IN_A_SHEET)
    return chooseOption(gravedades.map((own) => ({ ...own, id: own.valor, name: own.nombre })));
  const sorted = sortByUse(gravedades, timesChosen('classification'), ({ valor }) => valor, `${idAmbito}-`);
  return openOverlay<ClassificationRecord>((controls) => <ClasificationSelector {...controls} items={sorted} />);
}
