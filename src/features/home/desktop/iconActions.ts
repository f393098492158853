import { idAccion, typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
import { decodeLink } from '@/features/links/decodeLink';
import { openLink } from '@/features/links/openLink';
import { t } from '@/i18n';
import { DONE, type ServerAction } from '@/service/callServer';
import { deleteDesktopIcon, getDesktopIcons, moveIconOutFolder } from './actions';
import type { DesktopIconRecord } from './records';

const OPENED_BY_LINK: unknown[] = [
  kinds.red,
  kinds.actividad,
  kinds.comentario,
  kinds.mensaje,
  kinds.fichero,
  kinds.carpeta,
  kinds.persona,
  kinds.pagina,
  kinds.libreta,
  kinds.tarea,
  kinds.evento,
  kinds.conversacion,
  kinds.busqueda,
  kinds.chatSoporte,
  kinds.areaTrabajo,
  kinds.metaformulario,
  kinds.ticketIncidencia,
];

export const isMailShortcut = (icon: DesktopIconRecord) =>
  icon.idEntidad === kinds.red && icon.idAccion === idAccion.print;

export const openIcon =
  (icon: DesktopIconRecord): ServerAction =>
  async (dispatch) => {
    const opens = icon.idAccion === idAccion.abrir;
    if (icon.esCarpeta) push('iconsFolder', { idIcono: icon.idIcono, isFolder: true });
    else if (isMailShortcut(icon) || (opens && OPENED_BY_LINK.includes(icon.idEntidad)))
      return dispatch(decodeLink({ sufijo: icon.sufijo }));
    else if (opens && icon.idEntidad === kinds.url) dispatch(openLink(icon.params?.URL));
    else void showAlert('', t('MVL_no_se_puede_abrir_este_icono_en_la_app'));
    return DONE;
  };

/** Offers an icon's options, and gives the action that the person has chosen. */
export async function chooseIconAction({ idIcono, idCarpeta }: DesktopIconRecord): Promise<ServerAction | undefined> {
  const move = { id: 'move', name: t('MSG_sacar_del_proyecto'), icon: menuIcon('folder-arrow-up') } as const;
  const remove = {
    id: 'eliminar',
    name: t('MSG_eliminar'),
    icon: menuIcon('trash-can'),
  } as const;
  const chosen = await chooseOption(Number(idCarpeta) ? [move, remove] : [remove]);
  if (chosen?.id === 'move') {
    return async (dispatch) => {
      const moved = await dispatch(moveIconOutFolder({ idIcono }));
      if (moved.ok) await dispatch(getDesktopIcons());
      return moved;
    };
  }
  const agreed = chosen && (await confirm(t('MSG_eliminar_icono'), undefined, { cancelable: false }));
  return agreed ? deleteDesktopIcon({ idIcono }) : undefined;
}
