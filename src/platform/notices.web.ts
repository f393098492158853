import type { Notice, Notices } from './notices';
import { expose } from './twins';

export type NoticesTwin = {
  shown: Notice[];
  badge: number;
  /** The notice whose press opened the app. */
  initial: Notice | null;
};

const twin = expose('notices', { shown: [], badge: 0, initial: null });

export const notices: Notices = {
  async show(notice) {
    twin.shown = [...twin.shown.filter(({ id }) => id === undefined || id !== notice.id), notice];
  },
  async cancelDisplayed() {
    twin.shown = [];
  },
  async cancelAll() {
    twin.shown = [];
  },
  async setBadge(count) {
    twin.badge = count;
  },
  async discardInitialNotification() {
    twin.initial = null;
  },
};
