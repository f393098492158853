/*
 * Reads the person's tags of a type and puts tags on objects or takes them off. Once the server
 * accepts a change, the slice adjusts its counts without another read.
 */
import type { Thunk } from '@/core/store/store';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import type { TagRecord } from './records';
import { tagType } from './TagsUtils';
import { tagsSlice } from './tagsSlice';

const { actions } = tagsSlice;

export type TaggedObject = { tipo: number; idObjeto: Id; idEntornoObjeto?: number; compartido?: boolean };

export const getTags = ({ tipo }: { tipo: number }) =>
  callServer(
    'tags_getAllTagsDePersona',
    { tipo },
    {
      pick: listOrEmpty<TagRecord>,
      // The list replaces whatever was stored under this type.
      store: (tags) => actions.TAGS_GET_SUCCESS({ tags, type: tipo }),
    },
  );

/** The timeline's categories, and what the tag editors suggest. */
export const loadOwnTags = (): Thunk => (dispatch) => {
  // Two separate reads that nobody waits for; each fills its own list, in whichever order they
  // answer.
  void dispatch(getTags({ tipo: tagType.activities }));
  void dispatch(getTags({ tipo: tagType.all }));
};

type Tagging = TaggedObject & { tag: string };

export const addTag = (params: Tagging) =>
  saveOnServer<TagRecord | undefined>('tags_addTag', params, {
    repeatable: true,
    // The text in the server's answer wins over the one sent. Only the list of the object's own
    // type is adjusted.
    store: (added) => actions.TAGS_ADD_SUCCESS({ tag: added?.tag ?? params.tag, type: params.tipo }),
  });

export const removeTag = (params: Tagging) =>
  saveOnServer<TagRecord | undefined>('tags_delTag', params, {
    repeatable: true,
    store: () => actions.TAGS_REMOVE_SUCCESS({ tag: params.tag, type: params.tipo }),
  });
