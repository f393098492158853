/*
 * Holds the activities that have been read, the ordered lists of ids that screens draw, and the
 * reducers that change both. An activity is stored once under its id and views hold only ids, so a
 * change to it reaches all the views that list it. Reducers return new objects for the parts they
 * change; `changeActivity` and `changePost` are the shared path to one activity or comment, and
 * they leave the state alone when the activity isn't held. A list must own its view, by claiming
 * it or by loading a first page, before its later pages are added. The action types of
 * `activityChanges` are exported apart from those for paging, ownership and passwords.
 */
import dayjs from 'dayjs';
import type { PersonRecord } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { type Id, sameId } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { ObjectTag } from '@/features/tags/records';
import { t } from '@/i18n';
import type { ActivityRecord, CommentRecord, NoteRecord, PostRecord, RatingRecord } from './records';

interface State {
  /** Every activity that the session has read, once. */
  activities: Partial<Record<Id, ActivityRecord>>;
  /** The ordered ids that screens show, by `generateKey`. */
  activitiesByView: Partial<Record<string, number[]>>;
  /** Several lists may share a key, one after another or on top of each other: only its owner changes a view. */
  viewOwners: Partial<Record<string, string>>;
  /**
   * Kept apart from the activities, so that a fresh read, which replaces the record, doesn't lose
   * the password.
   */
  activitiesEncryptPassword: Partial<Record<Id, string>>;
}

export type ViewIdentity = { net?: { idRed: number }; idActivity?: Id; idPerson?: Id };
export type OwnedView = { view: string; owner: string };
type Target = { idActividad: Id; idComentario?: Id };
type Broadcaster = Pick<PersonRecord, 'idPersona' | 'nombreCompleto'>;
type FileChange = Pick<
  FileRecord,
  'idFichero' | 'idActividad' | 'idComentario' | 'nombre' | 'puedenEditarTodos' | 'tagsObj'
>;
/**
 * `views` are keys that may gain the activity at the top. `keepMarksOf` asks that the read marks
 * already held survive this read, for the activity and for the comment that it names.
 */
type Fetched = { activity: ActivityRecord; views: string[]; keepMarksOf?: Target };

export const TIMELINE_VIEW = 'timeline';
/** It is kept in `banderasNegras`, beside the person's own flag. */
export const BROADCAST_FLAG = 4;

/**
 * The first identity present wins: a net 3 given together with a person 8 makes `net-3`. A `net`
 * object counts even when its `idRed` is 0, while an activity or person id of 0 is passed over.
 */
export function generateKey({ net, idActivity, idPerson }: ViewIdentity) {
  if (net) return `net-${net.idRed}`;
  if (idActivity) return `activity-${idActivity}`;
  return idPerson ? `user-${idPerson}` : TIMELINE_VIEW;
}

const commentOf = (activity: ActivityRecord | undefined, id: Id) =>
  activity?.comentarios?.find(({ idComentario }) => sameId(idComentario, id));

/**
 * A number and its text reach the same entry, since object keys are strings: 12 and '12' find one
 * activity.
 */
export const findActivity = ({ activities }: { activities: State }, idActividad: Id | undefined) =>
  idActividad === undefined ? undefined : activities.activities[idActividad];

/** The comment when one is named, else the activity. */
export const postIn = (activity: ActivityRecord | undefined, { idComentario }: Pick<Target, 'idComentario'>) =>
  idComentario ? commentOf(activity, idComentario) : activity;

export const findPost = (state: { activities: State }, target: Target): PostRecord | undefined =>
  postIn(findActivity(state, target.idActividad), target);

/**
 * An activity that isn't held gives back the same state object, so a change can't create a partial
 * record. The fields from `change` are spread over the held ones, and a field that is present but
 * undefined overwrites too; marks and notes are cleared that way.
 */
function changeActivity(state: State, id: Id, change: (activity: ActivityRecord) => Partial<ActivityRecord>) {
  const held = state.activities[id];
  return held ? { activities: { ...state.activities, [id]: { ...held, ...change(held) } } } : state;
}

/**
 * `change` may receive an activity or a comment, so it can rely only on what both have. A named
 * comment that isn't found leaves the contents as they were, and the activity itself isn't changed
 * in its place.
 */
const changePost = (state: State, target: Target, change: (post: PostRecord) => Partial<PostRecord>) =>
  changeActivity(state, target.idActividad, (activity) =>
    target.idComentario
      ? {
          comentarios: activity.comentarios?.map((comment) =>
            sameId(comment.idComentario, target.idComentario) ? { ...comment, ...change(comment) } : comment,
          ),
        }
      : change(activity),
  );

