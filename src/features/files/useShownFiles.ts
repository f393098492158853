import { useEffect, useMemo, useState } from 'react';
import { afterAction } from '@/core/store/afterAction';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from './records';

type Changes = Partial<FileRecord> | null;

/**
 * The files with what has happened to them since they came on show. Most records that hold files are not read
 * again after a rename or a deletion.
 */
export function useShownFiles<File extends FileRecord>(listed: readonly File[]) {
  // Null stands for a deleted file.
  const [changes, setChanges] = useState<Record<string, Changes>>({});
  const [change] = useState(
    () =>
      ({ idFichero }: Pick<FileRecord, 'idFichero'>, fields: Changes) =>
        setChanges((before) => ({ ...before, [idFichero]: fields && { ...before[idFichero], ...fields } })),
  );
  useEffect(() => {
    const stops = [
      afterAction('FILES_UPDATE_FILE_NAME', (file: FileRecord) => change(file, { nombre: file.nombre })),
      afterAction('FILES_CHANGE_FILE_OFFICE_PERMISSIONS', (file: FileRecord) =>
        change(file, { puedenEditarTodos: file.puedenEditarTodos }),
      ),
      afterAction('FILES_SET_TAGS', (file: FileRecord) => change(file, { tagsObj: file.tagsObj })),
      afterAction('FILES_RESIZED', (file: FileRecord) => change(file, { size: file.size })),
      afterAction('FILES_ANALYSED', (file: FileRecord) => change(file, { estaQuirbeado: true })),
      afterAction('FILES_DELETE_FILE', ({ ids }: { ids: Id[] }) => {
        for (const idFichero of ids) change({ idFichero }, null);
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [change]);

  const files = useMemo(
    () =>
      listed
        .filter(({ idFichero }) => changes[idFichero] !== null)
        .map((file) => (changes[file.idFichero] ? { ...file, ...changes[file.idFichero] } : file)),
    [listed, changes],
  );
  return { files };
}
