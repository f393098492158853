import notifee, { AndroidCategory, AndroidImportance } from 'react-native-notify-kit';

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
  cancelDisplayed: () => notifee.cancelDisplayedNotifications(),
  cancelAll: () => notifee.cancelAllNotifications(),
  setBadge: (count) => notifee.setBadgeCount(count),
  discardInitialNotification: async () => void (await notifee.getInitialNotification().catch(() => null)),
};
