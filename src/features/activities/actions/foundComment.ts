import type { Id } from '@/core/utils/sameId';
import { found, newSince } from '@/service/found';
import { findActivity } from '../activitiesSlice';
import type { CommentRecord } from '../records';
import { getActividad } from './reads';

/**
 * What `pick` gives for the person's new comment. The server tells its time to the minute, so one that the phone held
 * before doesn't count.
 */
export const foundComment = <Result>(idActividad: Id, pick: (comment: CommentRecord) => Result | false | undefined) =>
  found(getActividad({ idActividad }), (activity, { before, isFresh }) =>
    newSince(findActivity(before, idActividad)?.comentarios ?? [], activity?.comentarios ?? [], 'idComentario')
      .map((comment) => isFresh(comment.persona, comment.fecha_str) && pick(comment))
      .find(Boolean),
  );

/** For a write that publishes a document as a comment. */
export const foundCommentFiles = (idActividad: Id) =>
  foundComment(idActividad, ({ ficheros }) => (ficheros?.length ? ficheros : undefined));