/** The activity and each of its comments; those that `change` answers with nothing stay as they are. */
const changeThread = (activity: ActivityRecord, change: (post: PostRecord) => Partial<PostRecord> | undefined) => ({
  ...activity,
  ...change(activity),
  comentarios: activity.comentarios?.map((comment) => {
    const changes = change(comment);
    return changes ? { ...comment, ...changes } : comment;
  }),
});

/**
 * Marking as unread sets both texts to undefined, so that an earlier reading time doesn't outlive
 * the mark.
 */
const readMarks = (isReaded: boolean) => ({
  isReaded,
  antiguedadLeidaNotificacion: isReaded ? t('MSG_ahora') : undefined,
  fechaLeidaNotificacion: isReaded ? dayjs().format('DD-MM-YYYY HH:mm') : undefined,
});

/**
 * What remains of the payload after the three ids is spread over the matching file, so one
 * function serves names, permissions and tags alike.
 */
function changeFile(state: State, { idActividad, idComentario, idFichero, ...change }: FileChange) {
  if (!idActividad) return state;
  // A file names its comment with one more part in front.
  const parts = idComentario?.split(':') ?? [];
  // With three parts the first is dropped, so 'a:12:34' becomes '12:34'. An id with any other
  // number of parts is used as it stands, and without one the file is looked for on the activity
  // itself.
  const target = { idActividad, idComentario: parts.length === 3 ? parts.slice(1).join(':') : idComentario };
  return changePost(state, target, ({ ficheros }) => ({
    ficheros: ficheros?.map((file) => (sameId(file.idFichero, idFichero) ? { ...file, ...change } : file)),
  }));
}

/** The server may call an empty map a list, on which every reader of the thread would fail. */
const sound = (activity: ActivityRecord): ActivityRecord =>
  activity.comentarios ? { ...activity, comentarios: listOrEmpty(activity.comentarios) } : activity;

/** A pushed event has the whole thread read again. Comments that are as before stay the same, so they aren't redrawn. */
function withHeldComments(fresh: ActivityRecord, held?: ActivityRecord): ActivityRecord {
  if (!held?.comentarios?.length || !fresh.comentarios) return fresh;
  const before = new Map(held.comentarios.map((comment) => [comment.idComentario, comment]));
  const unchanged = (comment: CommentRecord) => {
    const earlier = before.get(comment.idComentario);
    // Equality is judged by the JSON text, so the order of the fields counts too. A false
    // difference costs only a redraw, as the fresh comment is then used.
    return earlier && JSON.stringify(earlier) === JSON.stringify(comment) ? earlier : comment;
  };
  // Order and number follow the fresh read: comments missing from it disappear, and new ones come
  // in as they were read.
  return { ...fresh, comentarios: fresh.comentarios.map(unchanged) };
}

/**
 * The held marks are spread last, so they win over the fresh ones. Comments other than the named
 * one take their marks from the fresh read, and so does the named one when it wasn't held before.
 */
function withHeldMarks(fresh: ActivityRecord, held: ActivityRecord, idComentario?: Id): ActivityRecord {
  const marksOf = ({ isReaded, idNotificacion }: PostRecord) => ({ isReaded, idNotificacion });
  const comment = idComentario ? commentOf(held, idComentario) : undefined;
  return {
    ...fresh,
    ...marksOf(held),
    comentarios: fresh.comentarios?.map((one) =>
      comment && one.idComentario === comment.idComentario ? { ...one, ...marksOf(comment) } : one,
    ),
  };
}

function without<Value>(map: Partial<Record<Id, Value>>, key: Id) {
  const { [key]: _, ...rest } = map;
  return rest;
}

/**
 * The ids and the owner of a view change together. The `Set` keeps the first place of a repeated
 * id: [5, 3] followed by a page with [3, 1] gives [5, 3, 1].
 */
const own = (state: State, { view, owner }: OwnedView, ids: number[]) => ({
  activitiesByView: { ...state.activitiesByView, [view]: [...new Set(ids)] },
  viewOwners: { ...state.viewOwners, [view]: owner },
});

const initial: State = { activities: {}, activitiesByView: {}, viewOwners: {}, activitiesEncryptPassword: {} };

