import type { Notice, Notices } from './notices';
import { expose } from './twins';

export type NoticesTwin = {
  shown: Notice[];
  scheduled: (Notice & { at: number })[];
  badge: number;
  /** The notice whose press opened the app. */
  initial: Notice | null;
};

const twin = expose('notices', { shown: [], scheduled: [], badge: 0, initial: null });

export const notices: Notices = {
  async show(notice) {
    twin.shown = [...twin.shown.filter(({ id }) => id === undefined || id !== notice.id), notice];
  },
  async schedule(notice, at) {
    const due = { ...notice, at };
    twin.scheduled = [...twin.scheduled.filter(({ id }) => id !== notice.id), due];
    setTimeout(() => {
      if (!twin.scheduled.includes(due)) return;
      void notices.cancelScheduled(notice.id);
      void notices.show(notice);
    }, at - Date.now());
  },
  async cancelScheduled(cancelled) {
    twin.scheduled = twin.scheduled.filter(({ id }) => id !== cancelled);
  },
  async cancelDisplayed() {
    twin.shown = [];
  },
  async cancelAll() {
    twin.scheduled = [];
    twin.shown = [];
  },
  async setBadge(count) {
    twin.badge = count;
  },
  async discardInitialNotification() {
    twin.initial = null;
  },
};
