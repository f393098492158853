/*
 * Shows the tasks panel as a row of columns by state, with a sidebar to choose the panel, filters
 * and tags. The panel object from `createPanel` holds the view and outlives renders; React follows
 * it by subscription. Choices in the sidebar go through `show`, which hands the panel's work to
 * `operations.submit`, and the new view comes back through the subscription. The page number and
 * scroll offset are shared by the scroller and the indicator.
 */
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { BusyCover } from '@/components/ui/BusyCover';
import { FilterInfo } from '@/components/ui/breadcrumb/FilterInfo';
import { useHeader } from '@/components/ui/headers/useHeader';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { ColumnsIndicator } from '@/components/ui/pager/ColumnsIndicator';
import { PageScroller } from '@/components/ui/pager/PageScroller';
import { useInsets } from '@/components/ui/screen/useInsets';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useMe } from '@/core/store/hooks';
import { getStore } from '@/core/store/store';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getTagsTasks } from '../actions/catalogues';
import { Column } from '../components/panel/Column';
import { createPanel } from '../components/panel/createPanel';
import type { TaskFilterEntry } from '../components/panel/filterTypes';
import { PANELS, type PanelView } from '../components/panel/panelQuery';
import { TasksFilters } from '../components/panel/TasksFilters';
import { TasksTagsFilters } from '../components/panel/TasksTagsFilters';
import { NewTaskButton } from '../components/TasksView';
import { useTaskOperations } from '../components/useTaskOperations';
import type { PanelId } from '../records';
import { canCreateTasks, tasksStateValue } from '../TasksUtils';

export function TasksPanelView() {
  const me = useMe();
  // The initialiser makes the panel once per mount. Calling `createPanel` in the body would give a
  // new panel on each render and lose the view and its subscription.
  const [panel] = useState(() => createPanel(getStore()));
  // React compares the results of `getView` by identity, so it must return the same object until
  // something changes, or rendering would loop.
  const view = useSyncExternalStore(panel.subscribe, panel.getView);
  const { busy, operations } = useTaskOperations();
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const [page, setPage] = useState(0);
  // A ref, because a tick made inside the overlay need not redraw the panel. It starts from the
  // view's tags at the first render and from then on follows the overlay.
  const chosenTags = useRef(view.tags);
  // A shared value takes the scroll position from the scroller to the indicator without a React
  // render for each movement.
  const scrollOffset = useSharedValue(0);
  const { left, right } = useInsets();
  // The side insets are taken off because the window is wider than the area left for the columns:
  // 800 with insets of 40 and 40 leaves 720.
  const width = useWindowDimensions().width - left - right;
  const toggleSidebar = () => setSidebarOpen((open) => !open);

  useHeader({ toggleSidebar });
  useLoad(getTagsTasks);
  // `panel` keeps its identity, so it opens on mount and closes on unmount, not on each change of
  // view.
  useEffect(() => {
    void panel.open();
    return panel.close;
  }, [panel]);
  // Changes made while the screen was away or the connection was down may have been missed, so
  // both events read the panel again. The functions are passed bare and must not depend on `this`.
  useOnReturn(panel.reload);
  useOnReconnect(panel.reload);

  // Closes the sidebar first and then resolves to whether the change went through. No result from
  // `submit` counts as a failure, and the overlays receive this answer from `accept`.
  async function show(changes: Partial<PanelView>) {
    setSidebarOpen(false);
    return !!(await operations.submit(panel.show(changes)))?.ok;
  }

  const chooseFilters = () =>
    openOverlay<readonly TaskFilterEntry[]>(
      (controls) => <TasksFilters {...controls} panel={view.panel} appliedFilters={view.filters} />,
      { accept: (filters) => show({ filters }) },
    );

  // Called on changes in the overlay and not just on acceptance, so opening it again starts from
  // the last ticks, even ones that were not applied.
  const rememberTags = (tags: readonly string[]) => {
    chosenTags.current = tags;
  };
  const chooseTags = () =>
    openOverlay<readonly string[]>(
      (controls) => <TasksTagsFilters {...controls} initial={chosenTags.current} onChange={rememberTags} />,
      { accept: (tags) => show({ tags }) },
    );

  // Choosing the panel already shown does nothing, not even close the sidebar, which spares a
  // needless read. The filter and tag entries are marked as selected while the view holds at least
  // one.
  const sidebar = (
    <ScrollView>
      <SidebarItemHeader text={t('MVL_paneles')} />
      {(Object.keys(PANELS) as PanelId[]).map((id) => (
        <SidebarItem
          key={id}
          id={id}
          name={t(PANELS[id])}
          selected={id === view.panel}
          action={() => id !== view.panel && show({ panel: id })}
        />
      ))}
      <SidebarItemHeader text={t('MSG_filtrar_tareas__TAREAS')} />
      <SidebarItem
        id="filtrar"
        name={t('MSG_anadir_filtro__TAREAS')}
        iconName="filter"
        hasCheck={false}
        selected={view.filters.length > 0}
        action={chooseFilters}
      />
      <SidebarItem
        id="etiquetas"
        name={t('MVL_seleccionar_etiquetas')}
        iconName="tags"
        hasCheck={false}
        selected={view.tags.length > 0}
        action={chooseTags}
      />
    </ScrollView>
  );

  const name = t(PANELS[view.panel]);
  return (
    <SidebarWrapper open={sidebarOpen} closeDrawer={() => setSidebarOpen(false)} sidebarContent={sidebar}>
      <Touchable label={name} onPress={toggleSidebar}>
        <Text style={styles.name}>{name}</Text>
      </Touchable>
      {view.filters.length > 0 && <FilterInfo text={t('MVL_hay_filtros_aplicados')} />}
      <PageScroller page={page} onEnd={setPage} scrollOffset={scrollOffset}>
        {panel.columns.map((column) => (
          <Column key={column.state} {...column} panel={panel} operations={operations} />
        ))}
      </PageScroller>
      <ColumnsIndicator
        columns={panel.columns.map(({ state }) => ({ id: tasksStateValue[state] }))}
        scrollOffset={scrollOffset}
        windowWidth={width}
        onSelect={setPage}
      />
      {canCreateTasks(me) && <NewTaskButton />}
      {busy && <BusyCover />}
    </SidebarWrapper>
  );
}

const styles = StyleSheet.create({
  name: { fontSize: 17, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
});
