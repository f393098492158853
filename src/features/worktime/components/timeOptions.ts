import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { confirm } from '@/components/ui/overlays/confirm';
import type { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { getActividad } from '@/features/activities/actions/reads';
import { getTaskById } from '@/features/tasks/actions/tasks';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { deleteTime } from '../actions';
import type { ChronometerRecord } from '../records';
import { canAddNote, canDelete } from '../TimesUtils';

export const NOTES_TEXT = t('MVL_hacer_una_anotacion');

const measuresTask = (time: ChronometerRecord) => Number(time.QuelvaData?.idEntidad) === typeEntities.tarea;
const measuresPost = (time: ChronometerRecord) => Number(time.QuelvaData?.idEntidad) === typeEntities.actividad;

export function lookOf(time: ChronometerRecord): { name: GlyphName; color: string } {
  if (measuresTask(time)) return { name: 'check', color: AppColors.taskColor };
  if (measuresPost(time)) return { name: 'file-lines', color: AppColors.activityColor };
  return { name: 'stopwatch', color: AppColors.secondary };
}

export const openNotes = ({ idCronometro }: ChronometerRecord) => push('timeNotes', { idCronometro });

const icon = (name: GlyphName, color?: string) => ({ type: 'FontAwesome6Pro', name, color }) as const;

export async function chooseTimeOption(time: ChronometerRecord, submit: ReturnType<typeof useSubmit>['submit']) {
  const id = time.QuelvaData?.id ?? '';
  const options = [
    {
      id: 'show-interval',
      name: t('MSG_ver_intervalos'),
      icon: icon('list-timeline'),
      offered: true,
      run: () => push('timesIntervals', { cronometro: time }),
    },
    {
      id: 'show-task',
      name: t('MSG_ver_tarea'),
      icon: icon('check'),
      offered: measuresTask(time),
      run: () =>
        submit(toldIfFails(getTaskById({ idTarea: String(id) })), (task) => task && push('taskInfo', { task })),
    },
    {
      id: 'show-activity',
      name: t(time.QuelvaData?.idComentario ? 'MSG_ver_comentario' : 'MSG_ver_actividad'),
      icon: icon('file-lines'),
      offered: measuresPost(time),
      run: () =>
        submit(
          toldIfFails(getActividad({ idActividad: id })),
          ({ activity }) => activity && push('activities', { idActivity: id }),
        ),
    },
    { id: 'show-notes', name: NOTES_TEXT, icon: icon('note'), offered: canAddNote(time), run: () => openNotes(time) },
    {
      id: 'delete-time',
      name: t('MVL_eliminar_cronometros'),
      icon: icon('trash-can', AppColors.error),
      offered: canDelete(time),
      async run() {
        const buttons = { acceptText: t('MSG_eliminar'), destructive: true, cancelable: false };
        if (await confirm(t('MSG_atencion'), t('MVL_desea_eliminar_el_cronometro_PREGUNTA'), buttons))
          await submit(deleteTime(time));
      },
    },
  ];
  await (await chooseOption(options.filter(({ offered }) => offered)))?.run();
}
