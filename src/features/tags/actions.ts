import type { Thunk } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { type TagRecord, tagType } from './TagsUtils';
import { tagsSlice } from './tagsSlice';

const { actions } = tagsSlice;

export type TaggedObject = { tipo: number; idObjeto: Id; idEntornoObjeto?: number; compartido?: boolean };

export const getTags = ({ tipo }: { tipo: number }) =>
  callServer<TagRecord[] | null>(
    'tags_getAllTagsDePersona',
    { tipo },
    { store: (tags) => actions.TAGS_GET_SUCCESS({ tags: Array.isArray(tags) ? tags : [], type: tipo }) },
  );

/** The timeline's categories, and what the tag editors suggest. */
export const loadOwnTags = (): Thunk => (dispatch) => {
  void dispatch(getTags({ tipo: tagType.activities }));
  void dispatch(getTags({ tipo: tagType.all }));
};

export const addTag = (params: TaggedObject & { tag: string }) =>
  saveOnServer<TagRecord | null>('tags_addTag', params, {
    store: (added) => actions.TAGS_ADD_SUCCESS({ tag: added?.tag ?? params.tag, type: params.tipo }),
  });

export const removeTag = (params: TaggedObject & { tag: string }) =>
  saveOnServer('tags_delTag', params, {
    store: () => actions.TAGS_REMOVE_SUCCESS({ tag: params.tag, type: params.tipo }),
  });
