/*
 * Shows the call history of an activity or of one of its comments, with a floating button that
 * opens the contacts who can be called about it. The calls come from the post that `useOpenPost`
 * gives for the route's params, not from the params themselves.
 */
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { ListElements } from '@/features/activities/elements/ListElements';
import type { ActivityRecord, CommentRecord } from '@/features/activities/records';
import { useOpenPost } from '@/features/activities/useOpenPost';
import { t } from '@/i18n';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    listCallsActivity: { activity: ActivityRecord; comment?: CommentRecord };
  }
}

export function ListCalls({ route }: ScreenProps<'listCallsActivity'>) {
  const { activity, comment } = route.params;
  // Without a comment `idComentario` stays undefined, and the calls are about the activity itself.
  const subject = { idActividad: activity.idActividad, idComentario: comment?.idComentario };
  // Undefined while there is no such post, and `ListElements` is then given no options.
  const calls = useOpenPost(route.params)?.historialDeLlamadas;
  return (
    <>
      <ListElements typeElement="calls" options={calls} activity={activity} comment={comment} />
      <FloatingActionButton
        label={t('MSG_llamar_por_telefono_quelva')}
        icon={{ name: 'phone', color: AppColors.white, size: 25 }}
        onPress={() => push('contactsCanCall', subject)}
      />
    </>
  );
}
