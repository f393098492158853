import notifee, {
  AlarmType,
  AndroidCategory,
  AndroidImportance,
  AndroidNotificationSetting,
  TriggerType,
} from 'react-native-notify-kit';

export type NoticeChannel = { id: string; name: string; group?: { id: string; name: string } };

export type Notice = {
  /** A notice with the id of one that is shown replaces it. */
  id?: string;
  channel: NoticeChannel;
  title?: string;
  body: string;
  /** What a press hands back. */
  data: Record<string, string | number>;
};

export type Notices = {
  show(notice: Notice): Promise<void>;
  /** Shows it at that moment (epoch milliseconds), also when the app is closed by then. */
  schedule(notice: Notice & { id: string }, at: number): Promise<void>;
  cancelScheduled(id: string): Promise<void>;
  /** Also removes the pushes that the system displayed itself. Scheduled notices stay. */
  cancelDisplayed(): Promise<void>;
  /** The displayed and the scheduled ones. */
  cancelAll(): Promise<void>;
  setBadge(count: number): Promise<void>;
  /** The notice that opened the app is told once; after this nobody is told. */
  discardInitialNotification(): Promise<void>;
};

export const NOTICE_LOOK = { smallIcon: 'ic_notificacion', color: '#1479BB' };

/** Android drops a notice whose channel does not exist; creating one that does changes nothing. */
async function ensureChannel({ id, name, group }: NoticeChannel) {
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

export const notices: Notices = {
  async show({ channel, ...content }) {
    await ensureChannel(channel);
    await notifee.displayNotification({
      ...content,
      android: {
        ...NOTICE_LOOK,
        channelId: channel.id,
        category: AndroidCategory.MESSAGE,
        importance: AndroidImportance.HIGH,
        pressAction: { id: 'default', launchActivity: 'default' },
      },
    });
  },
  async schedule({ channel, ...content }, timestamp) {
    await ensureChannel(channel);
    // Android refuses an exact alarm without the person's leave; an inexact one may come late while the phone dozes.
    const mayBeExact = (await notifee.getNotificationSettings()).android.alarm === AndroidNotificationSetting.ENABLED;
    const type = mayBeExact ? AlarmType.SET_EXACT_AND_ALLOW_WHILE_IDLE : AlarmType.SET_AND_ALLOW_WHILE_IDLE;
    const android = {
      ...NOTICE_LOOK,
      channelId: channel.id,
      pressAction: { id: 'default', launchActivity: 'default' },
    };
    await notifee.createTriggerNotification(
      { ...content, android },
      { type: TriggerType.TIMESTAMP, timestamp, alarmManager: { type } },
    );
  },
  cancelScheduled: (id) => notifee.cancelNotification(id),
  cancelDisplayed: () => notifee.cancelDisplayedNotifications(),
  cancelAll: () => notifee.cancelAllNotifications(),
  setBadge: (count) => notifee.setBadgeCount(count),
  discardInitialNotification: async () => void (await notifee.getInitialNotification().catch(() => null)),
};
