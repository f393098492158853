import type { NativeStackNavigationOptions as Options } from '@react-navigation/native-stack';
import type { TextKey } from '@/i18n';

/** What a screen puts on its own route, once it is mounted, to bring its header's buttons to life. */
export type HeaderControls = {
  title?: string;
  goToTop?: () => void;
  handleToggleSidebar?: () => void;
  toggleSidebar?: () => void;
  openContextualOptions?: () => void;
  hasNotificacion?: boolean;
};

export type HeaderParams = HeaderControls & {
  isTimelineNet?: boolean;
  noAnimation?: boolean;
  isActivity?: boolean;
  fileExplorer?: boolean;
  typeElement?: string;
  notebookName?: string;
  notebookPage?: unknown;
  newNotebookPageInDefaultNotebook?: boolean;
  calendar?: unknown;
  net?: { nombre?: string };
  chat?: { nombre?: string };
};

export type Particulars = {
  right?: 'close' | 'accept' | 'menu' | 'sidebar';
  /** Whether the title is our own one-line, pressable one. Dock headers and `goToTop` titles are by default. */
  customTitle?: boolean;
  goToTop?: boolean;
  /** The parameter that turns a dock button into a back button. */
  backWhen?: keyof HeaderParams;
  animation?: Options['animation'] | ((params: HeaderParams) => Options['animation']);
  noSwipeBack?: boolean;
};

export type RouteRow = [
  shape: 'none' | 'titleOnly' | 'back' | 'dock',
  title: TextKey | ((params: HeaderParams) => string) | null,
  particulars?: Particulars,
];
