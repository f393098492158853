/*
 * Holds the shared look of the app in three layers: the palette AppColors, the text styles
 * AppFonts built from one base, and AppStyles, which combines both with spacing for whole
 * elements. Everything is computed once when the module loads, including the choices that depend
 * on isIOS, and each layer reads the ones above it, so their order matters. Values are copied by
 * spreading: a change to `base` reaches the fonts and headings made from it, unless they set that
 * property themselves.
 */
import { StyleSheet, type TextStyle } from 'react-native';
import { isIOS } from '@/platform/os';

/** Six-digit values must stay six-digit: screens append two digits of opacity to them. */
export const AppColors = {
  // General
  background: '#FFFFFF',
  primary: '#1479BB',
  secondary: '#17233D',
  white: '#FFFFFF',
  black: '#000000',
  error: '#E74C3C',
  success: '#5CB85C',
  warning: '#ffbc00',
  highlight: '#E8387C',
  highlightWithOpacity: 'rgba(232, 56, 124, 0.5)',
  like: '#E8387C',
  gray: '#cccccc',
  lightGray: '#F4F4F4',
  lightGray2: '#FAFAFA',
  darkGray: '#999999',
  darkGrayWithOpacity: 'rgba(153, 153, 153, 0.5)',
  darkGrayWithOpacityTimer: 'rgba(153, 153, 153, 0.8)',
  actionButtonOpacity: 'rgba(0, 0, 0, 0.1)',
  favorite: '#FF9864',
  link: '#0277BB',
  notification: '#282828',
  searchBarIcon: '#86939e',
  statusBar: '#003b5c',
  border: '#cccccc',
  organigrama: '#2163BD',
  chatBackgroundColor: '#ECE5DD',
  selectedItem: '#FFF3A9',
  fileForm: '#f0f8ff',
  activeElementList: '#4c93c2',
  primaryWithOpacity: 'rgba(24, 94, 160, 0.5)',
  notificationDelete: '#f56469',
  activityAcuseDeRecibo: '#EEE',
  eventDefault: '#ff7f50',
  blockquote: '#f86466',
  myActivityNote: '#ffffe8',
  myActivityNoteIcon: '#e7e79d',
  navigationHeader: '#fafafa',
  sidebarHeaderSection: '#e0e0e0',
  placeholder: '#a9a9a9',
  closeIconColor: '#5f6368',
  statusBarColor: '#003b5c',

  // Buttons
  buttonAccept: '#D63372',
  buttonCancel: '#6c757d',
  buttonPink: '#E8387C',
  buttonBlue: '#03a9f4',
  buttonGreen: '#4caf50',
  buttonRed: '#db4437',
  buttonPurple: '#9c27b0',
  buttonDeepPurple: '#7C4DFF',
  buttonYellow: '#ffc400',

  // Forms and texts
  formTextColor: '#242424',
  borderInputColor: '#bdc6cf',
  labelFormColor: '#86939e',
  textPrimary: '#222222',
  textSecondary: '#777777',

  // Quotations
  citaHeaderUsername: '#727272',
  citaMessageSubject: '#e67e22',
  citaActivityHeader: '#0d47a1',
  citaCommentHeader: '#1565c0',
  citaMessageHeader: '#00838f',
  citaIncidenceHeader: '#e00187',

  // Counter badges
  badgeNotifications: '#E74C3C',
  badgeNotificationsChatsSupport: '#0097a7',

  // Entity kinds
  activityColor: '#45A5E6',
  noteColor: '#FFC266',
  taskColor: '#8ACC47',
  messageColor: '#E65C5C',
  eventColor: '#40B2FF',
  documentColor: '#44ADA1',
  linkColor: '#506FC1',
  timesColor: '#00731e',

  // File kinds
  fileAudio: '#d0782a',
  fileCode: '#24488a',
  fileImage: '#1f9651',
  fileText: '#2573a7',
  fileVideo: '#7b3598',
  fileZip: '#bb530f',
  fileEncript: '#ff5600',
  filePdf: '#f30008',
  fileExcel: '#1e9550',
  filePresentation: '#f44336',

  // Chat presence, looked up by the name of the state
  disconnected: '#cccccc',
  connected: '#2196f3',
  inline: '#27ae60',
  inactive: '#f39c12',
  writting: '#27ae60',

  // Chats
  messageBox: '#FFFFFF',
  messageSelfBox: '#bee7ff',
  messageText: '#222222',
  messageTextDelete: '#929191',
  messageSelfText: '#444',
  messageHour: '#888',
  messageReplyText: '#222222',
  highlightMessage: 'rgba(255, 0, 99, 0.2)',
  chatHeader: '#ef6c00',
  meetingHeader: '#1565c0',
  audioRoomHeader: '#2e7d32',
  chatMemberOwner: '#c58201',
  chatMemberSupervisor: '#0277BD',

  // Tasks
  taskPriority1: '#b4daff',
  taskPriority2: '#90D0FF',
  taskPriority3: '#999999',
  taskPriority4: '#ff9e00',
  taskPriority5: '#ff7374',
  taskStateWaiting: '#B3E5FC',
  taskStateDoing: '#FCECB3',
  taskStateDone: '#B3FCB8',
  taskStateNotDone: '#FCB3B3',
  taskStateCanceled: '#f0f0f0',
  postponeTask: 'rgba(255, 255, 255, 0.7)',
  taskNumSeq: '#b76502',
  taskSubtaskInfoBg: '#B3E5FC',
  taskSubtaskInfoText: '#1479bb',
  taskInfoForm: '#952f00',
  taskIsInicidence: '#FAC95F',

  // Moods
  nada: '#888',
  muyMal: '#ff0000',
  mal: '#ffa500',
  normal: '#E8BB00',
  bien: '#27AE60',
  muyBien: '#006400',
  colorMoodGood: '#66bb6a',
  colorMoodRegular: '#00acc1',
  colorMoodBad: '#e65100',
  colorMoodSpecial: '#daa520',

  // Signatures
  waitingToSign: 'orange',
  signatureRejected: 'red',
  signed: '#27ae60',
  colorSignaturePanel: '#8ec4e3',

  // Reactions
  reactionLike: '#E8387C',
  reactionDone: '#F27D0A',
  reactionPositiveVote: '#0277BD',
  reactionNegativeVote: '#FD3737',
  reactionSmile: '#8CC63E',
  reactionSurprise: '#ffc400',
  reactionPoo: '#7A5901',

  // Roles
  gestor: '#4caf50',
  basicUser: '#ffa501',
  supervisor: '#26AD60',
  vip: '#FFBC00',

  // Incidences
  incidenceVote: '#EEEEEE',
  incidenceVoteBottom: '#CCCCCC',
  incidenceVoteMime: '#BBDEFB',
  incidenceVoteBottomMime: '#8bc7f8',
  incidenceVoteReport: '#d1fbd9',
  incidenceVoteBottomReport: '#a2f7b2',
  incidenceStateWaiting: '#d7f0fb',
  incidenceStateDoing: '#fcecb3',
  incidenceStateCanceled: 'dimgray',
  incidenceStateDone: '#b3fcb8',
  incidenceStateCloseForzed: '#ea4f85',

  // Digital disconnection
  initialStateDigitalDisconnection: 'cadetblue',
  warningStateDigitalDisconnection: 'darkorange',
  errorStateDigitalDisconnection: 'darkred',

  // Audio rooms
  walkieTalkie: '#ff595e',

  // Nets
  redFinanciera: '#F06292',
  redEncriptada: '#BA68C8',
  redEncuesta: '#B0BEC5',
  redBaja: '#E74C3C',
  redObsoleta: '#f47836',
  redSuspendida: '#233bac',

  // Templates
  personalTemplate: '#8f301f',
  publicTemplate: '#b300c0',
  onlyManagersTemplate: '#999999',
  systemVariableTemplate: '#fae0fa',
  variableTemplate: '#e0f7fa',
  variableSelectedTemplate: '#e0fae2',
  variableErrorTemplate: '#E74C3C',
} as const;

