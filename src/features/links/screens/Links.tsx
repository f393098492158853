/*
 * Shows the links kept in the store, with a drawer that holds the switch for expired ones.
 * `useLoad` runs the request and hands its `refresh` to `useOnReturn`, but the rows are read from
 * `state.links.links`, not from the load's own data. The filtered list then picks one of three
 * bodies: the not-loaded notice, the empty notice or the rows.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useHeader } from '@/components/ui/headers/useHeader';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarItemSwitch } from '@/components/ui/sidebar/SidebarItemSwitch';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getExpiredLinks } from '../actions';
import { LinkRow } from '../components/LinkRow';

/** The person's public links. */
export function Links() {
  const load = useLoad(getExpiredLinks);
  useOnReturn(load.refresh);
  const links = useAppSelector((state) => state.links.links);
  const [open, setOpen] = useState(false);
  const [showExpired, setShowExpired] = useState(false);
  useHeader({ toggleSidebar: () => setOpen(!open) });
  // Stays undefined while the store has no list, and that is what brings up `NotLoaded`; an empty
  // array means there is a list with nothing to show. With two links, both expired, the switch off
  // gives length 0 and the empty notice, and turning it on gives both rows.
  const shown = links?.filter(({ caducado }) => showExpired || !caducado);

  const filters = (
    <View>
      <SidebarItemHeader text={t('MSG_filtros')} />
      <SidebarItemSwitch
        text={t('MSG_mostrar_caducados_ENLACES')}
        isActive={showExpired}
        handleToggle={setShowExpired}
      />
    </View>
  );
  return (
    <SidebarWrapper open={open} closeDrawer={() => setOpen(false)} sidebarContent={filters}>
      {!shown && <NotLoaded load={load} icon="link" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />}
      {shown?.length === 0 && (
        <EmptyState icon="link" title={t('MVL_no_hay_enlaces')} message={t('MVL_crear_enlaces_desde_opciones')} />
      )}
      {!!shown?.length && (
        <List
          data={shown}
          keyExtractor={({ idLink }) => String(idLink)}
          renderItem={({ item }) => <LinkRow link={item} />}
          ItemSeparatorComponent={SeparatorItem}
          ListFooterComponent={ListFinalMark}
        />
      )}
    </SidebarWrapper>
  );
}
