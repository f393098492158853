import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { onSessionEnd } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import type { Outcome } from '@/service/callServer';
import { inTurn } from '@/service/inTurn';
import { addTag, removeTag, type TaggedObject } from './actions';
import type { ObjectTag } from './records';
import { type TagAction, type TagsOptions, TagsSelector } from './TagsSelector';
import { tagType } from './TagsUtils';
import { sortTags } from './useTags';

type Options = TagsOptions<ObjectTag> & {
  /** Names what carries the tags, where each change is sent as it is made. */
  object?: string;
  /** Sends each change as it is made. A failure takes the change back. */
  addRemoveTag?: (action: TagAction, tag: string) => Promise<Outcome>;
};

type Tags = readonly ObjectTag[];
type Edit = { shown: Tags; confirmed: Tags; changes: Set<Promise<boolean>> };

/** By the object, until all is answered: its record learns of the changes only then, and the editor may open before. */
const unanswered = new Map<string, Edit>();
onSessionEnd(() => unanswered.clear());

const without = (tags: Tags, { tag }: ObjectTag) => tags.filter((one) => one.tag !== tag);

/** Opens the editor of an object's tags. It gives the tags that the object is left with, once all is answered. */
export async function selectTags({ object = '', addRemoveTag, ...options }: Options) {
  const { tags = [] } = options;
  const edit: Edit = unanswered.get(object) ?? { shown: tags, confirmed: tags, changes: new Set() };

  async function send(action: TagAction, tag: ObjectTag) {
    const after = (before: Tags) => [...without(before, tag), ...(action === 'add' ? [tag] : [])];
    edit.shown = after(edit.shown);
    const outcome = await addRemoveTag?.(action, tag.tag);
    const held = outcome?.ok !== false;
    if (held) edit.confirmed = after(edit.confirmed);
    else edit.shown = [...without(edit.shown, tag), ...edit.confirmed.filter((one) => one.tag === tag.tag)];
    return held;
  }

  async function change(action: TagAction, tag: ObjectTag) {
    const sent = send(action, tag);
    unanswered.set(object, edit);
    edit.changes.add(sent);
    const held = await sent;
    edit.changes.delete(sent);
    if (edit.changes.size === 0) unanswered.delete(object);
    return held;
  }

  await openOverlay(({ dismiss }) => (
    <TagsSelector {...options} tags={edit.shown} onChange={change} confirmed={() => edit.confirmed} onClose={dismiss} />
  ));
  await Promise.all(edit.changes);
  return [...edit.confirmed];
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
      object: `${object.tipo} ${object.idObjeto} ${!!object.compartido}`,
      tags,
      canAddTags,
      sharedTags: object.compartido,
      suggestions: sortTags(getState().tags.tags[suggestionsType]),
      addRemoveTag: (action, tag) =>
        dispatch(inTurn('tags', (action === 'add' ? addTag : removeTag)({ ...object, tag }))),
    });
