/*
 * Holds the list of links, null before a fetch has filled it. A fetch replaces the list whole,
 * while closing or changing a link edits that one through `change`.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { LinkRecord } from './records';

interface LinksState {
  /** The person's public links, as last fetched. */
  links: LinkRecord[] | null;
}

const initial: LinksState = { links: null };

/**
 * Other links keep their objects, and a list not yet fetched stays null instead of becoming empty.
 */
const change = ({ links }: LinksState, idLink: Id, changed: (link: LinkRecord) => LinkRecord) => ({
  links: links?.map((link) => (sameId(link.idLink, idLink) ? changed(link) : link)) ?? null,
});

const linkChanges = {
  LINKS_CLOSE_SUCCESS: (state, { idLink }: { idLink: Id }) =>
    change(state, idLink, (held) => ({ ...held, caducado: true })),
  // An action without a `link` leaves the held one as it is.
  LINKS_CHANGE_SUCCESS: (state, { idLink, link }: { idLink: Id; link?: LinkRecord }) =>
    change(state, idLink, (held) => link ?? held),
} satisfies Cases<typeof initial>;

export const linksSlice = defineSlice(initial, 'LINKS_RESET', {
  ...linkChanges,
  LINKS_GET_LINKS_SUCCESS: (_, links: LinkRecord[]) => ({ links }),
});

/**
 * Covers the close and the change, but not the fetch or the reset.
 */
export const LINK_CHANGES = typesOf(linkChanges);
