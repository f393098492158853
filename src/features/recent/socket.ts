/*
 * Passes recent-item pushes from the server on to the slice, with the same actions that the
 * person's own pins and colour changes use. A push without `color` thus clears the item's colour.
 */
import type { Id } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { recentContentSlice } from './recentContentSlice';
import type { RecentItemRecord } from './records';

const { actions } = recentContentSlice;

const marcarReciente: SocketHandler<{ reciente?: RecentItemRecord }> = ({ data: { reciente } }, _, dispatch) => {
  // A push without a record has nothing to place in a list.
  if (reciente) dispatch(actions.RECENT_CONTENT_RECENT_SOCKET({ reciente }));
};

const olvidarRecientes: SocketHandler<{ idsRecientes?: Id[] }> = ({ data }, _, dispatch) =>
  void dispatch(actions.RECENT_CONTENT_DELETE_SOCKET(data));

const setColor: SocketHandler<{ idReciente: Id; color?: string }> = ({ data }, _, dispatch) =>
  void dispatch(actions.RECENT_FAST_LIST_SET_COLOR(data));

export const managerRecentContentMessages = defineHandler('recientes', { marcarReciente, olvidarRecientes, setColor });
