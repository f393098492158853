import type { NoticeChannel } from '@/platform/notices';

const chats = { id: 'quelva-chats', name: 'Chats' };

export const CHANNELS = {
  general: { id: 'quelva-default', name: 'Notificaciones de Quelva' },
  privateChat: { id: 'private-quelva-chat', name: 'Chats privados', group: chats },
  groupChat: { id: 'group-quelva-chat', name: 'Chats de grupo', group: chats },
} satisfies Record<string, NoticeChannel>;
