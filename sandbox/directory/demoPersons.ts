/*
 * Builds the people that a new world starts with, from two compact tables, one for each
 * organisation. Calling `demoPersons` turns every row into a full `Person` with `newPerson`: the
 * row gives the common fields, the accounts give fixed addresses, and `particulars` has the last
 * word on whatever sets a person apart. The two accounts that have no name yet are in neither
 * table and are added by hand. `persons` calls this once per world and keys the result by id, so
 * an id must not occur twice across the tables and the accounts.
 */
import { formatTime, HOUR } from '../core/clock';
import { withoutAccents } from '../core/helpers';
import { accounts } from './accounts';
import { moodById, NO_MOOD } from './moods';
import { ALMENDRAL, MAREA, organisationById } from './organisations';
import { newPerson, type Person } from './person';

/**
 * Used here only to form the name of the portrait: look 'f' with number 1 gives "retrato_f1.png".
 */
type Look = 'f' | 'm';
/**
 * The name must be exactly three words parted by single spaces, because it is split into a first
 * name and two surnames. The mood is an id from `moods.ts`, where 0 stands for none.
 */
type Row = [id: number, name: string, look: Look, department: string, position: string, state: number, mood: number];

// biome-ignore format: a table
const almendral: Row[] = [
  [1, 'Marta Soler Vidal', 'f', 'Dirección', 'Directora general', 0, 1],
  [2, 'Diego Navarro Gil', 'm', 'Proyectos', 'Arquitecto', 0, 0],
  [3, 'Lucía Ferrer Campos', 'f', 'Administración', 'Auditora', 0, 0],
  [4, 'Andrés Molina Prieto', 'm', 'Administración', 'Director financiero', 0, 101],
  [6, 'Irene Castaño Rey', 'f', 'Tecnología', 'Desarrolladora', 6, 5],
  [7, 'Tomás Rivas Otero', 'm', 'Taller Rivas', 'Carpintero', 0, 0],
  [8, 'Héctor Salas Bravo', 'm', 'Obra', 'Encargado', 0, 0],
  [9, 'Pilar Montes Aguado', 'f', 'Administración', 'Contable', 0, 0],
  [11, 'Álvaro Quintana Ríos', 'm', 'Proyectos', 'Director de proyectos', 4, 103],
  [12, 'Beatriz Lozano Marín', 'f', 'Personas', 'Directora de personas', 0, 8],
  [13, 'Carlos Ibáñez Peña', 'm', 'Obra', 'Director de obra', 3, 203],
  [14, 'Elena Robles Duarte', 'f', 'Diseño', 'Directora creativa', 6, 2],
  [15, 'Francisco Herrero Luna', 'm', 'Obra', 'Aparejador', 0, 4],
  [16, 'Nuria Esteve Roca', 'f', 'Proyectos', 'Arquitecta', 0, 386],
  [17, 'Óscar Benítez Cano', 'm', 'Tecnología', 'Director de tecnología', 0, 0],
  [18, 'Sara Aguilar Nieto', 'f', 'Comercial', 'Directora comercial', 4, 3],
  [19, 'Javier Pardo Sanz', 'm', 'Comercial', 'Gestor de cuentas', 2, 6],
  [20, 'Amina Haddad Ruiz', 'f', 'Proyectos', 'Ingeniera de estructuras', 0, 7],
  [21, 'Iñaki Urrutia Sáez', 'm', 'Proyectos', 'Ingeniero de instalaciones', 1, 202],
  [22, 'Claudia Moreno Paz', 'f', 'Diseño', 'Interiorista', 0, 0],
  [23, 'Mateo Vargas León', 'm', 'Diseño', 'Diseñador gráfico', 6, 105],
  [24, 'Paula Crespo Arias', 'f', 'Comercial', 'Responsable de comunicación', 0, 387],
  [25, 'Rubén Cortés Vega', 'm', 'Tecnología', 'Administrador de sistemas', 5, 0],
  [26, 'Inés Barrios Soto', 'f', 'Personas', 'Técnica de selección', 0, 2],
  [27, 'João Teixeira Lopes', 'm', 'Proyectos', 'Paisajista', 6, 0],
  [28, 'Carmen Delgado Mora', 'f', 'Administración', 'Contable', 7, 0],
  [29, 'Hugo Serrano Blanco', 'm', 'Proyectos', 'Delineante', 0, 102],
  [30, 'Mei Lin Torres', 'f', 'Tecnología', 'Analista de datos', 0, 4],
  [31, 'Gonzalo Vera Pastor', 'm', 'Obra', 'Jefe de compras', 3, 0],
  [32, 'Ángela Núñez Calvo', 'f', 'Obra', 'Técnica de prevención', 0, 388],
  [33, 'Samuel Okafor Díaz', 'm', 'Diseño', 'Maquetista', 0, 1],
  [34, 'Rocío Galán Méndez', 'f', 'Administración', 'Recepcionista', 0, 6],
  [35, 'Víctor Roldán Cruz', 'm', 'Obra', 'Oficial de obra', 0, 0],
  [36, 'Alba Fuentes Ortega', 'f', 'Proyectos', 'Arquitecta en prácticas', 0, 3],
  [37, 'Jorge Santana Mesa', 'm', 'Comercial', 'Delegado en Canarias', 5, 0],
  [38, 'Teresa Olmedo Bosch', 'f', 'Dirección', 'Asesora jurídica', 3, 201],
  [39, 'Emma Lindqvist Mas', 'f', 'Luz Norte', 'Consultora de iluminación', 0, 0],
  [40, 'Bruno Acosta Pinto', 'm', 'Acosta Fotografía', 'Fotógrafo', 4, 0],
];

