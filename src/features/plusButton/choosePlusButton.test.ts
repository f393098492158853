/*
 * Checks which plus button a screen gets, mostly as a table: a case gives the props, `pressAll`
 * presses whatever `choosePlusButton` returned, and the recorded route or form names are compared
 * with the expected text, list or null. The order in a list is the order of the menu's entries.
 * Route parameters don't show in those names, so a second test reads them from a mocked `push`.
 */
import { expect, test, vi } from 'vitest';
import type { GroupRecord } from '@/features/nets/records';
import { t } from '@/i18n';
import { choosePlusButton, type PlusButtonProps } from './choosePlusButton';

/** Presses everything the button offers and tells what happened: one text for a single button, a list for a menu. */
function pressAll(props: PlusButtonProps) {
  const done: string[] = [];
  const button = choosePlusButton(
    {
      // An array in a template joins with commas: `[8, 9]` gives `form 8,9`, and an empty list
      // leaves nothing after the space.
      addForm: ({ ids }) => done.push(`form ${ids}`),
      addGroupForm: () => done.push('groupForm'),
      ...props,
    },
    (...[name]) => void done.push(name),
  );
  if (!button) return null;
  button.onPress?.();
  for (const { action } of button.options ?? []) action?.();
  // A button with `onPress` gives bare text and one with `options` a list, so a menu of one entry,
  // `['newGroupChat']`, can't pass for a single button.
  return button.onPress ? done[0] : done;
}

const ACTIVITY = 'newActivityConfiguration';
const visits = { idRed: 4, tipoRed: { idTipoRed: 20 } };
const publishes = { permisos: { puedePublicar: true } };
/**
 * Fields in `group` go over the base group, which carries no `permisos` and so no right to publish
 * until `publishes` is spread in.
 */
const inGroup = (group: Partial<GroupRecord>) => ({
  currentRoute: 'timeline',
  net: { idRed: 3 },
  group: { idGrupo: 2, ...group },
});
const chats = { canCreateChats: true, canCreateChatsWithPeopleNotOnQuelva: true, canCreateDifussionChats: true };

test.each<[string, PlusButtonProps, ReturnType<typeof pressAll>]>([
  ['own timeline', { currentRoute: 'timeline' }, ACTIVITY],
  ['a net that is still locked', { currentRoute: 'timeline', net: visits, hideActionButton: true }, null],
  ['a visits net, whatever the group', { ...inGroup({}), net: visits }, 'newVisit'],
  ['a group without rights, even with forms', inGroup({ idsFormulariosPlantillas: [8] }), null],
  [
    'a group with only empty forms',
    inGroup({ ...publishes, idFormularioPlantilla: -1, idsFormulariosPlantillas: [0, null] }),
    ACTIVITY,
  ],
  ['a group with forms', inGroup({ ...publishes, idsFormulariosPlantillas: [8, 9] }), [ACTIVITY, 'form 8,9']],
  ['a form-only group', inGroup({ usoFormularios: 'solo', idsFormulariosPlantillas: [8] }), 'form 8'],
  [
    'a form-only group with its own form',
    inGroup({ usoFormularios: 'solo', idFormularioPlantilla: 7, idsFormulariosPlantillas: [] }),
    ['groupForm', 'form '],
  ],
  ['a group form without the right to publish', inGroup({ idFormularioPlantilla: 7 }), [ACTIVITY, 'groupForm']],
  [
    'a group form and forms',
    inGroup({ idFormularioPlantilla: 7, idsFormulariosPlantillas: [8] }),
    [ACTIVITY, 'groupForm', 'form 8'],
  ],
  [
    'chats with every right',
    { currentRoute: 'chat', ...chats },
    ['newChat', 'newInvitationChat', 'newGroupChat', 'newGroupChat'],
  ],
  ['chats with broadcasts alone', { currentRoute: 'chat', ...chats, canCreateChats: false }, ['newGroupChat']],
  ['chats without rights', { currentRoute: 'chat' }, null],
  ['choosing a chat to share into', { currentRoute: 'shareWith', ...chats }, null],
  ['messages', { currentRoute: 'timelineMessages', canCreateMessages: true }, 'newMessage'],
  ['messages without the right', { currentRoute: 'timelineMessages' }, null],
  ['home without rights', {}, [ACTIVITY, 'newOfficeDocument', 'manageLinks']],
  [
    'home with every right',
    { canCreateMessages: true, canCreateTask: true, canCreateNotebookPages: true, canCreateCalendarEvents: true },
    [ACTIVITY, 'newMessage', 'newTask', 'newNotebookPage', 'newCalendarEvent', 'newOfficeDocument', 'manageLinks'],
  ],
])('%s', (_, props, expected) => {
  expect(pressAll(props)).toEqual(expected);
});

test('routes get their parameters, an event the moment of the press', () => {
  const push = vi.fn();
  // Looks the option up by its translated title. A missing one gives undefined and no press, and
  // the list of calls below then comes out short.
  const choose = (props: PlusButtonProps, title: string) =>
    choosePlusButton(props, push)?.options?.find((option) => option.title === title)?.action;
  const { net, group, ...timeline } = inGroup({ idFormularioPlantilla: 7 });
  // Chosen before the clock is set and pressed after: a date taken while the menu was built would
  // be the real today, not 6 May 2031 (month 4 counts from 0).
  const newEvent = choose({ canCreateCalendarEvents: true }, t('MSG_nuevo_evento'));
  vi.useFakeTimers({ now: new Date(2031, 4, 6) });

  newEvent?.();
  choose({ currentRoute: 'chat', ...chats }, t('MSG_difusion'))?.();
  choose({ ...timeline, net, group }, t('MSG_nueva_actividad'))?.();

  expect(push.mock.calls).toEqual([
    ['newCalendarEvent', { idTypeCalendar: 1, currentDay: new Date(2031, 4, 6) }],
    ['newGroupChat', { type: 'diffusion' }],
    [ACTIVITY, { net, group }],
  ]);
});
