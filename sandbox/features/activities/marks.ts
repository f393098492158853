/*
 * Lets a person leave their own marks on an activity or comment, such as a like, a read state, a
 * flag or a note. The exported methods first go through `myPost`, which refuses a caller who may
 * not see the thread, and then change the sets, maps and fields of the stored post in place. Marks
 * that others can see end in `announce`, so that the audience reads the thread again; read state,
 * muting and notes are not announced. Factories taking a boolean build the pairs of opposite
 * methods.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { flag, int, optional, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { groupRights } from '../nets/access';
import { markRead, pendingOf } from '../notifications/ledger';
import { type Activity, audienceOf, myPost, type Post } from './model';
import { announce, isNoticeOf, notifyOf } from './publish';
import { postRights, ratingOf } from './records';

/**
 * Without `idComentario`, `myPost` returns the activity itself as the post, so one handler serves
 * activities and comments.
 */
const ids = { idActividad: int, idComentario: optional(text) };
/**
 * Kept in `activity.broadcasters` and not in `flags`. `notifyOf` writes the same 4 as a literal,
 * so the two must change together.
 */
const BROADCAST = 4;

const like = (likes: boolean) =>
  method(ids, (call, params) => {
    const { activity, post } = myPost(call, params);
    post.likes[likes ? 'add' : 'delete'](call.me.idPersona);
    announce(call, activity);
    return true;
  });

/**
 * Clears the caller's notices of these posts and stamps the time of reading. Only persons already
 * in `readers` are stamped, so someone who was never notified does not become a reader.
 */
function read({ world, me }: Call, posts: Post[]) {
  markRead(world, me.idPersona, ({ id }) => posts.some((post) => isNoticeOf(post, id)));
  for (const { readers } of posts) if (readers.has(me.idPersona)) readers.set(me.idPersona, world.clock.now());
}

const setRead = (isRead: boolean) =>
  method({ ...ids, idNotificacion: text }, (call, params) => {
    const { activity, post } = myPost(call, params);
    // Must come before `notifyOf`: the old notice goes first, and `notifyOf` then resets the
    // reading time and adds a fresh one. In the other order the fresh notice would be cleared at
    // once.
    read(call, [post]);
    // The notice id begins with its kind, as in `editado:4:12:7`. Any id without that word counts
    // as `nuevo`.
    const kind = params.idNotificacion.includes('editado') ? 'editado' : 'nuevo';
    if (!isRead) notifyOf(call.world, activity, post, [call.me.idPersona], kind);
    return true;
  });

const mute = (muted: boolean) =>
  method({ idActividad: int }, (call, params) => {
    const { activity } = myPost(call, params);
    activity.mutedBy[muted ? 'add' : 'delete'](call.me.idPersona);
    // Muting and unmuting both mark the whole thread as read.
    read(call, [activity, ...activity.comments]);
    return true;
  });

const hold = (holds: boolean) =>
  method({ idActividad: int }, (call, params) => {
    const { activity, net, group } = myPost(call, params);
    demand(groupRights(net, group, call.me).puedeBloquearActividades);
    // While someone holds the thread, nobody else can take or release it; the holder may repeat
    // either call.
    if (activity.holder && activity.holder !== call.me.idPersona) refuse('El testigo ha sido tomado por otra persona');
    activity.holder = holds ? call.me.idPersona : undefined;
    announce(call, activity);
    return true;
  });

/** The counters by flag count the pending notifications of flagged threads. */
function recountFlags({ world, push }: Call, activity: Activity) {
  const posts = [activity, ...activity.comments];
  const audience = audienceOf(world, activity);
  for (const idPersona of audience) {
    for (const entry of pendingOf(world, idPersona).filter(({ id }) => posts.some((post) => isNoticeOf(post, id)))) {
      // `||` lets a personal flag of 0 fall through: with one broadcaster, a flag of 0 gives 4,
      // while a flag of 2 stays 2.
      entry.bandera = activity.flags.get(idPersona) || (activity.broadcasters.size ? BROADCAST : undefined);
    }
  }
  push.toPersons(audience, 'getNotificacionesConBanderas');
}

export const markMethods: Feature['methods'] = {
  actividades_setMeGustaActividad: like(true),
  actividades_setNoMeGustaActividad: like(false),
  comentarios_setMeGustaComentario: like(true),
  comentarios_setNoMeGustaComentario: like(false),
  actividades_setActividadLeida: setRead(true),
  actividades_setActividadNoLeida: setRead(false),
  comentarios_setComentarioLeido: setRead(true),
  comentarios_setComentarioNoLeido: setRead(false),
  actividades_silenciarActividad: mute(true),
  actividades_escucharActividad: mute(false),
  actividades_bloquearActividad: hold(true),
  actividades_desbloquearActividad: hold(false),

  actividades_setBanderaActividad: method(
    { idActividad: int, idBanderaActual: int, idBanderaNueva: int },
    (call, params) => {
      const { activity } = myPost(call, params);
      const { idPersona } = call.me;
      demand(postRights(call, activity).puedePonerBanderas);
      // From 0 to 4 adds the caller to the broadcasters, from 4 to 0 takes them out, and from 0 to
      // 2 sets their personal flag.
      if (params.idBanderaNueva === BROADCAST) activity.broadcasters.add(idPersona);
      else if (params.idBanderaActual === BROADCAST) activity.broadcasters.delete(idPersona);
      else activity.flags.set(idPersona, params.idBanderaNueva);
      recountFlags(call, activity);
      announce(call, activity);
      return true;
    },
  ),

  actividades_setValoracion: method({ idActividad: int, puntuacion: int }, (call, params) => {
    const { activity, group } = myPost(call, params);
    // A group without a list of scores accepts none.
    demand(ratingOf(call, activity).modificable && group.datosSoporte.arrayPuntuaciones?.includes(params.puntuacion));
    activity.score = params.puntuacion;
    announce(call, activity);
    return ratingOf(call, activity);
  }),

  actividades_setAnotacion: method(
    { ...ids, texto: optional(text), borrar: flag },
    (call, { texto = '', ...params }) => {
      const { world, me, push } = call;
      const { activity, post } = myPost(call, params);
      demand(postRights(call, activity, post).puedeEscribirAnotacion);
      const fecha = world.clock.now();
      // Notes are keyed by person, so writing again replaces the earlier one.
      if (params.borrar) post.notes.delete(me.idPersona);
      else post.notes.set(me.idPersona, { texto, fecha });
      const anotacion = { texto, fecha: new Date(fecha).toISOString() };
      // Goes to the caller alone, since a post's record shows a person only their own note.
      push.toPerson(me.idPersona, { tipo: 'actividad', subtipo: 'setAnotacion', data: { ...params, anotacion } });
      return true;
    },
  ),
};
