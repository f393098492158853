/*
 * Finds the way to open a desktop icon from its folder flag, entity and action. Folders get their
 * own screen, entities go through their decoded link and web addresses to the link opener.
 * Whatever fits none of these ends in an alert.
 */
import { idAccion, typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { push } from '@/core/navigation/navigation';
import { decodeLink } from '@/features/links/decodeLink';
import { openLink } from '@/features/links/openLink';
import { t } from '@/i18n';
import { DONE, type ServerAction } from '@/service/callServer';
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
    // The folder test comes first, so a folder opens its screen whatever its entity and action
    // are.
    if (icon.esCarpeta) push('iconsFolder', { idIcono: icon.idIcono });
    else if (isMailShortcut(icon) || (opens && OPENED_BY_LINK.includes(icon.idEntidad)))
      return dispatch(decodeLink({ sufijo: icon.sufijo }));
    else if (opens && icon.idEntidad === kinds.url) return dispatch(openLink(icon.params?.URL));
    else void showAlert('', t('MVL_no_se_puede_abrir_este_icono_en_la_app'));
    // The link branches have returned already; a folder and the alert end here, the alert without
    // being waited for.
    return DONE;
  };
