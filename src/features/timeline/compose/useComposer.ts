/*
 * Runs the composer: it gathers text, title, files and pictures while somebody writes, and hands
 * them to publish or to a draft. State that the screen draws lives in useState, whereas the rest
 * lives in one mutable object, held, which the editor and the uploader write to through the props
 * returned at the end. Both ways out finish the uploads first, because the content's mark, and
 * with it the publishing token, depends on the files. Pictures that could not be uploaded are kept
 * on the phone for a draft, and forgotten once the text is published or discarded.
 */
import { useRef, useState } from 'react';
import type { EditorFiles, TypingStats } from '@/components/editor/editorData';
import { MENTION_CLASS } from '@/components/editor/htmlVocabulary';
import { createTypingStats } from '@/components/editor/typingStats';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useLoad, useLoadOnce } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { getUserFromStore } from '@/core/store/selectors';
import { prepareContentHtmlToDraff, prepareContentHtmlToEdit } from '@/core/utils/TextUtils';
import { textToHtml } from '@/core/utils/textToHtml';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { getUsersCanBeMentioned } from '@/features/activities/actions/reads';
import type { AudienceMemberRecord } from '@/features/activities/records';
import type { FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import type { AttachedFile } from '@/features/files/records';
import { askNetPassword } from '@/features/nets/gate/askPassword';
import { esRedUnidireccional, estaRedCifrada } from '@/features/nets/NetUtils';
import { cryptedPass } from '@/features/nets/passwords';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction, toldIfFails } from '@/service/callServer';
import type { DraftValues } from '../drafts/DraftUtils';
import { dropPictures, keepPicture, keptPicture } from '../drafts/unsentPictures';
import { useDraftGuard } from '../drafts/useDraftGuard';
import type { ComposerParams } from './choices';
import { drawnFromUploads, notUploaded, pictureIdsIn, stillWanted, withoutAddresses } from './pictures';
import { commentedId, getTokenToPublish, publish } from './publication';
import { createPublishingToken } from './publishingToken';

/**
 * The files come as a function because the uploader does not exist yet when this is worked out. It
 * is called once the uploader reports that it is ready.
 */
type Opening = { title?: string; html?: string; unsaved?: true; attach?: (uploader: FilesUploaderHandle) => unknown };

/** What the composer opens with: the first of these that it was given. */
function openingOf({
  selectedTemplate,
  shareDataFromSelector: shared,
  draft,
  shareQuelvaFile,
  editData,
}: ComposerParams): Opening {
  if (selectedTemplate) return { title: selectedTemplate.titulo, html: selectedTemplate.texto, unsaved: true };
  if (shared?.type === 'file') return { attach: (uploader) => uploader.uploadShareFile({ shareFiles: shared.values }) };
  if (shared) return { html: textToHtml(shared.value.text), unsaved: true };
  if (draft) {
    // Drafts are stored without picture addresses, so these are filled in again from the draft's
    // own uploads.
    const html = drawnFromUploads(prepareContentHtmlToEdit(draft.texto ?? ''), draft.adjuntos ?? []);
    return {
      title: draft.titulo,
      html,
      unsaved: true,
      attach: (uploader) => uploader.setUploadedFiles(draft.adjuntos),
    };
  }
  if (shareQuelvaFile) return { unsaved: true, attach: (uploader) => uploader.copyFile(shareQuelvaFile) };
  if (!editData) return {};
  const html = prepareContentHtmlToEdit(editData.content ?? '');
  return {
    title: editData.title,
    html,
    unsaved: true,
    attach: (uploader) => uploader.setUploadedFiles(editData.files),
  };
}

/**
 * A picture alone counts as content, while empty paragraphs and spaces do not.
 */
const isBlank = (html: string) => !/<img/i.test(html) && !getTextWithoutHTML(html).trim();

/**
 * Two tries count as the same content if their marks are equal. Who may see a file is part of it,
 * so changing just that calls for a new token. JSON keeps the parts apart, whatever characters
 * they contain.
 */
const contentMark = (title = '', html = '', files: readonly AttachedFile[] = []) =>
  JSON.stringify([
    title,
    html,
    files.map(({ serverFileName, originalFileName, personasPuedenVer }) => [
      serverFileName,
      originalFileName,
      personasPuedenVer,
    ]),
  ]);

const getCandidates =
  (place: Parameters<typeof getUsersCanBeMentioned>[0]): ServerAction<AudienceMemberRecord[]> =>
  async (dispatch) => {
    const outcome = await dispatch(getUsersCanBeMentioned(place));
    return outcome.ok
      ? { ok: true, data: outcome.data.users.filter(({ puedeSerMencionado }) => puedeSerMencionado) }
      : outcome;
  };

