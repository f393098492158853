/*
 * Joins the slices into the one reducer that the store runs on. The `slices` object is the single
 * source for both sides: its reducers are combined at run time, and its type is merged into the
 * core store module for the type checker. An action enters through `rootReducer`, which passes the
 * state on whole, or cut down to the router on "RESET", and the combined reducer then hands each
 * slice its own part. `createAppStore` builds the store on it, and `returnTo` puts it back after
 * swapping in a reducer that answers with a fixed state.
 */
import { combineReducers } from 'redux';
import { appSlice } from '@/core/appSlice';
import { drawerSlice } from '@/core/navigation/drawerSlice';
import { routerSlice } from '@/core/navigation/routerSlice';
import type { Action, RootState } from '@/core/store/store';
import { activitiesSlice } from '@/features/activities/activitiesSlice';
import { calendarsSlice } from '@/features/calendar/calendarsSlice';
import { audioPlayerSlice } from '@/features/chats/audioPlayerSlice';
import { chatsSlice } from '@/features/chats/chatsSlice';
import { contactCardsSlice } from '@/features/contacts/cards/contactCardsSlice';
import { phoneSlice } from '@/features/contacts/phoneSlice';
import { countdownSlice } from '@/features/countdown/countdownSlice';
import { entitiesSlice } from '@/features/entities/entitiesSlice';
import { downloadManagerSlice } from '@/features/files/downloadManagerSlice';
import { filesSlice } from '@/features/files/filesSlice';
import { foldersSlice } from '@/features/files/foldersSlice';
import { formsSlice } from '@/features/forms/formsSlice';
import { metaFormsSlice } from '@/features/forms/metaFormsSlice';
import { iconsSlice } from '@/features/home/desktop/iconsSlice';
import { widgetsSlice } from '@/features/home/lastActions/widgetsSlice';
import { incidencesSlice } from '@/features/incidences/incidencesSlice';
import { linksSlice } from '@/features/links/linksSlice';
import { searchSlice } from '@/features/links/search/searchSlice';
import { audioRoomsSlice } from '@/features/meetings/audioRoomsSlice';
import { meetingsSlice } from '@/features/meetings/meetingsSlice';
import { videoChatSlice } from '@/features/meetings/videoChatSlice';
import { messagesSlice } from '@/features/messages/messagesSlice';
import { groupsSlice } from '@/features/nets/groupsSlice';
import { keysValuesNetsSlice } from '@/features/nets/keysValuesNetsSlice';
import { netsSlice } from '@/features/nets/netsSlice';
import { unattendedProcessSlice } from '@/features/nets/unattendedProcessSlice';
import { notificationsSlice } from '@/features/notifications/notificationsSlice';
import { organizationChartSlice } from '@/features/people/organizationChartSlice';
import { organizationsSlice } from '@/features/people/organizationsSlice';
import { skillsSlice } from '@/features/people/skillsSlice';
import { teamsSlice } from '@/features/people/teamsSlice';
import { usersSlice } from '@/features/people/usersSlice';
import { quizSlice } from '@/features/quizzes/quizSlice';
import { votingSlice } from '@/features/quizzes/votingSlice';
import { recentContentSlice } from '@/features/recent/recentContentSlice';
import { deviceSlice } from '@/features/session/deviceSlice';
import { sessionsSlice } from '@/features/session/sessionsSlice';
import { userSlice } from '@/features/session/userSlice';
import { certificatesSlice } from '@/features/signatures/certificatesSlice';
import { signatureSlice } from '@/features/signatures/signatureSlice';
import { chatsSupportSlice } from '@/features/support/chatsSupportSlice';
import { tagsSlice } from '@/features/tags/tagsSlice';
import { tasksSlice } from '@/features/tasks/tasksSlice';
import { draftsSlice } from '@/features/timeline/drafts/draftsSlice';
import { workAreasSlice } from '@/features/workareas/workAreasSlice';
import { digitalDisconnectionSlice } from '@/features/worktime/disconnection/digitalDisconnectionSlice';
import { timesSlice } from '@/features/worktime/timesSlice';
import { errorsSlice } from '@/service/errors/errorsSlice';
import { socketSlice } from '@/service/socket/socketSlice';

