import { type Notice, notices } from '@/platform/notices';
import { CHANNELS } from './channels';

/** The JSON of a push message's data field "payload", with the id that the push service gave the message. */
export type PushPayloadRecord = {
  category?: number | string;
  title?: string;
  body?: string;
  notifee_options?: { body?: string };
  chat?: { idChat?: number; idTipoChat?: number; nombre?: string };
  messageId?: string;
};

/** A message, a reaction, and a message that cannot be answered. */
const CHAT_CATEGORIES: unknown[] = [14, 43, '14_no_reply'];
const GROUP_CHAT = 2;

/** A shared timer travels as JSON; people see its name. */
function chatText(body: string): string {
  if (!body.startsWith('{') || !body.endsWith('}')) return body;
  try {
    return String(JSON.parse(body).nombre ?? '');
  } catch {
    return '';
  }
}

function noticeOf({ category, title, chat = {}, messageId = '', ...payload }: PushPayloadRecord): Notice {
  const body = payload.body || payload.notifee_options?.body || '';
  if (!CHAT_CATEGORIES.includes(category)) {
    return { channel: CHANNELS.general, title, body, data: { category: String(category ?? '') } };
  }
  const data = { category: '14', idChat: chat.idChat ?? '', groupName: chat.nombre ?? '', messageId };
  const content = { title, body: chatText(body), data };
  if (chat.idTipoChat === GROUP_CHAT) return { ...content, channel: CHANNELS.groupChat };
  return { ...content, channel: CHANNELS.privateChat, id: `${CHANNELS.privateChat.id}-${chat.idChat}` };
}

export async function showLocalPushNotification({ data }: { data: PushPayloadRecord; isInBackground: true }) {
  try {
    await notices.show(noticeOf(data));
  } catch {
    // This one notice is lost; the next is not affected.
  }
}
