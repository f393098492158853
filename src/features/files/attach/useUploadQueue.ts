import { useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { onSessionEnd } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Dispatch } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { shelfOf } from './unsentFiles';
import { createUploadQueue, type QueueListeners, type UploadQueue } from './uploadQueue';

type Opened = { queue: UploadQueue; newest: { current: QueueListeners } };

/** By the place that they send to. One that still sends is taken up again when its place is. */
const opened = new Map<string, Opened>();
onSessionEnd(() => opened.clear());

function open(dispatch: Dispatch, place?: Id): Opened {
  const known = opened.get(String(place));
  if (known) return known;
  const newest: Opened['newest'] = { current: {} };
  const shelf = place === undefined ? undefined : shelfOf(place);
  const own = { queue: createUploadQueue(dispatch, () => newest.current, shelf), newest };
  if (shelf) opened.set(String(place), own);
  return own;
}

/**
 * A component's upload queue. While it sends, `progress` holds the properties for an `UploadingProgress`. It goes on
 * after the component is gone, so that a chat still gets the file that was sent to it. With a `place`, what is unsent
 * waits there for the person, also after a restart.
 */
export function useUploadQueue(listeners: QueueListeners = {}, place?: Id) {
  const dispatch = useAppDispatch();
  const [{ queue, newest }] = useState(() => open(dispatch, place));
  useLayoutEffect(() => {
    newest.current = listeners;
  });
  useEffect(
    () => () => {
      if (!queue.getState().sending) opened.delete(String(place));
    },
    [queue, place],
  );
  const { files, unsent, sending } = useSyncExternalStore(queue.subscribe, queue.getState);
  const stage = useAppSelector(({ files }) => (files.callId === sending?.idLlamada ? files.type : null));

  const progress = sending && {
    typeProcessFile: stage ?? 'uploading',
    uploadProgress: stage ? 1 : sending.fraction,
    cancelUpload: queue.cancel,
  };
  return { queue, files, unsent, sending, progress };
}
