/*
 * Checks which rows threadRows gives for a thread, in what order and with which marks. A string of
 * letters becomes an activity with comments, and sketch turns the resulting rows into one line of
 * text to compare.
 */
import { expect, test } from 'vitest';
import type { ActivityRecord } from '@/features/activities/records';
import { threadRows } from './threadRows';

/** One letter for each comment: read or unread. */
const thread = (marks: string, more?: Partial<ActivityRecord>): ActivityRecord => ({
  idActividad: 1,
  comentarios: [...marks].map((mark, index) => ({
    idComentario: `1:${index}`,
    idNotificacion: mark === 'u' ? 'nuevo' : null,
  })),
  ...more,
});

/**
 * "#3!" is the comment at position 3 with last set, "(2)" a fold that counts two comments, and "~"
 * a dimmed activity or rating. Dimming isn't written for folds and comments.
 */
function sketch(activity: ActivityRecord, unfolded: string[] = []) {
  const rows = threadRows(activity, new Set(unfolded)).map((row) => {
    if (row.type === 'comment') return `#${row.position}${row.last ? '!' : ''}`;
    return row.type === 'fold' ? `(${row.count})` : row.type + (row.dimmed ? '~' : '');
  });
  return rows.join(' ');
}

// The number in a fold's key counts the open comments before it: in "rurrur" the first fold is
// readed-0, and after the unread #2 the next is readed-1.
test.each([
  ['two comments are open', thread('rr'), [], 'activity #1 #2!'],
  ['older ones fold', thread('rrr'), [], 'activity (1) #2 #3!'],
  ['an unread one parts two folds', thread('rurrur'), [], 'activity (1) #2 (2) #5 #6!'],
  ['only the opened fold shows its comments', thread('rurrur'), ['1/readed-1'], 'activity (1) #2 (2) #3 #4 #5 #6!'],
  ['a closed thread folds whole', thread('rrr', { cerrada: true }), [], 'activity~ (3)'],
  ['and none of its comments answers', thread('rr', { cerrada: true }), ['1/readed-0'], 'activity~ (2) #1 #2'],
  ['unless a comment is unread', thread('rru', { cerrada: true }), [], 'activity (1) #2 #3!'],
  ['or the activity', thread('r', { cerrada: true, idNotificacion: 'editado' }), [], 'activity #1!'],
  ['a score stays bright', thread('', { cerrada: true, valoracion: { puntuacion: 4 } }), [], 'activity~ rating'],
  ['no score, and none to give', thread('', { valoracion: { modificable: false, puntuacion: 0 } }), [], 'activity'],
])('%s', (_, activity, unfolded, expected) => {
  expect(sketch(activity, unfolded)).toBe(expected);
});
