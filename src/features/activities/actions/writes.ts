/*
 * Sends a person's changes to activities and comments to the server and brings the store in line
 * with the result. Apart from `addPoll`, the writes go through `saveOnServer` with a method name,
 * parameters and options, and in several of them an `idComentario` switches from the activity's
 * method to the comment's. The store follows either by the `store` option, which gives slice
 * actions or a reread, or by `thenReread`, which pairs the change with a read of the whole
 * activity. The `lookUp` options describe how a change that went through would show in the
 * server's data.
 */
import type { RootState } from '@/core/store/store';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { type Id, sameId } from '@/core/utils/sameId';
import type { AttachedFileRecord } from '@/features/files/attach/describeFile';
import { cryptedHeader, cryptedPass } from '@/features/nets/passwords';
import { callServer, type LookUp, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, foundWhole, holds } from '@/service/found';
import type { Params } from '@/service/records';
import { ServiceFailure } from '@/service/ServiceFailure';
import { thenRead } from '@/service/soon';
import { activitiesSlice, findActivity, postIn, TIMELINE_VIEW } from '../activitiesSlice';
import type { ActivityRecord, NoteRecord, PostId } from '../records';
import { foundComment } from './foundComment';
import { getActividad, getActividadesDePersonaRedGrupo, rereadActivity, showPublished } from './reads';

const { actions } = activitiesSlice;

/**
 * The default argument lets an activity that the store doesn't hold give three undefined ids
 * instead of an error. `deleteActivityComment` spreads the result after the post's own fields, so
 * a key added here would replace one of the same name there.
 */
export const placeOf = ({ red, grupo }: Partial<ActivityRecord> = {}) => ({
  idEntornoRed: red?.entorno?.idEntorno,
  idRed: red?.idRed,
  idGrupo: grupo?.idGrupo,
});

/** For an action whose parameters come from the store. */
export const fromStore =
  <Result>(make: (state: RootState) => ServerAction<Result>): ServerAction<Result> =>
  (dispatch, getState) =>
    dispatch(make(getState()));

/** A change whose result only the server can tell. */
export const thenReread = <Result>(idActividad: Id, change: ServerAction<Result>) =>
  thenRead(change, getActividad({ idActividad, views: [TIMELINE_VIEW] }));

/** The person's new activity in a group, which the phone didn't hold before. */
export const foundPublished = (
  { idRed = 0, idGrupo }: { idRed?: Id; idGrupo?: Id },
  isAsSent: (activity: ActivityRecord) => boolean,
) => {
  // Only the method and the parameters of this read are taken; the call below is made separately,
  // with its own header. A missing `idRed` counts as 0 in both.
  const { method, params } = getActividadesDePersonaRedGrupo({ red: { idRed: Number(idRed) }, idsGrupos: idGrupo });
  const read = callServer<{ arrayActividades?: ActivityRecord[] } | undefined>(method, params, {
    header: cryptedHeader({ idRed }),
  });
  // An older activity with the same content must not pass for the new one, so whatever `before`
  // already held is ruled out first. With 7 and 9 on the page and 7 in `before`, only 9 goes on to
  // the tests of author, date and content.
  return found(read, (page, { before, isFresh }) =>
    page?.arrayActividades?.find(
      (activity) =>
        !findActivity(before, activity.idActividad) &&
        isFresh(activity.persona, activity.fecha_str) &&
        isAsSent(activity),
    ),
  );
};

/** For a write that gives the new activity's id. */
export const foundThread = (...where: Parameters<typeof foundPublished>): LookUp<Id> =>
  foundWhole(foundPublished(...where), ({ idActividad }) => () => async () => ({ ok: true, data: idActividad }));

/** Publishes an activity, or a comment when `idActividad` is given. It gives the id of the thread. */
export const addActivity = (
  fields: Params & { idActividad?: Id | null; idRed?: number; idGrupo?: Id },
  orElse?: LookUp<Id>,
) =>
  saveOnServer<Id, unknown>(
    fields.idActividad ? 'comentarios_addComentario' : 'actividades_addActividad',
    { ...fields, marcarReciente: true },
    {
      analytics: true,
      lookUp: heard(({ idActividad }: { idActividad?: Id }) => fields.idActividad || idActividad, orElse),
      // The server publishes once for each token.
      repeatable: fields.tokenParaPublicar ? 'unlessFound' : false,
      pick(data) {
        // Some refusals come as a success whose result is their text.
        if (typeof data === 'string' && data.includes('Error')) {
          // Throwing here keeps the text of a refusal from being returned as an id. The failure is
          // shaped like a response with an `ERROR` body, with the server's text under `error`.
          throw new ServiceFailure('', { response: { status: 200, data: { status: 'ERROR', error: data } } });
        }
        // A comment's thread is already known, so its id wins over whatever the server answered.
        // Only for a new activity is the answer itself the id.
        return fields.idActividad || (data as Id);
      },
      store: (id) => (id ? showPublished(id, fields.idRed) : undefined),
    },
  );

/**
 * `meantAnew` is true only while `ficheros` is falsy. Even an empty array counts as files here.
 */
export const updateActivity = (fields: Params & PostId) =>
  saveOnServer(
    fields.idComentario ? 'comentarios_updateComentario' : 'actividades_updateActividad',
    { ...fields, marcarReciente: true },
    // New files would come twice.
    { analytics: true, meantAnew: !fields.ficheros },
  );

