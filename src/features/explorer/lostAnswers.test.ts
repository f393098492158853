/*
 * Puts writes on files and folders through `testLostAnswers`, against an app running on the
 * sandbox. A row names the server method, gives in `press` the action that calls it, and in `held`
 * a question to the server about what it now holds. `held` asks through `callAs` and not through
 * the app's store, so it tells the server's state whatever the app believes. The app is set up
 * once, and the rows share its world.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { deleteFile } from '@/features/files/actions/files';
import { addFolder, type FolderTree, getFoldersByNetAndGroup, updateFolder } from '@/features/files/actions/folders';
import type { FileRecord } from '@/features/files/records';
import { demoFileNamed } from '../../../sandbox/features/files/demoFiles';
import { demoFolders } from '../../../sandbox/features/files/folders';
import { demoGroups, demoNets } from '../../../sandbox/features/nets/demoNets';
import { changeOfficePermissions, createOfficeFile, updateFileName } from './actions';

const app = await appOnSandbox();
const { callAs } = app.sandbox;

const level = demoGroups.folderRequired;
/**
 * Listing takes the group as `idsGrupos` and creating takes it as `idGrupo`; both calls below draw
 * on this one value, so they look at the same group.
 */
const office = { idRed: demoNets.office, idsGrupos: 2 };

const { idFichero } = demoFileNamed(app.sandbox.world, 'Presupuesto.xlsx');
/**
 * Makes a question about the one file under test: the answer is a list with the file if it fits,
 * or an empty one. A refused call counts as empty too, so a file that can no longer be read does
 * not break the test.
 */
const stored = (fits: (file: FileRecord) => unknown) => async () => {
  const idsFicheros = `${idFichero}:-1`;
  return callAs<{ ficheros: FileRecord[] }>('manager', 'ficheros_getFicherosDeIdsFicheros', { idsFicheros }).then(
    ({ ficheros }) => ficheros.filter(fits),
    () => [],
  );
};
/**
 * Answers with a list and not a yes or no, so a folder made twice would show up as two.
 */
const folders = (nombre: string) => async () => {
  const { carpetas } = await callAs<{ carpetas: FolderTree }>('manager', 'carpetas_getCarpetas', level);
  return carpetas[-1]?.filter((folder) => folder.nombre === nombre);
};

// The deletion's `held` accepts whatever file comes back, so it is empty only once the file is
// gone. The closing `map` gives the rows their `who`, the same person that `held` asks as.
testLostAnswers(
  app,
  [
    { method: 'ficheros_delFicheros', press: () => deleteFile({ idFichero }), held: stored(() => true) },
    {
      method: 'ficheros_updateNombreFichero',
      // The new name differs from 'Presupuesto.xlsx', so `held` stays empty until the rename has
      // reached the server.
      press: () => updateFileName({ idFichero }, 'Final.xlsx'),
      held: stored(({ nombre }) => nombre === 'Final.xlsx'),
    },
    {
      method: 'ficheros_changePermisosOfimatica',
      press: () => changeOfficePermissions({ idFichero }, true),
      held: stored(({ puedenEditarTodos }) => puedenEditarTodos),
    },
    {
      method: 'carpetas_addCarpeta',
      makes: true as const,
      open: () => [getFoldersByNetAndGroup(level)],
      press: () => addFolder(level, { nombre: 'Detalles', color: 'blue' }),
      held: folders('Detalles'),
    },
    {
      method: 'carpetas_updateCarpeta',
      press: () => updateFolder(level, { idCarpeta: demoFolders.survey }, { nombre: 'Suelo' }),
      held: folders('Suelo'),
    },
    {
      method: 'onlyOffice_crearFichero',
      makes: true as const,
      press: () => createOfficeFile({ idRed: office.idRed, idGrupo: office.idsGrupos, tipo: 'documento_word' }),
      // The list is given unfiltered, since `press` sets no name by which the new document could
      // be picked out.
      held: () =>
        callAs<FileRecord[]>('manager', 'ficheros_getFicherosDePersonaRedGrupo', {
          ...office,
          numFicheros: 30,
          orden: '-fecha',
        }),
    },
  ].map((row) => ({ who: 'manager' as const, ...row })),
);
