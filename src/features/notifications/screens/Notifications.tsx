/*
 * Shows the person's notifications as a paged list, with a sidebar that filters them by type and
 * by whether they are pending. The chosen filter drives `usePages`, whose ids are looked up in the
 * store, so a row follows changes to its record without a new fetch. The list is fetched again on
 * returning to the screen and when a notice that belongs in it is pressed while the screen has
 * focus. Until the first page comes, rows kept from the last visit can fill the space.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView } from 'react-native';
import { shallowEqual } from 'react-redux';
import { FilterInfo } from '@/components/ui/breadcrumb/FilterInfo';
import { useHeader } from '@/components/ui/headers/useHeader';
import type { ListHandle } from '@/components/ui/screen/List';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { PagedList } from '@/components/ui/screen/PagedList';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { type Load, useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { usePages } from '@/components/ui/screen/usePages';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarItemSwitch } from '@/components/ui/sidebar/SidebarItemSwitch';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { pageColumn } from '@/components/ui/theme';
import { afterAction } from '@/core/store/afterAction';
import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { t } from '@/i18n';
import { getAllNotifications, getNotificationsType, type NotificationsFilter } from '../actions';
import { ListItem } from '../list/ListItem';
import { getInfoTypeNotification } from '../notificationTexts';
import { leadsToList } from '../presses';
import type { PressedNotice } from '../records';

/**
 * Stands for no choice of type: it marks the first option in the sidebar and hides the bar that
 * says filters are applied.
 */
const ALL_TYPES = 0;
/**
 * Compared by identity further down, so it has to remain one shared object. An equal filter built
 * anew does not count as this one.
 */
const FIRST_FILTER: NotificationsFilter = { idTipoNotificaciones: ALL_TYPES, soloNoLeidas: true };
/** Of the last visit's list, what shows while the first page is on its way. */
const KEPT_ROWS = 20;

/**
 * Declared outside the screen so that it stays the same component from one render to the next and
 * the separators are not mounted again.
 */
const Separator = () => <SeparatorItem size={3} />;

type FiltersProps = { load: Load; filter: NotificationsFilter; onChange: (filter: NotificationsFilter) => void };

function Filters({ load, filter, onChange }: FiltersProps) {
  const types = useAppSelector(({ notifications }) => notifications.notificationsType);
  // Ids become numbers because they are compared with `===` to the filter's type.
  const named = types.map((type) => ({
    id: Number(type.idTipoNotificaciones),
    name: getInfoTypeNotification(type).text,
  }));
  // The option for all types stays first, and only the named ones are sorted, by their translated
  // name.
  const options = [{ id: ALL_TYPES, name: t('MSG_todos') }, ...sortByKeys(named, ({ name }) => name)];
  // Pressing the type already chosen does nothing, so the filter is not rebuilt and no new list
  // starts. The failure shows only while no types are held, as types from an earlier load remain
  // usable.
  return (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_filtros')} />
      <SidebarItemSwitch
        text={t('MSG_solo_pendientes')}
        isActive={filter.soloNoLeidas}
        handleToggle={(soloNoLeidas) => onChange({ ...filter, soloNoLeidas })}
      />
      <SidebarItemHeader text={t('MSG_tipo_notificacion')} />
      {options.map(({ id, name }) => (
        <SidebarItem
          key={id}
          id={String(id)}
          name={name}
          selected={id === filter.idTipoNotificaciones}
          action={() => id !== filter.idTipoNotificaciones && onChange({ ...filter, idTipoNotificaciones: id })}
        />
      ))}
      {types.length === 0 && load.failure && (
        <NotLoaded load={load} icon="filter" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      )}
    </ScrollView>
  );
}

export function Notifications() {
  const [filter, setFilter] = useState(FIRST_FILTER);
  const [open, setOpen] = useState(false);
  const list = useRef<ListHandle<Id>>(null);
  const typesLoad = useLoad(getNotificationsType);
  const pages = usePages(getAllNotifications, filter);
  useOnReturn(pages.refresh);
  const goToTop = () => list.current?.scrollToOffset({ offset: 0, animated: false });
  useHeader({ toggleSidebar: () => setOpen(!open), goToTop });

  // A notice of something newer than the list opens no second one over it.
  const navigation = useNavigation();
  // Subscribed once, yet it sees the current `pages` and `navigation` at each press because it is
  // an effect event. A cleared notice, one that leads elsewhere, or a press while another screen
  // has focus is ignored.
  const showPressed = useEffectEvent(({ notification }: { notification: PressedNotice | null }) => {
    if (!notification || !leadsToList(notification.data) || !navigation.isFocused()) return;
    goToTop();
    void pages.refresh();
  });
  // What `afterAction` returns serves as the effect's cleanup when the screen goes away.
  useEffect(() => afterAction('NOTIFICATIONS_USER_INTERACTION_NOTIFICATION', showPressed), []);

  const ids = useAppSelector(({ notifications: { listed, allNotifications } }) => {
    // `pages.ids` wins as soon as it is there. Before that, up to 20 stored rows show, but only
    // under the untouched first filter; any other filter starts without rows.
    const held = pages.ids ?? (filter === FIRST_FILTER ? allNotifications?.slice(0, KEPT_ROWS) : undefined);
    // With only pending ones wanted, a row leaves the list as soon as its record's `nueva` turns
    // false. `slice` and `filter` build new arrays on every run, so without `shallowEqual`
    // unrelated changes in the store would render the screen again.
    return filter.soloNoLeidas ? held?.filter((id) => listed[id]?.nueva) : held;
  }, shallowEqual);

  // The filter handed in is a new object, so after any change the kept rows are no longer used,
  // even if the choices return to the first ones.
  function changeFilter(changed: NotificationsFilter) {
    setOpen(false);
    setFilter(changed);
  }

  return (
    <SidebarWrapper
      open={open}
      closeDrawer={() => setOpen(false)}
      sidebarContent={<Filters load={typesLoad} filter={filter} onChange={changeFilter} />}
    >
      {filter.idTipoNotificaciones !== ALL_TYPES && <FilterInfo text={t('MVL_hay_filtros_aplicados')} />}
      <PagedList
        ref={list}
        pages={pages}
        ids={ids}
        Row={ListItem}
        icon="bell"
        empty={t('MVL_no_hay_notificaciones')}
        ItemSeparatorComponent={Separator}
        initialNumToRender={6}
        contentContainerStyle={pageColumn}
      />
    </SidebarWrapper>
  );
}
