/*
 * Fills the home page of the two demo accounts: desktop icons, recent items, pinned items and
 * links. thingsOf gathers what a person can open among the data seeded by other features, and the
 * seeding functions pick from it by position. Links are created first through addLink, and an icon
 * or a recent item then refers to its link. shortcutsOf feeds both the desktop and the named
 * links, so a change to its list shows in both. growHome adds bulk items on request, apart from
 * the seeding.
 */
import { DAY, HOUR } from '../../core/clock';
import type { Feature } from '../../core/feature';
import type { World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { dockOf } from '../../directory/permissions';
import { personById } from '../../directory/persons';
import { demoActivities } from '../activities/demoActivities';
import { allActivities, maySee } from '../activities/model';
import { allEvents, occurrence, ownCalendar } from '../calendar/model';
import { demoChats } from '../chats/demoChats';
import { chatsOf } from '../chats/model';
import { allFiles, mayRead } from '../files/storedFiles';
import { demoMetaforms } from '../forms/metaforms';
import { demoTickets } from '../incidences/demoTickets';
import { addLink, ENDLESS_HOURS, LINK_TYPES, type Link, PRINT, shortAddress, WEB_ADDRESS } from '../links/model';
import { demoMeetings, walkieTalkies } from '../meetings';
import { allThreads, partnersOf } from '../messages/mailboxes';
import { demoNets } from '../nets/demoNets';
import { notebookOf, notebookPages } from '../notebooks';
import { demoTasks } from '../tasks/demoTasks';
import { myTasks } from '../tasks/model';
import { demoPolls } from '../votes';
import { addIcon } from './desktop';
import { addRecent, type RecentFields } from './recents';

/**
 * A shortcut without idAccion gets 1, both on the desktop and as a named link.
 */
type Shortcut = [nombre: string, idEntidad: number, params: Link['params'], idAccion?: number];

/**
 * Kept as a constant because seedDesktop has to recognise this shortcut in order to leave it out.
 */
const SUPPORT_CHAT = 28;

const { manager, regular } = accounts;

/** Some of what the other features have seeded for the person. */
function thingsOf(world: World, idPersona: number) {
  // Events are taken from the person's own calendar alone, so its id is needed before they can be
  // filtered.
  const { idCalendario } = ownCalendar(world, idPersona);
  // Untitled activities are left out because the title becomes an icon's name. The encrypted demo
  // activity and files that are infected, encrypted or outside a net are dropped too, so the
  // shortcuts and public links don't land on them.
  return {
    activities: [...allActivities(world).values()].filter(
      (one) => one.titulo && one.idActividad !== demoActivities.encrypted && maySee(world, one, idPersona),
    ),
    files: allFiles(world).filter(
      (file) => file.place?.idRed && !file.infected && !file.encrypt && mayRead(world, file, idPersona),
    ),
    messages: allThreads(world).filter((thread) => partnersOf(thread).has(idPersona)),
    events: [...allEvents(world).values()]
      .filter((event) => event.idCalendario === idCalendario)
      .map((event) => occurrence(event)),
    pages: notebookPages(world).filter((page) => page.idPersona === idPersona),
    tasks: myTasks({ world, me: personById(world, idPersona) }),
    chat: chatsOf(world, idPersona).find(({ idTipoChat }) => idTipoChat === 2),
  };
}

/**
 * The order is a contract with seedNamedLinks, which pairs the first 19 entries with its suffixes
 * by position. A new shortcut in the middle would shift the suffixes after it onto the wrong
 * targets. The remaining pages come last for that reason, as their number varies. Where a person
 * has no activity, page, file, message or event, the entry stays with an empty name, so the
 * positions hold.
 */
function shortcutsOf(world: World, idPersona: number): Shortcut[] {
  const { activities, files, messages, events, pages, chat } = thingsOf(world, idPersona);
  return [
    ['Casa del Lago', 1, { idRed: demoNets.lake }],
    ['Álvaro Quintana', 2, { idPersona: 11 }],
    [activities[0]?.titulo ?? '', 3, { idActividad: activities[0]?.idActividad }],
    [pages[0]?.titulo ?? '', 19, { idPagina: pages[0]?.idPagina }],
    [files[0]?.name ?? '', 5, { idFichero: files[0]?.idFichero }],
    [messages[0]?.asunto ?? '', 8, { idMensaje: messages[0]?.id }],
    [events[0]?.event.titulo ?? '', 22, { idEvento: events[0]?.idEvento }],
    [chat?.nombre ?? '', 14, { idChat: String(chat?.id) }],
    ['Buscar "lago"', 15, { texto: 'lago' }],
    ['Archivos del lago', 16, { idRed: demoNets.lake }],
    ['Mis notas', 17, { idLibreta: notebookOf(idPersona).libreta.idLibreta }],
    ['Tablero de obra', 20, { idAreaTrabajo: 1 }],
    ['Soporte', SUPPORT_CHAT, { idChat: '9003' }],
    ['Preguntas frecuentes', WEB_ADDRESS, { URL: `${world.url}/faq` }],
    ['Correo del estudio', 1, { idRed: demoNets.mail }, PRINT],
    ['Almacén de muestras', 21, {}],
    ['Entregar el proyecto', 11, { idTarea: demoTasks.rich }],
    ['Incidencia de la impresora', 36, { idTicket: demoTickets.printer }],
    ['Respuestas del estudio', 9, { idMetaformulario: demoMetaforms.twelve }],
    ...pages.slice(1).map(({ titulo, idPagina }): Shortcut => [titulo, 19, { idPagina }]),
  ];
}

function addShortcut(
  world: World,
  idPersona: number,
  [nombre, idEntidad, params, idAccion = 1]: Shortcut,
  idCarpeta?: number,
) {
  // The icon holds the link object itself, so the link has to exist first. Without idCarpeta the
  // icon lies directly on the desktop.
  const link = addLink(world, { idPersona, idTipoEnlace: LINK_TYPES.icon, nombre, idEntidad, params, idAccion });
  addIcon(world, idPersona, { link, idCarpeta });
}

function seedDesktop(world: World, idPersona: number) {
  // Archivo has no members on purpose of the data: it gives the desktop an empty folder.
  const folders: Record<string, Shortcut[]> = {
    'Proyectos en curso': [
      ['Casa del Lago: general', 1, { idRed: demoNets.lake, idGrupo: 1 }],
      ['Mercado', 1, { idRed: demoNets.market }],
      ['Concursos', 1, { idRed: demoNets.contests }],
      ['Comentario sobre el plazo', 4, { idActividad: demoActivities.six }],
    ],
    'Mi equipo': [
      ['Elena Robles', 2, { idPersona: 14 }],
      ['Nuria Esteve', 2, { idPersona: 16 }],
      ['Carlos Ibáñez', 2, { idPersona: 13 }],
    ],
    Archivo: [],
  };
  for (const [nombre, members] of Object.entries(folders)) {
    // The folder is created before its members because they carry its idIcono as their idCarpeta.
    const { idIcono } = addIcon(world, idPersona, { nombre });
    for (const member of members) addShortcut(world, idPersona, member, idIcono);
  }
  // The support shortcut goes just to a person whose dock shows the support chat. It is filtered
  // here and not in shortcutsOf, where leaving it out would move the later entries and upset the
  // named links.
  const givesSupport = dockOf(personById(world, idPersona)).chatSoporte?.visible;
  for (const shortcut of shortcutsOf(world, idPersona)) {
    if (givesSupport || shortcut[1] !== SUPPORT_CHAT) addShortcut(world, idPersona, shortcut);
  }
}

function seedRecents(world: World, idPersona: number) {
  const { activities, files, messages, events, pages, tasks } = thingsOf(world, idPersona);
  // This link gets no icon; it is made so that the recent item of kind 31 has a short address to
  // show.
  const link = addLink(world, { idPersona, idEntidad: 1, params: { idRed: demoNets.lake } });
  // One list for each kind, in the order in which they take turns. The first turn takes the first
  // item of each list, the second turn the second, and a list that has run out adds nothing.
  // Twelve turns are enough because the longest list, the activities, is cut at 12.
  const byKind: RecentFields[][] = [
    activities.slice(0, 12).map(({ idActividad, titulo, texto }) => ({ idEntidad: 3, idActividad, titulo, texto })),
    files.slice(0, 6).map(({ idFichero, name }) => ({ idEntidad: 5, idFichero, titulo: name })),
    messages.slice(0, 5).map(({ id, asunto, texto }) => ({ idEntidad: 8, idMensaje: id, titulo: asunto, texto })),
    pages.slice(0, 4).map(({ idPagina, titulo, texto }) => ({ idEntidad: 19, idPagina, titulo, texto })),
    [
      {
        idEntidad: 31,
        urlShort: shortAddress(world, link.sufijo),
        idTipoEnlace: link.idTipoEnlace,
        idEntidadEnlace: 1,
        titulo: 'Casa del Lago',
      },
    ],
    activities
      .slice(0, 6)
      .flatMap(({ idActividad, titulo, comments: [comment] }) =>
        comment ? { idEntidad: 4, idActividad, idComentario: comment.idComentario, titulo, texto: comment.texto } : [],
      ),
    events.slice(0, 4).map(({ idEvento, event }) => ({ idEntidad: 22, idEvento, titulo: event.titulo })),
    tasks.slice(0, 4).map(({ idTarea, titulo, texto }) => ({ idEntidad: 11, idTarea, titulo, texto })),
    [{ idEntidad: 30, idReunion: demoMeetings.weekly, titulo: 'Reunión semanal' }],
    [{ idEntidad: 26, titulo: 'Llamada a Álvaro Quintana', texto: '4 min' }],
  ];
  // The kinds take turns, as they do in a day's work.
  const items = Array.from({ length: 12 }, (_, turn) => byKind.flatMap((ofKind) => ofKind[turn] ?? [])).flat();
  // addRecent puts each item on top, so they are added from last to first and items[0] ends up
  // first. Times follow the same order: items[0] is 5 hours before the world's creation, items[1]
  // 10 hours.
  for (const [index, item] of [...items.entries()].reverse()) {
    addRecent(world, idPersona, item, false, world.createdAt - (index + 1) * 5 * HOUR);
  }
  // Extras for the pinned items by position, so their count also sets how many are pinned. An
  // explicit undefined for permisos overrides the default in addRecent, which leaves the sixth pin
  // without the permission to be forgotten.
  const particulars = [{ color: '#d62d20' }, {}, { color: '#008744' }, {}, {}, { permisos: undefined }, {}, {}];
  // Events, the call and the meeting are not pinned.
  const pins = items.filter(({ idEntidad }) => ![22, 26, 30].includes(idEntidad)).slice(0, particulars.length);
  // Reversed again, here for orden as well: addRecent halves the smallest one in use, so with
  // eight pins the last gets 65536 and the first, added last, gets 512.
  for (const [index, pin] of [...pins.entries()].reverse()) {
    addRecent(world, idPersona, { ...pin, ...particulars[index] }, true, world.createdAt - (index + 1) * DAY);
  }
}

/** Short links whose suffix tells what they open. */
function seedNamedLinks(world: World) {
  const { idPersona } = manager;
  // Fields are spread last, so a caller can replace the empty entity and params.
  const named = (sufijo: string, fields: Partial<Link>) =>
    addLink(world, { idPersona, idEntidad: 0, params: {}, sufijo, ...fields });
  const decodes = (sufijo: string, operacion: string, data: object) => named(sufijo, { decoded: { operacion, data } });
  const suffixes =
    'Red Persona Actividad Pagina Archivo Mensaje Evento Chat Busqueda Carpeta Libreta Tablero Soporte Web Correo Almacen Tarea Incidencia Metaformulario';
  const shortcuts = shortcutsOf(world, idPersona);
  for (const [index, sufijo] of suffixes.split(' ').entries()) {
    // Positions must match shortcutsOf: Red takes its first entry and Metaformulario its
    // nineteenth. The cast holds as long as that list has at least as many entries as there are
    // suffixes.
    const [, idEntidad, params, idAccion = 1] = shortcuts[index] as Shortcut;
    named(sufijo, { idEntidad, params, idAccion });
  }
  named('Encuesta', { idEntidad: 1, params: { idRed: demoNets.runningPoll } });
  named('Tienda', { idEntidad: WEB_ADDRESS, params: { URL: `${world.url}/store` } });
  named('Caducado', { idEntidad: 3, params: { idActividad: demoActivities.two }, closed: true });
  decodes('Tareas', 'abrir', { tipo: 'seccion', seccion: 'tareas' });
  decodes('Reunion', 'abrir', { tipo: 'reunion', idReunion: demoMeetings.weekly });
  // Registers a room with nobody in it, under the same id that the Sala link carries as idRoom.
  walkieTalkies(world).set(demoChats.meeting, { numPersonas: 0 });
  decodes('Sala', 'abrir', { tipo: 'audioRoom', idRoom: demoChats.meeting });
  decodes('Telefono', 'abrir', { tipo: 'telefono', idContacto: 11 });
  decodes('Votacion', 'abrir', { tipo: 'quiz', idVotacion: demoPolls.dinner });
  decodes('ChatNuevo', 'abrir', { tipo: 'conversacion', idPersonaChat: 40 });
  decodes('Temporizador', 'nuevo', { tipo: 'temporizador', tiempo: 90 });
  const urlPDFActividad = `${world.url}/actividadPDF?idActividad=${demoActivities.two}`;
  const data = { tipo: 'actividad', urlPDFActividad, kittyPride: 'Pdf' };
  // Unlike the links made by decodes, this one carries data without an operacion.
  named('Pdf', { params: { idActividad: demoActivities.two }, decoded: { data } });
}

function seedPublicLinks(world: World, idPersona: number) {
  const { files } = thingsOf(world, idPersona);
  // Each entry is one link in a different state. Terms are in hours: 24 counted from 9 days back
  // has run out, while from 23 hours back it leaves one hour. The Publico suffix goes to the
  // manager alone, since this runs for both accounts and a suffix should name one link.
  const particulars: Partial<Link>[] = [
    { caducidad: 24, openedAt: world.createdAt - 9 * DAY },
    { caducidad: 720, closed: true },
    { caducidad: ENDLESS_HOURS, closed: true },
    ...Array.from({ length: 4 }, () => ({ caducidad: 720 })),
    { caducidad: ENDLESS_HOURS },
    { caducidad: 168, filtrarIP: true },
    { caducidad: 168, numeroDescargas: 5 },
    { caducidad: 24, openedAt: world.createdAt - 23 * HOUR },
    { caducidad: 168, ...(idPersona === manager.idPersona && { sufijo: 'Publico' }) },
  ];
  for (const [index, fields] of particulars.entries()) {
    // Files are reused in a circle: with five of them, the sixth link takes the first again. With
    // no files the index is NaN, and the link gets an undefined idFichero and an empty
    // description.
    const { idFichero, name = '' } = files[index % files.length] ?? {};
    addLink(world, {
      idPersona,
      idTipoEnlace: LINK_TYPES.public,
      idEntidad: 5,
      params: { idFichero },
      descripcion: name,
      ...fields,
    });
  }
}

/** Adds icons, a fifth of them notes, and recent items. */
export function growHome(world: World, idPersona: number, { icons = 0, recents = 0 }) {
  for (let index = 0; index < icons; index++) {
    const note: Shortcut = [`Nota ${index}`, 19, { idPagina: idPersona * 100 + 1 }];
    // Indexes 0, 5, 10 and so on become notes, so 10 icons include 2 of them.
    addShortcut(world, idPersona, index % 5 ? [`Actividad ${index}`, 3, { idActividad: demoActivities.two }] : note);
  }
  for (let index = 0; index < recents; index++) {
    // Each index gives a different idActividad; with a shared one, addRecent would replace the
    // earlier item instead of adding another. The highest index ends up on top.
    addRecent(world, idPersona, {
      idEntidad: 3,
      idActividad: 500_000 + index,
      titulo: `Actividad ${index}`,
      texto: '<p>Texto</p>',
    });
  }
}

/** It points at what the other features have seeded, so it comes after them. */
export const demoHome: Feature = {
  seed(world) {
    // Named links belong to the manager, so they are made once, outside the loop over both
    // accounts.
    seedNamedLinks(world);
    for (const { idPersona } of [manager, regular]) {
      seedDesktop(world, idPersona);
      seedRecents(world, idPersona);
      seedPublicLinks(world, idPersona);
    }
  },
};
