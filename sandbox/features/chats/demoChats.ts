/*
 * Fills a new world with chats that show the different chat types, message kinds and member
 * states. `seedChats` creates each chat under a fixed id and passes it to `addLines`, which
 * appends messages dated back from the world's creation and marks them as read by everybody.
 * Unread counts therefore have to be set after a chat's last lines. Messages are written straight
 * into the chat, without `postMessage`, so seeding sends no pushes.
 */
import { DAY, HOUR, MINUTE } from '../../core/clock';
import type { World } from '../../core/world';
import { personById, persons } from '../../directory/persons';
import { type DemoFile, demoFile } from '../files/demoFiles';
import { notify } from '../notifications/ledger';
import { demoPolls, quizRecord } from '../votes';
import { type Chat, ChatType, chatCircle, createChat, exit, type Message, MessageType } from './model';

/** The ids of the demo chats. The manager (1) and the regular member (2) are in all but the last three. */
export const demoChats = {
  /** Their private chat. */
  pair: 1,
  /** Holds every kind of message. The manager created it. */
  lake: 2,
  /** 250 messages over weeks. */
  studio: 3,
  /** Muted, with 120 unread. */
  coffee: 4,
  meeting: 5,
  /** Only the manager writes. */
  announcements: 6,
  /** Has a header text; the regular member created it. */
  helpDesk: 7,
  /** Files of every kind, and a quiz. */
  site: 11,
  /** The guest's, waiting for a manager. */
  requested: 8,
  guest: 9,
  marea: 10,
};

/**
 * A plain string is short for a message with just that `texto`; an object can set any other field.
 */
type Line = [idPersona: number, content: string | Partial<Message>];

/** Adds lines a few minutes apart, the last of them `ago` before the world began. Everybody has read them. */
function addLines(world: World, chat: Chat, ago: number, lines: Line[], step = 3 * MINUTE) {
  // For three lines with `ago` at 2 hours and the usual step, the messages lie 2 h 6 min, 2 h 3
  // min and 2 h before the world's creation, oldest first as the chat requires.
  const added = lines.map(([idPersona, content], index): Message => {
    const fields = typeof content === 'string' ? { texto: content } : content;
    const at = world.createdAt - ago - (lines.length - 1 - index) * step;
    const tipo = fields.control ? MessageType.control : MessageType.text;
    // Ids are derived from the chat and the position, so they come out the same in each world:
    // chat 2 starts at 2000000, and a batch added after its first 14 messages starts at 2000014.
    // `fields` is spread last so that a line can replace the default type.
    return { id: chat.id * 1_000_000 + chat.messages.length + index, idPersona, tipo, texto: '', at, ...fields };
  });
  chat.messages = [...chat.messages, ...added];
  // This overwrites the count of every member, so an earlier `leaveUnread` or `mark` with `read`
  // would be lost when more lines are added.
  for (const member of chat.members.values()) member.read = chat.messages.length;
  // The caller gets the very objects that are stored, so that later lines can quote them.
  return added;
}

const mark = (
  chat: Chat,
  ids: number[],
  fields: { muted?: true; highlighted?: true; supervisor?: true; read?: number },
) => {
  // An id that isn't in the chat is skipped silently: its fields land in a throwaway object.
  for (const id of ids) Object.assign(chat.members.get(id) ?? {}, fields);
};

/**
 * Counts back from the end: with 24 messages and a count of 2, `read` becomes 22.
 */
const leaveUnread = (chat: Chat, ids: number[], count: number) =>
  mark(chat, ids, { read: chat.messages.length - count });

const SMALL_TALK = [
  '¿Alguien tiene a mano el último plano de cubiertas?',
  'Lo subo ahora a la carpeta del proyecto.',
  'Gracias 🙏',
  'Mañana llego un poco más tarde, tengo visita de obra.',
  'El plóter vuelve a funcionar.',
  '¿Revisamos las mediciones después de comer?',
  'Por mí perfecto.',
  'Han llamado del ayuntamiento: la licencia sale esta semana.',
  '¡Qué buena noticia!',
  'Me llevo las muestras de madera a la reunión.',
  'Acordaos de apuntar las horas antes del viernes.',
];

