/*
 * Translates between palette names and colour values, and reads notes that arrive through a chat.
 */
import { notebookPagesPalette } from '@/components/ui/ColorUtils';
import { push } from '@/core/navigation/navigation';
import type { NotebookPageRecord, NoteMessageRecord } from './records';

const DEFAULT_COLOR = 'lightyellow';
const COLORS = Object.entries(notebookPagesPalette);

export const getColorName = (value?: string) => COLORS.find(([, own]) => own === value)?.[0] ?? DEFAULT_COLOR;

/**
 * Searching the palette's own entries, instead of indexing it by name, makes a name such as
 * "constructor" fall back to the default.
 */
export const getPageColor = (name?: string): string =>
  COLORS.find(([own]) => own === name)?.[1] ?? notebookPagesPalette[DEFAULT_COLOR];

const OLD_TITLE_START = "<span class='titulo'><b>";
const OLD_TITLE_END = '</b></span></br></br>';

function parseNote(texto: string): NoteMessageRecord | undefined {
  try {
    const note: unknown = JSON.parse(texto);
    // Text such as 42 or null is valid JSON but no note, so it is read as plain text instead.
    return note && typeof note === 'object' ? note : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Parsed notes can hold values of any type; those that are not strings become empty.
 */
const words = (value: unknown) => (typeof value === 'string' ? value : '');

/** A note travels through a chat as JSON; older ones did as HTML, the title first. */
export function getNotebookPageFormChatMessage(texto = '') {
  const note = parseNote(texto);
  if (note) return { title: words(note.titulo), text: words(note.texto), color: getPageColor(note.color) };
  // Without the end mark the whole text becomes the title. Later marks belong to the body, so the
  // rest is joined with them again.
  const [title = '', ...rest] = texto.split(OLD_TITLE_END);
  return { title: title.replace(OLD_TITLE_START, ''), text: rest.join(OLD_TITLE_END), color: getPageColor() };
}

export const openNotebookPage = (notebookPage: NotebookPageRecord) => push('newNotebookPage', { notebookPage });
