import type { Id } from '@/core/utils/sameId';

export type NotebookRecord = { idLibreta: Id; nombre?: string };

/** What is written on a page, and what a note in a chat carries. `color` is a name of the page palette. */
export type NoteMessageRecord = { titulo?: string; texto?: string; color?: string };

export type NotebookPageRecord = NoteMessageRecord & {
  idPagina: Id;
  libreta?: NotebookRecord;
  marcador?: { idMarcador: Id };
};