/** What is being written, and its two ways out: published, or kept as a draft. */
export function useComposer(params: ComposerParams) {
  const { selectedNet: red, selectedGroup: grupo, selectedIdentity, selectedUserNewThread, draft, editData } = params;
  const { selectedFormTemplate, sharePdfForms = [] } = params;
  const idActividad = commentedId(params);
  const idEntidad = idActividad ? typeEntities.comentario : typeEntities.actividad;
  const idPersonaHiloPrivado = selectedUserNewThread?.idPersona;
  // Read once, so that pictures kept or dropped after a wait still belong to the person who began
  // writing.
  const [writer] = useState(() => getUserFromStore()?.idPersona ?? 0);
  // Worked out for the first drawing alone: later params must not replace what has been typed
  // since.
  const [opening] = useState(() => openingOf(params));
  const [titulo, setTitulo] = useState(opening.title ?? '');
  const [hasText, setHasText] = useState(!!opening.html);
  const [unsaved, setUnsaved] = useState(!!opening.unsaved);
  const uploader = useRef<FilesUploaderHandle>(null);
  // None of this is drawn here, and it is read after waits and after the screen has gone.
  const [held] = useState(() => ({
    content: opening.html ?? '',
    files: [] as AttachedFile[],
    pictures: {} as EditorFiles,
    uploading: false,
    discarded: false,
    token: createPublishingToken(
      draft?.tokenPublicar?.token && contentMark(opening.title, opening.html, draft.adjuntos),
    ),
    editorStats: undefined as TypingStats | undefined,
    titleStats: createTypingStats(),
  }));

  const place = {
    idActividad: idActividad ?? null,
    idRed: red.idRed,
    idGrupo: grupo.idGrupo,
    idIdentidad: selectedIdentity?.idIdentidad ?? null,
    idPersonaHiloPrivado,
  };
  const candidates = useLoad(getCandidates, place);
  const draftToken = draft?.tokenPublicar?.token;
  // A draft brings its own token, and then none is asked for. Until one arrives this is undefined,
  // and sending asks for a token itself.
  const firstToken = useLoadOnce(draftToken ? undefined : getTokenToPublish, idEntidad).data ?? draftToken;
  const { busy, submit, whileBusy } = useSubmit();

  /** After a failed reading, for what can't do without them. */
  const readCandidates: ServerAction<AudienceMemberRecord[]> = async (dispatch) => {
    const asked = await dispatch(toldIfFails(getCandidates(place)));
    // The list just read goes to the caller. The refresh lets the composer's own list recover from
    // its failure as well.
    if (asked.ok) candidates.refresh();
    return asked;
  };

  function changeText(html: string) {
    // Whom an "@" could name is asked again at the next one, after a failure.
    if (candidates.failure && html.split('@').length > held.content.split('@').length) candidates.retry();
    // Both comparisons need the previous text, so they come before it is overwritten. The editor
    // may report a text that has not changed, and that alone does not make it unsaved.
    if (html !== held.content) setUnsaved(true);
    held.content = html;
    setHasText(!!html);
  }

  // Adds this session to what the draft had counted. With 40 seconds in the draft, 15 in the
  // editor and 5 in the title, the result is 60. If neither the editor nor the draft has any
  // figures, there is no result, even if a title was typed.
  function stats() {
    if (!held.editorStats && !draft?.stats) return undefined;
    const title = held.titleStats.totals();
    return {
      tiempoEscribiendo:
        (draft?.stats?.tiempoEscribiendo ?? 0) + (held.editorStats?.statsTypingSecs ?? 0) + title.statsTypingSecs,
      numKeys: (draft?.stats?.numKeys ?? 0) + (held.editorStats?.statsNumKeys ?? 0) + title.statsNumKeys,
    };
  }

  const takePictures = (pictures: EditorFiles) => Object.assign(held, { pictures });
  // Looks for each missing picture first among those of this session, then among those kept on the
  // phone. One found in neither place is left out here, but notUploaded goes on reporting it.
  const waitingPictures = () =>
    notUploaded(held.content, held.files).flatMap((id) => held.pictures[id] ?? keptPicture(writer, id) ?? []);
  // Without an uploader this is false, which makes send give up instead of publishing without the
  // pictures.
  const uploadPictures = async () => (await uploader.current?.uploadFiles({ files: waitingPictures() })) ?? false;
  // The opening text counts too: a reopened draft may have pictures kept on the phone that this
  // session never received from the editor.
  const forgetPictures = () =>
    dropPictures(writer, [...pictureIdsIn(opening.html ?? ''), ...Object.keys(held.pictures)]);

  const contentNow = () => contentMark(titulo, held.content, held.files);

  /** A draft names its files, so they must arrive first. The text's pictures can wait on the phone. */
  async function finishUploads() {
    // Just the result for the attached files is returned. Pictures that fail are no obstacle,
    // since toDraft keeps them on the phone.
    const allArrived = await uploader.current?.finish();
    await uploadPictures();
    return allArrived;
  }

  function toDraft(): DraftValues {
    const identity = selectedIdentity?.idIdentidad;
    // A comment in a one-way net is scoped to its thread, anything else to net and group. Net 4
    // and group 12 without an identity give "rg:4-12::0".
    const scope = idActividad && esRedUnidireccional(red) ? `act:${idActividad}` : `rg:${red.idRed}-${grupo.idGrupo}`;
    const content = withoutAddresses(held.content, held.files);
    // Undefined if the content has changed since it was last tried, so the reopened draft will ask
    // for a new token.
    const token = held.token.forDraft(firstToken, contentNow());
    for (const picture of waitingPictures()) void keepPicture(writer, picture);
    return {
      idEntidad,
      idActividad,
      red,
      grupo,
      titulo,
      idPersonaHiloPrivado,
      idIdentidad: identity,
      texto: prepareContentHtmlToDraff({
        content,
        users: candidates.data,
        keyMencionPermitida: `${scope}::${identity ?? 0}`,
      }),
      idFormularioPlantilla: selectedFormTemplate?.idFormularioPlantilla,
      adjuntos: [...sharePdfForms, ...stillWanted(held.content, held.files)],
      tokenPublicar: token ? { token } : undefined,
      stats: stats(),
    };
  }

  // An edit gets no toDraft, so it can't be kept as a draft. What comes back is called after a
  // successful publication.
  const sent = useDraftGuard({
    unsaved,
    draft,
    toDraft: editData ? undefined : toDraft,
    secret: estaRedCifrada(red),
    prepare: () => whileBusy(finishUploads),
    onDiscard() {
      // A publication may be waiting for an upload or a token at this moment. It reads this flag
      // before it sends.
      held.discarded = true;
      forgetPictures();
    },
  });

  const send: ServerAction = async (dispatch, getState) => {
    // When a thread itself is edited, idActividad is undefined, so its id has to come from
    // editData.
    const locked = { idRed: red.idRed, idActividad: idActividad ?? editData?.idActividad };
    if (estaRedCifrada(red) && !cryptedPass(getState(), locked) && !(await askNetPassword({ idRed: red.idRed })))
      return CANCELLED;
    if (!(await uploader.current?.finish()) || !(await uploadPictures())) return CANCELLED;
    const goOnWithout = () =>
      confirm(t('MSG_atencion'), t('MVL_falta_una_imagen_PREGUNTA'), {
        acceptText: t('MSG_publicar'),
        cancelText: t('MSG_revisar'),
      });
    // Asked after the upload, so it concerns just the pictures that are still missing. Going on
    // publishes the text without them, as bodyOf cuts them out.
    if (notUploaded(held.content, held.files).length > 0 && !(await goOnWithout())) return CANCELLED;

    let users = candidates.data;
    // Without them a mention would go out as plain text, and nobody would be told.
    if (!users && held.content.includes(MENTION_CLASS)) {
      const asked = await dispatch(readCandidates);
      if (!asked.ok) return asked;
      users = asked.data;
    }
    // Taken after the uploads, as the mark includes the files' names on the server. With an
    // earlier mark, another try of the same content would look like a different one and could be
    // published twice.
    const token = await held.token.forSending(firstToken, contentNow(), async () => {
      const asked = await dispatch(getTokenToPublish(idEntidad));
      return asked.ok ? asked.data : undefined;
    });
    // The last look before sending, after everything that could have waited. Nothing may be
    // awaited between this and publish, or a discarded text could still go out.
    if (held.discarded) return CANCELLED;
    const written = { titulo, content: held.content, files: held.files, users: users ?? [], token, stats: stats() };
    // The password is read again here because it may have been entered just now, during this very
    // try.
    const outcome = await dispatch(publish(params, { ...written, passwordDeCifrado: cryptedPass(getState(), locked) }));
    // After a failure the pictures and the draft stay as they are, so the person can try again.
    if (!outcome.ok) return outcome;
    forgetPictures();
    sent();
    return outcome;
  };

  return {
    opening,
    titulo,
    hasText,
    busy,
    uploader,
    candidates,
    readCandidates,
    changeTitle(text: string) {
      held.titleStats.countKey();
      setTitulo(text);
      setUnsaved(true);
    },
    editorProps: {
      onEdit: changeText,
      onTextChange: changeText,
      onPicture: takePictures,
      addedFiles: takePictures,
      // Each report replaces the one before, so stats adds the editor's latest figures just once.
      getStats: (editorStats?: TypingStats) => Object.assign(held, { editorStats }),
    },
    uploaderProps: {
      handleUploadFileIsReady: () => uploader.current && opening.attach?.(uploader.current),
      handleUploadFileIsUpdated: (files: AttachedFile[]) => Object.assign(held, { files }),
      handleNotifyUploadingFile({ isUploading }: { isUploading: boolean }) {
        held.uploading = isUploading;
        // Runs when an upload starts and when it ends, so attaching a file makes the composer
        // unsaved even if nothing was typed.
        setUnsaved(true);
      },
    },
    async handleSubmit() {
      // A file still uploading is reported before an empty text. A title or attached files alone
      // are not enough to publish: the text itself must hold words or a picture.
      if (held.uploading) await showAlert(t('MSG_atencion'), t('MSG_subiendo_archivos'));
      else if (isBlank(held.content)) await showAlert(t('MSG_atencion'), t('MSG_debe_escribir_un_texto_valido'));
      else await submit(send);
    },
  };
}
