/*
 * Keeps a record of each background upload in a twin rather than showing a notice. Records stay in
 * the list after their upload has ended, and `pressCancel` calls the upload's own `onCancel`.
 */
import type { BeginBackgroundUpload } from './backgroundUpload';
import { expose } from './twins';

type ShownUpload = { id: string; title: string; text: string; percent: number; ended: boolean; pressCancel(): void };

/** The notice of every background upload, as it last read. */
export type BackgroundUploadTwin = { notices: ShownUpload[] };

const twin = expose('backgroundUpload', { notices: [] });

export const beginBackgroundUpload: BeginBackgroundUpload = ({ id, title, text, onCancel }) => {
  const notice = { id, title, text, percent: 0, ended: false, pressCancel: onCancel };
  twin.notices.push(notice);
  return {
    // Changes the pushed object itself, so the list needs no second write.
    progress: (percent) => void Object.assign(notice, { percent }),
    end: (outcome) => void Object.assign(notice, { text: outcome, ended: true }),
  };
};
