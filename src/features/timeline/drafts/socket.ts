/*
 * Applies pushed draft changes to the store: a save makes the whole list be read again, while a
 * deletion only needs the publicId it carries.
 */
import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { getDrafts } from './actions';
import { draftsSlice } from './draftsSlice';

export const manageDraftsMessages = defineHandler('User', {
  saveBorrador: (_message, _state, dispatch) => void dispatch(getDrafts()),
  deleteBorrador: ({ data }: SocketMessage<{ publicId: string }>, _, dispatch) =>
    dispatch(draftsSlice.actions.DRAFTS_DELETE_DRAFT(data)),
});
