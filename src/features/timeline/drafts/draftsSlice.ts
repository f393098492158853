/*
 * Keeps the server's drafts in the store, next to a counter that gives components something to
 * react to when the phone's copies change.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { DraftRecord } from './DraftUtils';

type State = {
  /** As the server lists them. */
  drafts: DraftRecord[];
  /** Counts the changes of the phone's own copies, which lie outside the store. */
  updatedDrafts: number;
};

const initial: State = { drafts: [], updatedDrafts: 0 };

/**
 * Kept apart from the other cases because their types are exported as `DRAFT_CHANGES`, which
 * `getDrafts` passes as `keepPushed`. A draft with a known publicId is replaced in its place, a
 * new one goes to the end.
 */
const draftChanges = {
  DRAFTS_SAVE_DRAFT: ({ drafts }, { draft }: { draft: DraftRecord }) => ({
    drafts: drafts.some(({ publicId }) => publicId === draft.publicId)
      ? drafts.map((held) => (held.publicId === draft.publicId ? draft : held))
      : [...drafts, draft],
  }),
  DRAFTS_DELETE_DRAFT: ({ drafts }, { publicId }: { publicId: string }) => ({
    drafts: drafts.filter((draft) => draft.publicId !== publicId),
  }),
} satisfies Cases<typeof initial>;

export const draftsSlice = defineSlice(initial, 'DRAFTS_RESET', {
  ...draftChanges,
  DRAFTS_GET_DRAFTS: (_, { drafts }: { drafts: DraftRecord[] }) => ({ drafts }),
  DRAFTS_UPDATE_DRAFTS: ({ updatedDrafts }) => ({ updatedDrafts: updatedDrafts + 1 }),
});

export const DRAFT_CHANGES = typesOf(draftChanges);
