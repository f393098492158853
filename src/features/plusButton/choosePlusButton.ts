/*
 * Decides from the route, the place and the person's rights what the plus button offers, and
 * returns it as plain props without rendering or navigating. `choosePlusButton` picks by route;
 * what it picks builds either a lone button with `single` or a menu with `entry` and `menu`, and
 * null means no button. Routes open through the `push` that is passed in, and forms through the
 * callbacks in the props, in both cases not before a press.
 */
import type { FloatingActionButtonProps } from '@/components/ui/layout/FloatingActionButton';
import type { FloatingActionIcon, FloatingActionOption } from '@/components/ui/layout/FloatingActionOption';
import { AppColors, type ColorName } from '@/components/ui/theme';
import type { push } from '@/core/navigation/navigation';
import { canPublish, canWriteGroupForm, hasGroupForms, hasOnlyForm } from '@/features/nets/GroupUtils';
import { esRedVisitas } from '@/features/nets/netKinds';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { type TextKey, t } from '@/i18n';
import { type Creation, creations } from './creations';

interface Place {
  net?: NetRecord;
  group?: GroupRecord;
}

export interface PlusButtonProps extends Place {
  currentRoute?: string;
  addForm?: (request: Place & { ids?: GroupRecord['idsFormulariosPlantillas'] }) => void;
  addGroupForm?: (request: Place) => void;
  canCreateTask?: boolean;
  canCreateNotebookPages?: boolean;
  canCreateCalendarEvents?: boolean;
  canCreateMessages?: boolean;
  canCreateChats?: boolean;
  canCreateDifussionChats?: boolean;
  canCreateChatsWithPeopleNotOnQuelva?: boolean;
  /**
   * Read on the `timeline` route alone.
   */
  hideActionButton?: boolean;
  /**
   * Reaches the general menu alone.
   */
  offsetY?: number;
}

type Push = typeof push;
type Choice = FloatingActionButtonProps | null;

const FORM: FloatingActionIcon = { typeIcon: 'quelva', name: 'glyph-quelva-formularios', size: 25 };
const ACTIVITY: FloatingActionIcon = { name: 'file-lines', size: 25 };

function entry(
  key: TextKey,
  color: ColorName,
  icon: FloatingActionIcon | FloatingActionIcon['name'],
  action: () => void,
) {
  return {
    key,
    title: t(key),
    color: AppColors[color],
    icon: typeof icon === 'string' ? { name: icon } : icon,
    action,
  };
}

const single = (key: TextKey, color: ColorName, icon: FloatingActionIcon, onPress: () => void): Choice => ({
  label: t(key),
  buttonColor: AppColors[color],
  icon,
  onPress,
});

/**
 * Rights that are missing or false leave falsy entries, which drop out here. With none left there
 * is no button, rather than one that opens an empty menu.
 */
function menu(entries: (FloatingActionOption | false | undefined)[], looks: FloatingActionButtonProps): Choice {
  const options = entries.filter((option) => !!option);
  return options.length > 0 ? { options, ...looks } : null;
}

function chatMenu(props: PlusButtonProps, push: Push) {
  const { canCreateChats: chats, canCreateChatsWithPeopleNotOnQuelva: guests, canCreateDifussionChats } = props;
  // The invitation entry needs both rights: `guests` without `chats` adds nothing. Broadcasting
  // stands by itself, so it can be the menu's one entry.
  return menu(
    [
      chats && entry('MSG_nueva_conversacion', 'primary', 'user', () => push('newChat')),
      chats &&
        guests &&
        entry('MSG_nueva_conversacion_por_invitacion', 'primary', 'user-visor', () => push('newInvitationChat')),
      chats && entry('MSG_nuevo_grupo', 'primary', 'users', () => push('newGroupChat')),
      canCreateDifussionChats &&
        entry('MSG_difusion', 'primary', 'megaphone', () => push('newGroupChat', { type: 'diffusion' })),
    ],
    { bgColor: 'transparent' },
  );
}

function timelineButton({ net, group, addForm, addGroupForm }: PlusButtonProps, push: Push) {
  // Comes first because a visits net overrides whatever the group allows, its rights included.
  if (net && esRedVisitas(net))
    return single('MSG_nueva_visita', 'activityColor', ACTIVITY, () => push('newVisit', { net }));

  const formOnly = hasOnlyForm(group);
  const groupForm = canWriteGroupForm(group);
  // A form-only group counts as having forms even when its list is empty; the form entry then asks
  // for `[]`.
  const forms = formOnly || hasGroupForms(group);
  // In a group, having forms is not enough: the right to publish, form-only use or the group's own
  // form must let the person in. Without a group nothing is refused.
  if (group && !canPublish(group) && !formOnly && !groupForm) return null;

  const newActivity = () => push('newActivityConfiguration', { net, group });
  const newForm = () => addForm?.({ ids: group?.idsFormulariosPlantillas, net, group });
  // Past these two returns the menu has at least two entries: a group form is joined by the form
  // entry or a new activity, and without a group form both of those remain.
  if (!groupForm && formOnly) return single('MSG_formulario', 'link', FORM, newForm);
  if (!groupForm && !forms) return single('MSG_nueva_actividad', 'activityColor', ACTIVITY, newActivity);
  return menu(
    [
      !formOnly && entry('MSG_nueva_actividad', 'buttonBlue', ACTIVITY, newActivity),
      groupForm && entry('MSG_formulario_del_grupo', 'primary', FORM, () => addGroupForm?.({ net, group })),
      forms && entry('MSG_formulario', 'link', FORM, newForm),
    ],
    { buttonColor: AppColors.activeElementList },
  );
}

function generalMenu(props: PlusButtonProps, push: Push) {
  const offer = ({ key, color, icon, open }: Creation) => entry(key, color, icon, () => open(push));
  return menu(
    [
      offer(creations.activity),
      props.canCreateMessages && offer(creations.message),
      props.canCreateTask && offer(creations.task),
      props.canCreateNotebookPages && offer(creations.notebookPage),
      props.canCreateCalendarEvents && offer(creations.calendarEvent),
      offer(creations.officeDocument),
      offer(creations.link),
    ],
    { offsetY: props.offsetY },
  );
}

/** What a screen's plus button is: nothing, a single button (`onPress`) or a menu (`options`). */
export function choosePlusButton(props: PlusButtonProps, push: Push): Choice {
  // A missing or unlisted route falls to the general menu, so a screen that should have no button
  // needs its own case, as `shareWith` has.
  switch (props.currentRoute) {
    case 'chat':
      return chatMenu(props, push);
    case 'timeline':
      return props.hideActionButton ? null : timelineButton(props, push);
    case 'timelineMessages':
      if (!props.canCreateMessages) return null;
      return single('MSG_nuevo_mensaje', 'messageColor', { name: 'envelope', size: 25 }, () => push('newMessage'));
    case 'shareWith':
      return null;
    default:
      return generalMenu(props, push);
  }
}
