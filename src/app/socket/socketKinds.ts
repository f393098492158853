import { manageActivityMessages, manageCommentMessages } from '@/features/activities/socket';
import { manageCalendarMessages } from '@/features/calendar/socket';
import { manageChatMessages, manageCommandMessages } from '@/features/chats/socket';
import { managePhoneMessages } from '@/features/contacts/socket';
import { manageFileMessages } from '@/features/explorer/socket';
import { manageUploadFileMessages } from '@/features/files/socket';
import { manageFormMessages } from '@/features/forms/socket';
import { manageIconsMessages } from '@/features/home/desktop/socket';
import { manageIncidencesMessages } from '@/features/incidences/socket';
import { manageAudioRoomsMessages, manageVideoChatMessages } from '@/features/meetings/socket';
import { manageUnattendedProcessMessages } from '@/features/nets/socket';
import { getNotifications } from '@/features/notifications/actions';
import { manageAlarmMessages } from '@/features/notifications/socket';
import { manageUserMessages } from '@/features/people/socket';
import { manageQuizMessages } from '@/features/quizzes/socket';
import { managerRecentContentMessages } from '@/features/recent/socket';
import { manageChatSupportMessages } from '@/features/support/socket';
import { manageTasksMessages } from '@/features/tasks/socket';
import { manageDraftsMessages } from '@/features/timeline/drafts/socket';
import { manageWorkAreaMessages } from '@/features/workareas/socket';
import { manageDigitalDisconnectionMessages } from '@/features/worktime/disconnection/socket';
import { manageTimesMessages } from '@/features/worktime/socket';
import type { SocketHandler } from '@/service/socket/defineHandler';

/** The handler of each pushed kind (`tipo`). Messages of other kinds are ignored. */
export const socketKinds: Partial<Record<string, SocketHandler>> = {
  areasTrabajo: manageWorkAreaMessages,
  desconexionDigital: manageDigitalDisconnectionMessages,
  tiempo: manageTimesMessages,
  actividad: manageActivityMessages,
  comentario: manageCommentMessages,
  borradores: manageDraftsMessages,
  iconos: manageIconsMessages,
  recientes: managerRecentContentMessages,
  tareas: manageTasksMessages,
  telefono: managePhoneMessages,
  calendar: manageCalendarMessages,
  alarma: manageAlarmMessages,
  formularios: manageFormMessages,
  videochat: manageVideoChatMessages,
  videochatmultiple: manageVideoChatMessages,
  audioRooms: manageAudioRoomsMessages,
  votaciones: manageQuizMessages,
  chatSoporte: manageChatSupportMessages,
  chat: manageChatMessages,
  comando: manageCommandMessages,
  incidencias: manageIncidencesMessages,
  persona: manageUserMessages,
  Desatendido: manageUnattendedProcessMessages,
  uploadFile: manageUploadFileMessages,
  fichero: manageFileMessages,
  ficheros_getFile: manageFileMessages,
};

/** What the two bare refresh signals ask for. */
export const refreshCounters = getNotifications;
