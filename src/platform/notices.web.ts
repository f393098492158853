/*
 * Stands in for the phone's notices by keeping what is shown, scheduled and on the badge in a
 * twin, without displaying anything. A scheduled notice waits in its list until its timer passes
 * it to `show`. Presses and replies made on the twin go to the listener that `onEvent` stored.
 */
import type { Notice, NoticeEvent, Notices, ShownNotice } from './notices';
import { expose } from './twins';

export type NoticesTwin = {
  channels: string[];
  shown: ShownNotice[];
  scheduled: (ShownNotice & { at: number })[];
  badge: number;
  /** The notice whose press opened the app. */
  initial: ShownNotice | null;
  /** Both settle when the app has handled the event. */
  press(notice: ShownNotice): Promise<unknown>;
  reply(notice: ShownNotice, text: string): Promise<unknown>;
};

/**
 * Holds one listener: a later `onEvent` replaces it, and before the first one events resolve
 * without effect.
 */
let listener: ((event: NoticeEvent) => unknown) | undefined;
let lastId = 0;

const twin = expose('notices', {
  channels: [],
  shown: [],
  scheduled: [],
  badge: 0,
  initial: null,
  press: async (notice) => listener?.({ kind: 'press', notice }),
  reply: async (notice, text) => listener?.({ kind: 'reply', notice, text }),
});

/**
 * A given id is kept, which lets a notice replace its earlier self; the others get `notice-1`,
 * `notice-2` and so on.
 */
const stamped = (notice: Notice) => ({ ...notice, id: notice.id ?? `notice-${++lastId}`, shownAt: Date.now() });
const without = <Item extends ShownNotice>(list: Item[], id: string) => list.filter((notice) => notice.id !== id);

export const notices: Notices = {
  async createChannel({ id }) {
    twin.channels = [...new Set([...twin.channels, id])];
  },
  async show(given) {
    const notice = stamped(given);
    twin.shown = [...without(twin.shown, notice.id), notice];
  },
  async schedule(given, at) {
    const notice = { ...stamped(given), at };
    twin.scheduled = [...without(twin.scheduled, notice.id), notice];
    setTimeout(() => {
      // Looks for this very object: after a cancel, or a new schedule under the same id, the old
      // timer finds nothing and stops.
      if (!twin.scheduled.includes(notice)) return;
      twin.scheduled = without(twin.scheduled, notice.id);
      // `show` stamps the notice again, so `shownAt` becomes the time of showing while the id
      // stays.
      void notices.show(notice);
    }, at - Date.now());
  },
  displayed: async () => twin.shown,
  async cancel(id) {
    twin.shown = without(twin.shown, id);
    twin.scheduled = without(twin.scheduled, id);
  },
  async cancelDisplayed() {
    twin.shown = [];
  },
  async cancelAll() {
    twin.shown = [];
    twin.scheduled = [];
  },
  async setBadge(count) {
    twin.badge = count;
  },
  onEvent(given) {
    listener = given;
  },
  async takeInitial() {
    const { initial } = twin;
    twin.initial = null;
    return initial ?? undefined;
  },
};
