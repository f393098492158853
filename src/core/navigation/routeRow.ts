import type { NativeStackNavigationOptions as Options } from '@react-navigation/native-stack';
import type { TextKey } from '@/i18n';

/** The route parameters that rows read. */
export type HeaderParams = {
  title?: string;
  isTimelineNet?: boolean;
  noAnimation?: boolean;
  isActivity?: boolean;
  fileExplorer?: boolean;
  typeElement?: string;
  notebookName?: string;
  notebookPage?: unknown;
  calendar?: unknown;
  net?: { nombre?: string };
};

export type Particulars = {
  right?: 'close' | 'accept';
  /** Whether the title is our own one-line, pressable one. That of a dock header is by default. */
  customTitle?: boolean;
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
