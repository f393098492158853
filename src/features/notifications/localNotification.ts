/*
 * Turns socket events and pushes into the notices that the system shows. Each source has its own
 * builder, and both end in the same two shapes: a general notice or a chat notice. Chat notices
 * are then merged with what is already on screen, private chats into one growing conversation and
 * group chats under a summary. All of this runs in a single queue, because each merge reads the
 * notices that the previous one left.
 */
import type { PersonRecord, PersonState } from '@/core/records';
import { getStore } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { decodeEntities, getTextWithoutHTML, readPlainText } from '@/core/utils/textWithoutHtml';
import { getNotebookPageFormChatMessage } from '@/features/notebooks/NotebookUtils';
import { t } from '@/i18n';
import { type Notice, type NoticeMessage, notices, type ShownNotice } from '@/platform/notices';
import { CHANNELS } from './channels';
import { notificationsType } from './NotificationUtils';
import { getRemoteNotificationUrlAvatar, getRemoteNotificationUrlFile, isPicture } from './noticePictures';
import { getTextTypeNotification, senderName, typeOf } from './notificationTexts';
import type { NotificationRecord, PushPayloadRecord } from './records';

type Chat = NonNullable<PushPayloadRecord['chat']>;
type ChatNews = {
  chat: Chat;
  message: Pick<PushPayloadRecord, 'persona'> & {
    fichero?: PushPayloadRecord['fichero'];
    idMensajeChat?: Id;
    idTipoChat?: number;
    tipo?: number | string;
    texto?: string;
  };
  textoPlano?: string;
};

/**
 * The type decides the shape of data, so fromSocket can narrow it in a switch. A new member needs
 * a case there, or it falls through to the chat builder.
 */
type SocketNews = { userState?: PersonState } & (
  | { type: 'chat' | 'reaccion_a_mensaje'; data: ChatNews }
  | { type: 'audioRoom'; data: { idRoom: Id; message: string; idPersona?: Id; chat?: Chat } }
  | { type: 'alarm'; data: { text: string; idCalendar?: Id; idEvento?: Id; responseParams?: string } }
  | { type: 'quiz'; data: { text?: string; idChat?: Id; idVotacion?: Id; currentChat?: Chat } }
  | { type: 'notification'; data: NotificationRecord }
);
/**
 * The isInBackground key is what tells a push from a socket event; a socket event must never carry
 * it.
 */
type PushNews = { data: PushPayloadRecord; isInBackground: true };

/** A message, a reaction, and a message that cannot be answered. */
const CHAT_CATEGORIES: unknown[] = [14, 43, '14_no_reply'];
const [PRIVATE_CHAT, GROUP_CHAT] = [1, 2];
const [NOTE_MESSAGE, TIMER_MESSAGE] = [6, 7];
/** Indisposed, and in digital disconnection. */
const UNDISTURBED: unknown[] = [1, 5];
/** Android shows no more than these of a conversation. */
const KEPT_MESSAGES = 25;

/** The system takes only texts and numbers as a notice's data. */
const dataOf = (values: Record<string, Id | object | undefined>): Notice['data'] =>
  Object.fromEntries(
    Object.entries(values).flatMap(([key, value]) =>
      value === undefined ? [] : [[key, typeof value === 'object' ? JSON.stringify(value) : value]],
    ),
  );

/**
 * Has neither an id nor a group, so general notices never merge and each stands alone.
 */
const general = (title: string | undefined, body: string, data: Parameters<typeof dataOf>[0]): Notice => ({
  channel: CHANNELS.general,
  title,
  body,
  data: dataOf(data),
});

/** A shared timer travels as JSON; people see its name. */
function timerName(json: string | undefined): string {
  try {
    // Text that isn't JSON, a missing text and a JSON null all throw here and end as an empty
    // name. Callers rely on that to fall back to something else.
    return String(JSON.parse(json ?? '').nombre ?? '');
  } catch {
    return '';
  }
}

/** Its title, else its text. A text that is no note stays as it is. */
function noteName(content: string | undefined): string {
  // Markup is stripped before the test, so a title made only of tags counts as empty and the text
  // is used.
  const { title, text } = getNotebookPageFormChatMessage(content);
  return getTextWithoutHTML(title) || getTextWithoutHTML(text);
}

function messageText({ tipo, texto }: ChatNews['message'], textoPlano: ChatNews['textoPlano']): string {
  // The type can arrive as a number or as text, so 7 and "7" both mean a timer. A missing one
  // becomes NaN and matches neither kind.
  if (Number(tipo) === TIMER_MESSAGE) return timerName(texto);
  if (Number(tipo) === NOTE_MESSAGE) return noteName(texto);
  return readPlainText(textoPlano) || getTextWithoutHTML(texto);
}