// biome-ignore format: a table
const marea: Row[] = [
  [101, 'Marta Soler Vidal', 'f', 'Consejo rector', 'Vocal', 0, 0],
  [102, 'Marta Soler Vidal', 'f', 'Consejo rector', 'Tesorera', 0, 0],
  [103, 'Xoán Piñeiro Lago', 'm', 'Consejo rector', 'Presidente', 0, 2],
  [104, 'Uxía Varela Souto', 'f', 'Oficina', 'Gerente', 6, 1],
  [105, 'Manuel Rial Costa', 'm', 'Flota', 'Patrón', 4, 0],
  [106, 'Noa Figueroa Pazos', 'f', 'Calidad', 'Bióloga marina', 0, 5],
  [107, 'Adrián Lema Seoane', 'm', 'Lonja', 'Responsable de lonja', 3, 103],
  [108, 'Sofía Carballo Neira', 'f', 'Ventas', 'Responsable de tienda', 0, 0],
  [109, 'Moussa Diop Fall', 'm', 'Flota', 'Mecánico naval', 0, 7],
  [110, 'Laura Outeiro Paz', 'f', 'Oficina', 'Administrativa', 2, 0],
  [111, 'Brais Conde Vilar', 'm', 'Ventas', 'Repartidor', 0, 101],
  [112, 'Helena Matos Faria', 'f', 'Conservas do Minho', 'Compradora', 0, 0],
];

/**
 * What differs from the row or from the defaults, by person id. It is a function so that each
 * world gets its own sets and objects, and so that `portraitName`, defined further down, exists by
 * the time it is called. Links are written on both sides: 1 names 101 and 102, and each of them
 * names 1. Those two also borrow the portrait of person 1, as they are the same woman in another
 * organisation.
 */
