import type { ComponentType } from 'react';
import type { ScreenProps, TableRouteName } from './params';

export { TabNavigator } from '@/home/screens/TabNavigator';
export { LaunchView } from '@/session/screens/LaunchView';

type Screens = { [Name in TableRouteName]?: () => Promise<ComponentType<ScreenProps<Name>>> };

/** The code of each route, loaded when the route is first shown. A route that is missing here says so to the person. */
export const screens: Screens = {
  activeUserAccount: async () => (await import('@/session/screens/ActiveUserAccount')).ActiveUserAccount,
  imagePreview: async () => (await import('@/components/ui/imagePreview/ImagePreview')).ImagePreview,
  log: async () => (await import('@/service/log/Log')).Log,
  aboutApp: async () => (await import('@/people/screens/AboutApp')).AboutApp,
  advanceConfiguration: async () => (await import('@/people/screens/AdvanceConfiguration')).AdvanceConfiguration,
  help: async () => (await import('@/people/screens/Help')).Help,
  personalStatus: async () => (await import('@/people/screens/PersonalStatus')).PersonalStatus,
  skills: async () => (await import('@/people/screens/Skills')).Skills,
  organization: async () => (await import('@/people/screens/Organization')).Organization,
  organizationChart: async () => (await import('@/people/screens/OrganizationChart')).OrganizationChart,
  team: async () => (await import('@/people/screens/Team')).Team,
  newTeam: async () => (await import('@/people/screens/NewTeam')).NewTeam,
  deleteTeam: async () => (await import('@/people/screens/DeleteTeam')).DeleteTeam,
  userInfo: async () => (await import('@/people/screens/UserInfo')).UserInfo,
  configuration: async () => (await import('@/people/screens/Configuration')).Configuration,
  initialAssistant: async () => (await import('@/session/screens/InitialAssistant')).InitialAssistant,
  profile: async () => (await import('@/people/screens/Profile')).Profile,
  myPayroll: async () => (await import('@/people/screens/MyPayroll')).MyPayroll,
  login: async () => (await import('@/session/screens/Login')).Login,
  passwordReset: async () => (await import('@/session/screens/PasswordReset')).PasswordReset,
  quelvaInvitation: async () => (await import('@/session/screens/QuelvaInvitation')).QuelvaInvitation,
  recoverPassword: async () => (await import('@/session/screens/ActiveUserAccount')).ActiveUserAccount,
  scanner: async () => (await import('@/session/screens/Scanner')).Scanner,
  security: async () => (await import('@/session/screens/Security')).Security,
  sessions: async () => (await import('@/session/screens/Sessions')).Sessions,
  switchAccount: async () => (await import('@/session/screens/SwitchAccount')).SwitchAccount,
  associateAccount: async () => (await import('@/session/screens/AssociateAccount')).AssociateAccount,
  textEditor: async () => (await import('@/components/editor/screens/TextEditor')).TextEditor,
  webViewContent: async () => (await import('@/components/editor/webView/WebViewContent')).WebViewContent,
};
