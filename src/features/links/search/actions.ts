import { type CallOptions, callServer, type ServerAction } from '@/service/callServer';
import type { Page, PageRequest } from '@/service/paging';
import { hitKey, type SearchQuery, type SearchResultRecord } from './records';
import { searchSlice } from './searchSlice';

type Answer = { arrayResumenBusqueda?: SearchResultRecord[]; next?: number; total?: number } | undefined;

/** `next` is absent after the last page. A page may be empty without being the last. */
type SearchPage = { result: SearchResultRecord[]; next?: number };

/** One page of hits. It stores nothing by itself, so that two searches can run side by side. */
export const searchInNetGroup = (
  { texto, idRed = 0, idGrupo = 0, idEntidad = 0, from = 0 }: SearchQuery & { from?: number },
  options?: Pick<CallOptions<SearchPage>, 'stillWanted' | 'store' | 'quiet'>,
) =>
  callServer(
    'busquedas_buscarEnRedGrupo',
    { texto, idRed, idGrupo, idEntidad, from },
    {
      ...options,
      pick(data: Answer): SearchPage {
        const next = Number(data?.next);
        const advances = next > from && next !== Number(data?.total);
        return { result: data?.arrayResumenBusqueda ?? [], next: advances ? next : undefined };
      },
    },
  );

/** A page of the search screen, whose hits the slice keeps. */
export const searchPage =
  ({ mark, stillWanted }: PageRequest<number>, query: SearchQuery): ServerAction<Page<string, number>> =>
  async (dispatch) => {
    const store = ({ result }: SearchPage) => searchSlice.actions.SEARCH_GET_SUCCESS(result);
    const outcome = await dispatch(searchInNetGroup({ ...query, from: mark }, { stillWanted, store }));
    return outcome.ok ? { ok: true, data: { ids: outcome.data.result.map(hitKey), next: outcome.data.next } } : outcome;
  };

export const { SEARCH_RESET: resetSearch } = searchSlice.actions;
