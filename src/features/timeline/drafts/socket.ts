import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { deleteDraftBySocket, getDrafts } from './actions';

export const manageDraftsMessages = defineHandler('User', {
  saveBorrador: (_message, _state, dispatch) => void dispatch(getDrafts()),
  deleteBorrador: ({ data }: SocketMessage<{ publicId: string }>, _, dispatch) => dispatch(deleteDraftBySocket(data)),
});
