/*
 * Collects the sandbox's feature objects, one per area of the application, into a single ordered
 * array. No work is done here beyond importing them: what a feature contributes is defined in its
 * own module, as activities shows with a seed function that fills a new world and a map of named
 * methods that answer calls. The array is the meeting point of the two, so a feature module that
 * exists but is not listed adds nothing through it. The imports are sorted by path and their order
 * carries no meaning, while the order inside the array does.
 */
import type { Feature } from './core/feature';
import { wrapping } from './core/wrapping';
import { activities } from './features/activities/activities';
import { app } from './features/app';
import { assistant } from './features/assistant';
import { calendars } from './features/calendar/calendars';
import { events } from './features/calendar/events';
import { catalogues } from './features/catalogues/catalogues';
import { chats } from './features/chats/chats';
import { chatMessages } from './features/chats/messages';
import { contactCards } from './features/contacts/contactCards';
import { phone } from './features/contacts/phone';
import { visits } from './features/contacts/visits';
import { dailyPicture } from './features/dailyPicture';
import { fileHost } from './features/files/fileHost';
import { fileLists } from './features/files/fileLists';
import { folders } from './features/files/folders';
import { forms } from './features/forms/forms';
import { metaforms } from './features/forms/metaforms';
import { demoHome } from './features/home/demoHome';
import { desktop } from './features/home/desktop';
import { recentContent } from './features/home/recents';
import { upcoming } from './features/home/upcoming';
import { scopes } from './features/incidences/scopes';
import { tickets } from './features/incidences/tickets';
import { links } from './features/links/links';
import { search } from './features/links/search';
import { meetingsAndRooms } from './features/meetings';
import { messages } from './features/messages/messages';
import { groups } from './features/nets/groups';
import { invitations } from './features/nets/invitations';
import { netMembership } from './features/nets/members';
import { nets } from './features/nets/nets';
import { netServices } from './features/nets/services';
import { notebooks } from './features/notebooks';
import { demoNotifications } from './features/notifications/demoNotifications';
import { notifications } from './features/notifications/notifications';
import { pushService } from './features/notifications/pushService';
import { pages } from './features/pages';
import { directories } from './features/people/directories';
import { organisations } from './features/people/organisations';
import { skills } from './features/people/skills';
import { teams } from './features/people/teams';
import { presence } from './features/presence';
import { personalData } from './features/profile/personalData';
import { profile } from './features/profile/profile';
import { signatures } from './features/signatures/signatures';
import { guestInvitations } from './features/signIn/guestInvitations';
import { linkedAccounts } from './features/signIn/linkedAccounts';
import { login } from './features/signIn/login';
import { openSessions } from './features/signIn/openSessions';
import { passwordReminders } from './features/signIn/reminders';
import { secondFactor } from './features/signIn/secondFactor';
import { support } from './features/supportChats';
import { taskContents } from './features/tasks/contents';
import { taskPanel } from './features/tasks/panel';
import { tasks } from './features/tasks/writing';
import { userDefaults } from './features/userDefaults';
import { votes } from './features/votes';
import { workAreaCards } from './features/workareas/cards';
import { workAreas } from './features/workareas/workAreas';
import { chronometers } from './features/worktime/chronometers';
import { disconnection } from './features/worktime/disconnection';

/**
 * Position matters here because seeding builds on what earlier entries have put in the world.
 * Activities, for instance, creates threads with fixed ids 1 to 300, and a feature that looks one
 * of those up while seeding needs them to exist already. A new feature therefore belongs somewhere
 * between activities and the closing pair, and after any feature whose seeded data it reads.
 * Moving an entry is a change of behaviour even though the type checker accepts it, since the
 * element type says nothing about order. The names in the middle are not alphabetical, so do not
 * sort them mechanically.
 */
export const features: Feature[] = [
  // First, since other features seed what hangs from its threads.
  activities,
  app,
  assistant,
  calendars,
  events,
  catalogues,
  chatMessages,
  chats,
  chronometers,
  dailyPicture,
  contactCards,
  directories,
  disconnection,
  fileHost,
  fileLists,
  folders,
  signatures,
  forms,
  links,
  search,
  desktop,
  upcoming,
  messages,
  guestInvitations,
  linkedAccounts,
  login,
  nets,
  groups,
  invitations,
  netMembership,
  netServices,
  notifications,
  openSessions,
  organisations,
  pages,
  passwordReminders,
  phone,
  personalData,
  presence,
  profile,
  pushService,
  recentContent,
  secondFactor,
  skills,
  teams,
  userDefaults,
  notebooks,
  meetingsAndRooms,
  votes,
  support,
  visits,
  workAreas,
  metaforms,
  tickets,
  scopes,
  tasks,
  workAreaCards,
  taskPanel,
  taskContents,
  wrapping,
  // Last, since they point at what the others have seeded.
  demoHome,
  demoNotifications,
];
