/*
 * Turns socket messages about activities and comments into store actions. Each table maps the name
 * of an event to its handler, and defineHandler ties a table to its subject. Handlers get the
 * message, the state and dispatch; several change the store directly and then read the activity
 * again from the server.
 */
import { sameId } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { rereadActivity } from './actions/reads';
import { activitiesSlice, findActivity } from './activitiesSlice';
import type { NoteRecord, PostId } from './records';

const { actions } = activitiesSlice;

type Handler = SocketHandler<PostId & { anotacion?: NoteRecord; borrar?: boolean }>;

/**
 * Takes the flag first and returns the handler, so that one body serves both `abrir` and `cerrar`.
 * The flag is set at once, and the reread then brings the rest of the activity.
 */
const openOrClose =
  (closeActivity: boolean): Handler =>
  ({ data: { idActividad } }, _, dispatch) => {
    dispatch(actions.ACTIVITIES_OPEN_CLOSE_ACTIVITY_SUCCESS({ idActividad, closeActivity }));
    dispatch(rereadActivity(idActividad));
  };

/**
 * Pairs the field of the signature state that holds an activity's id with the action that clears
 * it.
 */
const SIGNING_MARKS = [
  ['idActivityRejecting', 'SIGNATURE_REJECT_DOCUMENT_TO_SIGN_IS_REJECTING'],
  ['idActivitySigning', 'SIGNATURE_SIGN_DOCUMENT_IS_SIGNING'],
  ['idActivityGraphometricSigning', 'SIGNATURE_SIGN_GRAPHOMETRIC_DOCUMENT_IS_SIGNING'],
] as const;

const activityEvents: Record<string, Handler> = {
  abrir: openOrClose(false),
  cerrar: openOrClose(true),
  actualizar: ({ data }, _, dispatch) => dispatch(rereadActivity(data.idActividad)),
  // Signing moves an activity to another group, which the server tells as a deletion.
  eliminar({ data: { idActividad } }, { signature }, dispatch) {
    // If idActivitySigning is 7 and the deletion of 7 arrives, the second pair matches: its action
    // is sent with a null id, and the delete action is not dispatched. The first match wins.
    const type = SIGNING_MARKS.find(([mark]) => sameId(signature[mark], idActividad))?.[1];
    dispatch(
      type
        ? { type, data: { idActividad: null } }
        : actions.ACTIVITIES_DELETE_ACTIVITY_COMMENT_SUCCESS({ idActividad }),
    );
  },
  setAnotacion: ({ data }, _, dispatch) => dispatch(actions.ACTIVITIES_SET_NOTE_ACTIVITY(data)),
  // It is announced by the notification counters, and read when the person asks for it.
  nueva() {},
};

const commentEvents: Record<string, Handler> = {
  eliminar({ data: { idActividad, idComentario } }, state, dispatch) {
    // The check on idComentario matters: the same action without it is what deletes a whole
    // activity above. A comment of an activity that the store doesn't hold is ignored, with no
    // reread.
    if (!idComentario || !findActivity(state, idActividad)) return;
    dispatch(actions.ACTIVITIES_DELETE_ACTIVITY_COMMENT_SUCCESS({ idActividad, idComentario }));
    dispatch(rereadActivity(idActividad));
  },
};

export const manageActivityMessages = defineHandler('Actividad', activityEvents);
export const manageCommentMessages = defineHandler('Comentario', commentEvents);
