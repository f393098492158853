/*
 * Loads, deletes and moves the desktop's icons on the server, and stores each outcome in the icons
 * slice. A full load rebuilds all levels, while a load of one icon replaces just a record that is
 * already known.
 */
import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { ICON_CHANGES, iconsSlice } from './iconsSlice';
import type { DesktopIconRecord } from './records';

const { actions } = iconsSlice;

/** All icons, or the one named. */
export const getDesktopIcons = (idIcono?: Id) =>
  callServer('iconos_getIconosDeIdPersona', idIcono === undefined ? {} : { idsIconos: String(idIcono) }, {
    // An answer without icons becomes an empty list, which both reducers can take.
    pick: (icons?: DesktopIconRecord[]) => ({ icons: icons ?? [] }),
    store: idIcono === undefined ? actions.ICONS_GET_SUCCESS : actions.ICONS_UPDATE_ICONS_SUCCESS,
    keepPushed: ICON_CHANGES,
  });

export const deleteDesktopIcon = ({ idIcono }: { idIcono: Id }) =>
  saveOnServer(
    'iconos_eliminarIcono',
    { idIcono },
    {
      store: () => actions.ICONS_DELETE_SUCCESS({ idIcon: idIcono }),
      repeatable: true,
      lookUp: heard(),
    },
  );

export const moveIconOutFolder = ({ idIcono }: { idIcono: Id }) =>
  saveOnServer(
    'iconos_separarIcono',
    { idIcono },
    {
      // The local move puts the icon last on the desktop; the full load then brings the server's
      // order.
      store: () => [actions.ICONS_MOVE_ICON_OUT_FOLDER({ idIcon: idIcono }), getDesktopIcons()],
      repeatable: true,
    },
  );

export const removeIconAnimation = (idIcon: Id) => actions.ICONS_ANIMATE_ICON({ idIcon, animate: false });
