import { managePhoneMessages } from '@/contacts/socket';
import { manageUploadFileMessages } from '@/files/attach/socket';
import { getNotifications } from '@/notifications/actions';
import { manageUserMessages } from '@/people/socket';
import type { SocketHandler } from './defineHandler';

/** The handler of each pushed kind (`tipo`). Messages of other kinds are ignored. */
export const socketKinds: Partial<Record<string, SocketHandler>> = {
  telefono: managePhoneMessages,
  persona: manageUserMessages,
  uploadFile: manageUploadFileMessages,
};

/** What the two bare refresh signals ask for. */
export const refreshCounters = getNotifications;
