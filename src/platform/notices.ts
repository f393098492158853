import notifee, {
  AlarmType,
  AndroidCategory,
  AndroidGroupAlertBehavior,
  AndroidImportance,
  AndroidNotificationSetting,
  AndroidStyle,
  EventType,
  type Notification,
  type NotificationAndroid,
  TriggerType,
} from 'react-native-notify-kit';
import { onNoticeEvent } from './noticeEvents';

export type NoticeChannel = { id: string; name: string; group?: { id: string; name: string } };

export type NoticePerson = { name: string; icon?: string };
export type NoticeMessage = { text: string; timestamp: number; person: NoticePerson; messageId?: string | number };

export type Notice = {
  /** A notice with the id of one that is shown replaces it. */
  id?: string;
  channel: NoticeChannel;
  title?: string;
  subtitle?: string;
  body: string;
  /** What a press hands back. */
  data: Record<string, string | number>;
  urgent?: boolean;
  /** The addresses of the sender's round picture, and of a big one under the text. */
  avatar?: string;
  picture?: string;
  conversation?: { person: NoticePerson; messages: NoticeMessage[] };
  /** With a `role`, the group has a summary, and only that alerts. */
  group?: { id: string; role?: 'summary' | 'member' };
  /** The label of a button that takes a typed answer. */
  replyLabel?: string;
};

export type ShownNotice = Notice & { id: string; shownAt: number };

export type NoticeEvent = { notice: ShownNotice } & ({ kind: 'press' } | { kind: 'reply'; text: string });

export type Notices = {
  createChannel(channel: NoticeChannel): Promise<void>;
  show(notice: Notice): Promise<void>;
  /** Shows it at that time, also if the app no longer runs. */
  schedule(notice: Notice, at: number): Promise<void>;
  displayed(): Promise<ShownNotice[]>;
  /** Whether it is displayed or scheduled. */
  cancel(id: string): Promise<void>;
  /** Also removes the pushes that the system displayed itself. Scheduled notices stay. */
  cancelDisplayed(): Promise<void>;
  /** The displayed and the scheduled ones. */
  cancelAll(): Promise<void>;
  setBadge(count: number): Promise<void>;
  /** A process that the system started for the event lives until the listener's promise settles. */
  onEvent(listener: (event: NoticeEvent) => unknown): void;
  /** The notice that opened the app is told once. */
  takeInitial(): Promise<ShownNotice | undefined>;
};

export const NOTICE_LOOK = { smallIcon: 'ic_notificacion', color: '#1479BB' };

const REPLY = 'reply';

/** Android drops a notice whose channel does not exist; creating one that does changes nothing. */
async function createChannel({ id, name, group }: NoticeChannel) {
  if (group) await notifee.createChannelGroup(group);
  await notifee.createChannel({
    id,
    name,
    ...(group && { groupId: group.id }),
    sound: 'default',
    importance: AndroidImportance.HIGH,
    vibration: true,
  });
}

/** The library reads texts as HTML: a plain one would lose its line breaks, and whatever follows a "<". */
export const asNoticeText = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('\n', '<br>');

// The library refuses a member that is present but undefined.
const personOf = ({ name, icon }: NoticePerson) => ({ name: name || ' ', ...(icon && { icon }) });

function styleOf({ picture, conversation }: Notice): NotificationAndroid['style'] {
  if (!conversation) return picture ? { type: AndroidStyle.BIGPICTURE, picture } : undefined;
  const messages = conversation.messages.map(({ text, timestamp, person }) => ({
    text: asNoticeText(text || ' '),
    timestamp,
    person: personOf(person),
  }));
  return { type: AndroidStyle.MESSAGING, person: personOf(conversation.person), messages };
}

/** The system hands back only a part of what it shows, so each notice carries itself in its data. */
function toSystem(notice: Notice): Notification {
  const { id, channel, title = '', subtitle, body, data, urgent, avatar, group, replyLabel } = notice;
  const style = styleOf(notice);
  return {
    ...(id && { id }),
    title: asNoticeText(title),
    ...(subtitle && { subtitle: asNoticeText(subtitle) }),
    body: asNoticeText(body),
    data: { ...data, notice: JSON.stringify({ ...notice, shownAt: Date.now() }) },
    android: {
      ...NOTICE_LOOK,
      channelId: channel.id,
      category: AndroidCategory.MESSAGE,
      importance: urgent ? AndroidImportance.HIGH : AndroidImportance.DEFAULT,
      pressAction: { id: 'default', launchActivity: 'default' },
      ...(avatar && { largeIcon: avatar, circularLargeIcon: true }),
      ...(style && { style }),
      ...(group && { groupId: group.id }),
      ...(group?.role && {
        groupSummary: group.role === 'summary',
        groupAlertBehavior: AndroidGroupAlertBehavior.SUMMARY,
      }),
      ...(replyLabel && { actions: [{ title: replyLabel, pressAction: { id: REPLY }, input: true }] }),
    },
  };
}

/** Nothing for an upload's progress, or for a push that the system displayed itself. */
function fromSystem(shown: Notification | undefined): ShownNotice | undefined {
  const content = shown?.data?.notice;
  return typeof content === 'string' ? { ...JSON.parse(content), id: shown?.id } : undefined;
}

export const notices: Notices = {
  createChannel,
  async show(notice) {
    await createChannel(notice.channel);
    await notifee.displayNotification(toSystem(notice));
  },
  async schedule(notice, timestamp) {
    await createChannel(notice.channel);
    // Android refuses an exact alarm without the person's leave; an inexact one may come late while the phone dozes.
    const mayBeExact = (await notifee.getNotificationSettings()).android.alarm === AndroidNotificationSetting.ENABLED;
    const type = mayBeExact ? AlarmType.SET_EXACT_AND_ALLOW_WHILE_IDLE : AlarmType.SET_AND_ALLOW_WHILE_IDLE;
    const trigger = { type: TriggerType.TIMESTAMP, timestamp, alarmManager: { type } } as const;
    await notifee.createTriggerNotification(toSystem(notice), trigger);
  },
  displayed: async () =>
    (await notifee.getDisplayedNotifications()).flatMap(({ notification }) => fromSystem(notification) ?? []),
  cancel: (id) => notifee.cancelNotification(id),
  cancelDisplayed: () => notifee.cancelDisplayedNotifications(),
  cancelAll: () => notifee.cancelAllNotifications(),
  setBadge: (count) => notifee.setBadgeCount(count),
  onEvent: (listener) =>
    onNoticeEvent(({ type, detail }) => {
      const notice = fromSystem(detail.notification);
      if (!notice) return;
      if (type === EventType.PRESS) return listener({ kind: 'press', notice });
      if (type !== EventType.ACTION_PRESS || detail.pressAction?.id !== REPLY) return;
      return listener({ kind: 'reply', notice, text: detail.input ?? '' });
    }),
  takeInitial: async () => fromSystem((await notifee.getInitialNotification().catch(() => null))?.notification),
};
