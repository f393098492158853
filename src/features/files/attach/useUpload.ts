/*
 * Carries one picked file to the server and gives back the server's record of it. `upload` ends
 * whatever ran before, asks with `canUploadFile`, sends with `uploadFile`, and gives undefined
 * when the file was refused, failed, cancelled or overtaken by a newer one. The ref `running`
 * holds the transaction ID of the current upload and decides after each wait whether the call
 * still counts, while the state `sending` feeds what the screen shows.
 */
import { useEffect, useRef, useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { nextLocalId } from '@/core/utils/uniqueID';
import { t } from '@/i18n';
import { generateTransactionID } from '@/service/pendingRequests';
import type { Failure } from '@/service/ServiceFailure';
import { cancelUpload, isBigFile } from '@/service/uploads/uploadToServer';
import { getFilename } from '../FilesUtils';
import type { UploadedFileRecord } from '../records';
import { canUploadFile, hasReason, type UploadDestination, uploadFile } from './actions';

export type PickedFile = { uri: string; fileName?: string; fileSize?: number; idImage?: string };

/** `attachedSize` is the bytes that the same publication already carries. */
type UploadOptions = UploadDestination & { attachedSize?: number };

/**
 * A cancelled upload is no error to the person, so it stays silent. Without a reason of its own, a
 * failure gets the general advice to try again.
 */
function tellFailure(failure: Failure) {
  if (failure.kind === 'cancelled') return;
  const reason = hasReason(failure) ? failure.text : t('MVL_intentelo_de_nuevo_en_un_momento');
  void showAlert(t('MSG_error_subir_fichero'), reason);
}

/**
 * Uploads one file at a time: asks the server whether it may, sends it, and tells the person of a failure. While it
 * runs, `progress` holds the properties for an `UploadingProgress`. It ends with its component.
 */
export function useUpload() {
  const dispatch = useAppDispatch();
  const idEntorno = useAppSelector(({ user }) => user.user?.entorno?.idEntorno);
  const [sending, setSending] = useState<{ idLlamada: number; fraction: number }>();
  const stage = useAppSelector(({ files }) => (files.callId === sending?.idLlamada ? files.type : null));
  // A ref and not state, because a waiting `upload` must see the newest ID rather than the one
  // from its own render.
  const running = useRef<string>(undefined);

  // Made once, so the effect that depends on it cleans up only when the component goes. Clearing
  // `running` is what makes a waiting `upload` give up.
  const [stop] = useState(() => () => {
    if (running.current) cancelUpload(running.current);
    running.current = undefined;
    setSending(undefined);
  });
  // A picker may answer after its screen has been left.
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      stop();
    };
  }, [stop]);

  async function upload(picked: PickedFile, options: UploadOptions): Promise<UploadedFileRecord | undefined> {
    if (!isMounted.current) return undefined;
    const { attachedSize = 0, ...destination } = options;
    const { uri, idImage, fileSize = 0 } = picked;
    const fileName = getFilename(picked);
    const isBig = isBigFile(fileSize);
    const idLlamada = nextLocalId();
    const transactionID = generateTransactionID() + (isBig ? '_isBigFile' : '');
    const isCurrent = () => running.current === transactionID;
    // A late report from an upload that is no longer current is dropped, or it would bring the
    // progress back after `stop`.
    const getProgress = (fraction: number) => isCurrent() && setSending({ idLlamada, fraction });

    // The order matters: `stop` clears `running`, so the new ID is set after it, and
    // `getProgress(0)` shows nothing until that ID is in place.
    stop();
    running.current = transactionID;
    getProgress(0);

    const { idRed, idGrupo } = destination;
    // With 3 MB already attached and a file of 2 MB, `fileSize` is 2 MB and `totalSize` 5 MB. An
    // unknown size counts as 0.
    const size = { fileSize, totalSize: attachedSize + fileSize };
    const check = await dispatch(canUploadFile({ ...size, nombreFichero: fileName, idEntorno, idRed, idGrupo }));
    if (!isCurrent()) return undefined;

    const sent = { file: { uri, fileName, idImage }, idLlamada, transactionID, isBigFile: isBig, getProgress };
    // A refused check becomes the outcome itself, so both kinds of failure end in `tellFailure`. A
    // destination's own `idEntornoDestino` wins, as it is spread later.
    const outcome = check.ok
      ? await dispatch(uploadFile({ idEntornoDestino: idEntorno, ...destination, ...sent }))
      : check;
    if (!isCurrent()) return undefined;

    stop();
    if (outcome.ok) return outcome.data;
    tellFailure(outcome.failure);
    return undefined;
  }

  // At a fraction of 0.4 the bar stands at 0.4; as soon as the store names a stage for this call,
  // it is full.
  const progress = sending && {
    typeProcessFile: stage ?? 'uploading',
    uploadProgress: stage ? 1 : sending.fraction,
    showPercentageProgress: sending.fraction > 0,
    cancelUpload() {
      stop();
      showToast(t('MSG_subida_cancelada'), 3000);
    },
  };

  return { upload, progress };
}
