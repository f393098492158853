/*
 * Reads nets from the server, as the person's list, by type or singly by id, and maps each answer
 * to an action of the nets slice. The list and the single read pass NET_CHANGES as `keepPushed`;
 * the read by type doesn't. The same reads also serve the net writes, as the list needed
 * beforehand and as look-ups afterwards.
 */
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import type { Id } from '@/core/utils/sameId';
import { callServer } from '@/service/callServer';
import { withHeadStart } from '@/service/headStart';
import { NET_CHANGES, netsSlice } from '../netsSlice';
import type { NetRecord } from '../records';

const { actions } = netsSlice;

export type OfNet = { idRed: Id };

/**
 * Turns a list answer into one net; a missing or empty list gives null, not undefined.
 */
export const firstNet = (nets?: NetRecord[]) => nets?.[0] ?? null;

type NetsQuery = { orden?: number; simplificado?: 0 | 1; paraElegirCalendario?: number | boolean; idTipoRed?: number };

/** The nets offered for a calendar are stored apart, so that they never replace the person's list. */
export const getNets = ({ orden = 1, simplificado = 0, paraElegirCalendario = 0, idTipoRed }: NetsQuery = {}) =>
  callServer(
    'redes_getRedesDePersona',
    { orden, simplificado, paraElegirCalendario, idTipoRed: idTipoRed ?? null },
    {
      pick: listOrEmpty<NetRecord>,
      // Both 0 and false mean the person's own list. The calendar action also carries the type
      // asked for.
      store: (nets) =>
        paraElegirCalendario
          ? actions.NETS_GET_NETS_TO_CALENDAR_SUCCESS({ nets, idTipoRed })
          : actions.NETS_GET_SUCCESS({ nets }),
      keepPushed: NET_CHANGES,
    },
  );

export const netsList = withHeadStart(() => getNets({ simplificado: 1 }));

/**
 * Uses the endpoint of getNets, but stores the answer under its type, apart from the person's
 * list.
 */
export const getNetsByType = ({ tipo }: { tipo: number }) =>
  callServer(
    'redes_getRedesDePersona',
    { idTipoRed: tipo },
    { pick: listOrEmpty<NetRecord>, store: (nets) => actions.NETS_BY_TYPE_SUCCESS({ type: tipo, nets }) },
  );

/** Its result is null when the net is gone, or no longer the person's. */
export const getNetById = ({ idRed }: OfNet) =>
  callServer(
    'redes_getRedesDeIdsRedes',
    { idsRedes: idRed },
    { pick: firstNet, store: (net) => actions.NETS_GET_BY_ID_SUCCESS({ net }), keepPushed: NET_CHANGES },
  );
