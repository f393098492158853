import { type CallOptions, callServer } from '@/service/callServer';
import type { SearchQuery, SearchResultRecord } from './records';

type Answer = { arrayResumenBusqueda?: SearchResultRecord[]; next?: number; total?: number } | undefined;

/** `next` is absent after the last page. A page may be empty without being the last. */
export type SearchPage = { result: SearchResultRecord[]; next?: number };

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
