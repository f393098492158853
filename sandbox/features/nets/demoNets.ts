/*
 * Builds the invented nets that a new world starts with. A table of rows gives each net its type,
 * owner, people and groups, and createDemoNets turns the rows into Net objects that allNets then
 * stores by id. The order of work matters: the net comes first, then seats in the groups it
 * already has, then the row's own groups, and last roles, passwords and settling. Dates are
 * counted from the world's creation, so polls keep their state relative to it. Other features
 * refer to the results through demoNets and demoGroups.
 */
import { DAY, formatTime } from '../../core/clock';
import type { World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { ALMENDRAL, MAREA } from '../../directory/organisations';
import { hashPassword } from '../../directory/person';
import { environmentNetOf } from '../../directory/personRecord';
import { personById, persons } from '../../directory/persons';
import { addGroup, type Group, NET_TYPES, type Net, newNet, PRIVACY, seat, settle } from './model';

/** The password of the encrypted demo nets. Like the accounts' one, it guards nothing but invented content. */
export const DEMO_NET_PASSWORD = 'Red.cifrada.2026';
/** The same as it travels in "crypted-pass" and `passwordDeCifrado`. */
export const DEMO_NET_KEY = Buffer.from(DEMO_NET_PASSWORD).toString('base64');

/** The ids of the demo nets. `manager` and `regular` are in all of them up to `suspended`. */
// biome-ignore format: a table
export const demoNets = {
  environment: environmentNetOf(ALMENDRAL),
  /** The manager's: twelve groups, every role, pending and team members. */
  lake: 1,
  market: 2, contests: 3, coffee: 4,
  /** With identities; only who holds a group's identity publishes in it. */
  oneWay: 5,
  encrypted: 6, helpDesk: 7,
  signature: 8, siteSignature: 9, staffSignature: 10,
  office: 11, mail: 12, mailings: 13, documentation: 14, register: 15, open: 16, warehouse: 17,
  financial: 18, complaints: 19,
  /** One responsible person, and four. */
  visits: 20, siteVisits: 21,
  pendingPoll: 22, runningPoll: 23, finishedPoll: 24,
  notebook: 25, telephony: 26, incidences: 27, payroll: 28,
  blocked: 29, discontinued: 30, obsolete: 31, suspended: 32,
  /** The manager and `regular` are invited to these two; the second is encrypted. */
  inviting: 33, invitingEncrypted: 34,
  /** Neither of them is in it. */
  foreign: 35,
  mareaEnvironment: environmentNetOf(MAREA), mareaFleet: 36,
};

/**
 * Its result is also spread into `datosSoporte`, where it points a support group to another group:
 * in the lake net group 8 points to group 1.
 */
const at = (idRed: number, idGrupo: number) => ({ idRed, idGrupo });

/** The groups that are special in some way. */
export const demoGroups = {
  folderRequired: at(demoNets.lake, 3),
  lakeSupport: at(demoNets.lake, 8),
  lakeIdentity: at(demoNets.lake, 6),
  /** `regular` is not in it. */
  ownerOnly: at(demoNets.lake, 12),
  formOnly: at(demoNets.market, 3),
  withForms: at(demoNets.market, 4),
  acknowledged: at(demoNets.oneWay, 3),
  support: at(demoNets.helpDesk, 2),
};

/**
 * Person ids. The three lists below all include these, and 1 and 2 are `manager` and `regular`;
 * taking either out would break the promise that both are in the nets up to `suspended`.
 */
const CORE = [1, 2, 3, 4, 6];
const PROJECTS = [...CORE, 11, 14, 16, 20, 21, 22, 27, 29, 36];
const SITE = [...CORE, 7, 11, 13, 15, 31, 32, 35];
const BOARD = [...CORE, 11, 12, 13, 14, 17, 18, 38];
/**
 * Used in rotation for nets and, separately, for the groups within each net.
 */
const COLORS = ['#3b6ff4', '#62de82', '#ffbd00', '#ff7f92', '#9f79ee', '#23cbf4', '#8b7e66', '#829aa8'];
const SCORES = [1, 2, 3, 4, 5];

/**
 * A bare string is just the group's name. The object form can set other fields of the group, and
 * `only` replaces the net's people as the ones who get a seat.
 */
type GroupRow = string | ({ nombre: string; only?: number[] } & Partial<Group>);
/**
 * Owner and members are person ids, and the environment is not given because it follows from the
 * owner. The owner need not be among the members: 38 owns 'complaints' but is missing from its
 * list.
 */
type Row = [
  name: keyof typeof demoNets,
  nombre: string,
  type: keyof typeof NET_TYPES,
  owner: number,
  members: number[] | 'staff',
  groups: GroupRow[],
  fields?: Partial<Net>,
];

const set = (...ids: number[]) => new Set(ids);
/**
 * Each tag is shared and belongs to person 1, whoever owns the net.
 */
const tagged = (...tags: string[]) => tags.map((tag) => ({ tag, idPersona: 1, compartido: true }));
/**
 * Mail settings are packed into the description as one string with semicolons between the fields;
 * the box name goes in both at the start and at the end.
 */
const account = (box: string) => `${box}@almendral.example;smtp.almendral.example;465;1;${box}`;

/**
 * A group's id follows from its place in the row, starting at 2: 'Planos' is second in the lake
 * row and has id 3. demoGroups and the support data depend on this, so new groups belong at the
 * end of a row. The order of the rows matters as well, since it picks each net's default picture
 * and colour.
 */
function rows(now: number): Row[] {
  // The date in Madrid so many days from the world's creation, negative for the past. Only the
  // first ten characters are kept, which drops the time.
  const day = (offset: number) => formatTime(now + offset * DAY, 'Europe/Madrid').slice(0, 10);
  // From and to are day offsets: -5 and 9 give a poll that is open when the world is made, 10 and
  // 20 one that has yet to start, and -40 and -20 one that is over.
  const poll = (from: number, to: number, text: string) => `${day(from)};${day(to)};pf-3;${text}`;
  // biome-ignore format: a table
  return [
    ['environment', 'Estudio Almendral', 'entorno', 1, 'staff', ['Novedades', 'Formación', 'Bienvenidas'], { principal: true, idPropietario: 2, descripcion: 'Lo que nos importa a todos.' }],
    ['lake', 'Casa del Lago', 'conversacion', 1, [...CORE, 11, 14, 21, 22], [
      'Proyecto básico', { nombre: 'Planos', carpetaObligatoria: true }, 'Estructura', 'Instalaciones',
      { nombre: 'Cliente', idIdentidad: 1 }, { nombre: 'Licencias', idIdentidad: 2 },
      { nombre: 'Consultas de obra', esDeSoporte: true, datosSoporte: { ...at(demoNets.lake, 1), arrayPuntuaciones: SCORES } },
      'Interiorismo', 'Paisajismo', { nombre: 'Fotografías', color: 'null' }, { nombre: 'Honorarios', only: [4] },
    ], {
      descripcion: 'Vivienda unifamiliar en <b>Sanabria</b>: del primer croquis a la entrega de llaves.', favouriteOf: set(1, 2), tags: tagged('vivienda', 'en curso'),
      identities: [{ idIdentidad: 1, nombre: 'Equipo de proyecto' }, { idIdentidad: 2, nombre: 'Oficina técnica' }],
      roles: new Map([[11, 'supervisor'], [4, 'blindSupervisor'], [14, 'vip']]),
    }],
    ['market', 'Obra Mercado', 'conversacion', 13, SITE, [
      'Seguimiento', { nombre: 'Partes de obra', usoFormularios: 'solo', idsFormulariosPlantillas: [1] },
      { nombre: 'Seguridad y salud', idFormularioPlantilla: 1, idsFormulariosPlantillas: [1, 2], formulariosActividades: [1, 2] }, 'Compras',
    ], { descripcion: 'Rehabilitación del mercado de abastos.', favouriteOf: set(1), tags: tagged('rehabilitación', 'en curso') }],
    ['contests', 'Concursos', 'conversacion', 2, [...CORE, 11, 14, 23, 33], ['Convocatorias', 'Ideas', 'Entregas'], { descripcion: 'Ideas y propuestas para concursos públicos.', idPrivacidad: PRIVACY.public, tags: tagged('concursos') }],
    ['coffee', 'La cafetería', 'conversacion', 12, 'staff', ['Planes', 'Lecturas', 'Mercadillo'], { descripcion: 'Todo lo que no es trabajo.', imagen: '', color1: '#8b7e66', mutedBy: set(1, 2) }],
    ['oneWay', 'Comunicados', 'conversacion', 1, 'staff', [{ nombre: 'Dirección', idIdentidad: 3 }, { nombre: 'Personas', idIdentidad: 4, conAcuseDeRecibo: true }], {
      descripcion: 'Avisos oficiales del estudio.', unidireccionalidad: true, identities: [{ idIdentidad: 3, nombre: 'Dirección' }, { idIdentidad: 4, nombre: 'Departamento de Personas' }],
    }],
    ['encrypted', 'Consejo de dirección', 'conversacion', 1, BOARD, ['Actas', 'Estrategia'], { descripcion: 'Deliberaciones reservadas.', passwords: new Map() }],
    ['helpDesk', 'Soporte informático', 'conversacion', 17, 'staff', [{ nombre: 'Consultas', esDeSoporte: true, datosSoporte: { ...at(demoNets.helpDesk, 3), arrayPuntuaciones: SCORES } }, 'Valoraciones', 'Trucos'], { descripcion: 'Ordenadores, licencias y plóteres.' }],
    ['signature', 'Portafirmas', 'firma', 1, BOARD, []],
    ['siteSignature', 'Firmas de obra', 'firma', 13, SITE, []],
    ['staffSignature', 'Firmas de personal', 'firma', 12, 'staff', []],
    ['office', 'Documentos del estudio', 'ofimatica', 1, PROJECTS, [], { descripcion: 'Memorias, mediciones y presentaciones.' }],
    ['mail', 'Correo de contacto', 'email', 1, [...CORE, 18, 24, 34], [], { descripcion: 'hola@almendral.example;imap.almendral.example;993;1;smtp.almendral.example;25;0;hola;buzón;de;prueba;1;-1' }],
    ['mailings', 'Boletín', 'mailings', 1, [...CORE, 18, 24], ['Primavera', 'Feria 2027'], { descripcion: account('boletin') }],
    ['documentation', 'Manual del estudio', 'documentacion', 1, 'staff', ['Procedimientos', 'Plantillas'], { descripcion: 'Cómo hacemos las cosas.' }],
    ['register', 'Registro de entrada', 'registro', 1, [...CORE, 28, 34], ['Entradas', 'Salidas'], { descripcion: 'Todo documento que entra o sale del estudio, con su número.', formatoRegistro: '[año]@@-@@[incremental]', incrementalSiguiente: 148 }],
    ['open', 'Vecinos del mercado', 'abierta', 24, [...CORE, 13, 24], ['Preguntas', 'Avisos de obra'], { descripcion: 'Información pública de las obras.', idPrivacidad: PRIVACY.public, necesitaAutenticacion: 'write' }],
    ['warehouse', 'Salas y equipos', 'almacen', 1, 'staff', ['Sala Almendro', 'Furgoneta', 'Escáner láser']],
    ['financial', 'Cuenta del estudio', 'financiera', 4, [...CORE, 28], ['Ingresos', 'Gastos'], { passwords: new Map() }],
    ['complaints', 'Canal ético', 'buzonDeDenuncias', 38, [...CORE, 12], ['En estudio', 'Resueltas'], { descripcion: account('etica') }],
    ['visits', 'Visitas al estudio', 'visitas', 1, [...CORE, 34], [], { descripcion: account('recepcion') }],
    ['siteVisits', 'Visitas de obra', 'visitas', 13, SITE, [], { descripcion: account('obra') }],
    ['pendingPoll', 'Cena del estudio', 'encuesta', 12, 'staff', [], { descripcion: poll(10, 20, '<p>Elige fecha y men&uacute;; habr&aacute; opci&oacute;n vegana.</p>') }],
    ['runningPoll', 'Clima laboral', 'encuesta', 12, 'staff', [], { descripcion: poll(-5, 9, '<p>Cinco minutos; tu opini&oacute;n nos ayuda a mejorar.</p>') }],
    ['finishedPoll', 'Horario de verano', 'encuesta', 1, 'staff', [], { descripcion: poll(-40, -20, '<p>¿Jornada intensiva desde junio?</p>'), onlyForm: true }],
    ['notebook', 'Cuaderno de detalles', 'libreta', 1, PROJECTS, ['Cubiertas', 'Carpinterías']],
    ['telephony', 'Centralita', 'asterisk', 17, [...CORE, 18, 34], ['Llamadas perdidas'], { hiddenBy: set(1, 2) }],
    ['incidences', 'Incidencias', 'incidencias', 17, 'staff', ['Oficina', 'Informática']],
    ['payroll', 'Nóminas', 'nominas', 12, 'staff', [], { idPropietario: 2 }],
    ['blocked', 'Litigio Hotel Ribera', 'conversacion', 1, BOARD, ['Peritaje', 'Escritos'], { idPrivacidad: PRIVACY.blocked }],
    ['discontinued', 'Biblioteca de Alzira', 'conversacion', 1, PROJECTS, ['Proyecto', 'Obra'], { estado: 1, hiddenBy: set(2) }],
    ['obsolete', 'Normativa 2019', 'conversacion', 11, PROJECTS, ['Energía', 'Accesibilidad'], { estado: 2 }],
    ['suspended', 'Torre Levante', 'conversacion', 1, PROJECTS, ['Anteproyecto', 'Promotor'], { estado: 3, tags: tagged('vivienda') }],
    ['inviting', 'Feria del Hábitat', 'conversacion', 18, [1, 2, 19, 23, 24], ['Estand', 'Prensa'], { pending: set(1, 2) }],
    ['invitingEncrypted', 'Selección de personal', 'conversacion', 12, [1, 2, 26], ['Candidaturas', 'Entrevistas'], { pending: set(1, 2), passwords: new Map() }],
    ['foreign', 'Sistemas', 'conversacion', 17, [6, 25, 30], ['Servidores', 'Copias de seguridad']],
    ['mareaEnvironment', 'Cooperativa Marea', 'entorno', 103, 'staff', ['Asamblea', 'Lonja'], { principal: true, idPropietario: 2 }],
    ['mareaFleet', 'Flota', 'conversacion', 104, [101, 103, 105, 106, 109], ['Mareas', 'Mantenimiento']],
  ];
}

/** The team "Casa del Lago", as far as it isn't in that net already. */
const LAKE_TEAM = { idEquipo: 1, members: [16, 20, 27, 39] };
/**
 * Not in the lake row's own list, so this person has a place there only through the invitation.
 */
const INVITED_TO_LAKE = 29;

function peopleOfLake(world: World, net: Net) {
  // Marked as pending before the first seat is given, the same order that invite keeps.
  net.pending.add(INVITED_TO_LAKE);
  // The remaining groups get neither the team nor the invited person, so the net has members who
  // are not in all of its groups.
  for (const group of net.groups.slice(0, 4)) {
    seat(world, net, group, INVITED_TO_LAKE);
    for (const idPersona of [...LAKE_TEAM.members, accounts.regular.idPersona, accounts.readOnly.idPersona]) {
      // `regular` is in the lake row too, and so has these seats both on their own account and
      // with the team. That makes them a case for dissolveTeam, where losing the team need not
      // mean losing the seat.
      seat(world, net, group, idPersona, LAKE_TEAM.idEquipo);
    }
  }
}

/**
 * The result becomes the content of allNets, so nothing called from here may ask for allNets or
 * netById: the map does not exist yet.
 */
export function createDemoNets(world: World): Net[] {
  // Stands in for 'staff' in a row: the active internal persons of the environment who have a
  // password. It takes the owner's environment, so the same word means different people in the two
  // organisations.
  const staffOf = (idEntorno: number) =>
    [...persons(world).values()]
      .filter((person) => person.idEntorno === idEntorno && person.interno && person.activo && person.passwordHash)
      .map(({ idPersona }) => idPersona);

  return rows(world.createdAt).map(([name, nombre, type, idCreador, members, groups, fields], index) => {
    const { idEntorno } = personById(world, idCreador);
    // Defaults by position. The list has eight colours, so 'signature', at index 8, starts again
    // with the first one.
    const look = { imagen: `red_${index}.png`, color1: COLORS[index % COLORS.length] };
    const idTipoRed = NET_TYPES[type];
    // The row's fields come last and win, as with the empty picture of 'coffee'. Roles are split
    // off because they are set only after everyone has been seated.
    const { roles, ...rest } = { ...look, ...fields };
    // A `pending` set in the row goes in here, so the people invited to 'inviting' are already
    // pending when they get their seats.
    const net = newNet(world, { idRed: demoNets[name], idEntorno, idTipoRed, idCreador, nombre, ...rest });
    const people = members === 'staff' ? staffOf(idEntorno) : members;
    // Covers the groups that the new net brings with it. The row's groups are added further down
    // and seat their people themselves, as theirs may be limited by `only`.
    for (const group of net.groups) for (const idPersona of people) seat(world, net, group, idPersona);

    groups.forEach((row, place) => {
      // An undefined `only` falls back to all the people of the net. It is taken out of the object
      // so that it doesn't end up as a field of the group.
      const { only = people, ...own } = typeof row === 'string' ? { nombre: row, only: undefined } : row;
      // The row's colour replaces the one from the rotation, as for 'Fotografías', whose colour is
      // the text 'null'.
      const group = addGroup(world, net, { color: COLORS[place % COLORS.length], ...own });
      for (const idPersona of only) seat(world, net, group, idPersona);
      // The owner speaks for the group's identity from the start, provided they have a seat in it;
      // in a group without an identity this sets undefined.
      const speaker = group.seats.get(idCreador);
      if (speaker) speaker.idIdentidad = group.idIdentidad;
    });

    if (roles) net.roles = roles;
    if (name === 'lake') peopleOfLake(world, net);
    // The owner is named separately because the row's list may leave them out. Where the list has
    // them too, they are handled twice with the same values.
    for (const idPersona of [idCreador, ...people]) {
      // Invited people get no password here: they choose one when they accept. The hash is taken
      // of the encoded key, not of the readable password, because isUnlocked hashes what arrives
      // without decoding it. Nets without a password map are passed over.
      if (!net.pending.has(idPersona)) net.passwords?.set(idPersona, hashPassword(DEMO_NET_KEY));
      settle(world, net, idPersona);
    }
    return net;
  });
}
