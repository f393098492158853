import { useEffect, useRef } from 'react';
import { pickFiles } from '@/components/ui/outside/pickFiles';
import type { TypeFile } from '../FilesUtils';
import { isPicked, type Source } from './uploadQueue';
import { useUploadQueue } from './useUploadQueue';

/** `fileName` is the server's name for it. */
export type UploadedPicture = { uri?: string; fileName: string };

const uriOf = (source: Source) => (isPicked(source) ? source.uri : undefined);

/** Has one photo picked and uploads it. The upload ends with its component. */
export function usePictureUpload(tipoFichero: TypeFile, onUploaded: (picture: UploadedPicture) => void) {
  const { queue, sending, progress } = useUploadQueue({
    onFile: (file, source) => onUploaded({ uri: uriOf(source), fileName: file.serverFileName }),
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
    await queue.add(picked, { tipoFichero });
  }

  return {
    sendingUri: sending ? uriOf(sending.source) : undefined,
    progress: progress && { ...progress, showPercentageProgress: progress.uploadProgress > 0 },
    choose,
  };
}
