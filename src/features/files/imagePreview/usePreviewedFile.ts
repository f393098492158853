/*
 * Finds out a picture's size and its newest record. Measuring and fetching drive each other: the
 * first measurement may fetch the record, the fetched record may allow the full picture, and that
 * changes the address and measures again. Records are cached in memory for the session, while
 * sizes go to storage.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Image } from 'react-native';
import { onSessionEnd, watchSession } from '@/core/sessionScope';
import { read, write } from '@/core/storage/database';
import { useAppDispatch } from '@/core/store/hooks';
import { getFilesById } from '../getFilesById';
import type { FileRecord } from '../records';
import type { Size } from './getOptimalSize';

const fileCache = new Map<string, FileRecord>();
onSessionEnd(() => fileCache.clear());

/**
 * An empty string or object, a scan still pending, counts as scanned here too.
 */
const isScanned = ({ clamav }: FileRecord) => clamav !== undefined && clamav !== null;

/**
 * A file without scan data passes, but one with it needs an explicit `infected: false`; a pending
 * scan is refused.
 */
export const mayShowInFull = (file: FileRecord) =>
  !isScanned(file) || (!!file.clamav && file.clamav.infected === false);

const sizeKey = (id: string) => `fileDimension.${id}`;

/** What is known of the picture's file: its size, measured once and then stored, and its newest record. */
export function usePreviewedFile(given: FileRecord, urlImage?: string, urlImagePreview?: string) {
  const dispatch = useAppDispatch();
  const { idFichero } = given;
  const id = String(idFichero ?? '');
  const isServerFile = !!id && !id.startsWith('_');
  const [fetched, setFetched] = useState<FileRecord>();
  const [measured, setMeasured] = useState<Size & { id: string }>();
  // A measurement or record left from another file is ignored when the hook is given a new id.
  const size = measured?.id === id ? measured : read<Size>(sizeKey(id));

  const file = fetched && String(fetched.idFichero) === id ? fetched : given;
  // Measuring fetches the picture, so one that may not be shown is measured by its preview.
  const measuredUrl = mayShowInFull(file) ? urlImage : urlImagePreview;

  async function fetchRecord() {
    const outcome = await dispatch(getFilesById({ idFichero }));
    if (outcome.ok && outcome.data) {
      fileCache.set(id, outcome.data);
      setFetched(outcome.data);
    }
    return outcome;
  }

  const measure = useEffectEvent((url: string) => {
    if (read(sizeKey(id))) return;
    // An answer that arrives after the session has ended is dropped, so it can't be written under
    // the next one.
    const sameSession = watchSession();
    const onSize = (width: number, height: number) => {
      if (!sameSession()) return;
      setMeasured({ id, width, height });
      // A made-up id never comes again.
      if (!isServerFile) return;
      // Only the full picture's size is stored. A stored preview size would stop the check above
      // from ever measuring the full one.
      if (url === urlImage) write(sizeKey(id), { width, height });
      if (isScanned(given) && !fetched) void fetchRecord();
    };
    Image.getSize(url, onSize, () => {});
  });
  useEffect(() => {
    if (measuredUrl) measure(measuredUrl);
  }, [measuredUrl]);

  return { file, size, isServerFile, cachedRecord: () => fileCache.get(id), fetchRecord };
}
