/*
 * Decides how a chronometer looks and what its menu offers, both from the kind of entity it
 * measures: a task, a post or neither. The menu is a list in which an entry whose condition fails
 * is left as a falsy value. Entries that only navigate push a screen directly, while those that
 * open an entity or delete go through the submit of the caller, which can then show that it is
 * busy.
 */
import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import type { useSubmit } from '@/components/ui/screen/useSubmit';
import { menuIcon, offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { openEntity } from '@/features/links/decodeLink';
import { t } from '@/i18n';
import { deleteTime } from '../actions';
import type { ChronometerRecord } from '../records';
import { canAddNote, canDelete } from '../TimesUtils';

/**
 * Translated once, when the module loads, and shared by the menu entry and the row's note button.
 */
export const NOTES_TEXT = t('MVL_hacer_una_anotacion');

/**
 * Number lets an id that comes as text match too. Without QuelvaData the result is NaN, which
 * equals nothing, so the chronometer counts as neither task nor post.
 */
const measuresTask = (time: ChronometerRecord) => Number(time.QuelvaData?.idEntidad) === typeEntities.tarea;
const measuresPost = (time: ChronometerRecord) => Number(time.QuelvaData?.idEntidad) === typeEntities.actividad;

export function lookOf(time: ChronometerRecord): { name: GlyphName; color: string } {
  if (measuresTask(time)) return { name: 'check', color: AppColors.taskColor };
  if (measuresPost(time)) return { name: 'file-lines', color: AppColors.activityColor };
  return { name: 'stopwatch', color: AppColors.secondary };
}

export const openNotes = ({ idCronometro }: ChronometerRecord) => push('timeNotes', { idCronometro });

export async function chooseTimeOption(time: ChronometerRecord, submit: ReturnType<typeof useSubmit>['submit']) {
  const id = time.QuelvaData?.id ?? '';
  await offer([
    option('show-interval', t('MSG_ver_intervalos'), 'list-timeline', () =>
      push('timesIntervals', { cronometro: time }),
    ),
    measuresTask(time) &&
      option('show-task', t('MSG_ver_tarea'), 'check', () => submit(openEntity({ tipo: 'tarea', idTarea: id }))),
    measuresPost(time) &&
      option(
        'show-activity',
        t(time.QuelvaData?.idComentario ? 'MSG_ver_comentario' : 'MSG_ver_actividad'),
        'file-lines',
        () => submit(openEntity({ tipo: 'actividad', idActividad: id })),
      ),
    canAddNote(time) && option('show-notes', NOTES_TEXT, 'note', () => openNotes(time)),
    canDelete(time) && {
      id: 'delete-time',
      name: t('MVL_eliminar_cronometros'),
      icon: menuIcon('trash-can'),
      // The question is answered before submit is called, so the row isn't busy while the dialog
      // is open, and a refusal sends nothing.
      async run() {
        if (await confirmDeletion(t('MSG_atencion'), t('MVL_desea_eliminar_el_cronometro_PREGUNTA')))
          await submit(deleteTime(time));
      },
    },
  ]);
}
