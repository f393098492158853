/*
 * Publishes, edits, closes and deletes activities and comments, and attaches files to them. The
 * readers in `written` parse the request, then myGroup or myPost finds the place or post, and the
 * caller's rights are demanded before it is changed. New activities and new comments share
 * postFields for their contents and attachAll for their files. The two add methods run inside
 * once, which keeps their answers per world in usedTokens, and finish with remember.
 */
import { type Call, type Feature, method } from '../../core/feature';
import {
  fixed,
  int,
  ints,
  isRecord,
  json,
  optional,
  type ParamsOf,
  type Reader,
  text,
  wrongParam,
} from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState, newSecret } from '../../core/world';
import { takeUpload } from '../files/storedFiles';
import { adoptForm, attachForm } from '../forms/instances';
import { markRecent } from '../home/recents';
import { demandPassword, isInGroup, myGroup, netById } from '../nets/access';
import type { Group } from '../nets/model';
import { ACTIVITY, type Activity, audienceOf, COMMENT, myPost, type Post } from './model';
import { announce, attach, forgetNotices, publishActivity, publishComment, removeActivity, spread } from './publish';
import { mayClose, postRights } from './records';

/**
 * A missing value counts as an empty list, and one entry that isn't a record makes the whole
 * parameter wrong. The record itself is passed on as `descriptor` for takeUpload to judge; only
 * personasPuedenVer is read here.
 */
const attachments: Reader<{ descriptor: unknown; only?: number[] }[]> = (value, name) => {
  const list = json(value ?? [], name);
  if (!Array.isArray(list) || !list.every(isRecord)) return wrongParam(name);
  return list.map((file) => ({
    descriptor: file,
    only: optional(ints)(file.personasPuedenVer, name),
  }));
};

/** "idPersona:idEntorno", joined by commas. */
const mentions: Reader<number[]> = (value, name) =>
  text(value ?? '', name)
    .split(',')
    .filter(Boolean)
    .map((pair) => int(pair.split(':')[0], name));

/** What every publication sends. */
export const written = {
  titulo: optional(text),
  texto: text,
  idIdentidad: optional(int),
  idsPersonasEntornosMencionadas: mentions,
  ficheros: attachments,
};
/**
 * update and addFiles each serve both activities and comments: with idComentario the request is
 * about that comment, without it about the activity.
 */
const ids = { idActividad: int, idComentario: optional(text) };

type Written = ParamsOf<typeof written>;

/**
 * Calls takeUpload for each listed file at once, so if one throws, the caller gets no list at all.
 * A new post goes through here twice: from postFields before it exists, and from attachAll
 * afterwards.
 */
const uploadsOf = (call: Call, listed: Written['ficheros']) =>
  listed.map(({ descriptor, only }) => ({ file: takeUpload(call, descriptor), only }));

function attachAll(call: Call, activity: Activity, post: Post, listed: Written['ficheros']) {
  for (const { file, only } of uploadsOf(call, listed)) attach(call.world, activity, post, file, only);
}

/**
 * Checks and shapes what a new activity and a new comment have in common. It must run before the
 * post is published, because its checks are what can still stop the request without leaving a
 * half-made post.
 */
function postFields(call: Call, group: Group, params: Written) {
  const { idPersona } = call.me;
  // An idIdentidad of 0 means the same as none. Another value passes only if it is the identity of
  // the caller's own seat in this group.
  const idIdentidad = params.idIdentidad || undefined;
  demand(!idIdentidad || group.seats.get(idPersona)?.idIdentidad === idIdentidad);
  // The result is dropped on purpose: this is a trial run, so that a file which makes takeUpload
  // throw does so before anything is published.
  uploadsOf(call, params.ficheros);
  return {
    idPersona,
    idIdentidad,
    titulo: params.titulo ?? '',
    texto: params.texto,
    mentions: params.idsPersonasEntornosMencionadas,
  };
}