type ChatContent = Pick<Notice, 'title' | 'body'> & {
  chat: Chat;
  persona?: PersonRecord;
  fichero?: PushPayloadRecord['fichero'];
  data: { groupName?: string; messageId?: Id; idPersona?: Id };
  canReply: boolean;
};

async function chatNotice({ chat, persona, fichero, title, body, data, canReply }: ChatContent): Promise<Notice> {
  // A private chat gets an id made from its idChat, so its next notice finds and extends the one
  // on screen. A group chat gets none: its messages stay separate, and underSummary gives them
  // their group.
  const { groupChat, privateChat } = CHANNELS;
  return {
    ...(chat.idTipoChat === GROUP_CHAT
      ? { channel: groupChat }
      : { channel: privateChat, id: `${privateChat.id}-${chat.idChat}`, group: { id: privateChat.id } }),
    title,
    body,
    data: dataOf({ ...data, idChat: chat.idChat, category: '14', userName: senderName(persona) }),
    avatar: await getRemoteNotificationUrlAvatar(persona),
    picture: isPicture(fichero) ? await getRemoteNotificationUrlFile(fichero) : undefined,
    replyLabel: canReply ? t('MSG_responder') : undefined,
  };
}

/**
 * A reaction comes through here too, with isMessage false, and so offers no reply. The chat's own
 * type sets the channel and title, while the message's type decides whether a reply is possible.
 */
function fromChat({ chat, message, textoPlano }: ChatNews, isMessage: boolean) {
  const { persona, fichero } = message;
  const isGroup = chat.idTipoChat === GROUP_CHAT;
  const text = messageText(message, textoPlano);
  return chatNotice({
    chat,
    persona,
    fichero,
    title: isGroup ? chat.nombre : senderName(persona),
    body: fichero && !isPicture(fichero) ? `📎 ${t('MSG_archivo_adjunto')}: ${text}` : text,
    data: { groupName: isGroup ? `@${chat.nombre ?? ''}` : '', messageId: message.idMensajeChat },
    canReply: isMessage && (message.idTipoChat === PRIVATE_CHAT || message.idTipoChat === GROUP_CHAT),
  });
}

/**
 * The category stored in data differs by event and travels with the ids that belong to it. Chat
 * messages and reactions share the default branch.
 */
function fromSocket({ type, data }: SocketNews): Notice | Promise<Notice> {
  switch (type) {
    case 'audioRoom':
      return general(t('MVL_notificacion_de_quelva'), data.message, { category: type, id: data.idRoom });
    case 'alarm': {
      const { text, idCalendar, idEvento, responseParams } = data;
      const ids = { category: type, idCalendar, idEvento, responseParams };
      return general(t('MVL_evento_de_calendario_quelva'), decodeEntities(text), ids);
    }
    case 'quiz': {
      const { text, idChat, idVotacion, currentChat } = data;
      // The chat's name is added only when the quiz came with its chat; otherwise the title stands
      // alone.
      const title = t('MSG_nueva_votacion__MEETING') + (currentChat ? ` @${currentChat.nombre ?? ''}` : '');
      return general(title, decodeEntities(text), { category: type, idChat, idVotacion });
    }
    case 'notification': {
      const isMessage = typeOf(data) === notificationsType.nuevoMensaje;
      // Only a new message carries its id along. The other notifications keep nothing but their
      // category.
      const ids = isMessage ? { category: 'message', idMensaje: data.id } : { category: type };
      const notice = general(t('MVL_notificacion_de_quelva'), getTextTypeNotification(data), ids);
      return { ...notice, subtitle: data.tipoNotificaciones?.nombre };
    }
    default:
      return fromChat(data, type === 'chat');
  }
}

function fromPush(payload: PushPayloadRecord): Notice | Promise<Notice> {
  const { category, title, chat = {}, persona, fichero, messageId } = payload;
  // An empty body counts as missing, so the one in notifee_options is used then as well.
  const body = payload.body || payload.notifee_options?.body || '';
  if (!CHAT_CATEGORIES.includes(category)) {
    const { idChat, idVotacion, idEvento, responseParams, idMensaje } = payload;
    // Ids that the push lacks are undefined here, and dataOf drops them.
    const ids = { idChat, idVotacion, idEvento, responseParams, idMensaje };
    return general(title, body, { category: String(category ?? ''), ...ids });
  }
  // A body in braces is taken for JSON and tried as a timer first. If that gives no name it is
  // read as a note, and a body without braces is plain text. Whatever the push's category, the
  // data stores '14', so the difference between them survives only in whether a reply is offered.
  return chatNotice({
    chat,
    persona,
    fichero,
    title,
    body: body.startsWith('{') && body.endsWith('}') ? timerName(body) || noteName(body) : readPlainText(body),
    data: { groupName: chat.nombre, idPersona: payload.data?.idPersona, messageId },
    canReply: category === notificationsType.chat,
  });
}

