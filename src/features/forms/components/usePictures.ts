import { useState } from 'react';
import { pickFiles } from '@/components/ui/outside/pickFiles';
import { useUploadQueue } from '@/features/files/attach/useUploadQueue';
import { typeFiles } from '@/features/files/FilesUtils';

export type Pictures = ReturnType<typeof usePictures>;

/** The uploads of a form's pictures. They belong to the screen, since a field that is scrolled away is unmounted. */
export function usePictures(idEntornoDestino?: number) {
  const [sending, setSending] = useState<{ id: number; uri: string }>();
  /** The copies on the phone, by their address on the server. */
  const [copies, setCopies] = useState<Partial<Record<string, string>>>({});
  const { queue } = useUploadQueue();

  /** Gives the address of the picture that the person has picked, once it is on the server. */
  async function pick(id: number) {
    const [picked] = await pickFiles({ pickOnlyPhotos: true });
    if (!picked) return undefined;
    setSending({ id, uri: picked.uri });
    const arrived = await queue.add([picked], { tipoFichero: typeFiles.forms, idEntornoDestino });
    const [file] = queue.getState().files;
    queue.setFiles([]);
    setSending(undefined);
    if (!arrived || !file?.uploadFilePath) return undefined;
    const address = `${file.uploadFilePath}/${file.serverFileName}`;
    setCopies((before) => ({ ...before, [address]: picked.uri }));
    return address;
  }

  return { sending, copies, pick };
}
