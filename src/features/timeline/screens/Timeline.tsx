/*
 * Shows the activities of one net or, when the route names none, of the general timeline. The
 * state `shown` holds the category, the filters and the searched text, and from it comes the
 * source that the list loads. The sidebar, the search bar and the indicators change that state
 * through `show`, so a new choice leads to a new source and a new list. A net that still lacks its
 * password gets no source until the password is in the store. The counters in the store settle
 * which category opens first.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { goBack, push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector, useMyId } from '@/core/store/hooks';
import { isOnlyReadUser } from '@/core/utils/UserUtils';
import { getGroupsByNet } from '@/features/nets/actions/groups';
import { getNetById } from '@/features/nets/actions/nets';
import { askNetPassword } from '@/features/nets/gate/askPassword';
import { synchronizeFinancialNet } from '@/features/nets/gate/synchronize';
import { useGroups, useNet } from '@/features/nets/hooks';
import { esRedFinanciera, estaRedCifrada } from '@/features/nets/NetUtils';
import { cryptedPass } from '@/features/nets/passwords';
import type { NetRecord } from '@/features/nets/records';
import { resetNewContent } from '@/features/notifications/actions';
import { Layout } from '@/features/plusButton/components/Layout';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { ActivitiesList } from '../list/ActivitiesList';
import { startFormActivity } from '../list/formOptions';
import { useActivitiesTools } from '../list/useActivitiesTools';
import { useActivityList } from '../list/useActivityList';
import { askForFilters } from '../sidebar/ActivitiesFiltersView';
import { categoryQuery, defaultCategory, groupIdOf, HISTORY, UNREAD } from '../sidebar/categories';
import { type AppliedFilters, hasAddedFilters, NO_FILTERS } from '../sidebar/filters';
import { FiltersActivitiesIndicator, NewContentIndicator } from '../sidebar/indicators';
import { openNetOptions } from '../sidebar/netOptions';
import { SidebarContent } from '../sidebar/Sidebar';
import { TimelineSearchBar } from '../sidebar/TimelineSearchBar';

/** Whether an encrypted net still lacks its password. It asks for it, and leaves the screen when none is given. */
function useLocked(net?: NetRecord) {
  const idRed = net?.idRed;
  const locked = useAppSelector((state) => estaRedCifrada(net) && !cryptedPass(state, { idRed }));
  // Losing focus turns this false, which runs the cleanup below and aborts the prompt; coming back
  // to a net that is still locked asks again.
  const asks = useIsFocused() && locked;
  useEffect(() => {
    if (!asks || !idRed) return;
    const prompt = new AbortController();
    // An aborted prompt also ends without a password, so the signal is checked before going back.
    // Without that check, moving on to another screen would trigger a navigation of its own.
    void askNetPassword({ idRed, signal: prompt.signal }).then((given) => given || prompt.signal.aborted || goBack());
    return () => prompt.abort();
  }, [asks, idRed]);
  return locked;
}

/** Raised by what comes after the screen has opened. It stays when another screen resets the store's mark. */
function useBanner() {
  const dispatch = useAppDispatch();
  const newContent = useAppSelector(({ notifications }) => notifications.newContent);
  // The mark's value at opening is stored beside `shown`, so a mark that was already raised
  // doesn't bring up the banner.
  const [banner, setBanner] = useState({ shown: false, newContent });
  // Runs during render and settles after one more pass, since the stored mark then equals the
  // current one. A change from false to true raises the banner; a change from true to false keeps
  // `shown` as it was.
  if (banner.newContent !== newContent) setBanner({ shown: banner.shown || newContent, newContent });
  // `void` keeps the result of the dispatch from being returned, as React would take it for a
  // cleanup.
  useEffect(() => void dispatch(resetNewContent()), [dispatch]);
  function hide() {
    // Both marks must be cleared. If the store's stayed true, later content would not change its
    // value and the banner would not come up again.
    setBanner((before) => ({ ...before, shown: false }));
    dispatch(resetNewContent());
  }
  return { shown: banner.shown, hide };
}

