import { onSessionEnd } from '@/core/sessionScope';
import type { PickedImageRecord } from '@/platform/imagePicker';

/** By picture id, every picture that was inserted, those since deleted from the text included. */
export type EditorFiles = Record<string, PickedImageRecord & { idImage: string }>;

export type TypingStats = { statsTypingSecs: number; statsNumKeys: number };

export type EditorDataRecord = { text: string; files: EditorFiles; stats?: TypingStats };

let stored: Partial<EditorDataRecord> = {};

export function setEditorData({ text, files, stats }: EditorDataRecord) {
  stored = { text, files, stats };
}

/** The result of the editor that closed last. */
export const getEditorData = (): Partial<EditorDataRecord> => stored;

export function resetEditorData() {
  stored = {};
}

onSessionEnd(resetEditorData);