/**
 * Serves both a new notice and one already shown, which is why the time is passed in. A missing or
 * empty user name becomes a single space, so the person's name is never empty.
 */
const lineOf = ({ body, data, avatar }: Notice, timestamp: number): NoticeMessage => ({
  text: body,
  timestamp,
  messageId: data.messageId,
  person: { name: String(data.userName || ' '), icon: avatar },
});

/** The notice as a conversation that ends with `line`. */
export function withLine(shown: ShownNotice, line: NoticeMessage): NonNullable<Notice['conversation']> {
  // A notice shown without a conversation becomes its first line, dated when it appeared. With 25
  // lines already there, the new one makes 26 and the oldest is dropped.
  const earlier = shown.conversation?.messages ?? [lineOf(shown, shown.shownAt)];
  return { person: line.person, messages: [...earlier, line].slice(-KEPT_MESSAGES) };
}

/** A group chat's messages gather under one summary, which is shown with the first of them. */
function underSummary(notice: Notice, shown: ShownNotice[]): Notice[] {
  const { channel, data } = notice;
  const id = `idChat-${data.idChat}`;
  const [userName, subtitle] = [String(data.userName), String(data.groupName ?? '')];
  // Finds the summary as well as the messages, since both carry the same group id. One hit is
  // therefore enough to know that no new summary is needed.
  const inGroup = shown.filter(({ group }) => group?.id === id);
  // The same message can come both by socket and by push; the second arrival shows nothing.
  if (inGroup.some((other) => sameId(other.data.messageId, data.messageId))) return [];
  // Under the summary, each message is headed by its sender and the group's name moves to the
  // subtitle.
  const message: Notice = { ...notice, title: userName || notice.title, subtitle, group: { id, role: 'member' } };
  if (inGroup.length > 0) return [message];
  const target = { category: '14', idChat: data.idChat ?? '' };
  const group = { id, role: 'summary' } as const;
  // The order matters, because the caller shows these one by one: the summary first, then its
  // member. It takes over the message's urgency and has no messageId, so it is tied to the chat
  // and not to one message.
  return [{ channel, title: subtitle, subtitle, body: '', data: target, urgent: notice.urgent, group }, message];
}

function mergeWithShown(notice: Notice, shown: ShownNotice[]): Notice[] {
  if (notice.channel === CHANNELS.groupChat) return underSummary(notice, shown);
  // A notice with a picture skips the merge and is shown without the earlier lines.
  const earlier = notice.id && !notice.picture ? shown.find(({ id }) => id === notice.id) : undefined;
  if (!earlier) return [notice];
  const conversation = withLine(earlier, lineOf(notice, Date.now()));
  // The last line is the new one and would match itself, so it is left out. Only lines still kept
  // are compared, so a repeat of one already dropped counts as new.
  const isRepeat = conversation.messages.slice(0, -1).some(({ messageId }) => sameId(messageId, notice.data.messageId));
  return isRepeat ? [] : [{ ...notice, conversation }];
}

// One after another: each merges with what the one before it has shown.
let displaying = Promise.resolve();

/** Shows a notice for a socket event or for a push. It never rejects. */
export function showLocalPushNotification(news: SocketNews | PushNews): Promise<void> {
  const isPush = 'isInBackground' in news;
  if (!isPush) {
    const isAway = getStore().getState().app.currentStateApp === 'background';
    // Only socket events are held back, when the app is in the background or the person's state
    // asks for quiet. Pushes pass regardless. An unknown state doesn't hold anything back.
    if (isAway || UNDISTURBED.includes(news.userState?.idEstadoPersona)) return Promise.resolve();
  }
  // The new link replaces the tail of the queue at once, before any waiting, so calls keep their
  // order. The returned promise settles after this notice and those queued before it.
  displaying = displaying
    .then(async () => {
      const notice = isPush ? { ...(await fromPush(news.data)), urgent: true } : await fromSocket(news);
      // Read inside the queue, not when the call came in; otherwise two quick messages would both
      // miss each other. General notices never merge, so they skip the reading.
      const shown = notice.channel === CHANNELS.general ? [] : await notices.displayed();
      // Each is awaited before the next, which keeps a summary ahead of its first message.
      for (const merged of mergeWithShown(notice, shown)) await notices.show(merged);
    })
    // This one notice is lost; the next is not affected.
    .catch(() => {});
  return displaying;
}
