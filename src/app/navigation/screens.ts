/*
 * Ties route names to the components that draw them. `built` is the table itself, checked by
 * `satisfies` against `Screens` without losing its exact keys; `BuiltRoute` is taken from those
 * keys, and `screens` exports the same object under the looser type, where a route may have no
 * entry. Adding a screen means an import and a row, and the compiler then compares its props with
 * the route's parameters. The table holds no state and checks no rights: whoever navigates does
 * that beforehand.
 */
import type { ComponentType } from 'react';
import { TextEditor } from '@/components/editor/screens/TextEditor';
import { WebViewContent } from '@/components/editor/webView/WebViewContent';
import type { ScreenProps, TableRouteName } from '@/core/navigation/params';
import { ListElementsScreen } from '@/features/activities/elements/ListElements';
import { PollNet } from '@/features/activities/screens/PollNet';
import { QuirboAssistant } from '@/features/assistant/screens/QuirboAssistant';
import { CalendarActivityEvents } from '@/features/calendar/screens/CalendarActivityEvents';
import { CalendarEvent } from '@/features/calendar/screens/CalendarEvent';
import { CalendarGroupsView } from '@/features/calendar/screens/CalendarGroupsView';
import { CalendarReportForm } from '@/features/calendar/screens/CalendarReportForm';
import { CalendarReports } from '@/features/calendar/screens/CalendarReports';
import { CalendarView } from '@/features/calendar/screens/CalendarView';
import { ImportEventFormFile } from '@/features/calendar/screens/ImportEventFormFile';
import { NewCalendar } from '@/features/calendar/screens/NewCalendar';
import { NewCalendarEvent } from '@/features/calendar/screens/NewCalendarEvent';
import { ChatFiles } from '@/features/chats/screens/ChatFiles';
import { ChatInvitationsPending } from '@/features/chats/screens/ChatInvitationsPending';
import { ChatWrapper, ShareWith } from '@/features/chats/screens/ChatWrapper';
import { Conversation } from '@/features/chats/screens/Conversation';
import { ListPersonReactions } from '@/features/chats/screens/ListPersonReactions';
import { MembersChat } from '@/features/chats/screens/MembersChat';
import { NewChat } from '@/features/chats/screens/NewChat';
import { NewGroupChat } from '@/features/chats/screens/NewGroupChat';
import { NewInvitationChat } from '@/features/chats/screens/NewInvitationChat';
import { VideoCallView } from '@/features/chats/screens/VideoCallView';
import { ContactCard } from '@/features/contacts/screens/ContactCard';
import { ContactCardConfiguration } from '@/features/contacts/screens/ContactCardConfiguration';
import { ContactCardConfigureColors } from '@/features/contacts/screens/ContactCardConfigureColors';
import { ContactCardList } from '@/features/contacts/screens/ContactCardList';
import { ContactsCanCall } from '@/features/contacts/screens/ContactsCanCall';
import { ListCalls } from '@/features/contacts/screens/ListCalls';
import { NewVisit } from '@/features/contacts/screens/NewVisit';
import { CarouselFiles } from '@/features/explorer/screens/CarouselFiles';
import { Collabora } from '@/features/explorer/screens/Collabora';
import { EditFilename } from '@/features/explorer/screens/EditFilename';
import { FileExplorer } from '@/features/explorer/screens/FileExplorer';
import { Files } from '@/features/explorer/screens/Files';
import { Folders } from '@/features/explorer/screens/Folders';
import { Groups } from '@/features/explorer/screens/Groups';
import { MessagesUsers } from '@/features/explorer/screens/MessagesUsers';
import { NewOfficeDocument } from '@/features/explorer/screens/NewOfficeDocument';
import { FileWebViewVisor } from '@/features/files/screens/FileWebViewVisor';
import { ImagePreview } from '@/features/files/screens/ImagePreview';
import { NewFolder } from '@/features/files/screens/NewFolder';
import { Form } from '@/features/forms/screens/Form';
import { FormFiles } from '@/features/forms/screens/FormFiles';
import { FormGroup } from '@/features/forms/screens/FormGroup';
import { FormHistory } from '@/features/forms/screens/FormHistory';
import { FormTable } from '@/features/forms/screens/FormTable';
import { InfoMetaForm } from '@/features/forms/screens/InfoMetaForm';
import { MetaForm } from '@/features/forms/screens/MetaForm';
import { MetaForms } from '@/features/forms/screens/MetaForms';
import { NewFormTableRecord } from '@/features/forms/screens/NewFormTableRecord';
import { IconsFolder } from '@/features/home/desktop/IconsDesktop';
import { IslandsSelector } from '@/features/home/screens/IslandsSelector';
import { Incidence } from '@/features/incidences/screens/Incidence';
import { Incidences } from '@/features/incidences/screens/Incidences';
import { IncidencesManageScopeSections } from '@/features/incidences/screens/IncidencesManageScopeSections';
import { IncidencesManageScopes } from '@/features/incidences/screens/IncidencesManageScopes';
import { IncidencesManageScopeUsers } from '@/features/incidences/screens/IncidencesManageScopeUsers';
import { IncidencesSupervisorMode } from '@/features/incidences/screens/IncidencesSupervisorMode';
import { IncidencesWrapper } from '@/features/incidences/screens/IncidencesWrapper';
import { NewIncidence } from '@/features/incidences/screens/NewIncidence';
import { NewScopeIncidences } from '@/features/incidences/screens/NewScopeIncidences';
import { ChangeLink } from '@/features/links/screens/ChangeLink';
import { Links } from '@/features/links/screens/Links';
import { ManageLinks } from '@/features/links/screens/ManageLinks';
import { NewLink } from '@/features/links/screens/NewLink';
import { Search } from '@/features/links/screens/Search';
import { Meeting } from '@/features/meetings/screens/Meeting';
import { Messages } from '@/features/messages/screens/Messages';
import { NewMessageView } from '@/features/messages/screens/NewMessageView';
import { TimelineMessages } from '@/features/messages/screens/TimelineMessages';
import { EmailClient } from '@/features/nets/screens/EmailClient';
import { GroupsNet } from '@/features/nets/screens/GroupsNet';
import { InfoMembersNet } from '@/features/nets/screens/InfoMembersNet';
import { InfoNet } from '@/features/nets/screens/InfoNet';
import { InviteMembersNet } from '@/features/nets/screens/InviteMembersNet';
import { InviteMembersNetInGroups } from '@/features/nets/screens/InviteMembersNetInGroups';
import { NetsView } from '@/features/nets/screens/NetsView';
import { NewNet } from '@/features/nets/screens/NewNet';
import { NewNetGroup } from '@/features/nets/screens/NewNetGroup';
import { SuggestMembersNet } from '@/features/nets/screens/SuggestMembersNet';
import { SuggestMembersNetInGroups } from '@/features/nets/screens/SuggestMembersNetInGroups';
import { TimelineNet } from '@/features/nets/screens/TimelineNet';
import { TransferNet } from '@/features/nets/screens/TransferNet';
import { NewNotebookPage } from '@/features/notebooks/screens/NewNotebookPage';
import { Notifications } from '@/features/notifications/screens/Notifications';
import { SetupAlerts } from '@/features/notifications/screens/SetupAlerts';
import { DeleteTeam } from '@/features/people/screens/DeleteTeam';
import { NewTeam } from '@/features/people/screens/NewTeam';
import { Organization } from '@/features/people/screens/Organization';
import { OrganizationChart } from '@/features/people/screens/OrganizationChart';
import { PersonalStatus } from '@/features/people/screens/PersonalStatus';
import { Skills } from '@/features/people/screens/Skills';
import { Team } from '@/features/people/screens/Team';
import { UserInfo } from '@/features/people/screens/UserInfo';
import { ActiveUserAccount } from '@/features/session/screens/ActiveUserAccount';
import { InitialAssistant } from '@/features/session/screens/InitialAssistant';
import { MyPayroll } from '@/features/session/screens/MyPayroll';
import { PasswordReset } from '@/features/session/screens/PasswordReset';
import { QuelvaInvitation } from '@/features/session/screens/QuelvaInvitation';
import { Scanner } from '@/features/session/screens/Scanner';
import { Security } from '@/features/session/screens/Security';
import { Sessions } from '@/features/session/screens/Sessions';
import { AboutApp } from '@/features/settings/screens/AboutApp';
import { AdvanceConfiguration } from '@/features/settings/screens/AdvanceConfiguration';
import { AssociateAccount } from '@/features/settings/screens/AssociateAccount';
import { Configuration } from '@/features/settings/screens/Configuration';
import { Help } from '@/features/settings/screens/Help';
import { Profile } from '@/features/settings/screens/Profile';
import { SwitchAccount } from '@/features/settings/screens/SwitchAccount';
import { Autofirma } from '@/features/signatures/screens/Autofirma';
import { CertificatesWrapperView } from '@/features/signatures/screens/CertificatesWrapperView';
import { InfoCertificate } from '@/features/signatures/screens/InfoCertificate';
import { NewCertificate } from '@/features/signatures/screens/NewCertificate';
import { RequestSignature } from '@/features/signatures/screens/RequestSignature';
import { SignatureDrawer } from '@/features/signatures/screens/SignatureDrawer';
import { SignatureImagePosition } from '@/features/signatures/screens/SignatureImagePosition';
import { SignatureImageSelector } from '@/features/signatures/screens/SignatureImageSelector';
import { SignatureSelector } from '@/features/signatures/screens/SignatureSelector';
import { SignFile } from '@/features/signatures/screens/SignFile';
import { NewTaskView } from '@/features/tasks/screens/NewTaskView';
import { TaskInfo } from '@/features/tasks/screens/TaskInfo';
import { Tasks } from '@/features/tasks/screens/Tasks';
import { TasksPanelView } from '@/features/tasks/screens/TasksPanelView';
import { Activities } from '@/features/timeline/screens/Activities';
import { ActivityNote } from '@/features/timeline/screens/ActivityNote';
import { ActivityReadedNotification } from '@/features/timeline/screens/ActivityReadedNotification';
import { ListFilesActivity } from '@/features/timeline/screens/ListFilesActivity';
import { NewActivity } from '@/features/timeline/screens/NewActivity';
import { NewActivityConfiguration } from '@/features/timeline/screens/NewActivityConfiguration';
import { NewActivityTemplateVariables } from '@/features/timeline/screens/NewActivityTemplateVariables';
import { TemplatePreview } from '@/features/timeline/screens/TemplatePreview';
import { Templates } from '@/features/timeline/screens/Templates';
import { Timeline } from '@/features/timeline/screens/Timeline';
import { NewWorkArea } from '@/features/workareas/screens/NewWorkArea';
import { WorkAreaBoard } from '@/features/workareas/screens/WorkAreaBoard';
import { WorkAreaSelector } from '@/features/workareas/screens/WorkAreaSelector';
import { WorkAreas } from '@/features/workareas/screens/WorkAreas';
import { WorkAreaUsers } from '@/features/workareas/screens/WorkAreaUsers';
import { NewSchedule } from '@/features/worktime/screens/NewSchedule';
import { NewTime } from '@/features/worktime/screens/NewTime';
import { Schedules } from '@/features/worktime/screens/Schedules';
import { TimeNotes } from '@/features/worktime/screens/TimeNotes';
import { Times } from '@/features/worktime/screens/Times';
import { TimesEditInterval } from '@/features/worktime/screens/TimesEditInterval';
import { TimesIntervals } from '@/features/worktime/screens/TimesIntervals';
import { Log } from '../Log';

