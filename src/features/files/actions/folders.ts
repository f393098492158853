/*
 * Reads, adds and renames or recolours the folders of a group, one level at a time. Each level has
 * its own key in the store, and both changes end by reading their level again through
 * getFoldersByNetAndGroup. Adding a folder also needs the level's earlier list, which afterReading
 * sees to beforehand.
 */
import { t } from '@/i18n';
import { callServer, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import type { Failure } from '@/service/ServiceFailure';
import { afterReading } from '@/service/soon';
import { errorCodes } from '../FilesUtils';
import { foldersSlice } from '../foldersSlice';
import type { FolderRecord } from '../records';

/** The parent of a group's top-level folders. */
export const ROOT_FOLDER = { idCarpeta: -1, nombre: t('MVL_raiz') } satisfies FolderRecord;

/** A group's top level, or a folder in it. */
export type FolderLevel = { idRed: number; idGrupo: number; idCarpetaPadre?: number | '' };

/** Lists of folders by the id of their parent. */
export type FolderTree = Record<string, FolderRecord[] | undefined>;

/**
 * Group 8 of net 5 gives "5-8" at its top level and "5-8-12" inside folder 12. The top level must
 * be given as an absent or empty parent: -1 is truthy and would make a different key.
 */
export const foldersKey = ({ idRed, idGrupo, idCarpetaPadre }: FolderLevel) =>
  [idRed, idGrupo, idCarpetaPadre].filter(Boolean).join('-');

export function getFoldersByNetAndGroup({ conDescendientes, ...level }: FolderLevel & { conDescendientes?: boolean }) {
  // An empty parent becomes undefined and, written after the spread, overrides the one in level.
  const idCarpetaPadre = level.idCarpetaPadre || undefined;
  return callServer(
    'carpetas_getCarpetas',
    { ...level, idCarpetaPadre, conDescendientes: conDescendientes || 0 },
    {
      // The caller receives the whole tree, with descendants if asked for, but just the requested
      // level goes to the store. An answer without folders gives an empty tree, and so an empty
      // list.
      pick: (data?: { carpetas?: FolderTree }) => data?.carpetas ?? {},
      store: (tree) =>
        foldersSlice.actions.FOLDERS_GET_SUCCESS({
          key: foldersKey(level),
          folders: tree[idCarpetaPadre ?? ROOT_FOLDER.idCarpeta] ?? [],
        }),
    },
  );
}

/** The form tells this one itself. */
export const isNameTaken = ({ errorCodeQel }: Failure) =>
  errorCodeQel === errorCodes.ficheroYaExiste || errorCodeQel === errorCodes.carpetaYaExiste;

type Looks = { nombre: string; color?: string };

/** A name that is taken is refused, so nothing is made twice. */
export const addFolder = (level: FolderLevel, looks: Looks) =>
  afterReading(
    ({ folders }) => !!folders.folders[foldersKey(level)],
    getFoldersByNetAndGroup(level),
    saveOnServer(
      'carpetas_addCarpeta',
      { ...level, ...looks },
      {
        quiet: isNameTaken,
        // Reading the level again brings the new folder with the id and fields the server gave it.
        store: () => getFoldersByNetAndGroup(level),
        repeatable: true,
        lookUp: found(getFoldersByNetAndGroup(level), (tree, { before }) => {
          // The answer files top-level folders under -1, so an absent or empty parent is looked up
          // there.
          const now = tree[level.idCarpetaPadre || ROOT_FOLDER.idCarpeta] ?? [];
          // The earlier list tells a new folder from an old one that looks the same: if 3 and 4
          // were known and now 3, 4 and 9 are there, just 9 is compared with the wanted name and
          // colour.
          return newSince(before.folders.folders[foldersKey(level)], now, 'idCarpeta').some((one) => holds(one, looks));
        }),
      },
    ),
  );

/**
 * Repeating this is harmless, since it sets the same values on the same folder.
 */
export const updateFolder = (level: FolderLevel, { idCarpeta }: FolderRecord, looks: Partial<Looks>) =>
  saveOnServer(
    'carpetas_updateCarpeta',
    { idCarpeta, ...looks },
    { quiet: isNameTaken, store: () => getFoldersByNetAndGroup(level), repeatable: true },
  );
