import dayjs from 'dayjs';
import { type Id, sameId } from '@/core/utils/sameId';
import { instantOf, parseServerTime } from '@/core/utils/serverTime';
import { decodeEntities, getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { cryptedHeader } from '@/features/nets/passwords';
import { callServer, type ServerAction } from '@/service/callServer';
import { found, newSince } from '@/service/found';
import { findActivity, findPost, postIn } from '../activitiesSlice';
import type { ActivityRecord, PostId, PostRecord } from '../records';
import { getActividad, getActividadesEscritasPorPersona } from './reads';

/** Mentions and pictures come back in another form than they are sent in. */
const REWRITTEN =
  /<mencion>.*?<\/mencion>|<imagen-quelva.*?<\/imagen-quelva>|<a\s[^>]*mencionQuelva[^>]*>.*?<\/a>|<img[^>]*>/gis;

/** What two texts have in common however the server rewrites them. */
export const wordsOf = (html: string | undefined) =>
  getTextWithoutHTML(html?.replace(REWRITTEN, '')).replace(/\s/g, '');

export type Written = { titulo?: string; texto?: string };

/** Whether a post says what was sent. Comments have no title. */
export const says = (post: PostRecord | undefined, { titulo = '', texto }: Written) =>
  !!post && decodeEntities(post.titulo).trim() === titulo.trim() && wordsOf(post.texto) === wordsOf(texto);

/** Reads the thread again. `find` is also given the post as it was. */
export const foundPost = <Result>(
  post: PostId,
  find: (held: PostRecord & Partial<ActivityRecord>, earlier?: PostRecord) => Result | false | undefined,
) =>
  found(getActividad({ idActividad: post.idActividad, keepMarksOf: post }), (activity, { before }) => {
    const held = postIn(activity, post);
    return held ? find(held, findPost(before, post)) : undefined;
  });

export const foundDeleted = (post: PostId) =>
  found(
    getActividad({ idActividad: post.idActividad }),
    (activity) => !activity || (!activity.cifradaSinPassword && !postIn(activity, post)),
  );

/** The person's new comment of a thread, which gives the thread's id. */
export const foundComment = (
  idActividad: Id,
  { texto }: Written,
  fits: (thread: ActivityRecord) => boolean = () => true,
) =>
  found(getActividad({ idActividad }), (activity, { before, isMe }) => {
    const earlier = findActivity(before, idActividad);
    if (!activity || !earlier || !fits(activity)) return undefined;
    const added = newSince(earlier.comentarios, activity.comentarios ?? [], 'idComentario');
    return added.some((comment) => isMe(comment.persona) && wordsOf(comment.texto) === wordsOf(texto)) && idActividad;
  });

const getOwnLatest =
  (idRed = 0): ServerAction<ActivityRecord[]> =>
  (dispatch, getState) => {
    const { method, params } = getActividadesEscritasPorPersona({
      idPersonaEscribe: getState().user.idPersona ?? 0,
      red: { idRed },
      cerradas: true,
      fechaCreacionDesde: dayjs().subtract(1, 'day').format('DD/MM/YYYY'),
    });
    return dispatch(
      callServer(method, params, {
        header: cryptedHeader({ idRed }),
        pick: (data?: { arrayActividades?: ActivityRecord[] }) => data?.arrayActividades ?? [],
      }),
    );
  };

/** People write the same again, and the phone may not hold the older one. Its clock may run ahead, though. */
export const CLOCK_SLACK_MS = 600_000;

function isOlder({ fecha_str }: ActivityRecord, since: number, timeZone: string | undefined) {
  const time = fecha_str?.includes(':') ? parseServerTime(fecha_str) : undefined;
  return !!time && instantOf(time, timeZone) < since - CLOCK_SLACK_MS;
}

/** The person's new activity in a group, which gives its id. */
export const foundActivity = ({ idRed, idGrupo, ...written }: Written & { idRed?: number; idGrupo?: Id }) =>
  found(
    getOwnLatest(idRed),
    (latest, { before, since, isMe }) =>
      newSince(
        Object.values(before.activities.activities).flatMap((held) => held ?? []),
        latest,
        'idActividad',
      ).find(
        (activity) =>
          isMe(activity.persona) &&
          sameId(activity.grupo?.idGrupo, idGrupo) &&
          says(activity, written) &&
          !isOlder(activity, since, before.user.user?.timeZone),
      )?.idActividad,
  );
