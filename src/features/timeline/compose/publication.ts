/*
 * Turns what the composer holds into the one server action that fits it. publish picks the case,
 * bodyOf prepares the text, mentions and files that all the cases share, and edit, transferForm or
 * the end of publish adds the fields of its own case. What is newly sent goes out with a way to
 * look it up by its content, so that a lost answer need not mean a second publication. A new
 * thread also leaves its place among the recent ones that choices.ts reads.
 */
import type { PersonRecord } from '@/core/records';
import type { RootState } from '@/core/store/store';
import { sameId } from '@/core/utils/sameId';
import { parseContentHtmlToGetMentions, replaceImagesInTextEditor } from '@/core/utils/TextUtils';
import { foundComment } from '@/features/activities/actions/foundComment';
import { getActividad } from '@/features/activities/actions/reads';
import {
  addActivity,
  foundPublished,
  foundThread,
  openCloseActivity,
  placeOf,
  thenReread,
  updateActivity,
} from '@/features/activities/actions/writes';
import { findActivity } from '@/features/activities/activitiesSlice';
import { deleteFile } from '@/features/files/actions/files';
import { describeFiles } from '@/features/files/attach/describeFile';
import type { AttachedFile } from '@/features/files/records';
import { setUserDefaultsPreference } from '@/features/session/actions/preferences';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { holds } from '@/service/found';
import type { Params } from '@/service/records';
import { addingTo } from '@/service/soon';
import type { WritingStats } from '../drafts/DraftUtils';
import { type ComposerParams, RECENT_PLACES, type RecentNetGroupRecord } from './choices';
import { stillWanted, withoutPictures } from './pictures';

export type Written = {
  titulo: string;
  /** As the editor has it. */
  content: string;
  files: readonly AttachedFile[];
  /** Who can be mentioned. */
  users: readonly PersonRecord[];
  token?: string;
  stats?: WritingStats;
  passwordDeCifrado?: string;
};

/**
 * Sent as the template's id when no form was chosen.
 */
const NO_FORM = -1;

/** The server publishes once for each token, however often it is sent. */
export const getTokenToPublish = (idEntidad: number) =>
  callServer('permisosAPI_tokenParaPublicar', { idEntidad }, { pick: (data?: { token?: string }) => data?.token });

const transferForm = (
  fields: Params & { titulo: string; texto: string; idRedDestino?: number; idGrupoDestino?: number },
) => {
  // The copy is looked for in the destination, not where the form came from, and is recognised by
  // its title and text.
  const { titulo, texto, idRedDestino: idRed, idGrupoDestino: idGrupo } = fields;
  const lookUp = heard(
    undefined,
    foundPublished({ idRed, idGrupo }, (activity) => holds(activity, { titulo, texto })),
  );
  return saveOnServer('compartir_transferirFormulario', fields, { lookUp });
};

/**
 * Gives the thread's id for a new comment and for the edit of one. For a new thread, or the edit
 * of a thread itself, it is undefined, and useComposer takes that to mean an activity.
 */
export const commentedId = ({ activity, editData }: ComposerParams) =>
  activity?.idActividad ?? (editData?.idComentario ? editData.idActividad : undefined);

function bodyOf({ sharePdfForms = [] }: ComposerParams, { content, files, users }: Written) {
  // The text goes through three steps: mentions are parsed, pictures are replaced using the files,
  // and any picture that still carries the editor's mark is cut out. The files are chosen by the
  // untouched content, where those marks can still be read.
  const { result, mentions } = parseContentHtmlToGetMentions({ content, users });
  return {
    texto: withoutPictures(replaceImagesInTextEditor({ text: result, files })),
    idsPersonasEntornosMencionadas: mentions.join(','),
    ficheros: describeFiles([...sharePdfForms, ...stillWanted(content, files)], 'activity', { users }),
  };
}

function edit(params: ComposerParams, editData: NonNullable<ComposerParams['editData']>, written: Written) {
  const { idActividad, idComentario, files: stored = [] } = editData;
  // The files are taken apart from the rest because an edit without files to describe must leave
  // the parameter out, while the other fields are sent in any case. A title goes along just for a
  // thread.
  const { ficheros, ...body } = bodyOf(params, written);
  const update = updateActivity({
    idActividad,
    ...body,
    ...(idComentario ? { idComentario } : { titulo: written.titulo }),
    ...(ficheros !== '[]' && { ficheros }),
    passwordDeCifrado: written.passwordDeCifrado,
  });
  // With files 1 and 2 stored and just 2 still in the composer, 1 is removed. Where editData names
  // no files, nothing is deleted.
  const removed = stored.filter((file) => !written.files.some(({ idFichero }) => sameId(idFichero, file.idFichero)));
  return thenReread(idActividad, async (dispatch) => {
    const outcome = await dispatch(update);
    // Deleting waits for the update, as a refused edit would otherwise have cost the thread its
    // files. What is returned is the outcome of the edit, whatever becomes of the deletion.
    if (outcome.ok && removed.length > 0) {
      await dispatch(deleteFile({ idsFicheros: removed.map(({ idFichero }) => idFichero) }));
    }
    return outcome;
  });
}

