import { useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { createUploadQueue, type QueueListeners } from './uploadQueue';

/**
 * A component's upload queue. While it sends, `progress` holds the properties for an `UploadingProgress`. It goes on
 * after the component is gone, so that a chat still gets the file that was sent to it.
 */
export function useUploadQueue(listeners: QueueListeners = {}) {
  const dispatch = useAppDispatch();
  const newest = useRef(listeners);
  useLayoutEffect(() => {
    newest.current = listeners;
  });
  const [queue] = useState(() => createUploadQueue(dispatch, () => newest.current));
  const { files, sending } = useSyncExternalStore(queue.subscribe, queue.getState);
  const stage = useAppSelector(({ files }) => (files.callId === sending?.idLlamada ? files.type : null));

  const progress = sending && {
    typeProcessFile: stage ?? 'uploading',
    uploadProgress: stage ? 1 : sending.fraction,
    cancelUpload: queue.cancel,
  };
  return { queue, files, sending, progress };
}
