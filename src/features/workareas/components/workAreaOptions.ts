import type { GlyphName } from '@/components/ui/icons/glyphs';
import { confirm } from '@/components/ui/overlays/confirm';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
import { type TextKey, t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { archiveWorkArea, deleteWorkArea, hideWorkArea, setFavoriteWorkArea } from '../actions';
import type { WorkAreaRecord } from '../records';
import { canArchiveWorkArea, canDelete, canEdit, canLeave } from '../WorkAreasUtils';

type Option = {
  id: string;
  text: TextKey;
  glyph: GlyphName;
  offered?: boolean;
  /** The title and the message of the question that comes first. */
  warning?: [TextKey, TextKey];
  action?: ServerAction;
};

function optionsOf(workArea: WorkAreaRecord): Option[] {
  const { idAreaTrabajo, favorita, oculta, archivada } = workArea;
  const deletion: Omit<Option, 'id' | 'text'> = {
    glyph: 'trash-can',
    warning: ['MSG_eliminar_area_de_trabajo', 'MSG_eliminar_area_de_trabajo_advertencia'],
    action: deleteWorkArea(workArea),
  };
  return [
    canEdit(workArea)
      ? { id: 'edit', text: 'MSG_editar', glyph: 'pencil' }
      : { id: 'show', text: 'MSG_ver', glyph: 'eye' },
    {
      id: 'favorite',
      text: favorita ? 'MSG_deshacer_favorita' : 'MSG_hacer_favorita',
      glyph: 'star',
      action: setFavoriteWorkArea({ idAreaTrabajo, favorita: !favorita }),
    },
    {
      id: 'hide',
      text: oculta ? 'MSG_mostrar_area_de_trabajo__visibilidad' : 'MSG_ocultar_area_de_trabajo',
      glyph: 'eye-slash',
      warning: oculta ? undefined : ['MSG_ocultar_area_de_trabajo', 'MSG_ocultar_area_de_trabajo_advertencia'],
      action: hideWorkArea({ idAreaTrabajo, oculta: !oculta }),
    },
    {
      id: 'archive',
      text: archivada ? 'MSG_desarchivar_area_de_trabajo' : 'MSG_archivar_area_de_trabajo',
      glyph: 'box-archive',
      offered: canArchiveWorkArea(workArea),
      warning: archivada ? undefined : ['MSG_archivar_area_de_trabajo', 'MSG_archivar_area_de_trabajo_advertencia'],
      action: archiveWorkArea({ idAreaTrabajo, archivada: !archivada }),
    },
    { ...deletion, id: 'delete', text: 'MSG_eliminar', offered: canDelete(workArea) },
    { ...deletion, id: 'leave', text: 'MSG_abandonar_area_de_trabajo', offered: canLeave(workArea) },
  ];
}

/** Shows the options of a work area. Gives the change that the person has chosen and confirmed, if it is one. */
export async function chooseWorkAreaOption(workArea: WorkAreaRecord): Promise<ServerAction | undefined> {
  const chosen = await chooseOption(
    optionsOf(workArea)
      .filter(({ offered = true }) => offered)
      .map(({ text, glyph, ...option }) => ({
        ...option,
        name: t(text),
        icon: menuIcon(glyph, { solid: true }),
      })),
  );
  if (!chosen) return undefined;
  const { id, warning, action } = chosen;
  if (!action) push('newWorkArea', { typeWorkArea: workArea.entidad, workArea, showMode: id === 'show' });
  return !warning || (await confirm(t(warning[0]), t(warning[1]), { cancelable: false })) ? action : undefined;
}
