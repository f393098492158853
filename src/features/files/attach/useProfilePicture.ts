import { useEffect, useRef, useState } from 'react';
import { pickFiles } from '@/components/ui/outside/pickFiles';
import { typeFiles } from '../FilesUtils';
import { isPicked, type Source } from './uploadQueue';
import { useUploadQueue } from './useUploadQueue';

const uriOf = (source: Source) => (isPicked(source) ? source.uri : undefined);

/** A new picture of the person, from the picker until it is saved or dropped. */
export function useProfilePicture() {
  const [uploaded, setUploaded] = useState<{ uri?: string; fileName: string }>();
  const { queue, sending, progress } = useUploadQueue({
    onFile: (file, source) => setUploaded({ uri: uriOf(source), fileName: file.serverFileName }),
  });

  // A picker may answer after its screen has been left.
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      queue.stop();
    };
  }, [queue]);

  async function choose() {
    const picked = await pickFiles({ pickOnlyPhotos: true });
    if (!picked.length || !isMounted.current) return;
    queue.stop();
    queue.setFiles([]);
    await queue.add(picked, { tipoFichero: typeFiles.profile });
  }

  return {
    /** A picture shows at once, and goes away again if the server does not get it. */
    uri: sending ? uriOf(sending.source) : uploaded?.uri,
    /** The server's name for it. */
    fileName: uploaded?.fileName,
    progress: progress && { ...progress, showPercentageProgress: progress.uploadProgress > 0 },
    choose,
    drop: () => setUploaded(undefined),
  };
}