export function Timeline({ route: { params } }: ScreenProps<'timeline'>) {
  const { net } = useNet(params?.net);
  const { groups } = useGroups(net);
  const idPersona = useMyId();
  const readOnly = useAppSelector(({ user }) => isOnlyReadUser(user.user));
  const shared = useActivitiesTools(net?.idRed);
  const { dispatch, getState, submit } = shared.tools;
  const locked = useLocked(net);
  const banner = useBanner();
  const [open, setOpen] = useState(false);
  // The category is worked out once, on the first render. Counters that change later don't move
  // the person to another category.
  const [shown, setShown] = useState<{ category: string; applied?: AppliedFilters; texto?: string }>(() => ({
    category: defaultCategory(getState(), net),
  }));
  const { category, applied, texto } = shown;
  const idGrupo = groupIdOf(category);

  // A search takes the place of the category's query and leaves the filters out, though they stay
  // in the state and count again once it ends. In a net it covers the chosen group, or sends 0 as
  // the group when the category is no group.
  const source = texto
    ? { texto, ...(net && { idRed: net.idRed, idGrupo }) }
    : categoryQuery(category, { net, idPersona, applied });
  const { pages, ids } = useActivityList({ net }, locked ? undefined : source);

  // The 0 only fills the type when there is no net, and then no loader is given either.
  const groupsLoad = useLoad(net && getGroupsByNet, { idRed: net?.idRed ?? 0 });
  useOnReturn(groupsLoad.refresh);
  useHeader({
    title: net?.nombre,
    goToTop: shared.goToTop,
    toggleSidebar() {
      // Groups are refreshed on opening, not on closing.
      if (!open) groupsLoad.refresh();
      setOpen(!open);
    },
  });

  /** Another category or other filters end a search. */
  function show(change: Partial<typeof shown>) {
    // `change` is spread last so that a new search can set `texto`, while a change without it
    // clears the text.
    setShown((before) => ({ ...before, texto: undefined, ...change }));
    setOpen(false);
  }
  // Goes to the default category as the counters stand now, which may differ from the one on show
  // before the search.
  const cancelSearch = () => show({ category: defaultCategory(getState(), net) });

  // An effect event reads the current net without being a dependency, so the alert follows a
  // change of `searchFailed` and not each render.
  const giveUpSearch = useEffectEvent(() => {
    void showAlert(t('MVL_error_al_realizar_la_busqueda'));
    cancelSearch();
  });
  // Only a failed first load with no ids at hand gives up the search; other failures leave it in
  // place.
  const searchFailed = !!texto && pages.failed === 'first' && !ids;
  useEffect(() => {
    if (searchFailed) giveUpSearch();
  }, [searchFailed]);

  async function reload() {
    // A financial net has to synchronize first. If that fails, the banner and the list stay as
    // they are.
    if (net && esRedFinanciera(net) && !(await synchronizeFinancialNet(net))) return;
    // Lowered before the load, so content that arrives meanwhile can raise it again.
    banner.hide();
    await pages.reload();
  }

  // Takes the id of the pressed row, which is either an action or a category. Actions leave the
  // category alone. Pressing the current category does nothing, except during a search, which it
  // ends.
  async function select(key: string) {
    if (key === 'filtrar') {
      const chosen = await askForFilters(applied ?? NO_FILTERS);
      if (chosen) show({ applied: chosen });
    } else if (net && key === 'infoNet') {
      // The net is read again before its screen opens, so one that is gone gives an alert instead
      // of a screen with old data.
      await submit(toldIfFails(getNetById({ idRed: net.idRed })), (fresh) =>
        fresh ? push('infoNet', { net: fresh }) : showAlert(t('MVL_la_red_ya_no_esta_disponible')),
      );
    } else if (net && key === 'emailClient') {
      push('emailClient', { net });
    } else if (key !== category || texto) {
      show({ category: key });
    }
  }

  const sidebar = (
    <SidebarContent
      net={net}
      optionSelected={category}
      hasAddedFilters={hasAddedFilters(applied)}
      onSelect={select}
      openOptions={(row) => {
        setOpen(false);
        if (net) void openNetOptions(dispatch, net.idRed, row);
      }}
    />
  );
  const upToDate = (
    <EmptyState
      icon="check"
      title={t('MVL_esta_al_dia')}
      action={{ label: t('MVL_ver_el_historial'), onPress: () => show({ category: HISTORY }) }}
    />
  );
  // With filters on, an empty list doesn't prove that everything has been read, so the plain
  // message is shown instead.
  const nothingUnread = category === UNREAD && !hasAddedFilters(applied);

  // The key of the search bar changes with the category and the filters, which mounts it anew and
  // drops any text typed but not searched.
  return (
    <SidebarWrapper open={open} closeDrawer={() => setOpen(false)} sidebarContent={sidebar}>
      <Layout
        currentRoute="timeline"
        net={net}
        group={groups?.find((group) => group.idGrupo === idGrupo)}
        hideActionButton={locked}
        isOnlyReadUser={readOnly}
        addForm={(request) => startFormActivity(shared.tools, request)}
        addGroupForm={({ net, group }) => net && group && push('formGroup', { net, group })}
      >
        <TimelineSearchBar
          key={JSON.stringify([category, applied])}
          searched={texto}
          search={(text) => show({ texto: text })}
          cancelSearch={cancelSearch}
        />
        {banner.shown && (
          <NewContentIndicator
            onPress={() => {
              shared.goToTop();
              void reload();
            }}
          />
        )}
        {hasAddedFilters(applied) && <FiltersActivitiesIndicator reset={() => show({ applied: NO_FILTERS })} />}
        <ActivitiesList
          pages={{ ...pages, reload }}
          ids={ids}
          shared={shared}
          empty={
            texto
              ? t('MSG_no_se_han_encontrado_resultados_para_su_busqueda')
              : nothingUnread
                ? upToDate
                : t('MVL_no_hay_actividades')
          }
        />
      </Layout>
    </SidebarWrapper>
  );
}
