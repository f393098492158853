// The app as it ships, and beside it the handles that the walk needs.
import '../../index';
import type { ComponentType } from 'react';
import { AppRegistry } from 'react-native';
import { screens } from '@/app/navigation/screens';
import { Providers } from '@/app/Providers';
import { returnTo } from '@/app/store/createStore';
import * as navigation from '@/core/navigation/navigation';
import { getStore } from '@/core/store/store';
import { uploadFile } from '@/features/files/actions/uploads';
import { handeDownloadFile } from '@/features/files/download/downloads';
import { handleFileViewer } from '@/features/files/download/handleFileViewer';
import { createVideoThumbnailWhenPauseVideo } from '@/features/files/localFiles';
import { decodeLink } from '@/features/links/decodeLink';
import { pickDocuments } from '@/platform/documentPicker';
import { files } from '@/platform/files';
import { imagePicker } from '@/platform/imagePicker';

const sections = require.context('../../gallery/sections', false, /\.tsx$/);

function Gallery({ section, opening }: { section: string; opening: number }) {
  const Section = sections<{ default: ComponentType }>(`./${section}`).default;
  return (
    <Providers key={opening}>
      <Section />
    </Providers>
  );
}
AppRegistry.registerComponent('gallery', () => Gallery);

// A function, so that these modules do not run at the start, where the shipped app runs none of them.
const handles = () => ({
  navigation,
  screens,
  getStore,
  returnTo,
  files,
  imagePicker,
  uploadFile,
  decodeLink,
  pickDocuments,
  handeDownloadFile,
  handleFileViewer,
  createVideoThumbnailWhenPauseVideo,
});
export type Handles = ReturnType<typeof handles>;
Object.assign(globalThis, { handles });
