import type { Id } from '@/core/utils/sameId';
import type { ActivityRecord } from '@/features/activities/records';

/** A thread is drawn as rows of its list, so that a long one costs only what is in view. */
export type ThreadRow = { key: string; idActividad: number; dimmed: boolean } & (
  | { type: 'activity' | 'rating' }
  | { type: 'fold'; count: number; unfolded: boolean }
  | { type: 'comment'; idComentario: string; position: number; last: boolean }
);

const ALWAYS_OPEN = 2;

type Folded<Reply> =
  | { type: 'fold'; key: string; count: number; unfolded: boolean }
  | { type: 'reply'; reply: Reply; position: number; last: boolean };

/**
 * The newest replies and the unread ones are open, and each run of the others lies behind a bar; `unfolded` holds the
 * keys of the bars that were opened.
 */
export function foldReplies<Reply extends { idNotificacion?: string | null }>(
  idThread: Id,
  replies: readonly Reply[],
  unfolded: ReadonlySet<string>,
  alwaysOpen = ALWAYS_OPEN,
) {
  const rows: Folded<Reply>[] = [];
  let unread = 0;
  let fold: Extract<Folded<Reply>, { type: 'fold' }> | undefined;
  for (const [index, reply] of replies.entries()) {
    if (index >= replies.length - alwaysOpen || reply.idNotificacion) {
      fold = undefined;
      unread += 1;
    } else {
      if (!fold) {
        const key = `${idThread}/readed-${unread}`;
        fold = { key, type: 'fold', count: 0, unfolded: unfolded.has(key) };
        rows.push(fold);
      }
      fold.count += 1;
      if (!fold.unfolded) continue;
    }
    rows.push({ type: 'reply', reply, position: index + 1, last: !fold && index === replies.length - 1 });
  }
  return rows;
}

/** A closed thread with nothing new is dimmed, and folded whole. */
export function threadRows(activity: ActivityRecord, unfolded: ReadonlySet<string>): ThreadRow[] {
  const { idActividad, comentarios, cerrada, idNotificacion, valoracion } = activity;
  const dimmed =
    !!comentarios && !!cerrada && !idNotificacion && comentarios.every((one) => one.idNotificacion === null);
  const thread = { idActividad, dimmed };
  const rows: ThreadRow[] = [{ ...thread, key: `${idActividad}`, type: 'activity' }];
  for (const row of foldReplies(idActividad, comentarios ?? [], unfolded, dimmed ? 0 : ALWAYS_OPEN)) {
    if (row.type === 'fold') rows.push({ ...thread, ...row });
    else {
      const { reply, position, last } = row;
      const { idComentario } = reply;
      rows.push({ ...thread, key: `${idActividad}/${idComentario}`, type: 'comment', idComentario, position, last });
    }
  }
  if (valoracion?.modificable || valoracion?.puntuacion) {
    rows.push({ idActividad, dimmed: false, key: `${idActividad}/rating`, type: 'rating' });
  }
  return rows;
}
