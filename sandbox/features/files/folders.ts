/*
 * Keeps the folders of all groups in one flat list, where each names its parent, and lets callers
 * list, add and change them. The tree exists only through those parent ids: siblingsAt looks down
 * one level, pathTo climbs to the top. Each method has myGroup check the caller's access to the
 * group, and the two that write also demand a free name before they touch the list.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { flag, int, optional, type Reader, text } from '../../core/params';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { groupRights, myGroup } from '../nets/access';
import { demoGroups, demoNets } from '../nets/demoNets';

export type Folder = {
  idCarpeta: number;
  /**
   * Either ROOT or the id of the folder above.
   */
  idCarpetaPadre: number;
  idRed: number;
  idGrupo: number;
  nombre: string;
  color?: string;
};

/**
 * Stands for a group's top level. No folder has this id, which is what ends the climb in pathTo.
 */
export const ROOT = -1;
const NAME_TAKEN = '827c0e6ce1f18424c7fcccdfb3edba52_custom001';

/** In the group that wants every file in a folder, but for the last two. */
// biome-ignore format: a table
export const demoFolders = {
  architecture: 1, floors: 2, superseded: 3, elevations: 4, structure: 5, services: 6, survey: 7, empty: 8, contracts: 9, minutes: 10,
};

/**
 * Built inside the function so that worlds do not share folder objects, which
 * carpetas_updateCarpeta changes in place.
 */
export const allFolders = defineState((): Folder[] => {
  const general = { idRed: demoNets.lake, idGrupo: 1 };
  // Defaults to the top level of the group that requires folders. A folder in another group has to
  // spell out ROOT to reach the last parameter.
  const folder = (
    name: keyof typeof demoFolders,
    nombre: string,
    color: string,
    idCarpetaPadre = ROOT,
    group = demoGroups.folderRequired,
  ) => ({
    ...group,
    idCarpeta: demoFolders[name],
    idCarpetaPadre,
    nombre,
    color,
  });
  return [
    folder('architecture', 'Arquitectura', 'blue'),
    folder('floors', 'Plantas', 'cyan', demoFolders.architecture),
    folder('superseded', 'Versiones anteriores', 'gray', demoFolders.floors),
    folder('elevations', 'Alzados y secciones', 'purple', demoFolders.architecture),
    folder('structure', 'Estructura', 'yellow'),
    folder('services', 'Instalaciones', 'pink'),
    folder('survey', 'Topografía', 'green'),
    folder('empty', 'Final de obra', 'wheat'),
    folder('contracts', 'Contratos', 'wheat', ROOT, general),
    folder('minutes', 'Actas', 'green', ROOT, general),
  ];
});

/** From the group's top level down to the folder. */
export function pathTo(world: World, idCarpeta?: number): Folder[] {
  // For 'superseded' (3) it climbs to 2, then 1, then ROOT, and returns folders 1, 2, 3. A missing
  // or unknown id gives an empty list. The recursion ends only if parents form no loop, so code
  // that moves folders would have to prevent one.
  const folder = allFolders(world).find((one) => one.idCarpeta === idCarpeta);
  return folder ? [...pathTo(world, folder.idCarpetaPadre), folder] : [];
}

/**
 * The last step of a path is the folder itself, and an empty path means that it does not exist.
 */
const folderById = (world: World, idCarpeta: number) =>
  pathTo(world, idCarpeta).at(-1) ?? refuse('No existe la carpeta', { http: 404 });

/**
 * Net and group must be compared as well, because the top levels of all groups share the parent
 * ROOT.
 */
const siblingsAt = (world: World, at: Pick<Folder, 'idRed' | 'idGrupo' | 'idCarpetaPadre'>) =>
  allFolders(world).filter(
    (one) => one.idRed === at.idRed && one.idGrupo === at.idGrupo && one.idCarpetaPadre === at.idCarpetaPadre,
  );

/**
 * The folder's own id is passed over, so changing only the colour does not clash with its own
 * name. Names are compared exactly and within one level, so the same name may recur elsewhere in
 * the tree.
 */
function demandFreeName(world: World, folder: Folder) {
  const isTaken = siblingsAt(world, folder).some(
    (other) => other.idCarpeta !== folder.idCarpeta && other.nombre === folder.nombre,
  );
  if (isTaken) refuse('Duplicate entry', { code: NAME_TAKEN });
}

function folderRecord(call: Call, { idCarpeta, nombre, color, idRed, idGrupo }: Folder) {
  const { net, group } = myGroup(call, idRed, idGrupo);
  // Editing takes the same right as creating, the one that carpetas_updateCarpeta demands.
  // Deleting needs the net's creator on top of it.
  const writes = groupRights(net, group, call.me).puedeCrearCarpetas;
  const owns = writes && net.idCreador === call.me.idPersona;
  return {
    idCarpeta,
    nombre,
    color,
    permisos: { puedeEditar: writes, puedeEliminar: owns, puedeCrearEnlacesPublicos: owns },
  };
}

/**
 * A missing or empty parent means the top level.
 */
const parent: Reader<number> = (value, name) => (value ? int(value, name) : ROOT);
const level = { idRed: int, idGrupo: int, idCarpetaPadre: parent };

export const folders: Feature = {
  methods: {
    carpetas_getCarpetas: method({ ...level, conDescendientes: flag }, (call, { conDescendientes, ...asked }) => {
      // Needed even though folderRecord checks too, since a level without folders would never get
      // that far.
      myGroup(call, asked.idRed, asked.idGrupo);
      // Gives pairs of a parent id and the folders below it, leaving out empty levels. From the
      // top of the seeded group with descendants, -1 holds 1, 5, 6, 7, 8, then 1 holds 2 and 4,
      // and 2 holds 3. In the resulting object JavaScript puts the key -1 after the positive ones,
      // so levels must be found by key, not by position.
      const levelsFrom = (idCarpetaPadre: number): [number, object[]][] => {
        const inside = siblingsAt(call.world, { ...asked, idCarpetaPadre });
        const deeper = conDescendientes ? inside.flatMap(({ idCarpeta }) => levelsFrom(idCarpeta)) : [];
        return inside.length ? [[idCarpetaPadre, inside.map((folder) => folderRecord(call, folder))], ...deeper] : [];
      };
      return { carpetas: Object.fromEntries(levelsFrom(asked.idCarpetaPadre)) };
    }),

    carpetas_addCarpeta: method({ ...level, nombre: text, color: optional(text) }, (call, fields) => {
      myGroup(call, fields.idRed, fields.idGrupo, 'puedeCrearCarpetas');
      const folder = { ...fields, idCarpeta: call.world.newId() };
      // Comes before the push, so a refused folder never enters the list.
      demandFreeName(call.world, folder);
      allFolders(call.world).push(folder);
      return folderRecord(call, folder);
    }),

    carpetas_updateCarpeta: method(
      { idCarpeta: int, nombre: optional(text), color: optional(text) },
      (call, params) => {
        // The folder is fetched first because it tells which group's rights apply.
        const folder = folderById(call.world, params.idCarpeta);
        myGroup(call, folder.idRed, folder.idGrupo, 'puedeCrearCarpetas');
        // A copy, so that a refused name leaves the stored folder as it was. Fields not sent keep
        // their value, and the parent cannot be changed here.
        const changed = { ...folder, nombre: params.nombre ?? folder.nombre, color: params.color ?? folder.color };
        demandFreeName(call.world, changed);
        return folderRecord(call, Object.assign(folder, changed));
      },
    ),
  },
};
