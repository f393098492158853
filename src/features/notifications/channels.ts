/*
 * Defines the notice channels: a general one, and two for chats that share a group. Their names
 * are translated once, when the module loads.
 */
import { t } from '@/i18n';
import type { NoticeChannel } from '@/platform/notices';

const chats = { id: 'quelva-chats', name: 'Chats' };

export const CHANNELS = {
  general: { id: 'quelva-default', name: t('MVL_notificaciones_de_quelva') },
  privateChat: { id: 'private-quelva-chat', name: t('MVL_chats_privados'), group: chats },
  groupChat: { id: 'group-quelva-chat', name: t('MVL_chats_de_grupo'), group: chats },
} satisfies Record<string, NoticeChannel>;