const activityChanges = {
  /** It goes to the top of those `views` that are on show and lack it. */
  ACTIVITIES_GET_ACTIVITY_SUCCESS: (state, { activity: read, views, keepMarksOf }: Fetched) => {
    // This comes first because the helpers below call `map` on the comments.
    const activity = sound(read);
    const id = activity.idActividad;
    const held = state.activities[id];
    // The marks have to be restored before `withHeldComments` compares. Otherwise a comment that
    // differs only in its marks would count as changed.
    const fresh = held && keepMarksOf ? withHeldMarks(activity, held, keepMarksOf.idComentario) : activity;
    const activitiesByView = { ...state.activitiesByView };
    for (const view of views) {
      const ids = activitiesByView[view];
      // With ids [4, 2], activity 9 gives [9, 4, 2], while activity 2 keeps its place. A view with
      // an empty list gains the id as well, but one without an entry isn't created.
      if (ids && !ids.includes(id)) activitiesByView[view] = [id, ...ids];
    }
    return { activities: { ...state.activities, [id]: withHeldComments(fresh, held) }, activitiesByView };
  },
  ACTIVITIES_DELETE_ACTIVITY_COMMENT_SUCCESS: (state, { idActividad, idComentario }: Target) => {
    if (idComentario) {
      return changeActivity(state, idActividad, ({ comentarios }) => ({
        comentarios: comentarios?.filter((comment) => !sameId(comment.idComentario, idComentario)),
      }));
    }
    // The id has to leave the views along with the record, or a list would keep an id with nothing
    // behind it. The owners stay, so lists on screen can go on loading pages.
    const views = Object.entries(state.activitiesByView);
    return {
      activities: without(state.activities, idActividad),
      activitiesByView: Object.fromEntries(
        views.map(([view, ids]) => [view, ids?.filter((id) => !sameId(id, idActividad))]),
      ),
    };
  },
  ACTIVITIES_OPEN_CLOSE_ACTIVITY_SUCCESS: (
    state,
    { idActividad, closeActivity }: Target & { closeActivity: boolean },
  ) => changeActivity(state, idActividad, () => ({ cerrada: closeActivity })),
  // Unlocking, or a lock without a user, ends in undefined rather than false or null.
  ACTIVITIES_LOCK_ACTIVITY_SUCCESS: (state, data: Target & { lock: boolean; user: PersonRecord | null }) =>
    changeActivity(state, data.idActividad, () => ({ personaBloquea: (data.lock && data.user) || undefined })),
  // The whole thread becomes read for either value of `mute`, without the time texts that
  // `readMarks` would set.
  ACTIVITIES_MUTE_ACTIVITY_SUCCESS: (state, { idActividad, mute }: Target & { mute: boolean }) =>
    changeActivity(state, idActividad, (activity) => ({
      ...changeThread(activity, () => ({ isReaded: true })),
      silenciada: mute,
    })),
  ACTIVITIES_RATING_ACTIVITY: (state, { idActividad, value }: Target & { value?: RatingRecord }) =>
    changeActivity(state, idActividad, () => ({ valoracion: value })),
  ACTIVITIES_SET_TAGS: (state, { idActividad, tagsObj }: Target & { tagsObj: ObjectTag[] }) =>
    changeActivity(state, idActividad, () => ({ tagsObj })),
  ACTIVITIES_FLAG_SUCCESS: (
    state,
    flag: Target & { idBanderaNueva: number; idBanderaAnterior: number; user: Broadcaster },
  ) =>
    changeActivity(state, flag.idActividad, ({ banderasNegras }) => {
      // The person is taken out in every case, so broadcasting twice doesn't list them twice, and
      // the same list serves when the broadcast ends.
      const others = (banderasNegras ?? []).filter(({ idPersona }) => !sameId(idPersona, flag.user.idPersona));
      if (flag.idBanderaNueva === BROADCAST_FLAG) return { banderasNegras: [...others, flag.user] };
      // Leaving the broadcast flag only removes the person from the list, and `idBandera` keeps
      // its value. A change from 2 to 3 touches `idBandera` alone.
      return flag.idBanderaAnterior === BROADCAST_FLAG
        ? { banderasNegras: others }
        : { idBandera: flag.idBanderaNueva };
    }),
  ACTIVITIES_SET_READ_SUCCESS: (state, data: Target & { markAsReaded: boolean }) =>
    changePost(state, data, () => readMarks(data.markAsReaded)),
  /** `idsNotificaciones` are joined by commas. */
  ACTIVITIES_MARK_READED_THREAD: (state, data: { idActivity: Id; idsNotificaciones: string }) => {
    // The parts are strings, '12,15' giving '12' and '15', which is why each notification id is
    // turned into text before the test.
    const read = new Set(String(data.idsNotificaciones).split(','));
    return changeActivity(state, data.idActivity, (activity) =>
      changeThread(activity, ({ idNotificacion: id }) => (id && read.has(String(id)) ? readMarks(true) : undefined)),
    );
  },
  /** For all that is held of the net, or of one of its groups. Group 0 stands for all. */
  ACTIVITIES_DELETE_NOTIFICATIONS_NET_GROUP_SUCCESS: (state, { idNet, idGrupo }: { idNet: Id; idGrupo?: Id }) => {
    // The loop replaces entries in this copy, so the state that readers already hold stays as it
    // was.
    const activities = { ...state.activities };
    for (const activity of Object.values(activities)) {
      if (!activity || !sameId(activity.red?.idRed, idNet)) continue;
      // A missing group becomes NaN, which fails the comparison just as 0 does, so the whole net
      // is covered.
      if (Number(idGrupo) > 0 && !sameId(activity.grupo?.idGrupo, idGrupo)) continue;
      // Threads without a notification keep their object and needn't be redrawn.
      if (!activity.idNotificacion && !activity.comentarios?.some((comment) => comment.idNotificacion)) continue;
      // The value has to be null, not undefined: `threadRows` dims a closed thread only when the
      // `idNotificacion` of every comment is exactly null.
      activities[activity.idActividad] = changeThread(activity, (post) =>
        post.idNotificacion ? { idNotificacion: null } : undefined,
      );
    }
    return { activities };
  },
  ACTIVITIES_LIKE_SUCCESS: (state, data: Target & { like: boolean; user: PersonRecord }) =>
    changePost(state, data, ({ personasMeGusta }) => {
      // Taking the person out first makes a repeated like harmless: one entry remains, moved to
      // the end.
      const others = (personasMeGusta ?? []).filter(({ idPersona }) => !sameId(idPersona, data.user.idPersona));
      return { personasMeGusta: data.like ? [...others, data.user] : others };
    }),
  ACTIVITIES_SET_NOTE_ACTIVITY: (state, data: Target & { anotacion?: NoteRecord; borrar?: boolean }) =>
    changePost(state, data, () => ({ miAnotacion: data.borrar ? undefined : data.anotacion })),
  // The latest id goes first and its earlier mention is dropped: 7 into [3, 7] gives [7, 3].
  // `Number` is needed because a `Set` would keep 7 and '7' apart.
  ACTIVITIES_SET_TIME_ACTIVITY: (state, data: Target & { idCronometro: Id }) =>
    changePost(state, data, ({ idsMisCronometros }) => ({
      idsMisCronometros: [...new Set([Number(data.idCronometro), ...(idsMisCronometros ?? [])])],
    })),
  ACTIVITIES_FILES_UPDATE_FILE_NAME: changeFile,
  ACTIVITIES_FILES_UPDATE_PERMISSIONS: changeFile,
  FILES_SET_TAGS: changeFile,
} satisfies Cases<typeof initial>;

