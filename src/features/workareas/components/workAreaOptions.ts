/*
 * Offers the menu of one work area, with entries that depend on its flags and on what the person
 * may do with it. The changes are prepared before the sheet is shown, but one is sent only when
 * its entry hands it to the caller's `submit`, some of them after a confirmation.
 */
import { confirm } from '@/components/ui/overlays/confirm';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { push } from '@/core/navigation/navigation';
import { type TextKey, t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { archiveWorkArea, deleteWorkArea, hideWorkArea, setFavoriteWorkArea } from '../actions';
import type { WorkAreaRecord } from '../records';
import { canArchiveWorkArea, canDelete, canEdit, canLeave } from '../WorkAreasUtils';

export async function openWorkAreaOptions(workArea: WorkAreaRecord, submit: (change: ServerAction) => unknown) {
  const { idAreaTrabajo, entidad, favorita, oculta, archivada } = workArea;
  // Returns a handler, so that the question is put when the entry is pressed and not while the
  // menu is built. A refusal stops at `&&` and nothing is submitted.
  const ask = (change: ServerAction, title: TextKey, warning: TextKey) => async () =>
    (await confirm(t(title), t(warning), { cancelable: false })) && submit(change);

  // The same form serves both the edit and the show entry; `showMode` makes it read-only.
  const open = () => push('newWorkArea', { typeWorkArea: entidad, workArea, showMode: !canEdit(workArea) });
  // These three send the opposite of the present flag, so one action serves both directions: an
  // `oculta` of 1 sends `false`, a missing one sends `true`. Only hiding and archiving ask first;
  // undoing them goes straight to `submit`.
  const favour = setFavoriteWorkArea({ idAreaTrabajo, favorita: !favorita });
  const hide = hideWorkArea({ idAreaTrabajo, oculta: !oculta });
  const archive = archiveWorkArea({ idAreaTrabajo, archivada: !archivada });
  const remove = ask(
    deleteWorkArea(workArea),
    'MSG_eliminar_area_de_trabajo',
    'MSG_eliminar_area_de_trabajo_advertencia',
  );
  const solid = { solid: true };

  // biome-ignore format: a table
  await offer([
    canEdit(workArea)
      ? option('edit', t('MSG_editar'), 'pencil', open, solid)
      : option('show', t('MSG_ver'), 'eye', open, solid),
    option('favorite', t(favorita ? 'MSG_deshacer_favorita' : 'MSG_hacer_favorita'), 'star', () => submit(favour), solid),
    oculta
      ? option('hide', t('MSG_mostrar_area_de_trabajo__visibilidad'), 'eye-slash', () => submit(hide), solid)
      : option('hide', t('MSG_ocultar_area_de_trabajo'), 'eye-slash',
          ask(hide, 'MSG_ocultar_area_de_trabajo', 'MSG_ocultar_area_de_trabajo_advertencia'), solid),
    canArchiveWorkArea(workArea) && (archivada
      ? option('archive', t('MSG_desarchivar_area_de_trabajo'), 'box-archive', () => submit(archive), solid)
      : option('archive', t('MSG_archivar_area_de_trabajo'), 'box-archive',
          ask(archive, 'MSG_archivar_area_de_trabajo', 'MSG_archivar_area_de_trabajo_advertencia'), solid)),
    canDelete(workArea) && option('delete', t('MSG_eliminar'), 'trash-can', remove, solid),
    canLeave(workArea) && option('leave', t('MSG_abandonar_area_de_trabajo'), 'trash-can', remove, solid),
  ]);
}
