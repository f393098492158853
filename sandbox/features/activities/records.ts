/*
 * Turns stored activities and comments into the records a client receives, fitted to the person
 * who asks. `activityRecord` works out once what is unread and whether the net is locked, and
 * hands this to `postRecord` for the activity and each of its comments. That in turn uses
 * `versionRecord` for the present text and the history alike. The rights and the rating worked out
 * here are not just for display: the methods that change a thread check the same functions.
 */
import { ageOf, formatTime } from '../../core/clock';
import type { Call } from '../../core/feature';
import { mentionsAsLinks } from '../../directory/mentions';
import { listedPerson, namesOf } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { eventsOfPost } from '../calendar/agenda';
import { callHistory } from '../contacts/calls';
import { visitRights } from '../contacts/visitBook';
import { fileRecord } from '../files/fileRecords';
import { mayRead } from '../files/storedFiles';
import { formOfActivity } from '../forms/instances';
import { groupRights, isUnlocked, netRights } from '../nets/access';
import { groupRecord, shortNetRecord } from '../nets/records';
import { pendingOf } from '../notifications/ledger';
import { tasksOf } from '../tasks/records';
import { idsOfChronometers } from '../worktime/chronometerTable';
import { ACTIVITY, type Activity, COMMENT, type Post, placeOf, type Version } from './model';
import { noticeOf } from './publish';
import { tagsOn } from './tags';

const ACKNOWLEDGE = 'Esta publicación pide acuse de recibo. Márquela como leída para ver su contenido.';
/**
 * Indexed by score: 4 gives `Satisfecho`, and 0, which stands for no score, gives an empty text.
 */
const SCORE_TEXTS = ['', 'Muy insatisfecho', 'Insatisfecho', 'Normal', 'Satisfecho', 'Muy satisfecho'];

export const dateOf = ({ me }: Pick<Call, 'me'>, time: number) => formatTime(time, me.timeZone).slice(0, 16);

const person = (call: Call, idPersona: number) => listedPerson(call, personById(call.world, idPersona));

/** The stored elements as the links and pictures that the caller can follow. */
function htmlOf(call: Call, { texto, files }: Version) {
  const { world, origin, me, raw } = call;
  // Mentions are replaced first, then the pictures. The captured attributes bring their own
  // leading space, which is why none stands before them in the new element.
  return mentionsAsLinks(world, texto).replace(/<imagen-quelva([^>]*)>([^<]*)<\/imagen-quelva>/g, (_, style, name) => {
    // Looks only among this version's files, so an old version shows the pictures it had. A name
    // without a file leaves nothing in the text.
    const file = files.find(({ serverFileName }) => serverFileName === name);
    // The address carries the caller's id and token, so the resulting HTML belongs to one person
    // and must not be shared between callers.
    const query = `idFichero=${file?.idFichero}&amp;getPreview=0&amp;idPersona=${me.idPersona}&amp;TOKEN=${raw.TOKEN}`;
    return file ? `<img src="${origin}/ficheros_getFile?${query}"${style} />` : '';
  });
}

function versionRecord(call: Call, version: Version, locked: boolean) {
  const texto = locked ? '' : htmlOf(call, version);
  // Even in an unlocked net each file is checked by itself, because its audience can be narrower
  // than the thread's.
  const files = locked ? [] : version.files.filter((file) => mayRead(call.world, file, call.me.idPersona));
  return {
    titulo: locked ? '' : version.titulo,
    texto,
    textoApps: texto,
    fecha_str: dateOf(call, version.fecha),
    antiguedad: ageOf(call, version.fecha),
    ficheros: files.map((file) => fileRecord(call, file)),
    personasMencionadas: version.mentions.map((id) => person(call, id)),
  };
}

/** A post's `permisos`, which methods check too. */
export function postRights({ world, me }: Pick<Call, 'world' | 'me'>, activity: Activity, post: Post = activity) {
  const { net, group } = placeOf(world, activity);
  // The net must have `estado` 0 for anything that builds on `writes`. Rights that rest on
  // `interno` or `soloLectura` alone outlast that: in a net with `estado` 1, an internal person
  // still sees likes but cannot create tasks.
  const writes = !me.soloLectura && net.estado === 0;
  const staff = writes && me.interno;
  // Depends on the post passed in. For a comment the caller must pass it, or the ownership of the
  // activity is judged instead.
  const owns = writes && post.idPersona === me.idPersona;
  const manages = writes && netRights(net, me).puedeModificarDatosRed;
  // In a private thread `puedePublicar` is not needed to comment. Closing a thread stops comments
  // and edits, but not deletion.
  return {
    puedeComentarActividad:
      writes && !activity.closed && (!!activity.privateWith || groupRights(net, group, me).puedePublicar),
    puedeEditar: owns && !activity.closed,
    puedeEliminar: owns || manages,
    puedeCrearEnlaces: me.interno,
    puedeCrearEventos: staff,
    puedeVerMeGustas: me.interno,
    puedeCrearTareas: staff,
    puedePonerTags: !me.soloLectura,
    puedeVerFechasLeidas: owns || manages,
    puedeRealizarLlamadas: staff && !!me.sipUser,
    puedeEscribirAnotacion: me.interno,
    puedePonerBanderas: !me.soloLectura,
    puedeUsarPlantillasComentarios: staff,
    puedeCronometrar: staff,
    puedeVerCronometros: me.interno,
    puedeVerCronometrosOtrasPersonas: manages,
  };
}