/**
 * Pushes the place without looking whether it is there already, since recentPlaces drops
 * repetitions when it reads. The names are stored along with the ids, so a suggestion can be shown
 * without loading the net.
 */
function rememberPlace({ selectedNet: net, selectedGroup: group }: ComposerParams) {
  const valor: RecentNetGroupRecord = {
    idRed: net.idRed,
    idGrupo: group.idGrupo,
    nombreRed: net.nombre,
    nombreGrupo: group.nombre,
    timestamp: Date.now(),
  };
  return setUserDefaultsPreference({ ...RECENT_PLACES, valor, type: 'object', op: 'push', position: 0, slice: 20 });
}

/** The one call that sends what the composer holds: an edit, a shared form, a closing or reopening, or something new. */
export function publish(params: ComposerParams, written: Written): ServerAction {
  // The order of the cases matters. An edit comes before all else, opening or closing needs an
  // activity, and a shared form is transferred before the fields of an ordinary publication are
  // put together. If both open and close are set, open wins.
  const { editData, shareForm, activity, open, close, selectedUserNewThread: person } = params;
  if (editData) return edit(params, editData, written);

  const { titulo, passwordDeCifrado, token, stats } = written;
  const place = placeOf({ red: params.selectedNet, grupo: params.selectedGroup });
  const body = { ...bodyOf(params, written), idIdentidad: params.selectedIdentity?.idIdentidad ?? null };
  if (activity && (open || close)) {
    return openCloseActivity({
      action: open ? 'open' : 'close',
      idActividad: activity.idActividad,
      ...body,
      passwordDeCifrado,
    });
  }

  // For a comment these name the author of the thread being answered. A new thread has none, so
  // they become 0 and null.
  const fresh = {
    ...body,
    titulo,
    idIdentidadActividad: activity?.identidad?.idIdentidad ?? 0,
    idPersonaActividad: activity?.persona?.idPersona ?? null,
    idFormularioPlantilla: params.selectedFormTemplate?.idFormularioPlantilla ?? NO_FORM,
  };
  if (shareForm) {
    const origin = placeOf(shareForm.activity);
    return transferForm({
      ...fresh,
      idActividadOrigen: shareForm.activity.idActividad,
      idRedOrigen: origin.idRed,
      idEntornoRedOrigen: origin.idEntornoRed,
      idGrupoOrigen: origin.idGrupo,
      idActividadFormularioOrigen: shareForm.form.idActividadFormulario,
      idFormularioPlantillaOrigen: shareForm.form.plantillaFormulario?.idFormularioPlantilla,
      idRedDestino: place.idRed,
      idEntornoRedDestino: place.idEntornoRed,
      idGrupoDestino: place.idGrupo,
    });
  }

  // Without a chosen person this is undefined, and spreading it below adds no fields.
  const privately = person && {
    idPersonaSeleccionada: person.idPersona,
    internoPersonaSeleccionada: person.interno,
    idEntornoPersonaSeleccionada: person.entorno?.idEntorno,
  };
  const fields = { idActividad: activity?.idActividad ?? null, ...place, ...fresh, ...privately, ...stats };
  const sent = { ...fields, passwordDeCifrado, tokenParaPublicar: token };
  if (activity) {
    const { idActividad } = activity;
    // A comment is recognised by its text alone and a thread by title and text. The callback gives
    // back the thread's id, not the comment's, so a comment that had to be looked up yields a
    // number as well.
    const isAsSent = foundComment(idActividad, (comment) => holds(comment, { texto: body.texto }) && idActividad);
    const commentsOf = (state: RootState) => findActivity(state, idActividad)?.comentarios;
    return addingTo(commentsOf, getActividad({ idActividad }), addActivity(sent, isAsSent));
  }
  const isAsSent = foundThread(place, (thread) => holds(thread, { titulo, texto: body.texto }));
  return async (dispatch) => {
    const outcome = await dispatch(addActivity(sent, isAsSent));
    // Not waited for: the publication has succeeded, and neither a slow nor a failing preference
    // may change that result. Comments don't get this far, so they add no recent place.
    if (outcome.ok) void dispatch(rememberPlace(params));
    return outcome;
  };
}
