/*
 * Describes, as plain data, how each thing that can be started is labelled, coloured and opened.
 * An entry navigates through the function handed to `open`, so this data needs no more than the
 * type of `push`. Nothing here checks rights: whoever lists the entries does.
 */
import type { GlyphName } from '@/components/ui/icons/glyphs';
import type { AppColors } from '@/components/ui/theme';
import type { push } from '@/core/navigation/navigation';
import { getTypeCalendarId } from '@/features/calendar/CalendarUtils';
import type { TextKey } from '@/i18n';

export type Creation = {
  key: TextKey;
  color: keyof typeof AppColors;
  icon: GlyphName;
  open: (go: typeof push) => void;
};

/** What the plus button's general menu and the last actions' header can start. */
export const creations = {
  activity: {
    key: 'MSG_nueva_actividad',
    color: 'activityColor',
    icon: 'file-lines',
    // Empty parameters: no net or group is chosen beforehand, unlike an activity from a timeline.
    open: (go) => go('newActivityConfiguration', {}),
  },
  notebookPage: {
    key: 'MSG_nueva_pagina__LIBRETAS',
    color: 'noteColor',
    icon: 'note',
    open: (go) => go('newNotebookPage'),
  },
  task: { key: 'MSG_nueva_tarea__TAREAS', color: 'taskColor', icon: 'check', open: (go) => go('newTask') },
  message: { key: 'MSG_nuevo_mensaje', color: 'messageColor', icon: 'envelope', open: (go) => go('newMessage') },
  calendarEvent: {
    key: 'MSG_nuevo_evento',
    color: 'eventColor',
    icon: 'calendar-plus',
    // The date is taken inside `open`, since a menu may stay up past midnight before the press.
    open: (go) => go('newCalendarEvent', { idTypeCalendar: getTypeCalendarId('personal'), currentDay: new Date() }),
  },
  officeDocument: {
    key: 'MSG_nuevo_documento',
    color: 'documentColor',
    icon: 'file-word',
    open: (go) => go('newOfficeDocument'),
  },
  link: { key: 'MSG_nuevo_enlace_corto', color: 'linkColor', icon: 'link', open: (go) => go('manageLinks') },
} satisfies Record<string, Creation>;
