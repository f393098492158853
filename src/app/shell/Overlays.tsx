import type { ComponentType } from 'react';
import { DropdownAlertReport } from '@/features/calendar/components/DropdownAlertReport';
import { ChatKeeper } from '@/features/chats/components/ChatKeeper';
import { DownloadManager } from '@/features/files/download/DownloadManager';
import { InfoMessageModal } from '@/features/notifications/components/InfoMessageModal';
import { NotificationsRegister } from '@/features/notifications/components/NotificationsRegister';
import { ShareSelector } from '@/features/sharing/ShareSelector';
import { DigitalDisconnectionModal } from '@/features/worktime/disconnection/DigitalDisconnectionModal';
import { RemoteNotificationHandler } from '../links/RemoteNotificationHandler';

/**
 * What lives as long as the window without being a screen: modals that a push opens, players, listeners. Each is
 * mounted once the splash is left, also on the login screen; it reads what is due from the store and draws its body
 * only then. Later ones lie on top.
 */
const overlays: Record<string, ComponentType> = {
  DropdownAlertReport,
  NotificationsRegister,
  RemoteNotificationHandler,
  InfoMessageModal,
  ShareSelector,
  DigitalDisconnectionModal,
  DownloadManager,
  // One line each, as `name: Component`.
  chats: ChatKeeper,
};

export function Overlays() {
  return Object.entries(overlays).map(([name, Overlay]) => <Overlay key={name} />);
}
