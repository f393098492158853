import type { Thunk } from '@/core/store/store';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import type { TagRecord } from './records';
import { tagType } from './TagsUtils';
import { tagsSlice } from './tagsSlice';

const { actions } = tagsSlice;

export type TaggedObject = { tipo: number; idObjeto: Id; idEntornoObjeto?: number; compartido?: boolean };

const READ = 'tags_getAllTagsDePersona';

export const getTags = ({ tipo }: { tipo: number }) =>
  callServer(
    READ,
    { tipo },
    {
      pick: listOrEmpty<TagRecord>,
      store: (tags) => actions.TAGS_GET_SUCCESS({ tags, type: tipo }),
    },
  );

/** The timeline's categories, and what the tag editors suggest. */
export const loadOwnTags = (): Thunk => (dispatch) => {
  void dispatch(getTags({ tipo: tagType.activities }));
  void dispatch(getTags({ tipo: tagType.all }));
};

type Tagging = TaggedObject & { tag: string };

const usesOf = (tags: readonly TagRecord[], { tag, compartido }: Tagging) =>
  tags.find((one) => one.tag === tag && !!one.compartido === !!compartido)?.numOcurrencias ?? 0;

/**
 * Objects don't tell their tags here, but each tag tells how many objects carry it. That answer is not stored: the
 * change that it finds is counted once more, as any other.
 */
const foundUses = (tagging: Tagging, by: 1 | -1) =>
  found(callServer(READ, { tipo: tagging.tipo }, { pick: listOrEmpty<TagRecord> }), (tags, { before }) => {
    const known = before.tags.tags[tagging.tipo];
    return known && usesOf(tags, tagging) - usesOf(known, tagging) === by && { tag: tagging.tag };
  });

export const addTag = (params: Tagging) =>
  saveOnServer<TagRecord | undefined>('tags_addTag', params, {
    lookUp: foundUses(params, 1),
    store: (added) => actions.TAGS_ADD_SUCCESS({ tag: added?.tag ?? params.tag, type: params.tipo }),
  });

export const removeTag = (params: Tagging) =>
  saveOnServer<TagRecord | undefined>('tags_delTag', params, {
    lookUp: foundUses(params, -1),
    store: () => actions.TAGS_REMOVE_SUCCESS({ tag: params.tag, type: params.tipo }),
  });
