/*
 * Holds the lists of reset types for a full reset and for the two stages of an account switch, and
 * a thunk that dispatches such a list in order, or one action with its data. Each type is a
 * dispatch of its own, so subscribers can meet states in which only some slices are reset.
 */
import type { ActionType, Thunk } from './store';

const GLOBAL_RESETS: ActionType[] = [
  'APP_RESET',
  'ASSISTANT_TIMER_RESET',
  'ACTIVITIES_RESET',
  'AUDIO_ROOMS_RESET',
  'CALENDARS_RESET',
  'CHATS_RESET',
  'DEVICE_RESET',
  'FILES_RESET',
  'FOLDERS_RESET',
  'GROUPS_RESET',
  'ICONS_RESET',
  'KEYS_VALUES_NETS_RESET',
  'LINKS_RESET',
  'MEETINGS_RESET',
  'MESSAGES_RESET',
  'NETS_RESET',
  'NOTIFICATIONS_RESET',
  'ORGANIZATIONS_RESET',
  'SEARCH_RESET',
  'SKILLS_RESET',
  'TAGS_RESET',
  'TASKS_RESET',
  'USER_RESET',
  'USERS_RESET',
  'ORGANIZATION_CHART_RESET',
  'VOTING_RESET',
  'PHONE_RESET',
  'ENTITIES_RESET',
  'CERTIFICATES_RESET',
  'INCIDENCES_RESET',
  'CHATS_SUPPORT_RESET',
  'DRAWER_RESET',
  'TEAMS_RESET',
  'SESSIONS_RESET',
  'VIDEO_CHAT_RESET',
  'FORMS_RESET',
  'QUIZ_RESET',
  'DIGITAL_DISCONNECTION_RESET',
  'SOCKET_RESET',
  'RECENT_CONTEN_RESET',
  'WORK_AREAS_RESET',
  'METAFORMS_RESET',
  'TIMES_RESET',
  'SIGNATURE_RESET',
  'DRAFTS_RESET',
];

/**
 * These are taken out of the full list, so a type that is missing there has no effect here.
 * "SIGNATURE_RESET" is held back only until the switch has succeeded: `AFTER_SWITCH_RESETS` names
 * it again.
 */
const KEPT_AT_SWITCH: ActionType[] = [
  'APP_RESET',
  'DEVICE_RESET',
  'USER_RESET',
  'DRAWER_RESET',
  'SOCKET_RESET',
  'SIGNATURE_RESET',
];

/** Dispatched before the other account's data are asked for. */
export const SWITCH_RESETS = GLOBAL_RESETS.filter((type) => !KEPT_AT_SWITCH.includes(type));

/** Dispatched once a switch has succeeded: these would go on showing the other person's data. */
export const AFTER_SWITCH_RESETS: ActionType[] = [
  'SIGNATURE_RESET',
  'CONTACT_CARDS_RESET',
  'WIDGETS_RESET',
  'DOWNLOAD_MANAGER_RESET',
  'UNATTENDED_PROCESS_RESET',
  'APP_RESET_INFO_MESSAGE',
];

type Resets = { ids: readonly ActionType[] } | { id: ActionType; data?: unknown };

export const resetStates =
  (resets: Resets = { ids: GLOBAL_RESETS }): Thunk =>
  (dispatch) => {
    // The list form carries no data; an action that needs some goes through the `id` form.
    if ('ids' in resets) for (const type of resets.ids) dispatch({ type });
    else dispatch({ type: resets.id, data: resets.data });
  };
