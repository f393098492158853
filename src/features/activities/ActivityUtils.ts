/*
 * Derives what a person may do with a post, and what a thread holds, from the records alone,
 * without touching the store or the server. Most permission checks come from two small factories
 * that turn a flag's name into a predicate. Questions about a whole thread go through one list,
 * the activity followed by its comments. An activity or post that is undefined gives false or an
 * empty list, so callers need no check of their own.
 */
import type { PersonRecord } from '@/core/records';
import { sameId } from '@/core/utils/sameId';
import { canMeasureTime as personCanMeasureTime } from '@/core/utils/UserUtils';
import type { ActivityPermissions, ActivityRecord, PostRecord } from './records';

type Post = PostRecord | undefined;
type Activity = Partial<ActivityRecord> | undefined;
type Person = PersonRecord | null | undefined;

const permitted = (flag: keyof ActivityPermissions) => (post: Post) => Boolean(post?.permisos?.[flag]);
/**
 * Needs both the flag on the post and a person who can measure time at all.
 */
const timed = (flag: keyof ActivityPermissions) => (post: Post, user: Person) =>
  permitted(flag)(post) && personCanMeasureTime(user);

export const canReply = permitted('puedeComentarActividad');
export const canEdit = permitted('puedeEditar');
export const canDelete = permitted('puedeEliminar');
export const canCreateEvents = permitted('puedeCrearEventos');
export const canSeeLikes = permitted('puedeVerMeGustas');
export const canCreateTask = permitted('puedeCrearTareas');
export const canCreateTags = permitted('puedePonerTags');
export const canShowReadedDates = permitted('puedeVerFechasLeidas');
export const canCall = permitted('puedeRealizarLlamadas');
export const canAddNote = permitted('puedeEscribirAnotacion');
export const canSetFlag = permitted('puedePonerBanderas');
export const canUseTemplatesInComments = permitted('puedeUsarPlantillasComentarios');
export const canMeasureTime = timed('puedeCronometrar');
export const canShowMeasureTimeOtherUsers = timed('puedeVerCronometrosOtrasPersonas');
/**
 * Asks the permissions of the activity's group, not those of the post itself.
 */
export const canBlock = (activity: Activity) => Boolean(activity?.grupo?.permisos?.puedeBloquearActividades);
export const canCloseActivity = (activity: Activity) => Boolean(activity?.cerradaPuedeCerrar);
export const hasAcuseDeRecibo = (post: Post) => Boolean(post?.conAcuseDeRecibo);
export const isEncrypted = (activity: Activity) => Boolean(activity?.cifradaSinPassword);

export const gustaAlUsuario = (post: Post, user: Person) =>
  Boolean(post?.personasMeGusta?.some(({ idPersona }) => sameId(idPersona, user?.idPersona)));

export const isBroadcastBy = (activity: Activity, user: Person) =>
  Boolean(activity?.banderasNegras?.some(({ idPersona }) => sameId(idPersona, user?.idPersona)));

/**
 * An entry with idIdentidad 0 does not count as an identity.
 */
export const hasIdentityInActivity = (activity: Activity) =>
  Boolean(activity?.grupo?.identidadesPersona?.some(({ idIdentidad }) => idIdentidad > 0));

/**
 * The activity is a post like its comments and comes first. The spread needs comentarios to be a
 * real list or absent, since an object such as {} would throw.
 */
const postsOf = (activity: Activity): PostRecord[] => (activity ? [activity, ...(activity.comentarios ?? [])] : []);

/** The ids of the thread's notifications that tell of news not read yet. */
export const getNotificationsActivity = (activity: Activity) =>
  postsOf(activity).flatMap(({ idNotificacion: id, isReaded }) =>
    id && !isReaded && /nuevo|editado/.test(id) ? id : [],
  );

/**
 * Goes by the receipt flag of each post, not by its text, and one flagged comment is enough.
 */
export const hasWithheldText = (activity: Activity) => postsOf(activity).some(hasAcuseDeRecibo);

export const hasNotification = (activity: Activity) => getNotificationsActivity(activity).length > 0;

export const getAllActivityFiles = (activity: Activity) => postsOf(activity).flatMap(({ ficheros }) => ficheros ?? []);