/**
 * Follows the palette by itself: a new key is accepted at once, and a removed or renamed one fails
 * to compile wherever it is used as a ColorName.
 */
export type ColorName = keyof typeof AppColors;

/**
 * Size of plain text and of h5. The sizes of the other headings are written out in AppFonts and do
 * not grow with it.
 */
const BASE_SIZE = 14;
/**
 * Adds a third to sizes up to 20 and a tenth to larger ones, then drops the fraction: 14 gives
 * 18.62 and so 18, while 28 gives 30.8 and so 30. The change of factor makes a step: 20 gives 26,
 * but 21 only 23. Through `heading`, h1 of 24.5 gets the 30 of size 28, and h3 of 17.5 gets the 23
 * of size 21.
 */
const lineHeightOf = (size: number) => Math.trunc(size + size * (size > 20 ? 0.1 : 0.33));

/**
 * `as const` here and below keeps values such as '500' and 'italic' literal; widened to string
 * they would no longer satisfy TextStyle in AppFonts.
 */
const base = { fontFamily: 'Roboto', fontSize: BASE_SIZE, lineHeight: lineHeightOf(BASE_SIZE) } as const;
/**
 * Serves both `b` and `strong`. Most headings in AppStyles do not use this weight but set their
 * own 800.
 */
const bold = { ...base, fontWeight: '500' } as const;
/**
 * Shared by `i` and `em`, so a change here alters both tags.
 */
