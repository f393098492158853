import type { FolderLevel } from './actions/folders';
import type { ViewedFile } from './download/handleFileViewer';
import type { FolderRecord } from './records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    fileWebViewVisor: ViewedFile;
    newFolder: FolderLevel & {
      /** The one to edit. */
      folder?: FolderRecord;
      breadcrumbRoutes?: readonly string[];
      /** Called when the screen is left, with or without a change. */
      handleShowFolderSelector?: () => void;
    };
  }
}
