import { unsentStore } from '@/core/storage/unsent';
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

const copies = unsentStore<DraftRecord>('draft');

/** What this phone keeps of a person's drafts. */
export const getCopies = copies.all;

export const updateDrafts = actions.DRAFTS_UPDATE_DRAFTS;

const dropOutdatedCopies = (): Thunk => (_, getState) => {
  const { drafts, user } = getState();
  const idPersona = user.user?.idPersona;
  if (!idPersona) return;
  const { outdated } = mergeDrafts(drafts.drafts, getCopies(idPersona));
  for (const { publicId } of outdated) copies.remove(idPersona, publicId);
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
        repeatable: true,
        lookUp: found(getDrafts(), (drafts) => !drafts.some((draft) => draft.publicId === publicId)),
      },
    ),
  );

/** Writes the phone's copy, which stands in for the draft until the server has it. False when there is no room. */
export function keepCopy(idPersona: number, { publicId, doc }: BuiltDraft) {
  copies.set(idPersona, publicId, { publicId, ...doc });
  return copies.get(idPersona, publicId)?.timestamp === doc.timestamp;
}

/** A copy for as long as the process may be ended without notice. Returns the undoing. */
export function keepCopyForNow(idPersona: number, values: DraftValues) {
  const draft = generateDraftDataToSave(values);
  const { publicId } = draft;
  const earlier = copies.get(idPersona, publicId);
  keepCopy(idPersona, draft);
  return () => (earlier ? copies.set(idPersona, publicId, earlier) : copies.remove(idPersona, publicId));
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
    copies.remove(getState().user.user?.idPersona ?? 0, publicId);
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