const italic = { ...base, fontStyle: 'italic' } as const;
/**
 * Replaces only the font family, so code keeps the size 14 and line height 18 of the text around
 * it. Menlo is a font of iOS; elsewhere the generic monospace is asked for.
 */
const monospace = { ...base, fontFamily: isIOS ? 'Menlo' : 'monospace' } as const;

/** A heading takes the line height of the next larger one. */
const heading = (fontSize: number, nextSize: number) => ({ ...base, fontSize, lineHeight: lineHeightOf(nextSize) });

/** Text styles, by the name of the HTML tag that they draw. */
export const AppFonts = {
  base,
  b: bold,
  strong: bold,
  i: italic,
  em: italic,
  u: { ...base, textDecorationLine: 'underline' },
  pre: monospace,
  code: monospace,
  a: { ...base, color: AppColors.link },
  h1: heading(24.5, 28),
  h2: heading(21, 24.5),
  h3: heading(17.5, 21),
  h4: heading(15.4, 17.5),
  h5: base,
} as const satisfies Record<string, TextStyle>;

/**
 * Body text in the light weight 300, unlike `base`, which sets neither weight nor colour. It goes
 * into AppStyles both as it is and, with a margin below, as `p`.
 */
const baseText = { ...base, color: AppColors.textPrimary, fontWeight: '300' } as const;

/** Spread into the style of a screen's content, it keeps that readable and centred on a tablet. */
export const pageColumn = { alignSelf: 'center', width: '100%', maxWidth: 640 } as const;

/**
 * Shared styles for screens, forms and side panels. Components put them first in a style array and
 * override single properties after them, as the sidebar rows do with the padding of 10, so a
 * property added here also reaches users that do not override it. The headings take size and line
 * height from AppFonts but set weight and margins themselves. The background of loadingContent is
 * AppColors.primary written out with opacity: #1479BB is 20, 121, 187, so the two must be changed
 * together.
 */
export const AppStyles = StyleSheet.create({
  container: { flex: 1, flexDirection: 'column', backgroundColor: AppColors.background },
  containerCentered: { alignItems: 'center', justifyContent: 'center' },
  baseText,
  p: { ...baseText, marginBottom: 8 },
  h1: { ...AppFonts.h1, fontWeight: '800', marginBottom: 4 },
  h2: { ...AppFonts.h2, fontWeight: '800', marginBottom: 4 },
  h3: { ...AppFonts.h3, fontWeight: '500', marginBottom: 4 },
  h4: { ...AppFonts.h4, fontWeight: '800', marginBottom: 4 },
  h5: { ...AppFonts.h5, fontWeight: '800', marginTop: 4, marginBottom: 4 },
  loadingWrapper: {
    position: 'absolute',
    top: 0,
    left: 0,
    width: '100%',
    height: '100%',
    backgroundColor: 'transparent',
    zIndex: 1,
  },
  loadingContent: { padding: 30, backgroundColor: 'rgba(20, 121, 187, 0.8)', borderRadius: 5 },
  headerTitle: {
    fontSize: 18,
    color: AppColors.primary,
    ...(isIOS ? { fontWeight: '600' } : { fontFamily: 'sans-serif-medium', fontWeight: 'normal' }),
  },
  formLabel: { color: AppColors.labelFormColor, fontSize: 16, fontWeight: 'normal' },
  formInputStyle: { fontSize: 14 },
  formItemWrapper: { marginHorizontal: 10, marginBottom: 10 },
  formItemDisabled: { color: AppColors.black, opacity: 0.5 },
  sidebarContent: {
    backgroundColor: AppColors.white,
    elevation: 5,
    borderLeftWidth: 2,
    borderLeftColor: AppColors.gray,
  },
  sidebarItem: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: 10,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.gray,
  },
  sidebarItemHeaderSection: { flexDirection: 'row', padding: 10, backgroundColor: AppColors.sidebarHeaderSection },
  sidebarItemHeaderSectionText: { marginLeft: 10, fontSize: 16, fontWeight: 'bold' },
});
