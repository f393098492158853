/*
 * Fills a new world with the demo's threads. seedActivities is the entry: it writes nineteen
 * special threads from a table, under the fixed ids other modules refer to, then 281 generated
 * older ones, and finally the tags of two accounts. A thread is stored first and then grown with
 * comments, because the comments take their writers from its group and their dates from its own.
 * Nothing is drawn at random: authors, likes, dates and counts come from arithmetic on ids and
 * indexes, so the demo stays predictable.
 */
import { DAY, HOUR, MINUTE } from '../../core/clock';
import { cycle } from '../../core/helpers';
import type { World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { personById } from '../../directory/persons';
import { emblem } from '../../drawing/emblem';
import { storeFile } from '../files/storedFiles';
import { groupMembers } from '../nets/access';
import { demoGroups, demoNets } from '../nets/demoNets';
import {
  ACTIVITY,
  type Activity,
  addActivity,
  addComment,
  audienceOf,
  type NewActivity,
  type Post,
  placeOf,
} from './model';
import { attach, notifyOf } from './publish';
import { setTag } from './tags';

/** The ids of the demo threads that are special in some way. `manager` and `regular` see them all. */
// biome-ignore format: a table
export const demoActivities = {
  /** By their number of comments. The first is `regular`'s, the second the manager's. */
  none: 1, two: 2, six: 3, sixty: 4,
  edited: 5, long: 6, acknowledged: 7,
  /** `regular` may reopen the first, and not the second. */
  closed: 8, closedByOther: 9,
  held: 10, broadcast: 11, encrypted: 12, toRate: 13, rated: 14, withPicture: 15, withFiles: 16, identity: 17,
  /** In the groups that use forms. */
  formOnly: 18, withForm: 19,
};

const { lake, market, contests, coffee, environment, helpDesk, oneWay, encrypted, documentation } = demoNets;
const at = (idRed: number, idGrupo: number) => ({ idRed, idGrupo });
/**
 * Marks up the text only. The rows that use it also list the same person under `mentions`, and it
 * is that list, not the markup, that the search for mentioned people reads, so keep the two in
 * step.
 */
const mention = (idPersona: number) => `<mencion>${idPersona}</mencion>`;
/**
 * The accounts that may be left with unread notices. The order counts: the first two, the manager
 * and `regular`, are also the ones given tags at the end of seedActivities.
 */
const READERS = [
  accounts.manager,
  accounts.regular,
  accounts.readOnly,
  accounts.secondFactor,
  accounts.developer,
  accounts.guest,
  accounts.linked,
].map(({ idPersona }) => idPersona);

// biome-ignore format: a table
const REPLIES = [
  'Visto. Lo reviso esta tarde y os digo algo.', 'Por mí, adelante.', '¿Tenemos ya fecha para esto?', 'Lo he hablado por teléfono y están de acuerdo.',
  'Ojo con el plazo: la semana que viene hay dos festivos.', 'Muy buen trabajo, enhorabuena a todos.', 'Me faltan un par de datos; mañana lo completo.',
  'Prefiero la segunda opción: es más sencilla de mantener y no encarece el presupuesto.', 'Actualizado en la carpeta del proyecto.', 'Gracias por el aviso.',
  'Lo llevo a la reunión del lunes.', 'Hecho. Si veis algo raro, avisadme.', 'Pido dos ofertas más para poder comparar.',
];

// biome-ignore format: a table
const SUBJECTS: [idRed: number, idGrupo: number, title: string, text: string][] = [
  [lake, 2, 'Distribución de la planta baja', 'Hemos movido la cocina a la fachada este para ganar luz por la mañana. El salón crece casi cuatro metros cuadrados.'],
  [lake, 4, 'Estudio geotécnico', 'El firme aparece a 1,80 m. Podemos ir a zapatas corridas y olvidarnos de la losa.'],
  [lake, 5, 'Aerotermia o biomasa', 'Con el suelo radiante, la aerotermia se amortiza en unos siete años. Dejo la comparativa para comentarla.'],
  [lake, 9, 'Muestras de madera', 'Han llegado las muestras de roble y de castaño. Están en la mesa grande para quien quiera verlas.'],
  [lake, 10, 'Arbolado existente', 'Los tres abedules de la entrada se pueden conservar si desplazamos el camino un metro.'],
  [market, 2, 'Avance de la semana', 'Terminada la demolición de los puestos del ala norte. El lunes empieza el saneado de las cerchas.'],
  [market, 5, 'Pedido de teja', 'El proveedor confirma 4.200 piezas de teja curva envejecida, con entrega en tres semanas.'],
  [market, 1, 'Corte de calle', 'El ayuntamiento autoriza el corte para la grúa el sábado, de 7:00 a 14:00.'],
  [contests, 2, 'Biblioteca municipal de Teruel', 'Concurso abierto con jurado, dos paneles A1. El programa encaja muy bien con lo que venimos haciendo.'],
  [contests, 3, 'Un patio que lo ordena todo', 'Primera idea: un solo patio alargado, con las salas de lectura a un lado y los talleres al otro.'],
  [coffee, 2, 'Ruta del domingo', '¿Quién se apunta a subir a la laguna? Salimos a las nueve desde el estudio.'],
  [coffee, 3, 'Club de lectura', 'Este mes toca un ensayo corto sobre la sombra y la luz. Hay dos ejemplares en la estantería.'],
  [environment, 2, 'Cierre del trimestre', 'Recordad imputar las horas antes del viernes para que administración pueda facturar.'],
  [environment, 3, 'Curso de certificación energética', 'Quedan tres plazas para el curso de veinte horas. Se hace en horario de trabajo.'],
  [helpDesk, 4, 'Imprimir a escala sin sorpresas', 'Desmarcad «ajustar a la página» antes de mandar al plóter: es la causa de casi todos los planos mal impresos.'],
  [documentation, 2, 'Cómo nombramos los planos', 'Código de proyecto, fase, número y revisión, separados por guiones. Sin espacios ni tildes.'],
  [encrypted, 3, 'Previsión de tesorería', 'Con los dos contratos nuevos cubrimos el año. Propongo aplazar la compra del local.'],
  [demoNets.mareaFleet, 2, 'Parte de mareas', 'Pleamar a las 6:40. Con el viento del nordeste, mejor salir antes de las cinco.'],
  [demoNets.discontinued, 3, 'Repasos de final de obra', 'Quedan por rematar dos juntas de la fachada y la puerta del almacén.'],
];

// biome-ignore format: a table
const TAGS = [
  'presupuesto', 'revisión', 'urgente', 'cliente', 'licencias', 'diseño', 'estructura', 'energía', 'jardín', 'madera', 'formación', 'reunión', 'café', 'obra',
  'compras', 'plazos', 'ideas', 'normativa', 'iluminación', 'cerámica', 'fotografía', 'acústica', 'cimentación', 'fachada', 'mañana', 'por_hacer', 'año_2027',
  'garantía', 'baños', 'topografía',
];

/**
 * People who may plausibly write in a group: its members without the newcomer, whose account stays
 * free of posts made here, and without those who have read-only access. An activity can be passed
 * as the place, since it carries both ids.
 */
const writersOf = (world: World, place: { idRed: number; idGrupo: number }) =>
  groupMembers(world, placeOf(world, place).group).filter(
    (id) => id !== accounts.newcomer.idPersona && !personById(world, id).soloLectura,
  );

/** Comments spread over the `span` after the activity, by the people of its group. */
export function growThread(world: World, activity: Activity, count: number, span = HOUR) {
  const writers = writersOf(world, activity);
  // Counts from 1, so the first comment falls after the activity and the last exactly `span`
  // later. Two comments over an hour land at 30 and 60 minutes. With a count of 0 the loop never
  // runs, and the division by `count` below is never reached.
  for (let number = 1; number <= count; number++) {
    // Mixes the thread's id with the comment's number, so neighbouring threads do not open with
    // the same person and reply. For thread 3, the first comment has turn 26 and the second 31.
    const turn = activity.idActividad * 7 + number * 5;
    // Comments 3, 6, 9 and so on get one like, from the writer whose turn follows the author's;
    // the others start with an empty set.
    const likes = new Set(number % 3 ? [] : [cycle(writers, turn + 1)]);
    const fecha = activity.fecha + Math.round((span * number) / count);
    addComment(
      world,
      activity,
      { idPersona: cycle(writers, turn), texto: `<p>${cycle(REPLIES, turn)}</p>`, fecha, likes },
      number,
    );
  }
}

/** Older threads, one after another from `from` backwards. Without a place they go round the demo's groups. */
export function growActivities(
  world: World,
  count: number,
  firstId: number,
  from: number,
  place?: { idRed: number; idGrupo: number },
) {
  // Ids rise from `firstId` while dates fall, so the highest id is the oldest thread. The caller
  // must leave `count` ids free from `firstId` on.
  return Array.from({ length: count }, (_, index) => {
    const [idRed, idGrupo, title, text] = cycle(SUBJECTS, index);
    // A given place replaces only the subject's net and group; the title and text still come from
    // the table.
    const where = place ?? at(idRed, idGrupo);
    const writers = writersOf(world, where);
    // Counts complete passes through the nineteen subjects. Index 19 is round 1, so its title gets
    // "(2)". The round also shifts the author: in a group of three writers, indexes 0 and 19 would
    // give 0 and 57, the same person, but with the round added the second becomes 58, the next
    // one.
    const round = Math.floor(index / SUBJECTS.length);
    // The other fields vary by remainders. Likes go from none to the first three writers, one
    // thread in seventeen is closed, beginning with index 16, and dates step back 29 hours and 7
    // minutes, so that the time of day shifts too.
    const activity = addActivity(world, {
      ...where,
      idActividad: firstId + index,
      idPersona: cycle(writers, index * 3 + round),
      titulo: round ? `${title} (${round + 1})` : title,
      texto: `<p>${text}</p>`,
      fecha: from - index * (29 * HOUR + 7 * MINUTE),
      likes: new Set(writers.slice(0, index % 4)),
      closed: index % 17 === 16,
    });
    // Most threads are short, from 0 to 5 comments in a cycle of seven. Index 60 and each 61st
    // after it get 40, to have some long ones among the old.
    growThread(world, activity, index % 61 === 60 ? 40 : cycle([1, 0, 3, 2, 0, 5, 1], index), 5 * HOUR);
    return activity;
  });
}

/**
 * With its tags this is 118 characters, so the 42 repeats in the `long` row make 4,956 and padEnd
 * adds 45 spaces to reach exactly 5,001. Lengthening the clause to 120 would give 5,040, and
 * padEnd would no longer fix the length.
 */
const CLAUSE =
  '<p>El contratista protegerá los elementos originales de fundición y repondrá a su costa los que resulten dañados. </p>';

/**
 * `name` selects the fixed id. `unread` counts posts from the end of the thread, the opening post
 * being the first: `two` has 2 comments and 3 unread, so all of it is new, while `six` leaves just
 * its last two comments.
 */
type Row = [name: keyof typeof demoActivities, hoursAgo: number, comments: number, unread: number, fields: NewActivity];

// biome-ignore format: a table
const rows = (now: number): Row[] => [
  ['none', 1, 0, 1, { ...at(lake, 4), idPersona: 2, titulo: 'Replanteo de la cimentación', texto: `<p>Mañana a las ocho replanteamos con el topógrafo. ${mention(1)}, ¿puedes avisar a la propiedad?</p>`, mentions: [1], likes: new Set([11, 20]) }],
  ['two', 3, 2, 3, { ...at(lake, 1), idPersona: 1, titulo: 'Tenemos licencia', texto: `<p>El ayuntamiento ha concedido la licencia de obra, <b>sin condiciones</b>. Gracias a todos, y en especial a ${mention(2)}, que ha peleado cada informe.</p>`, mentions: [2], likes: new Set([4, 11, 14, 21]) }],
  ['six', 6, 6, 2, { ...at(lake, 2), idPersona: 11, titulo: 'Cubierta: zinc o pizarra', flags: new Map([[1, 2], [2, 2]]), texto: '<p>La normativa del parque admite las dos. El zinc nos deja bajar la pendiente al 12 % y afinar el alero; la pizarra es lo que hay en todo el valle y envejece mejor.</p><p>La diferencia de precio ronda los 6.000 €. Necesitamos decidirlo esta semana para cerrar las mediciones y pedir ofertas.</p>' }],
  ['withPicture', 8, 1, 0, { ...at(contests, 3), idPersona: 14, titulo: 'Emblema para el panel', texto: '<p>Una primera prueba:</p>', likes: new Set([1, 23, 33]) }],
  ['acknowledged', 10, 0, 1, { ...demoGroups.acknowledged, idPersona: 1, idIdentidad: 4, titulo: 'Calendario laboral', texto: '<p>El estudio cerrará la segunda quincena de agosto y los días 24 y 31 de diciembre.</p>' }],
  ['edited', 12, 0, 1, { ...at(market, 2), idPersona: 13, titulo: 'Hormigonado el jueves', texto: '<p>Definitivo: hormigonamos el <b>jueves a las 7:30</b>.</p>', history: [
    { titulo: 'Hormigonado el martes', texto: '<p>Hormigonamos el martes a primera hora.</p>', fecha: now - 3 * DAY, files: [], mentions: [] },
    { titulo: 'Hormigonado el miércoles', texto: '<p>Dan lluvia: lo pasamos al miércoles.</p>', fecha: now - 2 * DAY, files: [], mentions: [] },
  ] }],
  ['held', 15, 1, 0, { ...at(market, 5), idPersona: 31, titulo: 'Falta la oferta de andamios', holder: 2, flags: new Map([[1, 3], [2, 1]]), texto: '<p>Solo tenemos una oferta y necesitamos tres. ¿Quién lo mueve?</p>' }],
  ['toRate', 18, 2, 0, { ...demoGroups.support, idPersona: 2, titulo: 'El plóter deja rayas', texto: '<p>Desde ayer salen bandas blancas en los planos en color.</p>' }],
  ['withFiles', 20, 0, 0, { ...at(lake, 5), idPersona: 2, titulo: 'Cargas térmicas', texto: '<p>Adjunto el resumen del cálculo y el esquema.</p>', notes: new Map([[2, { texto: 'Repasar el baño de arriba.', fecha: now - HOUR }]]) }],
  ['broadcast', 23, 3, 0, { ...at(environment, 2), idPersona: 12, titulo: 'Finalistas en los premios de arquitectura', broadcasters: new Set([1, 12]), likes: new Set([2, 4, 6, 11, 13, 14, 18]), texto: '<p>La biblioteca de Alzira está entre las cinco finalistas. El fallo se conocerá el mes que viene.</p>' }],
  ['formOnly', 26, 0, 0, { ...demoGroups.formOnly, idPersona: 15, titulo: 'Parte de obra', texto: '<p>Parte del día.</p>' }],
  ['withForm', 28, 1, 0, { ...demoGroups.withForms, idPersona: 32, titulo: 'Revisión de protecciones', texto: '<p>Revisadas las redes y las barandillas del ala norte.</p>' }],
  ['identity', 30, 0, 0, { ...at(oneWay, 2), idPersona: 1, idIdentidad: 3, titulo: 'Nuevo horario de verano', texto: '<p>Del 15 de junio al 15 de septiembre trabajaremos de 8:00 a 15:00.</p>' }],
  ['encrypted', 33, 2, 0, { ...at(encrypted, 2), idPersona: 1, titulo: 'Acta del consejo', texto: '<p>Se aprueba abrir una delegación en Oporto el próximo año.</p>' }],
  ['sixty', 40, 60, 0, { ...at(coffee, 2), idPersona: 24, titulo: '¿Dónde hacemos la comida de equipo?', texto: '<p>Se admiten propuestas hasta el viernes.</p>' }],
  ['long', 44, 0, 0, { ...at(market, 1), idPersona: 13, titulo: 'Pliego de condiciones', texto: CLAUSE.repeat(42).padEnd(5001) }],
  ['closed', 48, 3, 0, { ...at(lake, 5), idPersona: 2, titulo: 'Acometida eléctrica', closed: true, texto: '<p>La compañía pide mover el armario al lindero.</p>' }],
  ['closedByOther', 52, 2, 0, { ...at(market, 2), idPersona: 15, titulo: 'Humedad en el sótano', closed: true, texto: '<p>Era una bajante rota. Ya está reparada.</p>' }],
  ['rated', 56, 1, 0, { ...demoGroups.support, idPersona: 16, titulo: 'No puedo entrar en el servidor', score: 5, texto: '<p>Me pide la contraseña una y otra vez.</p>' }],
];

/**
 * Stores the file under the name of the thread's author and hangs it from the opening post. The
 * stored file is returned because the picture's markup needs the name it was given.
 */
function addFile(world: World, activity: Activity, name: string, bytes: Buffer) {
  const file = storeFile(world, { idPersona: activity.idPersona, name, bytes, tipoFichero: 1 });
  attach(world, activity, activity, file);
  return file;
}

/**
 * Kept at module level, so the emblem is drawn when first needed and reused for later worlds in
 * the same process.
 */
let drawn: Buffer | undefined;

export function seedActivities(world: World) {
  // The table's hours, the earlier versions and the older threads are all counted back from the
  // creation of the world, not from the current time.
  const now = world.createdAt;
  // Leaves notices for those of READERS who can see the thread. Other members of the audience get
  // none from here.
  const leaveUnread = (activity: Activity, posts: Post[], kind: 'nuevo' | 'editado' = 'nuevo') => {
    const audience = audienceOf(world, activity);
    for (const post of posts)
      notifyOf(
        world,
        activity,
        post,
        READERS.filter((id) => audience.includes(id)),
        kind,
      );
  };

  for (const [name, hoursAgo, comments, unread, fields] of rows(now)) {
    // The id and date come after the spread, so a row cannot override them by accident.
    const activity = addActivity(world, { ...fields, idActividad: demoActivities[name], fecha: now - hoursAgo * HOUR });
    growThread(world, activity, comments);
    const posts = [activity, ...activity.comments];
    for (const post of posts) {
      // Skips the author and people whose id is a multiple of 7, so reading lists show some who
      // have not read.
      const readers = audienceOf(world, activity).filter((id) => id !== post.idPersona && id % 7);
      // Reading comes 0 to 49 minutes after posting: person 2 reads after 22 minutes, person 5
      // after 5. Staying below an hour matters for `none`, posted one hour before `now`, whose
      // readings would otherwise lie in the future. Posts left unread get these marks too; the
      // reading report puts a pending notice before the mark.
      for (const id of readers) post.readers.set(id, post.fecha + ((id * 11) % 50) * MINUTE);
    }
    // Counting from the length handles 0 properly: slice(length) is empty, whereas slice(-0) would
    // return the whole thread and mark it all unread.
    leaveUnread(activity, posts.slice(posts.length - unread), name === 'edited' ? 'editado' : 'nuevo');

    if (name === 'withPicture' || name === 'withFiles') drawn ??= emblem(3);
    if (name === 'withPicture' && drawn) {
      // The file has to be stored before the text can be completed, as the markup refers to it by
      // its server name.
      const { serverFileName } = addFile(world, activity, 'emblema.png', drawn);
      activity.texto += `<imagen-quelva style="width: 160px; height: 160px;">${serverFileName}</imagen-quelva>`;
    }
    if (name === 'withFiles' && drawn) {
      addFile(world, activity, 'Cargas térmicas.txt', Buffer.from('Calefacción: 9,4 kW\nRefrigeración: 6,1 kW\n'));
      addFile(world, activity, 'Esquema.png', drawn);
    }
  }

  // Starts at 20, right after the nineteen fixed ids, and ends at 300. The dates run from three
  // days to about eleven months back.
  const older = growActivities(world, 281, 20, now - 3 * DAY);
  // Looking at one round of subjects finds a single thread of that net, whose opening post is left
  // unread.
  for (const activity of older.slice(0, SUBJECTS.length)) {
    if (activity.idRed === demoNets.mareaFleet) leaveUnread(activity, [activity]);
  }
  for (const [index, tag] of TAGS.entries()) {
    for (const idPersona of READERS.slice(0, 2)) {
      // The remainder by 16 keeps the tags on the first sixteen subjects, leaving out the last
      // three of the table. Tags 0 to 15 go to the newest round and the rest to the next one: tag
      // 16 lands on older thread 19, the first subject again, and tag 29 on thread 32.
      const subject = cycle(older, (index % 16) + SUBJECTS.length * Math.floor(index / 16));
      setTag(world, idPersona, ACTIVITY, subject.idActividad, tag);
      // The first three tags are put on `six` as well, so one well-known thread carries several.
      if (index < 3) setTag(world, idPersona, ACTIVITY, demoActivities.six, tag);
    }
  }
}