export const activitiesSlice = defineSlice(initial, 'ACTIVITIES_RESET', {
  ...activityChanges,
  ACTIVITIES_GET_SUCCESS: (state, page: OwnedView & { activities: ActivityRecord[]; first: boolean }) => {
    const activities = { ...state.activities };
    // These replace the held records outright; marks and unchanged comment objects aren't carried
    // over as they are in a single read.
    for (const activity of page.activities) activities[activity.idActividad] = sound(activity);
    // A later page from a list that has lost the view still stores its activities, but its ids are
    // left out, so that two lists don't mix in one view. A first page isn't held back and takes
    // the view over.
    if (!page.first && state.viewOwners[page.view] !== page.owner) return { activities };
    const before = (!page.first && state.activitiesByView[page.view]) || [];
    return { activities, ...own(state, page, [...before, ...page.activities.map(({ idActividad }) => idActividad)]) };
  },
  // The former owner's later pages no longer reach the view after this.
  ACTIVITIES_CLAIM_VIEW: (state, claim: OwnedView & { ids: number[] }) => own(state, claim, claim.ids),
  // A list that closes after another has taken over its key must not empty the other's view. The
  // activities themselves stay held.
  ACTIVITIES_RESET_LISTS: (state, { view, owner }: OwnedView) =>
    state.viewOwners[view] === owner
      ? { activitiesByView: without(state.activitiesByView, view), viewOwners: without(state.viewOwners, view) }
      : state,

  ACTIVITIES_DESENCRYPT_PASSWORD: (state, { idActividad, password }: { idActividad: Id; password: string }) => ({
    activitiesEncryptPassword: { ...state.activitiesEncryptPassword, [idActividad]: password },
  }),
  ACTIVITIES_RESET_DESENCRYPT_PASSWORD: () => ({ activitiesEncryptPassword: {} }),
});

export const ACTIVITY_CHANGES = typesOf(activityChanges);