/**
 * The key, not the slice's own name, decides where its part lies in the state: `drawerSlice` owns
 * `state.drawer`. Renaming a key moves that part, and a slice left out here gets neither state nor
 * actions from this reducer.
 */
const slices = {
  user: userSlice,
  activities: activitiesSlice,
  router: routerSlice,
  socket: socketSlice,
  nets: netsSlice,
  groups: groupsSlice,
  keysValuesNets: keysValuesNetsSlice,
  notifications: notificationsSlice,
  links: linksSlice,
  tags: tagsSlice,
  drawer: drawerSlice,
  files: filesSlice,
  chats: chatsSlice,
  organizations: organizationsSlice,
  messages: messagesSlice,
  device: deviceSlice,
  errors: errorsSlice,
  skills: skillsSlice,
  users: usersSlice,
  search: searchSlice,
  folders: foldersSlice,
  calendars: calendarsSlice,
  icons: iconsSlice,
  tasks: tasksSlice,
  forms: formsSlice,
  organizationChart: organizationChartSlice,
  entities: entitiesSlice,
  phone: phoneSlice,
  voting: votingSlice,
  app: appSlice,
  countdown: countdownSlice,
  signature: signatureSlice,
  certificates: certificatesSlice,
  teams: teamsSlice,
  meetings: meetingsSlice,
  incidences: incidencesSlice,
  digitalDisconnection: digitalDisconnectionSlice,
  chatsSupport: chatsSupportSlice,
  sessions: sessionsSlice,
  videoChat: videoChatSlice,
  audioRooms: audioRoomsSlice,
  quiz: quizSlice,
  downloadManager: downloadManagerSlice,
  widgets: widgetsSlice,
  recentContent: recentContentSlice,
  drafts: draftsSlice,
  audioPlayer: audioPlayerSlice,
  unattendedProcess: unattendedProcessSlice,
  workAreas: workAreasSlice,
  metaForms: metaFormsSlice,
  times: timesSlice,
  contactCards: contactCardsSlice,
};

/**
 * An interface can extend a named type but not a `typeof` expression, hence the alias. Being
 * derived from the object, it follows when a slice is added or removed.
 */
type AllSlices = typeof slices;

/**
 * Adds to the core module's `Slices` interface by declaration merging. This exists for the type
 * checker alone, so the core needs no run-time import of the features to know their types.
 */
declare module '@/core/store/store' {
  // The body stays empty because the members come from `AllSlices`. It has to be an interface,
  // since a type alias cannot be merged.
  interface Slices extends AllSlices {}
}

/**
 * Keeps each key and takes just the reducer out of its slice, so `{ user: userSlice }` becomes `{
 * user: userSlice.reducer }`.
 */
const reducers = Object.fromEntries(Object.entries(slices).map(([name, { reducer }]) => [name, reducer]));
/**
 * `Object.fromEntries` loses which key has which reducer, so the cast restores the state's type.
 * `Partial` admits the cut-down state of a reset: `combineReducers` passes undefined to a slice
 * whose key is missing, and the slice answers with its initial state.
 */
const combined = combineReducers(reducers) as (state: Partial<RootState> | undefined, action: Action) => RootState;

/** "RESET" starts every slice anew but the router, which goes on telling where the person is. */
export function rootReducer(state: RootState | undefined, action: Action): RootState {
  // From `{ router, user, chats }` a "RESET" passes on `{ router }` alone, so user and chats start
  // anew. The action itself still reaches the router's reducer too. Before there is any state, the
  // router is undefined as well and takes its initial value.
  return combined(action.type === 'RESET' ? { router: state?.router } : state, action);
}