/**
 * Picks writers by arithmetic rather than at random, so every run gives the same conversation.
 * With six ids the first four lines take positions 0 to 3; at index 4 the sum is 28 + 1, which
 * gives position 5, so the turn skips one and the order doesn't simply repeat.
 */
const smallTalk = (ids: number[], count: number) =>
  Array.from(
    { length: count },
    (_, index): Line => [
      ids[(index * 7 + (index >> 2)) % ids.length] ?? 1,
      SMALL_TALK[index % SMALL_TALK.length] ?? '',
    ],
  );

/** Gives a person private chats with everybody else, up to `total`. */
export function growChatList(world: World, idPersona: number, total: number) {
  const others = [...persons(world).keys()].filter((id) => id !== idPersona).slice(-total);
  for (const other of others) createChat(world, [idPersona, other], { idTipoChat: ChatType.private });
}

/**
 * Object keys come back as strings and must be numbers again to match person ids. Integer keys are
 * also listed in ascending order, so 1, 13, 11 enters the map as 1, 11, 13.
 */
const reactions = (given: Record<number, string>) =>
  new Map(Object.entries(given).map(([idPersona, reaction]) => [Number(idPersona), reaction]));

function seedLake(world: World, chat: Chat) {
  const now = world.createdAt;
  // A timer has no fields of its own in a message; its data travels as JSON inside `texto`.
  const timer = (nombre: string, tiempo: number, caduca: number) => ({
    tipo: MessageType.timer,
    texto: JSON.stringify({ nombre, tiempo, caduca }),
  });
  // Persons 29 and 36 appear here as gone although they are still members; the `exit` calls at the
  // end bring their state in line with these control messages.
  addLines(world, chat, 6 * DAY, [
    [1, { control: 'cambiarNombreChat', controlData: { nombre: chat.nombre } }],
    [1, { control: 'inclusion', controlData: { idPersona: 20 } }],
    [1, 'Bienvenida, Amina. Aquí hablamos del día a día de la obra.'],
    [20, '¡Gracias! Me pongo con la estructura del porche.'],
    [29, { control: 'abandono', controlData: { idPersona: 29 } }],
    [1, { control: 'expulsion', controlData: { idPersona: 36 } }],
    [11, { control: '__VIDEOLLAMADA__' }],
    [11, { control: 'videoLlamada', controlData: {} }],
    [11, { control: 'videoLlamadaEnd', controlData: { atendido: true, duracion: 18 * MINUTE + 5000 } }],
    [13, { control: 'videoLlamada', controlData: {} }],
    [13, { control: 'videoLlamadaEnd', controlData: { atendido: false } }],
    [13, { control: 'audioRoomSession' }],
    [
      14,
      {
        tipo: MessageType.note,
        texto: "<span class='titulo'><b>Acabados</b></span></br></br>Roble aceitado en toda la planta baja.",
      },
    ],
    [13, timer('Fraguado de la solera', 3600, -1)],
  ]);
  const link = '<a href="https://www.example.org/normativa/fachadas">https://www.example.org/normativa/fachadas</a>';
  // Only the first message is kept, to be quoted in the next batch. The deleted one is third of
  // four, so it was sent 3 minutes before its `deletedAt` of exactly one day ago.
  const [question] = addLines(world, chat, DAY, [
    [11, '¿Cuándo llega el vidrio de la fachada sur?'],
    [16, `Os dejo la norma que pedía la propiedad: ${link}`],
    [2, { texto: 'Me he equivocado de chat', deletedAt: now - DAY }],
    [
      16,
      {
        tipo: MessageType.note,
        texto: JSON.stringify({
          titulo: 'Para la visita del jueves',
          texto: '<ul><li>Replanteo del embarcadero</li><li>Muestras de <b>piedra</b></li></ul>',
          color: 'lightblue',
        }),
      },
    ],
  ]);
  addLines(world, chat, 12 * MINUTE, [
    [13, { texto: 'El martes a primera hora.<br>Necesitaremos la grúa toda la mañana.', quoted: question }],
    [
      2,
      {
        texto: 'La reservo ahora mismo.',
        reactions: reactions({ 1: 'voto-positivo', 13: 'voto-positivo', 11: 'hecho' }),
      },
    ],
    [13, timer('Cierre de pedidos', 4 * 3600, now + 3 * HOUR)],
    [
      1,
      {
        texto: 'La propiedad ha aprobado el presupuesto del jardín.',
        reactions: reactions({ 14: 'me-gusta', 16: 'me-gusta' }),
      },
    ],
    [14, '🎉🎉'],
    [16, 'Enhorabuena a todo el equipo'],
  ]);
  // `exit` keeps both in the member map as inactive and takes them out of the chat's circle, just
  // as leaving a live chat does.
  for (const id of [29, 36]) exit(world, chat, id);
  mark(chat, [11], { supervisor: true });
  mark(chat, [1, 2], { highlighted: true });
  // Has to stay behind the last `addLines`, which sets everybody's count to the full length.
  leaveUnread(chat, [1, 2], 2);
}

