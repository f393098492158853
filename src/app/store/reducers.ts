import { combineReducers } from 'redux';
import { activitiesSlice } from '@/activities/activitiesSlice';
import { draftsSlice } from '@/activities/draftsSlice';
import { tagsSlice } from '@/activities/tagsSlice';
import { templatesSlice } from '@/activities/templatesSlice';
import { assistantSlice } from '@/assistant/assistantSlice';
import { calendarsSlice } from '@/calendar/calendarsSlice';
import { audioPlayerSlice } from '@/chats/audioPlayerSlice';
import { chatsSlice } from '@/chats/chatsSlice';
import { contactCardsSlice } from '@/contacts/contactCardsSlice';
import { phoneSlice } from '@/contacts/phoneSlice';
import { downloadManagerSlice } from '@/files/downloadManagerSlice';
import { filesSlice } from '@/files/filesSlice';
import { foldersSlice } from '@/files/foldersSlice';
import { formsSlice } from '@/forms/formsSlice';
import { metaFormsSlice } from '@/forms/metaFormsSlice';
import { templatesFormSlice } from '@/forms/templatesFormSlice';
import { drawerSlice } from '@/home/drawerSlice';
import { iconsSlice } from '@/home/iconsSlice';
import { recentContentSlice } from '@/home/recentContentSlice';
import { widgetsSlice } from '@/home/widgetsSlice';
import { incidencesSlice } from '@/incidences/incidencesSlice';
import { linksSlice } from '@/links/linksSlice';
import { searchSlice } from '@/links/searchSlice';
import { audioRoomsSlice } from '@/meetings/audioRoomsSlice';
import { meetingsSlice } from '@/meetings/meetingsSlice';
import { videoChatSlice } from '@/meetings/videoChatSlice';
import { messagesSlice } from '@/messages/messagesSlice';
import { groupsSlice } from '@/nets/groupsSlice';
import { invitationsSlice } from '@/nets/invitationsSlice';
import { keysValuesNetsSlice } from '@/nets/keysValuesNetsSlice';
import { netsSlice } from '@/nets/netsSlice';
import { unattendedProcessSlice } from '@/nets/unattendedProcessSlice';
import { notebooksSlice } from '@/notebooks/notebooksSlice';
import { deviceSlice } from '@/notifications/deviceSlice';
import { notificationsSlice } from '@/notifications/notificationsSlice';
import { organizationChartSlice } from '@/people/organizationChartSlice';
import { organizationsSlice } from '@/people/organizationsSlice';
import { skillsSlice } from '@/people/skillsSlice';
import { teamsSlice } from '@/people/teamsSlice';
import { usersSlice } from '@/people/usersSlice';
import { quizSlice } from '@/quizzes/quizSlice';
import { votingSlice } from '@/quizzes/votingSlice';
import { errorsSlice } from '@/service/errors/errorsSlice';
import { socketSlice } from '@/service/socket/socketSlice';
import { sessionsSlice } from '@/session/sessionsSlice';
import { userSlice } from '@/session/userSlice';
import { certificatesSlice } from '@/signatures/certificatesSlice';
import { signatureSlice } from '@/signatures/signatureSlice';
import { chatsSupportSlice } from '@/support/chatsSupportSlice';
import { tasksSlice } from '@/tasks/tasksSlice';
import { workAreasSlice } from '@/workareas/workAreasSlice';
import { digitalDisconnectionSlice } from '@/worktime/digitalDisconnectionSlice';
import { timesSlice } from '@/worktime/timesSlice';
import { appSlice } from '../appSlice';
import { entitiesSlice } from '../entities/entitiesSlice';
import { routerSlice } from '../navigation/routerSlice';
import type { Action } from './defineSlice';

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
  invitations: invitationsSlice.reducer,
  icons: iconsSlice.reducer,
  notebooks: notebooksSlice.reducer,
  tasks: tasksSlice.reducer,
  forms: formsSlice.reducer,
  organizationChart: organizationChartSlice.reducer,
  entities: entitiesSlice.reducer,
  phone: phoneSlice.reducer,
  voting: votingSlice.reducer,
  app: appSlice.reducer,
  assistant: assistantSlice.reducer,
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
  templates: templatesSlice.reducer,
};

export type RootState = { [Key in keyof typeof slices]: ReturnType<(typeof slices)[Key]> };

const combined = combineReducers(slices) as (state: Partial<RootState> | undefined, action: Action) => RootState;

/** "RESET" starts every slice anew but the router, which goes on telling where the person is. */
export function rootReducer(state: RootState | undefined, action: Action): RootState {
  return combined(action.type === 'RESET' ? { router: state?.router } : state, action);
}
