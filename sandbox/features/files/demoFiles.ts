/*
 * Fills a new world with sample files, hung on activities as if people had posted them. seedFiles
 * walks a table of threads and gives each to seedThread, which adds one activity, then stores,
 * places and attaches its files one by one. The files go into the same store as real uploads, so
 * the listing code treats both alike. Their content is the exception: it is made from the name
 * when something first asks for the bytes.
 */
import { DAY, HOUR } from '../../core/clock';
import type { World } from '../../core/world';
import { addActivity } from '../activities/model';
import { attach } from '../activities/publish';
import { demoGroups, demoNets } from '../nets/demoNets';
import { demoContent } from './demoContent';
import { demoFolders } from './folders';
import { allFiles, type StoredFile, storeFile } from './storedFiles';

/**
 * Everything here but length is copied onto the stored file as it is. Length goes to demoContent
 * instead.
 */
type Marks = Partial<
  Pick<StoredFile, 'infected' | 'encrypt' | 'analysed' | 'collaborative' | 'firma' | 'tipoFichero'>
> & { length?: number };
export type DemoFile = string | [name: string, marks: Marks];
/**
 * Describes the activity, except for idCarpeta, which seedThread takes out and puts on the files.
 */
type Thread = {
  idRed: number;
  idGrupo: number;
  idCarpeta?: number;
  idPersona: number;
  titulo: string;
  idIdentidad?: number;
};

/** A file whose content is made when it is first read, since most worlds never look at it. */
export function demoFile(world: World, idPersona: number, sample: DemoFile, fecha = world.createdAt) {
  // Length is split off so that it does not end up as a property of the stored file.
  const [name, { length, ...marks }] = typeof sample === 'string' ? [sample, {} as Marks] : sample;
  // The empty buffer only satisfies storeFile until the accessor below replaces it. The marks are
  // spread last so that they win over the defaults: 'Albarán de áridos.pdf' ends up with
  // tipoFichero 11 instead of 1.
  const file = storeFile(world, { idPersona, name, bytes: Buffer.alloc(0), tipoFichero: 1, fecha, ...marks });
  let bytes: Buffer | undefined;
  // Redefines the property on the very object that storeFile has put in the list, so lookups
  // through allFiles see the accessor too.
  return Object.defineProperty(file, 'bytes', {
    // Asking for the length alone counts as a read. The name is the one from the sample, so a
    // later rename does not alter the content.
    get: () => (bytes ??= demoContent(name, length)),
    set(next: Buffer) {
      bytes = next;
    },
  });
}

/**
 * Needs the exact name and takes the first match in storing order. A miss throws a plain Error,
 * not a refusal.
 */
export function demoFileNamed(world: World, name: string) {
  const file = allFiles(world).find((one) => one.name === name);
  if (!file) throw new Error(`No file is named ${name}.`);
  return file;
}

/** An activity of that day with these files. Nobody is told of it. */
export function seedThread(world: World, { idCarpeta, ...thread }: Thread, samples: DemoFile[], fecha: number) {
  const activity = addActivity(world, { ...thread, texto: '<p>Dejo aquí la documentación.</p>', fecha });
  for (const [index, sample] of samples.entries()) {
    // Each file is an hour older than the one before it, so a newest-first list shows them in the
    // order of the table.
    const file = demoFile(world, thread.idPersona, sample, fecha - index * HOUR);
    // Has to come from here, since addActivity was not given the folder. Without one, the file
    // sits at the group's top level.
    file.place = { idCarpeta };
    attach(world, activity, activity, file);
  }
  return activity;
}

/**
 * Counts from 1 and pads to two digits, so numbered(4, …) passes '01' to '04' and the elevations
 * become 'A101 Alzado.pdf' to 'A104 Alzado.pdf'.
 */
const numbered = (count: number, name: (number: string) => string) =>
  Array.from({ length: count }, (_, index) => name(String(index + 1).padStart(2, '0')));

const lake = (idGrupo: number) => ({ idRed: demoNets.lake, idGrupo });
/**
 * Not for 'contracts' or 'minutes': those folders belong to another group than the one spread
 * here.
 */
