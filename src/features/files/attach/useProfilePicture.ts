import { useState } from 'react';
import { typeFiles } from '../FilesUtils';
import { type UploadedPicture, usePictureUpload } from './usePictureUpload';

/** A new picture of the person, from the picker until it is saved or dropped. */
export function useProfilePicture() {
  const [uploaded, setUploaded] = useState<UploadedPicture>();
  const { sendingUri, progress, choose } = usePictureUpload(typeFiles.profile, setUploaded);
  return {
    /** A picture shows at once, and goes away again if the server does not get it. */
    uri: sendingUri ?? uploaded?.uri,
    fileName: uploaded?.fileName,
    progress,
    choose,
    drop: () => setUploaded(undefined),
  };
}