/**
 * Borrows the right to delete, which does not look at `closed`; the author or a manager can
 * therefore reopen a thread as well as close it.
 */
export const mayClose = (call: Pick<Call, 'world' | 'me'>, activity: Activity) =>
  postRights(call, activity).puedeEliminar;

/**
 * What the records of one thread share. `unread` holds the ids of the caller's pending notices, in
 * the form that `noticeOf` builds.
 */
type Reading = { activity: Activity; unread: Set<string>; locked: boolean };

function postRecord(call: Call, post: Post, idComentario: string | undefined, { activity, unread, locked }: Reading) {
  const { world, me } = call;
  const { idActividad } = activity;
  const { net, group } = placeOf(world, activity);
  // An edit comes before a new post if both are pending; null means that the post is not unread.
  const idNotificacion = [noticeOf(post, 'editado'), noticeOf(post, 'nuevo')].find((id) => unread.has(id)) ?? null;
  const readAt = idNotificacion ? undefined : post.readers.get(me.idPersona);
  // The text is held back only while the notice is pending. Marking the post as read clears the
  // notice, so the next record has the text. Authors get no notice of their own posts and so see
  // them at once. A locked post is already empty and needs no such text.
  const withheld = group.conAcuseDeRecibo && !!idNotificacion && !locked;
  const note = post.notes.get(me.idPersona);
  return {
    ...versionRecord(call, post, locked),
    ...(withheld && { texto: ACKNOWLEDGE, textoApps: ACKNOWLEDGE }),
    conAcuseDeRecibo: withheld,
    persona: person(call, post.idPersona),
    identidad: net.identities.find(({ idIdentidad }) => idIdentidad === post.idIdentidad) ?? null,
    historial: withheld ? [] : post.history.map((version) => versionRecord(call, version, locked)),
    personasMeGusta: [...post.likes].map((id) => person(call, id)),
    miAnotacion: note ? { texto: note.texto, fecha: new Date(note.fecha).toISOString() } : null,
    idNotificacion,
    fechaLeidaNotificacion: readAt ? dateOf(call, readAt).replaceAll('/', '-') : null,
    antiguedadLeidaNotificacion: readAt ? ageOf(call, readAt) : null,
    permisos: { ...postRights(call, activity, post), visitas: visitRights(call, activity) },

    tareas: tasksOf(call, { idActividad, idComentario }),
    eventos: idComentario
      ? eventsOfPost(world, COMMENT, `${idActividad}:${idComentario}`)
      : eventsOfPost(world, ACTIVITY, idActividad),
    historialDeLlamadas: callHistory(call, { idActividad, idComentario }),
    idsMisCronometros: idsOfChronometers(world, me.idPersona, { idActividad, idComentario }),
  };
}

export const unreadOf = ({ world, me }: Pick<Call, 'world' | 'me'>) =>
  new Set(pendingOf(world, me.idPersona).map(({ id }) => id));

/**
 * Only the author can rate, and only while the thread is open. `actividades_setValoracion` checks
 * `modificable` before it stores a score.
 */
export const ratingOf = ({ me }: Pick<Call, 'me'>, { idPersona, score, closed }: Activity) => ({
  puntuacion: score ?? 0,
  texto: SCORE_TEXTS[score ?? 0],
  esDeUsuarioActual: idPersona === me.idPersona,
  modificable: idPersona === me.idPersona && !closed,
});

/**
 * The default collects all of the caller's pending notices. Code that builds many records can pass
 * one set and spare that work for each thread.
 */
export function activityRecord(call: Call, activity: Activity, unread = unreadOf(call)) {
  const { world, me } = call;
  const { idActividad, holder, closed } = activity;
  const { net, group } = placeOf(world, activity);
  // One object for the activity and its comments, so that they agree on what is locked and unread.
  const reading = { activity, unread, locked: !isUnlocked(call, net) };
  // A locked net still yields the outline of the thread, but with no comments and no form.
  // `valoracion` is present only in a support group, as spreading a false value adds no key.
  return {
    idActividad,
    ...postRecord(call, activity, undefined, reading),
    red: shortNetRecord(call, net),
    grupo: groupRecord(call, group),
    entorno: { idEntorno: net.idEntorno },
    comentarios: (reading.locked ? [] : activity.comments).map((comment) => ({
      idComentario: comment.idComentario,
      ...postRecord(call, comment, comment.idComentario, reading),
    })),
    formulario: reading.locked ? undefined : formOfActivity(call, idActividad),
    tagsObj: tagsOn(world, me, ACTIVITY, idActividad),
    idBandera: activity.flags.get(me.idPersona) ?? 0,
    banderasNegras: [...activity.broadcasters].map((idPersona) => ({
      idPersona,
      nombreCompleto: namesOf(personById(world, idPersona)).nombreCompleto,
    })),
    personaBloquea: holder ? person(call, holder) : null,
    cerrada: closed,
    cerradaPuedeAbrir: mayClose(call, activity),
    cerradaPuedeCerrar: mayClose(call, activity),
    silenciada: activity.mutedBy.has(me.idPersona),
    cifradaSinPassword: reading.locked,
    ...(group.esDeSoporte && { valoracion: ratingOf(call, activity) }),
  };
}