const plans = (folder: keyof typeof demoFolders) => ({ ...demoGroups.folderRequired, idCarpeta: demoFolders[folder] });
const office = (idGrupo: number) => ({ idRed: demoNets.office, idGrupo });

/** Long enough to pass the size above which files travel in the background. */
const LONG_RECORDING_S = 1400;

// biome-ignore format: a table
const threads = (): [Thread, DemoFile[]][] => [
  [{ ...lake(1), idPersona: 2, titulo: 'Documentación del proyecto' }, [
    ['Memoria del proyecto.pdf', { length: 12 }], 'Vista desde el lago.jpg', 'Presupuesto.xlsx', 'Pliego de condiciones.docx',
    'Presentación al cliente.pptx', 'Notas de la visita.txt', 'Mediciones.csv', 'Entrega.zip', 'Capítulos.json', 'FACHADA.JPG',
    'Boletín de obra.html', 'Licencia concedida.eml', ['Aviso del timbre.wav', { length: 2 }], ['Reunión con el cliente.wav', { length: LONG_RECORDING_S }],
    ['Factura sospechosa.pdf', { infected: true }], ['Datos bancarios.pdf', { encrypt: true }], ['Estudio geotécnico.pdf', { analysed: true, length: 3 }],
    ['Albarán de áridos.pdf', { tipoFichero: 11 }],
  ]],
  [{ ...lake(1), idCarpeta: demoFolders.contracts, idPersona: 1, titulo: 'Contratos' }, [['Encargo profesional.pdf', { firma: 'FIRMADO', length: 3 }], ['Contrato de obra.pdf', { length: 12 }]]],
  [{ ...lake(1), idCarpeta: demoFolders.minutes, idPersona: 11, titulo: 'Actas de las visitas' }, numbered(34, (number) => `Acta de visita ${number}.pdf`)],
  [{ ...plans('architecture'), idPersona: 1, titulo: 'Índice de planos' }, ['Índice de planos.xlsx', 'Situación.png']],
  [{ ...plans('floors'), idPersona: 2, titulo: 'Plantas' }, ['A01 Planta baja.png', 'A02 Planta alta.png', 'A03 Cubierta.pdf']],
  [{ ...plans('superseded'), idPersona: 2, titulo: 'Primeros tanteos' }, ['A01 Planta baja v1.png', 'A01 Planta baja v2.png']],
  [{ ...plans('elevations'), idPersona: 14, titulo: 'Alzados y secciones' }, numbered(4, (number) => `A1${number} Alzado.pdf`)],
  [{ ...plans('structure'), idPersona: 21, titulo: 'Estructura' }, ['E01 Cimentación.pdf', 'E02 Forjado.pdf', 'Cálculo.xlsx']],
  [{ ...plans('services'), idPersona: 22, titulo: 'Instalaciones' }, ['I01 Fontanería.pdf', 'I02 Electricidad.pdf']],
  [{ ...plans('survey'), idPersona: 14, titulo: 'Levantamiento' }, ['Levantamiento.pdf', 'Puntos.csv']],
  [{ ...lake(11), idPersona: 14, titulo: 'El entorno' }, numbered(6, (number) => `Entorno ${number}.jpg`)],
  [{ ...demoGroups.lakeIdentity, idIdentidad: 1, idPersona: 1, titulo: 'Propuesta de acabados' }, ['Acabados.pdf']],
  [{ ...office(2), idPersona: 1, titulo: 'Memoria tipo' }, [['Memoria tipo.docx', { collaborative: true }], 'Carta de presentación.docx']],
  [{ ...office(3), idPersona: 2, titulo: 'Honorarios' }, ['Cuadro de honorarios.xlsx']],
  [{ ...office(4), idPersona: 1, titulo: 'El estudio' }, ['Quiénes somos.pptx']],
];

/** Long ago, so that these threads leave the first pages of the timelines as they are. */
export function seedFiles(world: World) {
  // The first thread is 400 days old, the second 403, the fifteenth 442. Three days are enough to
  // keep threads from mixing in a list by date, as the longest has 34 files and so spans 33 hours.
  for (const [index, [thread, samples]] of threads().entries())
    seedThread(world, thread, samples, world.createdAt - (400 + index * 3) * DAY);
}
