import type { Id } from '@/core/utils/sameId';
import { found } from '@/service/found';
import { getActividad } from './reads';

/** For a write that publishes a document as a comment: finds its files. */
export const foundCommentFiles = (idActividad: Id) =>
  found(
    getActividad({ idActividad }),
    (activity, { isFresh }) =>
      activity?.comentarios?.find(({ persona, fecha_str, ficheros }) => ficheros?.length && isFresh(persona, fecha_str))
        ?.ficheros,
  );