/** A new activity of the caller's, with its files. */
export function publishWritten(
  call: Call,
  place: { idRed: number; idGrupo: number; privateWith?: number },
  params: Written,
) {
  // The caller needs the 'puedePublicar' right in the group, and the person chosen in privateWith,
  // if there is one, must belong to that same group.
  const { group } = myGroup(call, place.idRed, place.idGrupo, 'puedePublicar');
  demand(!place.privateWith || isInGroup(call.world, group, place.privateWith));
  const activity = publishActivity(call, { ...place, ...postFields(call, group, params) });
  // An activity is its own post, so it is passed both as the activity and as the post that gets
  // the files. For a comment, the two arguments differ.
  attachAll(call, activity, activity, params.ficheros);
  return activity;
}

/**
 * Used for plain comments and, with a subtipo, for those that record a closing or reopening. It
 * doesn't check puedeComentarActividad itself; comentarios_addComentario does that before calling.
 */
function comment(call: Call, params: Written & { idActividad: number }, subtipo?: string) {
  const { activity, net, group } = myPost(call, params);
  demandPassword(call, net);
  const added = publishComment(call, activity, postFields(call, group, params), subtipo);
  attachAll(call, activity, added, params.ficheros);
  return added;
}

function remember(
  call: Call,
  { idActividad, idRed, idGrupo, titulo }: Activity,
  post: Post & { idComentario?: string },
) {
  const { idComentario } = post;
  // In a net with passwords the recent entry keeps only ids, so title and text can't be read from
  // the list of recents without the password.
  const words = netById(call.world, idRed).passwords ? {} : { titulo, texto: post.texto };
  markRecent(call, {
    idEntidad: idComentario ? COMMENT : ACTIVITY,
    idActividad,
    idComentario,
    idRed,
    idGrupo,
    ...words,
  });
}

const usedTokens = defineState(() => new Map<string, unknown>());

/** A token that was used gives its first answer again, so that a lost answer doesn't publish twice. */
function once({ world, raw }: Call, publish: () => unknown) {
  const token = optional(text)(raw.tokenParaPublicar, 'tokenParaPublicar');
  // The answer is stored only after publish returns. If publish throws, the token stays unused and
  // the same token can be sent again. Without a token each call publishes.
  const answer = (token && usedTokens(world).get(token)) || publish();
  if (token) usedTokens(world).set(token, answer);
  return answer;
}

const update = method({ ...ids, ...written, marcarReciente: fixed(true) }, (call, params) => {
  const { activity, post, net } = myPost(call, params);
  demand(postRights(call, activity, post).puedeEditar);
  demandPassword(call, net);
  // The old values are read before the post is overwritten below, since they become the history
  // entry.
  const { titulo, texto, fecha, files, mentions: mentioned } = post;
  attachAll(call, activity, post, params.ficheros);
  post.history.push({ titulo, texto, fecha, files, mentions: mentioned });
  // A picture that was in the text comes back as its address, which holds the editor's own token.
  post.texto = params.texto.replace(/<img[^>]*idFichero=(\d+)[^>]*>/g, (image, id) => {
    const name = files.find(({ idFichero }) => idFichero === Number(id))?.serverFileName;
    return name ? `<imagen-quelva${/ style="[^"]*"/.exec(image)?.[0] ?? ''}>${name}</imagen-quelva>` : image;
  });
  // A missing title keeps the old one, but missing mentions read as an empty list and so clear the
  // old ones.
  Object.assign(post, {
    titulo: params.titulo ?? titulo,
    fecha: call.world.clock.now(),
    mentions: params.idsPersonasEntornosMencionadas,
  });
  remember(call, activity, post);
  spread(call.world, activity, post, 'editado');
  announce(call, activity);
  return true;
});

/**
 * Builds both the closing and the reopening method. A request for the state that the activity
 * already has is refused, so no second comment is written for it.
 */
