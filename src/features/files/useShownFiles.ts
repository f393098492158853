import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { afterAction } from '@/core/store/afterAction';
import { type Id, sameId } from '@/core/utils/sameId';
import type { FileRecord } from './records';

/** Null stands for a deleted file. */
type Changes = Partial<Record<keyof FileRecord, { was: unknown; now: unknown }>> | null;

/** A value that is no longer what it was when it changed comes from a newer reading, and stands. */
function withChanges<File extends FileRecord>(file: File, changes: NonNullable<Changes>): File {
  const standing = Object.entries(changes).filter(
    ([field, { was }]) => JSON.stringify(file[field as keyof FileRecord]) === JSON.stringify(was),
  );
  return { ...file, ...Object.fromEntries(standing.map(([field, { now }]) => [field, now])) };
}

/**
 * The files with what has happened to them since they came on show. Most records that hold files are not read
 * again after a rename or a deletion.
 */
export function useShownFiles<File extends FileRecord>(listed: readonly File[]) {
  const [changes, setChanges] = useState<Record<string, Changes>>({});
  const change = useEffectEvent((field: keyof FileRecord, { idFichero, [field]: now }: FileRecord) => {
    const was = listed.find((file) => sameId(file.idFichero, idFichero))?.[field];
    setChanges((before) => ({ ...before, [idFichero]: { ...before[idFichero], [field]: { was, now } } }));
  });
  useEffect(() => {
    const stops = [
      afterAction('FILES_UPDATE_FILE_NAME', (file: FileRecord) => change('nombre', file)),
      afterAction('FILES_CHANGE_FILE_OFFICE_PERMISSIONS', (file: FileRecord) => change('puedenEditarTodos', file)),
      afterAction('FILES_SET_TAGS', (file: FileRecord) => change('tagsObj', file)),
      afterAction('FILES_RESIZED', (file: FileRecord) => change('size', file)),
      afterAction('FILES_ANALYSED', ({ idFichero }: FileRecord) =>
        change('estaQuirbeado', { idFichero, estaQuirbeado: true }),
      ),
      afterAction('FILES_DELETE_FILE', ({ ids }: { ids: Id[] }) =>
        setChanges((before) => ({ ...before, ...Object.fromEntries(ids.map((idFichero) => [idFichero, null])) })),
      ),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  const files = useMemo(
    () =>
      listed.flatMap((file) => {
        const changed = changes[file.idFichero];
        if (changed === null) return [];
        return changed ? withChanges(file, changed) : file;
      }),
    [listed, changes],
  );
  return { files };
}
