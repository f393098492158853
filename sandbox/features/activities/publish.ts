/*
 * Takes activities and comments from storage to the people who should hear of them. Publishing
 * runs in a fixed order: the post is stored, its files are opened to its readers, `spread` moves
 * the thread up and writes the notices, and `announce` then pushes to those who see the thread.
 * The `readers` map of a post and the notices in the ledger go together: `notifyOf` fills both,
 * and `forgetNotices` uses the map to find whose notices to clear.
 */
import { type Pusher, pusher } from '../../core/push';
import { defineState, type World } from '../../core/world';
import { join } from '../../directory/memberships';
import { plainText } from '../../directory/mentions';
import type { StoredFile } from '../files/storedFiles';
import { listenersOf } from '../nets/access';
import { groupCircle } from '../nets/model';
import { markRead, notify } from '../notifications/ledger';
import {
  ACTIVITY,
  type Activity,
  addActivity,
  addComment,
  allActivities,
  audienceOf,
  COMMENT,
  type Comment,
  type NewActivity,
  type NewPost,
  type Post,
  placeOf,
} from './model';

/**
 * Without `push`, `announce` makes a pusher from the world, so a caller needs no open call.
 */
type Acting = { world: World; push?: Pusher };

/**
 * Mentions have their own notification types; ordinary notices use the entity number, 3 or 4.
 */
const MENTIONED = { [ACTIVITY]: 8, [COMMENT]: 9 };

/**
 * The mere presence of the key decides, so an activity must not carry `idComentario`, even as
 * undefined.
 */
const entityOf = (post: Post) => ('idComentario' in post ? COMMENT : ACTIVITY);
const idOf = (post: Post) => (post as Comment).idComentario ?? (post as Activity).idActividad;

/** The id of a post's notification, in the ledger and in its record. */
export const noticeOf = (post: Post, kind: 'nuevo' | 'editado') => `${kind}:${entityOf(post)}:${idOf(post)}`;
/**
 * Compares whole ids, because `nuevo:3:12` is also the beginning of `nuevo:3:120`.
 */
export const isNoticeOf = (post: Post, id: string) =>
  id === noticeOf(post, 'nuevo') || id === noticeOf(post, 'editado');

/** Tells all who see the activity; without a sub-kind, to read it again. */
export function announce({ world, push = pusher(world) }: Acting, activity: Activity, subtipo = 'actualizar') {
  // Sends only the id, as what a thread's record holds differs from person to person.
  push.toPersons(audienceOf(world, activity), {
    tipo: 'actividad',
    subtipo,
    data: { idActividad: activity.idActividad },
  });
}

/** Makes a post unread for these persons. */
export function notifyOf(world: World, activity: Activity, post: Post, persons: number[], kind: 'nuevo' | 'editado') {
  const { idRed, idGrupo, flags, broadcasters } = activity;
  for (const idPersona of persons.filter((id) => id !== post.idPersona)) {
    // The key says that the person was notified, and undefined that they have not read it yet.
    // `read` in marks relies on the key.
    post.readers.set(idPersona, undefined);
    notify(world, [idPersona], {
      idTipoNotificaciones: entityOf(post),
      id: noticeOf(post, kind),
      idPersonaEmite: post.idPersona,
      idRed,
      idGrupo,
      fecha: post.fecha,
      bandera: flags.get(idPersona) || (broadcasters.size ? 4 : undefined),
    });
  }
}

export function forgetNotices(world: World, posts: Post[]) {
  for (const post of posts) {
    for (const idPersona of post.readers.keys()) markRead(world, idPersona, ({ id }) => isNoticeOf(post, id));
  }
}

const latestNews = defineState(() => ({ at: 0 }));

/** Puts the thread first, and notifies its listeners and whoever the post newly mentions. */
export function spread(world: World, activity: Activity, post: Post, kind: 'nuevo' | 'editado' = 'nuevo') {
  const latest = latestNews(world);
  // Strictly increasing even if the clock stands still: with 1000 as the last value and 1000 on
  // the clock, the thread gets 1001.
  latest.at = Math.max(world.clock.now(), latest.at + 1);
  activity.lastNews = latest.at;

  const audience = audienceOf(world, activity);
  const listeners = listenersOf(world, placeOf(world, activity).group);
  // Old notices go first, so that an edit replaces a pending `nuevo` instead of standing beside
  // it.
  forgetNotices(world, [post]);
  notifyOf(
    world,
    activity,
    post,
    audience.filter((id) => listeners.includes(id) && !activity.mutedBy.has(id)),
    kind,
  );
  // Compares with the last version in `history`, so an edit must store the old version before it
  // calls this. If that one mentioned 5 and the post now mentions 5 and 8, only 8 is notified.
  // Muting does not hold mentions back.
  const mentioned = post.mentions.filter((id) => audience.includes(id) && !post.history.at(-1)?.mentions.includes(id));
  const { idRed, idGrupo } = activity;
  notify(world, mentioned, {
    idTipoNotificaciones: MENTIONED[entityOf(post)],
    id: String(idOf(post)),
    idPersonaEmite: post.idPersona,
    idRed,
    idGrupo,
    texto: placeOf(world, activity).net.passwords ? undefined : plainText(world, post.texto),
  });
}

/** Without `only`, whoever sees the thread sees the file. */
export function attach(world: World, activity: Activity, post: Post, file: StoredFile, only?: number[]) {
  // Undefined means the group's circle; a list gives the file a circle of its own, which those
  // persons join below.
  const readers = only ?? (activity.privateWith ? audienceOf(world, activity) : undefined);
  file.audience = readers ? `file:${file.idFichero}` : groupCircle(activity);
  const { idRed, idGrupo, idActividad } = activity;
  const { idComentario, idIdentidad } = post as Comment;
  file.place = { ...file.place, idRed, idGrupo, idActividad, idComentario, idIdentidad };
  for (const idPersona of readers ?? []) join(world, `file:${file.idFichero}`, idPersona);
  // A file that came with the post is already listed. Assigning a new array leaves holders of the
  // old one unaffected.
  if (!post.files.includes(file)) post.files = [...post.files, file];
}

export function publishActivity(acting: Acting, fields: NewActivity) {
  const activity = addActivity(acting.world, fields);
  for (const file of activity.files) attach(acting.world, activity, activity, file);
  spread(acting.world, activity, activity);
  announce(acting, activity, 'nueva');
  return activity;
}

export function publishComment(acting: Acting, activity: Activity, fields: NewPost, subtipo?: string) {
  const comment = addComment(acting.world, activity, fields);
  for (const file of comment.files) attach(acting.world, activity, comment, file);
  spread(acting.world, activity, comment);
  announce(acting, activity, subtipo);
  return comment;
}

/**
 * The thread leaves the map first, but the later steps work from the object in hand, so its
 * audience can still be told.
 */
export function removeActivity(acting: Acting, activity: Activity) {
  allActivities(acting.world).delete(activity.idActividad);
  forgetNotices(acting.world, [activity, ...activity.comments]);
  announce(acting, activity, 'eliminar');
}
