import {
  deleteDraft as deleteCopy,
  getDrafts as getCopies,
  getDraft as getCopy,
  setDraft as setCopy,
} from '@/core/LocalStore';
import type { Thunk } from '@/core/store/store';
import { callServer, DONE, type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { inTurn } from '@/service/inTurn';
import {
  type BuiltDraft,
  type DraftRecord,
  type DraftValues,
  generateDraftDataToSave,
  mergeDrafts,
} from './DraftUtils';
import { DRAFT_CHANGES, draftsSlice } from './draftsSlice';

const { actions } = draftsSlice;

export const updateDrafts = actions.DRAFTS_UPDATE_DRAFTS;

const dropOutdatedCopies = (): Thunk => (_, getState) => {
  const { drafts, user } = getState();
  const idPersona = user.user?.idPersona;
  if (!idPersona) return;
  const { outdated } = mergeDrafts(drafts.drafts, getCopies<DraftRecord>({ idPersona }));
  for (const { publicId } of outdated) deleteCopy({ idPersona, id: publicId });
};

export const getDrafts = () =>
  callServer(
    'borradores_listBorradores',
    {},
    {
      keepPushed: DRAFT_CHANGES,
      pick: (data?: { borradores?: DraftRecord[] }) => data?.borradores ?? [],
      store: (drafts) => [actions.DRAFTS_GET_DRAFTS({ drafts }), dropOutdatedCopies()],
    },
  );

export const saveDraft = ({ publicId, doc }: BuiltDraft, call = saveOnServer) =>
  inTurn(
    publicId,
    call<{ borrador?: DraftRecord } | undefined>(
      'borradores_saveBorrador',
      { id: publicId, doc: JSON.stringify(doc) },
      {
        store: (data) =>
          data?.borrador ? [actions.DRAFTS_SAVE_DRAFT({ draft: data.borrador }), dropOutdatedCopies()] : [],
        repeatable: true,
        lookUp: found(getDrafts(), (drafts) => {
          const borrador = drafts.find((draft) => draft.publicId === publicId && draft.timestamp === doc.timestamp);
          return borrador && { borrador };
        }),
      },
    ),
  );

export const deleteDraft = ({ publicId }: { publicId: string }) =>
  inTurn(
    publicId,
    saveOnServer(
      'borradores_deleteBorrador',
      { id: publicId },
      {
        store: () => actions.DRAFTS_DELETE_DRAFT({ publicId }),
        lookUp: found(getDrafts(), (drafts) => !drafts.some((draft) => draft.publicId === publicId)),
      },
    ),
  );

/** Writes the phone's copy, which stands in for the draft until the server has it. False when there is no room. */
export function keepCopy(idPersona: number, { publicId, doc }: BuiltDraft) {
  setCopy({ idPersona, data: { publicId, ...doc } });
  return getCopy<DraftRecord>({ idPersona, id: publicId })?.timestamp === doc.timestamp;
}

/** A copy for as long as the process may be ended without notice. Returns the undoing. */
export function keepCopyForNow(idPersona: number, values: DraftValues) {
  const draft = generateDraftDataToSave(values);
  const name = { idPersona, id: draft.publicId };
  const earlier = getCopy(name);
  keepCopy(idPersona, draft);
  return () => (earlier ? setCopy({ idPersona, data: earlier }) : deleteCopy(name));
}

/** Succeeds once the draft is safe, which the phone's copy is enough for: the list says so when the server lacks it. */
export const keepDraft =
  (draft: BuiltDraft): ServerAction =>
  async (dispatch, getState) => {
    if (!keepCopy(getState().user.user?.idPersona ?? 0, draft)) return dispatch(saveDraft(draft));
    dispatch(updateDrafts());
    void dispatch(saveDraft(draft, callServer));
    return DONE;
  };

export const forgetCopy =
  (publicId: string): Thunk =>
  (dispatch, getState) => {
    deleteCopy({ idPersona: getState().user.user?.idPersona ?? 0, id: publicId });
    dispatch(updateDrafts());
  };

/** Removes a draft from the phone and from the server, unless another phone has saved a later version of it. */
export const forgetDraft =
  ({ publicId, timestamp }: Pick<DraftRecord, 'publicId' | 'timestamp'>): ServerAction =>
  async (dispatch, getState) => {
    const listed = getState().drafts.drafts.find((draft) => draft.publicId === publicId);
    if (listed && listed.timestamp > timestamp) return DONE;
    dispatch(forgetCopy(publicId));
    return dispatch(deleteDraft({ publicId }));
  };
