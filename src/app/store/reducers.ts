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
import { templatesFormSlice } from '@/features/nets/templatesFormSlice';
import { unattendedProcessSlice } from '@/features/nets/unattendedProcessSlice';
import { notebooksSlice } from '@/features/notebooks/notebooksSlice';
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

const slices = {
  user: userSlice.reducer,
  activities: activitiesSlice.reducer,
  router: routerSlice.reducer,
  socket: socketSlice.reducer,
  nets: netsSlice.reducer,
  groups: groupsSlice.reducer,
  keysValuesNets: keysValuesNetsSlice.reducer,
  notifications: notificationsSlice.reducer,
  links: linksSlice.reducer,
  tags: tagsSlice.reducer,
  drawer: drawerSlice.reducer,
  files: filesSlice.reducer,
  chats: chatsSlice.reducer,
  organizations: organizationsSlice.reducer,
  messages: messagesSlice.reducer,
  device: deviceSlice.reducer,
  errors: errorsSlice.reducer,
  skills: skillsSlice.reducer,
  users: usersSlice.reducer,
  search: searchSlice.reducer,
  folders: foldersSlice.reducer,
  calendars: calendarsSlice.reducer,
  icons: iconsSlice.reducer,
  notebooks: notebooksSlice.reducer,
  tasks: tasksSlice.reducer,
  forms: formsSlice.reducer,
  organizationChart: organizationChartSlice.reducer,
  entities: entitiesSlice.reducer,
  phone: phoneSlice.reducer,
  voting: votingSlice.reducer,
  app: appSlice.reducer,
  countdown: countdownSlice.reducer,
  signature: signatureSlice.reducer,
  certificates: certificatesSlice.reducer,
  teams: teamsSlice.reducer,
  meetings: meetingsSlice.reducer,
  incidences: incidencesSlice.reducer,
  digitalDisconnection: digitalDisconnectionSlice.reducer,
  chatsSupport: chatsSupportSlice.reducer,
  sessions: sessionsSlice.reducer,
  videoChat: videoChatSlice.reducer,
  audioRooms: audioRoomsSlice.reducer,
  quiz: quizSlice.reducer,
  downloadManager: downloadManagerSlice.reducer,
  widgets: widgetsSlice.reducer,
  recentContent: recentContentSlice.reducer,
  drafts: draftsSlice.reducer,
  templatesForm: templatesFormSlice.reducer,
  audioPlayer: audioPlayerSlice.reducer,
  unattendedProcess: unattendedProcessSlice.reducer,
  workAreas: workAreasSlice.reducer,
  metaForms: metaFormsSlice.reducer,
  times: timesSlice.reducer,
  contactCards: contactCardsSlice.reducer,
};

type States = { [Key in keyof typeof slices]: ReturnType<(typeof slices)[Key]> };

declare module '@/core/store/store' {
  interface Slices extends States {}
}

const combined = combineReducers(slices) as (state: Partial<RootState> | undefined, action: Action) => RootState;

/** "RESET" starts every slice anew but the router, which goes on telling where the person is. */
export function rootReducer(state: RootState | undefined, action: Action): RootState {
  return combined(action.type === 'RESET' ? { router: state?.router } : state, action);
}
