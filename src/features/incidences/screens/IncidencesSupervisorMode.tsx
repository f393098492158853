/*
 * Shows tickets in supervisor mode, with a drawer for filters and for moving to other incidence
 * screens. The filter choice is held twice: ticked follows the boxes in the drawer, and
 * currentFilters is what the chips and the ticket list use. closeDrawer copies the first to the
 * second if the filters go together. handleRefreshIncidences is handed to the scopes screen, which
 * calls it when the scopes have changed, so that they are loaded again and the ticket list starts
 * afresh.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { useLoad } from '@/components/ui/screen/useLoad';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector, useMyId } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getScopes } from '../actions/scopes';
import { TicketList } from '../components/list/TicketList';
import {
  canResoveIncidences,
  type FilterId,
  filtersOf,
  filtersToPanel,
  getDefaultParamsByFilterSupervisorMode,
  hasIncompatibilitiesBetweenFilters,
  puedeCrearAmbitos,
} from '../IncidencesUtils';

/**
 * Both filter states start from this one array, so it must not be changed in place; toggle builds
 * a new array each time.
 */
const AT_FIRST: FilterId[] = ['sin-resolver'];

export function IncidencesSupervisorMode() {
  const idPersona = useMyId();
  const managesScopes = useAppSelector(({ user }) => puedeCrearAmbitos(user.user));
  // This can be undefined as long as the answer is not known, so the check below is for false
  // itself and the ticket list is shown meanwhile.
  const supervises = useAppSelector(canResoveIncidences);
  const [open, setOpen] = useState(false);
  const [ticked, setTicked] = useState(AT_FIRST);
  const [currentFilters, setCurrentFilters] = useState(AT_FIRST);
  // Held here and not in the ticket list, so the search text survives when a new key mounts that
  // list afresh.
  const [searched, setSearched] = useState('');
  const [refreshes, setRefreshes] = useState(0);
  const scopes = useLoad(getScopes);
  useHeader({ toggleSidebar: () => setOpen(!open) });

  // Closes first, then checks. With incompatible filters the list keeps its former ones, the
  // message is shown, and the drawer opens again with the ticks as they were, so that the person
  // can correct them.
  async function closeDrawer() {
    setOpen(false);
    const clash = hasIncompatibilitiesBetweenFilters(ticked);
    if (!clash) return setCurrentFilters(ticked);
    await showAlert(t('MSG_atencion'), clash);
    setOpen(true);
  }

  // The count is the key of TicketList: going from 0 to 1 makes React drop the old list with its
  // state and mount a new one.
  function handleRefreshIncidences() {
    scopes.retry();
    setRefreshes((count) => count + 1);
  }

  const option = (run: () => void) => () => {
    setOpen(false);
    run();
  };
  // Not wrapped in option, so the drawer stays open while several filters are ticked.
  const toggle = (id: FilterId) =>
    setTicked(ticked.includes(id) ? ticked.filter((own) => own !== id) : [...ticked, id]);

  const sidebar = (
    <ScrollView>
      <SidebarItem
        id="usuario_sin_privilegios"
        hasCheck={false}
        name={t('MSG_ver_como_usuario_sin_privilegios')}
        iconName="user"
        action={option(() => push('incidences'))}
      />
      {managesScopes && (
        <SidebarItem
          id="crear_ambitos"
          hasCheck={false}
          name={t('MSG_gestionar_ambitos_INCIDENCIAS')}
          iconName="folder-gear"
          action={option(() => push('incidencesManageScopes', { handleRefreshIncidences }))}
        />
      )}
      <SidebarItemHeader text={t('MSG_filtros')} />
      <SidebarItem
        id="sin_filtros"
        hasCheck={false}
        name={t('MSG_sin_filtro__INCIDENCIAS')}
        icon={{ name: 'trash', color: AppColors.error }}
        action={option(() => setTicked([]))}
      />
      {filtersToPanel.map(({ id, name, color, icon: glyph }) => (
        <SidebarItem
          key={id}
          id={id}
          name={t(name)}
          icon={{ name: glyph, color, solid: true }}
          hasCheck
          selected={ticked.includes(id)}
          action={() => toggle(id)}
        />
      ))}
    </ScrollView>
  );

  return (
    <SidebarWrapper open={open} closeDrawer={closeDrawer} sidebarContent={sidebar}>
      {supervises === false ? (
        <EmptyState
          icon="triangle-exclamation"
          title={t('MVL_no_puede_supervisar_incidencias_porque')}
          message={t('MVL_puede_gestionar_los_ambitos_desde')}
        />
      ) : (
        <>
          <FilterChips ids={currentFilters} />
          <TicketList
            key={refreshes}
            supervisorMode
            params={getDefaultParamsByFilterSupervisorMode({ currentFilters, idPersona })}
            searched={searched}
            onSearch={setSearched}
            onCancel={() => setSearched('')}
          />
        </>
      )}
    </SidebarWrapper>
  );
}

/**
 * Returns null when there are no filters, so that the padding of the row leaves no gap above the
 * list.
 */
function FilterChips({ ids }: { ids: FilterId[] }) {
  if (ids.length === 0) return null;
  return (
    <View style={styles.chips}>
      <Icon name="filter" size={16} color={AppColors.closeIconColor} label={t('MSG_filtros')} />
      {filtersOf(ids).map(({ id, name, color }) => (
        <View key={id} style={[styles.chip, { borderColor: color }]}>
          <Icon name="circle" solid size={10} color={color} />
          <Text style={styles.chipText}>{t(name)}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * pageColumn is spread first, so the values after it win where both set the same key.
 */
const styles = StyleSheet.create({
  chips: {
    ...pageColumn,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    paddingTop: 10,
  },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 14,
  },
  chipText: { fontSize: 13, color: AppColors.textPrimary },
});