/**
 * For each route the component must accept `ScreenProps` of that same name, so a row that pairs a
 * route with a screen expecting other parameters does not compile. For example, `taskInfo` has to
 * give a component that takes `ScreenProps<'taskInfo'>`. The question mark lets routes go without
 * a row, which obliges whoever reads `screens` to handle undefined. A key outside `TableRouteName`
 * is refused as well.
 */
type Screens = { [Name in TableRouteName]?: () => ComponentType<ScreenProps<Name>> };

/** The screen of each route; the arrow keeps its code from running until it is shown. */
const built = {
  // The same component also serves `recoverPassword`, so a change to it affects both routes.
  activeUserAccount: () => ActiveUserAccount,
  imagePreview: () => ImagePreview,
  // Takes a list even for a single file: a link to one file sends `files` with one element.
  carouselFiles: () => CarouselFiles,
  fileWebViewVisor: () => FileWebViewVisor,
  editFilename: () => EditFilename,
  // A link to the section 'filesystem' comes here with no parameters, so the screen has to open
  // without a starting folder.
  fileExplorer: () => FileExplorer,
  files: () => Files,
  messagesUsers: () => MessagesUsers,
  // A link to a folder brings the net already read, and `goBackIcon: true` with it.
  groups: () => Groups,
  folders: () => Folders,
  newFolder: () => NewFolder,
  newOfficeDocument: () => NewOfficeDocument,
  collabora: () => Collabora,
  requestSignature: () => RequestSignature,
  signFile: () => SignFile,
  signatureSelector: () => SignatureSelector,
  // The route's name is shorter than the component's. Callers navigate by the key, so the
  // component can be renamed freely, but the key can't.
  certificates: () => CertificatesWrapperView,
  newCertificate: () => NewCertificate,
  infoCertificate: () => InfoCertificate,
  signatureDrawer: () => SignatureDrawer,
  // In these three rows key and component are named differently, and just `autofirmaSign` leads to
  // `Autofirma`; the other two pick the image and its position.
  autofirmaSelectImageSignature: () => SignatureImageSelector,
  autofirmaSignatureImagePosition: () => SignatureImagePosition,
  autofirmaSign: () => Autofirma,
  log: () => Log,
  // A link to create a task tests `canCreateTask` before it comes here. The row itself doesn't
  // repeat that test, so any new way in needs its own.
  newTask: () => NewTaskView,
  videoCall: () => VideoCallView,
  // `openPressed` compares the current route with this name, written there in a plain list of
  // strings. If the key is renamed without that list, the compiler stays silent and a press while
  // the notices are open pushes them a second time.
  notifications: () => Notifications,
  setupAlerts: () => SetupAlerts,
  pollNet: () => PollNet,
  // The link that prints a net also ends here, with the `net` read beforehand.
  emailClient: () => EmailClient,
  infoNet: () => InfoNet,
  newNet: () => NewNet,
  nets: () => NetsView,
  incidencesManageScopeUsers: () => IncidencesManageScopeUsers,
  incidencesManageScopeSections: () => IncidencesManageScopeSections,
  newScopeIncidences: () => NewScopeIncidences,
  incidencesManageScopes: () => IncidencesManageScopes,
  newIncidence: () => NewIncidence,
  incidence: () => Incidence,
  incidences: () => Incidences,
  incidencesSupervisorMode: () => IncidencesSupervisorMode,
  incidencesWrapper: () => IncidencesWrapper,
  formHistory: () => FormHistory,
  infoMetaForm: () => InfoMetaForm,
  // Links send the form's record along with its id and `kittyPride`, so the record has already
  // been read once when the screen mounts.
  metaForm: () => MetaForm,
  metaForms: () => MetaForms,
  changeLink: () => ChangeLink,
  links: () => Links,
  manageLinks: () => ManageLinks,
  newLink: () => NewLink,
  // Both the kind 'busqueda' and the section 'buscador' lead here. `searchText` is undefined when
  // the link carries no text.
  search: () => Search,
  // This screen comes from the module of the home desktop's icons, not from a screen module of its
  // own.
  iconsFolder: () => IconsFolder,
  islandsSelector: () => IslandsSelector,
  timeline: () => Timeline,
  // Another case where the module, `ListElements`, and what it exports for the route are named
  // differently.
  listElements: () => ListElementsScreen,
  listFilesActivity: () => ListFilesActivity,
  newActivity: () => NewActivity,
  newActivityConfiguration: () => NewActivityConfiguration,
  newActivityTemplateVariables: () => NewActivityTemplateVariables,
  templatePreview: () => TemplatePreview,
  templates: () => Templates,
  // Links read the activity first to learn whether it still exists, but pass just `idActivity`, so
  // the screen has to get the activity by that id.
  activities: () => Activities,
  activityNote: () => ActivityNote,
  activityReadedNotification: () => ActivityReadedNotification,
  // Two routes share `Meeting`. Despite its name, `newMeeting` also receives existing meetings: a
  // link to one pushes it with the `meeting` that was read, so the screen can't take this route to
  // mean an empty form.
  newMeeting: () => Meeting,
  meeting: () => Meeting,
  // A link to an existing page lands here too, through `openNotebookPage`, so the route serves for
  // more than creating pages.
  newNotebookPage: () => NewNotebookPage,
  newNetGroup: () => NewNetGroup,
  groupsNet: () => GroupsNet,
  transferNet: () => TransferNet,
  infoMembersNet: () => InfoMembersNet,
  suggestMembersNetInGroups: () => SuggestMembersNetInGroups,
  suggestMembersNet: () => SuggestMembersNet,
  inviteMembersNetInGroups: () => InviteMembersNetInGroups,
  inviteMembersNet: () => InviteMembersNet,
  timelineNet: () => TimelineNet,
  // The sections 'scheduler' and 'calendar' both lead to this route, without parameters.
  calendar: () => CalendarView,
  // Links pass an event that has been through `getEventsCalendar`, not the record as the server
  // gave it. Other callers have to send that same mapped form.
  calendarEvent: () => CalendarEvent,
  newCalendarEvent: () => NewCalendarEvent,
  newCalendar: () => NewCalendar,
  // This key speaks of editing and the component of a view, so search by the key when looking for
  // who opens it.
  editCalendarGroups: () => CalendarGroupsView,
  calendarEventsActivity: () => CalendarActivityEvents,
  calendarReportForm: () => CalendarReportForm,
  calendarReports: () => CalendarReports,
  importEventFormFile: () => ImportEventFormFile,
  timelineMessages: () => TimelineMessages,
  // Takes a list of ids, not of records: a link to message 1 sends `idsMessages: [1]`. The screen
  // therefore can't count on the message having been read, or on its existing.
  messages: () => Messages,
  // For links, `canCreateMessages` is tested before the push, as with new tasks.
  newMessage: () => NewMessageView,
  form: () => Form,
  formGroup: () => FormGroup,
  formTable: () => FormTable,
  newFormTableRecord: () => NewFormTableRecord,
  formFiles: () => FormFiles,
  aboutApp: () => AboutApp,
  advanceConfiguration: () => AdvanceConfiguration,
  help: () => Help,
  personalStatus: () => PersonalStatus,
  skills: () => Skills,
  organization: () => Organization,
  organizationChart: () => OrganizationChart,
  // The fallback of a pressed message whose chat can't be read. `openChat` knows this name as a
  // string, so that it doesn't push the list over itself.
  chat: () => ChatWrapper,
  // Comes from the same module as `ChatWrapper`, so loading either route's code brings in the
  // other's.
  shareWith: () => ShareWith,
  // Receives both `chat` and `idChat`. A pressed message may replace one conversation with another
  // under this same name, so the route's name alone doesn't tell which chat is open; the id does.
  // On iOS the screen is also left out of the bottom inset, by a list of plain strings that has to
  // follow any renaming.
  conversation: () => Conversation,
  membersChat: () => MembersChat,
  newChat: () => NewChat,
  newGroupChat: () => NewGroupChat,
  newInvitationChat: () => NewInvitationChat,
  chatInvitationsPending: () => ChatInvitationsPending,
  chatFiles: () => ChatFiles,
  listPersonReactions: () => ListPersonReactions,
  team: () => Team,
  newTeam: () => NewTeam,
  deleteTeam: () => DeleteTeam,
  // The parameter `currentUser` is the person whose page is shown. A link fills it with whoever
  // `getUserById` found, who need not be the one signed in.
  userInfo: () => UserInfo,
  configuration: () => Configuration,
  initialAssistant: () => InitialAssistant,
  profile: () => Profile,
  myPayroll: () => MyPayroll,
  // Exempt from `ScreenWrapper` on every platform, so this screen has to keep its content clear of
  // the bottom bar itself.
  passwordReset: () => PasswordReset,
  quelvaInvitation: () => QuelvaInvitation,
  // The second route to `ActiveUserAccount`. With one component behind two names, any difference
  // between them has to come from the route or its parameters.
  recoverPassword: () => ActiveUserAccount,
  scanner: () => Scanner,
  security: () => Security,
  // Like `notifications`, this name is repeated as a string in `openPressed`, to avoid opening the
  // sessions on top of themselves.
  sessions: () => Sessions,
  switchAccount: () => SwitchAccount,
  associateAccount: () => AssociateAccount,
  tasks: () => Tasks,
  // Links bring the whole `task`, not its id, because it has to be read anyway to know that it
  // still exists.
  taskInfo: () => TaskInfo,
  // The section 'tareas' opens this panel, not the `tasks` route, which is a different screen.
  tasksPanel: () => TasksPanelView,
  textEditor: () => TextEditor,
  workAreaSelector: () => WorkAreaSelector,
  times: () => Times,
  newTime: () => NewTime,
  timesIntervals: () => TimesIntervals,
  timesEditInterval: () => TimesEditInterval,
  timeNotes: () => TimeNotes,
  schedules: () => Schedules,
  newSchedule: () => NewSchedule,
  workAreas: () => WorkAreas,
  newWorkArea: () => NewWorkArea,
  workAreaUsers: () => WorkAreaUsers,
  contactsCanCall: () => ContactsCanCall,
  newVisit: () => NewVisit,
  contactCard: () => ContactCard,
  contactCardList: () => ContactCardList,
  contactCardConfiguration: () => ContactCardConfiguration,
  contactCardConfigureColors: () => ContactCardConfigureColors,
  listCallsActivity: () => ListCalls,
  // Expects the `workArea` record, which links read by its id before opening the board.
  workAreaBoard: () => WorkAreaBoard,
  quirbo: () => QuirboAssistant,
  webViewContent: () => WebViewContent,
} satisfies Screens;

/**
 * Just the names that have a row, unlike `TableRouteName`. This works because `built` is checked
 * with `satisfies`; annotated as `Screens`, its keys would be those of the whole type, whether or
 * not a screen exists for them.
 */
export type BuiltRoute = keyof typeof built;

/** A route that is missing here opens a screen that says so. */
export const screens: Screens = built;