const particulars = (): Record<number, Partial<Person>> => ({
  1: { gestor: true, subirNomina: true, linkedTo: new Set([101, 102]) },
  2: { desconexionDigital: { idDDHorario: 1, pospuesta: false, estaEnHorarioLaboral: true } },
  3: { soloLectura: true },
  6: { dock: { chatSoporte: true, libretas: true } },
  7: { interno: false },
  8: { bloqueada: true },
  9: { activo: false },
  12: { gestor: true },
  15: { alias: 'Paco' },
  17: { gestor: true },
  18: { sipUser: 'sip-218' },
  25: { estado: { idEstadoPersona: 5, idEstadoPrevio: 5 } },
  27: { timeZone: 'Europe/Lisbon' },
  34: { nomina: true },
  35: { nomina: true },
  37: { timeZone: 'Atlantic/Canary' },
  39: { interno: false, email: 'emma@luznorte.example' },
  40: { interno: false, email: 'bruno@acostafoto.example' },
  101: { nombreImagen: portraitName('f', 1), linkedTo: new Set([1]) },
  102: { nombreImagen: portraitName('f', 1), bloqueada: true, linkedTo: new Set([1]) },
  103: { gestor: true },
  104: { gestor: true },
  111: { nomina: true },
  112: { interno: false, email: 'helena@conservasdominho.example', timeZone: 'Europe/Lisbon' },
});

/** The name of a picture that is drawn when it is asked for. */
export const portraitName = (look: string, number: number) => `retrato_${look}${number}.png`;

/**
 * The caller passes the moment from which past times are counted; `persons` gives the creation
 * time of the world, so the data stays the same for as long as that world lives.
 */
export function demoPersons(now: number): Person[] {
  const special = particulars();
  // Addresses of the accounts by person id. They win over the address made from the name, so that
  // signing in with an address from `accounts` finds the right person.
  const emails = new Map(Object.values(accounts).map(({ idPersona, email }) => [idPersona, email]));
  // One last access for all staff, 19 hours back and told in Madrid time, also for those whose own
  // time zone is another.
  const ultimoAccesoExitoso = formatTime(now - 19 * HOUR, 'Europe/Madrid');

  // Makes the persons of one organisation. The work centre follows from the id modulo the number
  // of centres: with Valencia, Madrid, Madrid, person 3 gets index 0 and Valencia, person 4 gets
  // index 1 and Madrid. Naming Madrid twice gives it two ids out of three.
  const staff = (idEntorno: number, centres: string[], rows: Row[]) =>
    rows.map(([idPersona, name, look, departamento, cargo, state, mood]) => {
      // The cast holds only while each name in the tables has three words; with a fourth, the last
      // would be dropped.
      const [nombre, apellido1, apellido2] = name.split(' ') as [string, string, string];
      const address = `${withoutAccents(`${nombre}.${apellido1}`).toLowerCase()}@${organisationById(idEntorno).domain}`;
      // The spread of `special` must stay last to override the fields above it. It replaces whole
      // fields and does not merge them: the `estado` of person 25 has to give both of its ids. An
      // id without particulars spreads undefined, which adds nothing.
      return newPerson({
        idPersona,
        idEntorno,
        email: emails.get(idPersona) ?? address,
        nombre,
        apellido1,
        apellido2,
        nombreImagen: portraitName(look, idPersona),
        estado: { idEstadoPersona: state, idEstadoPrevio: 0 },
        estadoAnimo: moodById(mood) ?? NO_MOOD,
        ocupacion: { departamento, cargo, centroTrabajo: centres[idPersona % centres.length] ?? '' },
        extensionTelefonica: String(200 + idPersona),
        datosLogin: { ultimoAccesoExitoso, numIntentosErroneosAntesDeIntentoExitoso: 0 },
        ...special[idPersona],
      });
    });

  // Accounts whose names are still to be filled in. Without name fields `newPerson` leaves NO_NAME
  // in them, and `growOrganisation` passes over such persons as models.
  const nameless = (account: 'newcomer' | 'invited', fields: Partial<Person>) => {
    const { idPersona, email } = accounts[account];
    return newPerson({ idPersona, email, idEntorno: ALMENDRAL, ...fields });
  };

  // This order becomes the order of the map in `persons`, and with it that of the first members of
  // each organisation and of the models in `growOrganisation`. The null hash of the invited
  // account matches no password.
  return [
    ...staff(ALMENDRAL, ['Valencia', 'Madrid', 'Madrid'], almendral),
    nameless('newcomer', { aceptaPoliticaPrivacidad: false, preguntarSubirNomina: true }),
    nameless('invited', { passwordHash: null }),
    ...staff(MAREA, ['Vigo'], marea),
  ];
}
