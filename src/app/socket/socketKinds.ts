import { managePhoneMessages } from '@/features/contacts/socket';
import { manageUploadFileMessages } from '@/features/files/attach/socket';
import { manageUnattendedProcessMessages } from '@/features/nets/socket';
import { getNotifications } from '@/features/notifications/actions';
import { manageUserMessages } from '@/features/people/socket';
import type { SocketHandler } from '@/service/socket/defineHandler';

/** The handler of each pushed kind (`tipo`). Messages of other kinds are ignored. */
export const socketKinds: Partial<Record<string, SocketHandler>> = {
  telefono: managePhoneMessages,
  persona: manageUserMessages,
  Desatendido: manageUnattendedProcessMessages,
  uploadFile: manageUploadFileMessages,
};

/** What the two bare refresh signals ask for. */
export const refreshCounters = getNotifications;