/**
 * `action` is taken out of the fields, so it chooses the method but isn't sent. The `texto` that
 * is sent serves the look-up too, which searches the activity's comments for one that holds it.
 */
export const openCloseActivity = ({ action, ...fields }: Params & PostId & { action: 'open' | 'close' }) =>
  saveOnServer(action === 'open' ? 'actividades_abrirActividad' : 'actividades_cerrarActividad', fields, {
    // The slice action changes nothing but `cerrada`, so the reread has to bring whatever else the
    // server changed in the thread.
    store: () => [
      actions.ACTIVITIES_OPEN_CLOSE_ACTIVITY_SUCCESS({
        idActividad: fields.idActividad,
        closeActivity: action !== 'open',
      }),
      rereadActivity(fields.idActividad),
    ],
    lookUp: heard(
      undefined,
      foundComment(fields.idActividad, (comment) => holds(comment, { texto: fields.texto })),
    ),
  });

/**
 * The place and the password are taken from the store before the request, because the activity is
 * dropped from it afterwards. In the look-up, a missing activity counts as deleted, but one that
 * comes back with `cifradaSinPassword` proves nothing about its comments.
 */
export const deleteActivityComment = (post: PostId) =>
  fromStore((state) =>
    saveOnServer(
      post.idComentario ? 'comentarios_deleteComentario' : 'actividades_deleteActividad',
      {
        ...post,
        ...placeOf(findActivity(state, post.idActividad)),
        ...(!post.idComentario && { idActividadFormulario: -1 }),
        passwordDeCifrado: cryptedPass(state, post),
      },
      {
        // A thread outlives its comment and is read again. After the activity itself is deleted
        // there is nothing left to read.
        store: () => [
          actions.ACTIVITIES_DELETE_ACTIVITY_COMMENT_SUCCESS(post),
          ...(post.idComentario ? [rereadActivity(post.idActividad)] : []),
        ],
        repeatable: true,
        lookUp: found(
          getActividad(post),
          (activity) => !activity || (!activity.cifradaSinPassword && !postIn(activity, post)),
        ),
      },
    ),
  );

/**
 * The server method takes a JSON list, even for one file. The reread covers the whole activity,
 * also when the file went to a comment.
 */
export const addFileToActivity = ({ fichero, ...post }: PostId & { fichero: AttachedFileRecord }) =>
  thenReread(
    post.idActividad,
    saveOnServer(post.idComentario ? 'comentarios_addFicheros' : 'actividades_addFicheros', {
      ...post,
      ficheros: JSON.stringify([fichero]),
    }),
  );

/**
 * The look-up compares templates: the form counts as added when the activity's form comes from the
 * template that was asked for.
 */
export const addFormToActivity = (form: { idActividad: number; idFormularioPlantilla: Id }) =>
  fromStore((state) =>
    thenReread(
      form.idActividad,
      saveOnServer(
        'actividades_addFormularioAActividad',
        { ...form, passwordDeCifrado: cryptedPass(state, form) },
        {
          repeatable: true,
          lookUp: found(getActividad(form), (activity) =>
            sameId(activity?.formulario?.plantillaFormulario?.idFormularioPlantilla, form.idFormularioPlantilla),
          ),
        },
      ),
    ),
  );

/**
 * `idActividad` isn't sent; it serves the look-up and the reread. An activity that can't be read
 * doesn't count as success here, unlike in `deleteActivityComment`, where its absence is the
 * wanted result.
 */
export const deleteFormToActivity = (form: { idActividad: number; idActividadFormulario?: Id }) =>
  thenReread(
    form.idActividad,
    saveOnServer(
      'actividades_delFormularioAActividad',
      { idActividadFormulario: form.idActividadFormulario },
      { repeatable: true, lookUp: found(getActividad(form), (activity) => !!activity && !activity.formulario) },
    ),
  );

/** The person's poll in a poll net, which the server makes when it is first asked for. */
export const addPoll = <Poll>({ idRed }: { idRed: number }) =>
  callServer<Poll | undefined>('actividades_addEncuesta', { idRed });

// The pushed event brings the note too, but it may never come.
export const addActivityNote = ({ texto, ...post }: PostId & { texto: string }) =>
  saveOnServer(
    'actividades_setAnotacion',
    { ...post, texto },
    {
      quiet: (failure) => !isInvalidTokenError(failure),
      store: () => {
        // The date comes from this device's clock, in UTC, because nothing is taken from the
        // server's answer.
        const anotacion: NoteRecord = { texto, fecha: new Date().toISOString() };
        return actions.ACTIVITIES_SET_NOTE_ACTIVITY({ ...post, anotacion });
      },
      repeatable: true,
    },
  );

/**
 * Setting and removing a note share one server method, and `borrar` tells them apart. The same
 * flag makes the slice clear `miAnotacion`.
 */
export const deleteActivityNote = (post: PostId) =>
  saveOnServer(
    'actividades_setAnotacion',
    { ...post, borrar: true },
    {
      store: () => actions.ACTIVITIES_SET_NOTE_ACTIVITY({ ...post, borrar: true }),
      repeatable: true,
    },
  );
