/*
 * Loads activities page by page into a view of the store and gives the ids to show. `usePages`
 * asks `getPage` for the pages, which runs a query directly and a search in two steps. A view has
 * one owner at a time, and the hook reads it only while it is that owner. Otherwise it falls back
 * on the ids it last saw, and claims the view with them once its screen has the focus.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useId, useState } from 'react';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { type Pages, usePages } from '@/components/ui/screen/usePages';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import {
  type ActivityPage,
  type ActivityQuery,
  getActividadesPorIds,
  getActivityPage,
} from '@/features/activities/actions/reads';
import { activitiesSlice, generateKey, type OwnedView, type ViewIdentity } from '@/features/activities/activitiesSlice';
import { searchInNetGroup } from '@/features/links/search/actions';
import type { PageRequest } from '@/service/paging';

const { actions } = activitiesSlice;

type ActivitySearch = { texto: string; idRed?: number; idGrupo?: number };
export type ActivityList = { pages: Pages; ids: readonly number[] | undefined };

/**
 * The search yields only ids, so a second request reads those activities into the view. `next` has
 * to come from the search, because the second request knows only the ids of this page.
 */
const getSearchPage =
  ({ mark, stillWanted }: PageRequest<Id>, owned: OwnedView, search: ActivitySearch): ActivityPage =>
  async (dispatch) => {
    const query = { ...search, idEntidad: typeEntities.actividad, from: Number(mark ?? 0) };
    const hits = await dispatch(searchInNetGroup(query, { stillWanted, quiet: true }));
    if (!hits.ok) return hits;
    const byIds = getActividadesPorIds({
      idsActividades: hits.data.result.flatMap(({ id }) => id ?? []),
      idRed: search.idRed,
    });
    const page = await dispatch(getActivityPage({ ...owned, stillWanted }, byIds, mark === undefined));
    return page.ok ? { ok: true, data: { ids: page.data.ids, next: hits.data.next } } : page;
  };

/**
 * The key `method` tells a query from a search.
 */
const getPage = (page: PageRequest<Id>, owned: OwnedView, source?: ActivityQuery | ActivitySearch) =>
  source && 'method' in source
    ? getActivityPage({ ...page, ...owned }, source)
    : getSearchPage(page, owned, source ?? { texto: '' });

/** Pages a query or a search into the screen's view of the store. Without a source it waits. */
export function useActivityList(identity: ViewIdentity, source?: ActivityQuery | ActivitySearch): ActivityList {
  const dispatch = useAppDispatch();
  const view = generateKey(identity);
  // `useId` keeps two screens on the same view apart, and the source's text keeps a new query
  // apart from the earlier one on the same screen.
  const owner = useId() + JSON.stringify(source);
  const pages = usePages(source && getPage, { view, owner }, source);
  const owned = useAppSelector(({ activities }) =>
    activities.viewOwners[view] === owner ? activities.activitiesByView[view] : undefined,
  );

  // A screen above may take the view over. This one keeps its cards meanwhile, and takes it back on its return.
  const [last, setLast] = useState<{ owner: string; ids: number[] }>();
  // State is set while rendering. Comparing the arrays by identity ends the repetition, as the
  // next pass finds the same one.
  if (owned && owned !== last?.ids) setLast({ owner, ids: owned });
  const ids = owned ?? (last?.owner === owner && pages.ids ? last.ids : undefined);
  const focused = useIsFocused();
  useEffect(() => {
    // Waiting for the focus keeps a covered screen from taking the view from the one above it.
    if (focused && !owned && ids) dispatch(actions.ACTIVITIES_CLAIM_VIEW({ view, owner, ids }));
  }, [dispatch, focused, owned, ids, view, owner]);

  // Runs on unmount and when the view or owner changes, naming the owner that is leaving.
  useEffect(() => () => void dispatch(actions.ACTIVITIES_RESET_LISTS({ view, owner })), [dispatch, view, owner]);
  return { pages, ids };
}
