import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { rereadActivity } from './actions/reads';
import { findPost } from './activitiesSlice';
import type { ActivityRecord, CommentRecord } from './records';

type OpenPost = { activity?: Pick<ActivityRecord, 'idActividad'>; comment?: Pick<CommentRecord, 'idComentario'> };

/** The activity, or its comment, that a screen shows something of. The card that led there doesn't keep it current. */
export function useOpenPost({ activity, comment }: OpenPost) {
  const dispatch = useAppDispatch();
  useOnReconnect(() => activity && dispatch(rereadActivity(activity.idActividad)));
  return useAppSelector(
    (state) => activity && findPost(state, { idActividad: activity.idActividad, idComentario: comment?.idComentario }),
  );
}
