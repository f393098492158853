import type { ActivityRecord } from '../records';

/** A thread is drawn as rows of its list, so that a long one costs only what is in view. */
export type ThreadRow = { key: string; idActividad: number; dimmed: boolean } & (
  | { type: 'activity' | 'rating' }
  | { type: 'fold'; count: number; unfolded: boolean }
  | { type: 'comment'; idComentario: string; position: number; last: boolean }
);

const ALWAYS_OPEN = 2;

/**
 * The newest comments and the unread ones are open, and each run of the others lies behind a bar; `unfolded` holds
 * the keys of the bars that were opened. A closed thread with nothing new is dimmed, and folded whole.
 */
export function threadRows(activity: ActivityRecord, unfolded: ReadonlySet<string>): ThreadRow[] {
  const { idActividad, comentarios, cerrada, idNotificacion, valoracion } = activity;
  const dimmed =
    !!comentarios && !!cerrada && !idNotificacion && comentarios.every((one) => one.idNotificacion === null);
  const comments = comentarios ?? [];
  const firstOpen = dimmed ? comments.length : comments.length - ALWAYS_OPEN;
  const thread = { idActividad, dimmed };
  const rows: ThreadRow[] = [{ ...thread, key: `${idActividad}`, type: 'activity' }];

  let unread = 0;
  let fold: Extract<ThreadRow, { type: 'fold' }> | undefined;
  for (const [index, { idComentario, idNotificacion: notice }] of comments.entries()) {
    if (index >= firstOpen || notice) {
      fold = undefined;
      unread += 1;
    } else {
      if (!fold) {
        const key = `${idActividad}/readed-${unread}`;
        fold = { ...thread, key, type: 'fold', count: 0, unfolded: unfolded.has(key) };
        rows.push(fold);
      }
      fold.count += 1;
      if (!fold.unfolded) continue;
    }
    const last = !fold && index === comments.length - 1;
    rows.push({
      ...thread,
      key: `${idActividad}/${idComentario}`,
      type: 'comment',
      idComentario,
      position: index + 1,
      last,
    });
  }
  if (valoracion?.modificable || valoracion?.puntuacion) {
    rows.push({ idActividad, dimmed: false, key: `${idActividad}/rating`, type: 'rating' });
  }
  return rows;
}
