import { defineSlice } from '@/core/store/defineSlice';
import type { DecodedLinkRecord } from './records';

export interface LinksState {
  link: unknown;
  links: unknown[] | null;
  /** The stamp tells two presses of the same link apart. */
  decodedLink: (DecodedLinkRecord & { updatedAt: number }) | null;
  error: string | null;
}

const initial: LinksState = { link: null, links: null, decodedLink: null, error: null };

const decoded = (_: LinksState, { link }: { link: DecodedLinkRecord }) => ({
  decodedLink: { ...link, updatedAt: Date.now() },
  error: null,
});

export const linksSlice = defineSlice(initial, 'LINKS_RESET', {
  LINKS_DECODE_LINK_SUCCESS: decoded,
  LINKS_DECODE_LINK_FAKE: decoded,
  LINKS_ERROR: (_, error: string) => ({ error }),
});
