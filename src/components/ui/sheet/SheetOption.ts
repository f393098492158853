import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';

export const REACTIONS_ID = '__reacciones__';

export type SheetReaction = { id: string | number; icon?: IconDescriptor; name?: string };

/** One entry of an option list. Whatever else a caller adds comes back with it. */
export type SheetOption = {
  id?: string | number;
  name?: string | number;
  icon?: IconDescriptor;
  /** Makes an entry without a name a colour swatch. */
  color?: string;
  separator?: boolean;
  reacciones?: readonly SheetReaction[];
  esIdentidad?: boolean;
  idIdentidad?: number;
  nombre?: string;
  imagen?: string;
  /** Only entries with a stored value are found by a search. */
  Valor?: string;
};

type ReactionOf<Option> = Option extends { reacciones?: readonly (infer Reaction)[] }
  ? 'reacciones' extends keyof Option
    ? Reaction
    : never
  : never;

/** What a list of such options can answer: an entry, or a reaction of its strip. */
export type Chosen<Option> = Option | ReactionOf<Option>;
