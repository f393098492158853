import { openOverlay } from '@/components/ui/overlays/openOverlay';
import type { Thunk } from '@/core/store/store';
import type { Outcome } from '@/service/callServer';
import { inTurn } from '@/service/inTurn';
import { addTag, removeTag, type TaggedObject } from './actions';
import type { ObjectTag } from './records';
import { type TagAction, type TagsOptions, TagsSelector } from './TagsSelector';
import { tagType } from './TagsUtils';
import { sortTags } from './useTags';

type Options<Tag> = TagsOptions<Tag> & {
  /** Sends each change as it is made. A failure takes the change back. */
  addRemoveTag?: (action: TagAction, tag: string) => Promise<Outcome>;
};

/** Opens the editor of an object's tags. It gives the tags that the object is left with, once all is answered. */
export async function selectTags<Tag extends ObjectTag>({ addRemoveTag, ...options }: Options<Tag>) {
  let confirmed: readonly (Tag | ObjectTag)[] = options.tags ?? [];
  const changes: Promise<boolean>[] = [];

  async function send(action: TagAction, tag: Tag | ObjectTag) {
    const outcome = await addRemoveTag?.(action, tag.tag);
    if (outcome?.ok === false) return false;
    const others = confirmed.filter((one) => one.tag !== tag.tag);
    confirmed = action === 'add' ? [...others, tag] : others;
    return true;
  }

  function change(action: TagAction, tag: Tag | ObjectTag) {
    const held = send(action, tag);
    changes.push(held);
    return held;
  }

  await openOverlay(({ dismiss }) => (
    <TagsSelector {...options} onChange={change} confirmed={() => confirmed} onClose={dismiss} />
  ));
  await Promise.all(changes);
  return [...confirmed];
}

type ObjectOptions = TaggedObject & {
  tags?: readonly ObjectTag[];
  /** The type whose tags are suggested; all of the person's when absent. */
  suggestionsType?: number;
  canAddTags?: boolean;
};

/** `selectTags` for a net, an activity, a file or a message: each change is sent as it is made. */
export const editObjectTags =
  ({ tags, suggestionsType = tagType.all, canAddTags, ...object }: ObjectOptions): Thunk<Promise<ObjectTag[]>> =>
  (dispatch, getState) =>
    selectTags({
      tags,
      canAddTags,
      sharedTags: object.compartido,
      suggestions: sortTags(getState().tags.tags[suggestionsType]),
      addRemoveTag: (action, tag) =>
        dispatch(inTurn('tags', (action === 'add' ? addTag : removeTag)({ ...object, tag }))),
    });