function seedSite(world: World, chat: Chat) {
  // Stores a demo file and builds the line that refers to it. The message carries only the file's
  // id and name; who may see the file hangs on the stored record.
  const file = (idPersona: number, sample: DemoFile, tipo = MessageType.file, unscanned = false): Line => {
    const stored = demoFile(world, idPersona, sample);
    // Ties the file to the chat as `attach` does for a sent one: the chat's circle is its
    // audience, and the chat its place.
    Object.assign(stored, { tipoFichero: 10, audience: chatCircle(chat.id), place: { idChat: chat.id } });
    return [idPersona, { tipo, texto: stored.name, idFichero: stored.idFichero, unscanned }];
  };
  // The quiz record is built when a message is read, not while seeding, and `me` is replaced by
  // the reader so that each one gets their own view of the poll.
  const quiz: Message['more'] = (call, reader) => ({
    votacion: quizRecord({ ...call, me: personById(world, reader) }, demoPolls.dinner),
  });
  // Takes the first three messages in the order of the lines, so a new line must not be put before
  // them unless the names move along.
  const [plan, voice, video] = addLines(world, chat, 2 * DAY, [
    file(13, ['Replanteo del embarcadero.pdf', { length: 2 }]),
    file(13, ['nota-audio-13.wav', { length: 12 }], MessageType.audio),
    file(15, 'nota-video.webm', MessageType.video),
    file(15, ['Captura dudosa.png', { infected: true }]),
    file(15, 'Acopio de pizarra.jpg', MessageType.file, true),
    file(13, 'Timbre de la entrada.mp3'),
  ]);
  addLines(world, chat, DAY + 2 * HOUR, [
    [2, { texto: 'Falta la cota del pantalán.', quoted: plan }],
    [1, { texto: 'Oído.', quoted: voice }],
    [13, { texto: 'Queda muy bien.', quoted: video }],
    [11, { tipo: MessageType.quiz, texto: 'Votación', more: quiz }],
    file(2, 'Vista desde el porche.jpg'),
  ]);
}

