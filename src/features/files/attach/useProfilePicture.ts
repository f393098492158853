import { useState } from 'react';
import { pickFiles } from '@/components/ui/outside/pickFiles';
import { typeFiles } from '../FilesUtils';
import { useUpload } from './useUpload';

/** A new picture of the person, from the picker until it is saved or dropped. */
export function useProfilePicture() {
  const { upload, progress } = useUpload();
  const [pickedUri, setPickedUri] = useState<string>();
  const [uploaded, setUploaded] = useState<{ uri: string; fileName: string }>();

  async function choose() {
    const [picked] = await pickFiles({ pickOnlyPhotos: true });
    if (!picked) return;
    setPickedUri(picked.uri);
    const file = await upload(picked, { tipoFichero: typeFiles.profile });
    if (file) setUploaded({ uri: picked.uri, fileName: file.serverFileName });
  }

  return {
    /** A picture shows at once, and goes away again if the server does not get it. */
    uri: progress ? pickedUri : uploaded?.uri,
    /** The server's name for it. */
    fileName: uploaded?.fileName,
    progress,
    choose,
    drop: () => setUploaded(undefined),
  };
}