const setClosed = (closed: boolean) =>
  method({ idActividad: int, ...written }, (call, params) => {
    const { activity } = myPost(call, params);
    demand(mayClose(call, activity));
    if (activity.closed === closed) refuse(closed ? 'La actividad ya está cerrada' : 'La actividad ya está abierta');
    // The comment comes before the flag: if its password, identity or file checks throw, the
    // activity keeps its state.
    comment(call, params, closed ? 'cerrar' : 'abrir');
    activity.closed = closed;
    return true;
  });

/**
 * Adds files without a new history entry or a new date, unlike update.
 */
const addFiles = method({ ...ids, ficheros: attachments }, (call, params) => {
  const { activity, post } = myPost(call, params);
  demand(postRights(call, activity, post).puedeEditar);
  attachAll(call, activity, post, params.ficheros);
  announce(call, activity);
  return true;
});

/**
 * The common gate of both delete methods: right to delete first, then the net's password. It
 * returns what myPost found, so that the callers needn't look it up again.
 */
function deletable(call: Call, params: ParamsOf<typeof ids>) {
  const found = myPost(call, params);
  demand(postRights(call, found.activity, found.post).puedeEliminar);
  demandPassword(call, found.net);
  return found;
}

export const writingMethods: Feature['methods'] = {
  permisosAPI_tokenParaPublicar: method({ idEntidad: int }, () => ({ token: newSecret(12) })),

  actividades_addActividad: method(
    {
      idRed: int,
      idGrupo: int,
      ...written,
      idPersonaSeleccionada: optional(int),
      idFormularioPlantilla: optional(int),
      idActividadFormulario: optional(text),
      marcarReciente: fixed(true),
    },
    (call, { idRed, idGrupo, idPersonaSeleccionada: privateWith, ...params }) =>
      once(call, () => {
        // The password is demanded before publishWritten, so that nothing is published when it
        // fails.
        demandPassword(call, myGroup(call, idRed, idGrupo).net);
        const activity = publishWritten(call, { idRed, idGrupo, privateWith }, params);
        // A form that was already filled in wins over a template. With neither, the template
        // defaults to -1, which fails the test for a positive id, and no form is attached.
        const { idActividadFormulario: filled, idFormularioPlantilla: template = -1 } = params;
        if (filled) adoptForm(call.world, filled, activity.idActividad);
        else if (template > 0) attachForm(call.world, activity, template);
        remember(call, activity, activity);
        return activity.idActividad;
      }),
  ),
  comentarios_addComentario: method({ idActividad: int, ...written, marcarReciente: fixed(true) }, (call, params) =>
    once(call, () => {
      // Only the activity is passed to postRights, because the right asked about is commenting on
      // it, not changing a comment.
      demand(postRights(call, myPost(call, params).activity).puedeComentarActividad);
      const added = comment(call, params);
      remember(call, myPost(call, params).activity, added);
      return added.idComentario;
    }),
  ),
  actividades_updateActividad: update,
  comentarios_updateComentario: update,
  actividades_cerrarActividad: setClosed(true),
  actividades_abrirActividad: setClosed(false),
  actividades_addFicheros: addFiles,
  comentarios_addFicheros: addFiles,

  actividades_deleteActividad: method(
    { idActividad: int, idActividadFormulario: fixed(-1) },
    (call, { idActividad }) => {
      // An undefined idComentario makes deletable judge the activity itself, not one of its
      // comments.
      removeActivity(call, deletable(call, { idActividad, idComentario: undefined }).activity);
      return true;
    },
  ),
  comentarios_deleteComentario: method({ idActividad: int, idComentario: text }, (call, params) => {
    const { activity, post } = deletable(call, params);
    // The comment is left out by object identity, and activity.comments becomes a new array, so a
    // reference to the old array still holds the comment.
    activity.comments = activity.comments.filter((one) => one !== post);
    forgetNotices(call.world, [post]);
    call.push.toPersons(audienceOf(call.world, activity), { tipo: 'comentario', subtipo: 'eliminar', data: params });
    return true;
  }),
};
