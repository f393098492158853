/*
 * Applies pushed icon messages to the store. A modified icon is loaded again by itself, and new
 * icons or changed folders load the whole list. Deletions and shakes need no request, as the
 * message names the icons.
 */
import { createRereads } from '@/core/utils/rereads';
import type { Id } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { getDesktopIcons } from './actions';
import { DESKTOP, iconsSlice } from './iconsSlice';

type Named = { idIcono: Id };

const { actions } = iconsSlice;
const reread = createRereads();

const reloadAll: SocketHandler = (_, { icons }, dispatch) => {
  // Before the first load there is nothing to refresh: that load will bring the change itself.
  if (icons.levels) void reread(DESKTOP, () => dispatch(getDesktopIcons()));
};

const modificado: SocketHandler<Named> = ({ data: { idIcono } }, { icons }, dispatch) => {
  if (icons.levels) void reread(idIcono, () => dispatch(getDesktopIcons(idIcono)));
};

const meneito: SocketHandler<Named[]> = ({ data }, { router }, dispatch) => {
  // On another screen the shake is dropped, so none is kept to be played later.
  if (router.routeName !== 'iconsDesktopTab') return;
  for (const { idIcono } of data) dispatch(actions.ICONS_ANIMATE_ICON({ idIcon: idIcono, animate: true }));
};

const eliminado: SocketHandler<Named> = ({ data }, _, dispatch) =>
  void dispatch(actions.ICONS_DELETED_ICON_SOCKET({ idIcon: data.idIcono }));

export const manageIconsMessages = defineHandler('Iconos', {
  modificado,
  meneito,
  eliminado,
  nuevo: reloadAll,
  nuevaCarpeta: reloadAll,
  eliminadaCarpeta: reloadAll,
  nuevoIconoEnCarpeta: reloadAll,
});
