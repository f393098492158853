/*
 * Loads, pins, forgets, colours and reorders recent items, on the server and in
 * `recentContentSlice`. Reads replace a whole list; pinning, deleting and colouring change one
 * item through `store`, with what the answer or the request says. Reordering is the exception: it
 * goes through `optimistically`, with one action that shows the move and one that undoes it.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import type { ActionType } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { callServer, DONE, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { optimistically } from '@/service/optimistically';
import { orderBetween, prepareDataToFastList } from './RecentContentUtils';
import { RECENT_CHANGES, recentContentSlice } from './recentContentSlice';
import type { Pinnable, RecentItemRecord } from './records';

const { actions } = recentContentSlice;

export const getRecentContent = ({ getWIP }: { getWIP?: 1 } = {}) =>
  callServer('recientes_getRecientes', getWIP ? { getWIP } : {}, {
    // An answer without a list becomes an empty one, which the slice tells apart from null, not
    // loaded yet.
    pick: (data?: { recientes?: RecentItemRecord[] }) => data?.recientes ?? [],
    store: getWIP ? actions.RECENT_FAST_LIST : actions.RECENT_CONTENT_RECENT,
    keepPushed: RECENT_CHANGES,
  });

export function addFastList(record: Pinnable) {
  const pin = prepareDataToFastList(record);
  return saveOnServer(
    'recientes_marcar',
    { version: 1, marcarWIP: 1, ...pin },
    {
      pick: (data?: { reciente?: RecentItemRecord }) => data?.reciente,
      // Uses the same action as the socket push, so a record that arrives both ways replaces
      // itself instead of showing twice.
      store: (reciente) => reciente && actions.RECENT_CONTENT_RECENT_SOCKET({ reciente }),
      repeatable: true,
    },
  );
}

/** What choosing `fastListOption` does. */
export const pinToFastList =
  (record: Pinnable): ServerAction =>
  async (dispatch) => {
    const outcome = await dispatch(addFastList(record));
    if (outcome.ok) void showAlert(t('MSG_anadido_a_lista_rapida'));
    return outcome;
  };

export const deleteRecentContent = ({ idReciente }: { idReciente: Id }) =>
  saveOnServer(
    'recientes_olvidar',
    { idReciente },
    { store: () => actions.RECENT_CONTENT_DELETE({ idReciente }), repeatable: true, lookUp: heard() },
  );

/** Without a colour, the item loses its own. */
export const setColorItemFastList = ({ idReciente, color }: { idReciente: Id; color?: string }) =>
  saveOnServer(
    'recientes_setColor',
    { version: 1, idReciente, ...(color ? { color } : { unset: 1 }) },
    {
      // Without a colour the server gets `unset: 1` and the slice an undefined `color`, so the
      // item's own goes.
      store: () => actions.RECENT_FAST_LIST_SET_COLOR({ idReciente, color }),
      repeatable: true,
    },
  );

export const setOrdenFastList =
  ({ idReciente, toIndex }: { idReciente: Id; toIndex: number }): ServerAction =>
  async (dispatch, getState) => {
    const list = getState().recentContent.fastListData ?? [];
    const fromIndex = list.findIndex((item) => sameId(item.idReciente, idReciente));
    const others = list.filter((_, index) => index !== fromIndex);
    // `toIndex` counts in the list without the moved item. With orders 10, 20, 30, moving the
    // first to index 1 puts it between 20 and 30 and gives 25; at index 2 nothing follows, so it
    // gets 30 + 65536 = 65566.
    const orden = orderBetween(others[toIndex - 1], others[toIndex]);
    // No order value comes out when the item has no neighbours at all, as in a list of one.
    if (fromIndex < 0 || fromIndex === toIndex || orden === undefined) return DONE;
    const show = actions.RECENT_FAST_LIST_ORDEN({ idReciente, orden, toIndex });
    // Others may have been pinned by then, so the index no longer tells its place.
    const undo = actions.RECENT_FAST_LIST_ORDEN({ idReciente, orden: list[fromIndex]?.orden });
    const save = saveOnServer('recientes_setOrden', { idReciente, orden }, { repeatable: true });
    const keepPushed: ActionType[] = ['RECENT_FAST_LIST'];
    return dispatch(optimistically({ key: `fastListOrder:${idReciente}`, show, undo, keepPushed }, save));
  };
