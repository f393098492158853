import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { DESKTOP, ICON_CHANGES, iconsSlice, levelOf } from './iconsSlice';
import type { DesktopIconRecord } from './records';

const { actions } = iconsSlice;

/** All icons, or the one named. */
export const getDesktopIcons = (idIcono?: Id) =>
  callServer('iconos_getIconosDeIdPersona', idIcono === undefined ? {} : { idsIconos: String(idIcono) }, {
    pick: (icons?: DesktopIconRecord[]) => ({ icons: icons ?? [] }),
    store: idIcono === undefined ? actions.ICONS_GET_SUCCESS : actions.ICONS_UPDATE_ICONS_SUCCESS,
    keepPushed: ICON_CHANGES,
  });

const iconNow = (idIcono: Id, isDone: (icon: DesktopIconRecord | undefined) => boolean) =>
  found(getDesktopIcons(), ({ icons }) => isDone(icons.find((icon) => sameId(icon.idIcono, idIcono))));

export const deleteDesktopIcon = ({ idIcono }: { idIcono: Id }) =>
  saveOnServer(
    'iconos_eliminarIcono',
    { idIcono },
    {
      store: () => actions.ICONS_DELETE_SUCCESS({ idIcon: idIcono }),
      lookUp: iconNow(idIcono, (icon) => !icon),
    },
  );

export const moveIconOutFolder = ({ idIcono }: { idIcono: Id }) =>
  saveOnServer(
    'iconos_separarIcono',
    { idIcono },
    {
      store: () => [actions.ICONS_MOVE_ICON_OUT_FOLDER({ idIcon: idIcono }), getDesktopIcons()],
      lookUp: iconNow(idIcono, (icon) => !!icon && levelOf(icon) === DESKTOP),
    },
  );

export const removeIconAnimation = (idIcon: Id) => actions.ICONS_ANIMATE_ICON({ idIcon, animate: false });