export function seedChats(world: World) {
  // Chats are dated 60 days back, earlier than any of their messages: the oldest, in the studio
  // chat, lies 1 day plus 249 steps of 2 hours back, under 22 days. `more` comes last and can
  // replace any default.
  const make = (id: number, idTipoChat: number, members: number[], nombre = '', more: Partial<Chat> = {}) =>
    createChat(world, members, { id, idTipoChat, nombre, createdAt: world.createdAt - 60 * DAY, ...more });
  // `private` is a reserved word in modules and can't name a variable, hence `pair`.
  const { private: pair, group, broadcast } = ChatType;

  addLines(world, make(demoChats.pair, pair, [1, 2]), 2 * HOUR, [
    [1, 'Diego, ¿tienes un momento para ver el alzado norte?'],
    [2, 'Claro, dame diez minutos y subo.'],
    [1, 'Perfecto, te espero en la sala grande.'],
  ]);
  seedLake(world, make(demoChats.lake, group, [1, 2, 3, 6, 11, 13, 14, 16, 20, 29, 36], 'Casa del Lago'));
  seedSite(world, make(demoChats.site, group, [13, 1, 2, 11, 15], 'Visitas de obra'));
  const architects = [11, 1, 2, 16, 20, 27];
  addLines(world, make(demoChats.studio, group, architects, 'Estudio'), DAY, smallTalk(architects, 250), 2 * HOUR);

  const regulars = [14, 22, 23, 24, 33];
  const coffee = make(demoChats.coffee, group, [...regulars, 1, 2], 'Café de las once');
  addLines(world, coffee, 5 * HOUR, smallTalk(regulars, 120));
  // Follows `addLines`, which had just set `read` to 120; back at 0, all 120 messages are unread
  // for these two, who wrote none of them.
  mark(coffee, [1, 2], { muted: true, read: 0 });

  addLines(world, make(demoChats.meeting, group, [11, 1, 2, 13], 'Seguimiento semanal', { idReunion: 1 }), 3 * DAY, [
    [11, 'Orden del día: plazos, presupuesto y ruegos.'],
  ]);
  // Reactions are kept by person, so 120 of them need 120 different ids, here 1000 to 1119.
  const applause = new Map(Array.from({ length: 120 }, (_, index) => [1000 + index, 'me-gusta']));
  addLines(world, make(demoChats.announcements, broadcast, [1, 2, 3, 4, 6, 12, 14], 'Avisos de dirección'), 4 * DAY, [
    [1, { texto: 'El viernes cerramos a las dos para la comida de verano.', reactions: applause }],
  ]);
  const headerText = 'Atendemos de lunes a viernes, de 8:00 a 15:00. Para urgencias, llama a la extensión 217.';
  addLines(world, make(demoChats.helpDesk, group, [2, 1, 6, 17, 25], 'Ayuda informática', { headerText }), 8 * DAY, [
    [2, 'No consigo imprimir en A1.'],
    [6, 'Ya está: era el controlador. Prueba otra vez.'],
  ]);

  // With the flag set, the members are active but not in the chat's circle, and `isIn` hides the
  // chat from them.
  make(demoChats.requested, pair, [7, 13], 'PRIVATE 7 - 13', { awaitsValidation: true });
  // The type and the chat's id as a string must match what `decide` looks for, or the answer
  // wouldn't mark this entry as read.
  notify(world, [1], {
    idTipoNotificaciones: 51,
    id: String(demoChats.requested),
    idPersonaEmite: 7,
    texto: 'Coordinar el montaje de la escalera',
    fecha: world.createdAt - 6 * HOUR,
  });
  addLines(world, make(demoChats.guest, pair, [1, 7]), 9 * DAY, [[7, 'Las puertas estarán listas a fin de mes.']]);
  addLines(world, make(demoChats.marea, group, [103, 101, 104], 'Consejo rector'), DAY, [
    [103, 'La asamblea será el día 20.'],
  ]);

  // Partners on holiday, disconnected, indisposed and gone from the platform.
  const partners: Line[] = [
    [19, 'Vuelvo el día 15. Sara lleva mis cuentas.'],
    [25, 'La copia de seguridad ha terminado bien.'],
    [21, 'Hoy no puedo ir, lo vemos el lunes.'],
    [9, 'Ha sido un placer trabajar con vosotros.'],
  ];
  partners.forEach((line, index) => {
    // Each partner gets one chat with person 1 and one with person 2. The ids run from 20 to 23
    // and from 30 to 33, clear of the fixed ones up to 11; the messages are 10, 12, 14 and 16 days
    // old.
    for (const me of [1, 2])
      addLines(world, make(10 * (me + 1) + index, pair, [me, line[0]]), (index + 5) * 2 * DAY, [line]);
  });
}
