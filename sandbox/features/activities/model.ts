import type { Call } from '../../core/feature';
import { demand, refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import type { StoredFile } from '../files/storedFiles';
import { groupById, groupMembers, isInGroup, netById } from '../nets/access';

export const ACTIVITY = 3;
export const COMMENT = 4;

export type Version = { titulo: string; texto: string; fecha: number; files: StoredFile[]; mentions: number[] };

/** An activity or a comment. Its text holds the elements `<mencion>` and `<imagen-quelva>`. */
export type Post = Version & {
  idPersona: number;
  idIdentidad?: number;
  history: Version[];
  likes: Set<number>;
  /** By person, as are the next two. */
  notes: Map<number, { texto: string; fecha: number }>;
  /** Who was notified, and when they read it. */
  readers: Map<number, number | undefined>;
};

export type Comment = Post & { idComentario: string };

export type Activity = Post & {
  idActividad: number;
  idRed: number;
  idGrupo: number;
  /** Lists are ordered and paged by it, so no two are the same. */
  lastNews: number;
  comments: Comment[];
  closed: boolean;
  /** The other person of a private thread. */
  privateWith?: number;
  holder?: number;
  flags: Map<number, number>;
  broadcasters: Set<number>;
  mutedBy: Set<number>;
  score?: number;
};

export type PostIds = { idActividad: number; idComentario?: string };

/** By id. The demo's are there once the feature has been seeded. */
export const allActivities = defineState(() => new Map<number, Activity>());

export const activityById = (world: World, idActividad: number) =>
  allActivities(world).get(idActividad) ?? refuse('No existe la actividad', { http: 404 });

export const postOf = (activity: Activity, idComentario?: string): Post =>
  idComentario
    ? (activity.comments.find((comment) => comment.idComentario === idComentario) ??
      refuse('No existe el comentario', { http: 404 }))
    : activity;

export const placeOf = (world: World, { idRed, idGrupo }: { idRed: number; idGrupo: number }) => ({
  net: netById(world, idRed),
  group: groupById(world, idRed, idGrupo),
});

const isPartyTo = ({ privateWith, idPersona }: Activity, id: number) =>
  !privateWith || id === privateWith || id === idPersona;

export const audienceOf = (world: World, activity: Activity) =>
  groupMembers(world, placeOf(world, activity).group).filter((id) => isPartyTo(activity, id));

/** False too for an activity whose net or group has been deleted. */
export const maySee = (world: World, activity: Activity, idPersona: number) =>
  isInGroup(world, activity, idPersona) && isPartyTo(activity, idPersona);

/** An activity that the caller sees, with its comment when one is named; or a refusal. */
export function myPost({ world, me }: Pick<Call, 'world' | 'me'>, { idActividad, idComentario }: PostIds) {
  const activity = activityById(world, idActividad);
  demand(maySee(world, activity, me.idPersona));
  return { activity, post: postOf(activity, idComentario), ...placeOf(world, activity) };
}

export type NewPost = Partial<Post> & { idPersona: number; texto: string };

export const newPost = (world: World, fields: NewPost): Post => ({
  titulo: '',
  fecha: world.clock.now(),
  files: [],
  mentions: [],
  history: [],
  likes: new Set(),
  notes: new Map(),
  readers: new Map(),
  ...fields,
});

export type NewActivity = NewPost & Partial<Activity> & { idRed: number; idGrupo: number };

/** Tells nobody: `publishActivity` does. */
export function addActivity(world: World, fields: NewActivity): Activity {
  const post = newPost(world, fields);
  const activity: Activity = {
    idActividad: fields.idActividad ?? world.newId(),
    lastNews: post.fecha,
    comments: [],
    closed: false,
    flags: new Map(),
    broadcasters: new Set(),
    mutedBy: new Set(),
    ...fields,
    ...post,
  };
  allActivities(world).set(activity.idActividad, activity);
  return activity;
}

export function addComment(world: World, activity: Activity, fields: NewPost, number = world.newId()): Comment {
  const comment = { ...newPost(world, fields), idComentario: `${activity.idActividad}:${number}` };
  activity.comments.push(comment);
  activity.lastNews = Math.max(activity.lastNews, comment.fecha);
  return comment;
}
