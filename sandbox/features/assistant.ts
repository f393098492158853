/*
 * Answers a typed phrase either with text to show or with an action for the app to carry out.
 * quirbo_message first demands the tieneQuirbo permission; a request with a file goes to
 * aboutDocument and its phrase is ignored. Otherwise the folded phrase is tried against RULES from
 * top to bottom, and the captured words are passed to the answer of the first match. Names of
 * nets, areas and persons are looked up only among those that the caller belongs to or knows.
 */
import { formatTime } from '../core/clock';
import { type Call, type Feature, method } from '../core/feature';
import { fold } from '../core/helpers';
import { int, optional, text } from '../core/params';
import { demand } from '../core/refusal';
import { escapeHtml } from '../core/reply';
import { acquaintancesOf } from '../directory/memberships';
import { permissionsOf } from '../directory/permissions';
import { personById } from '../directory/persons';
import { fileById, mayRead } from './files/storedFiles';
import { myNets } from './nets/access';
import { allWorkAreas, personsOf } from './workareas/model';

/**
 * Phrases and names both pass through here before they are compared. The patterns in RULES run on
 * this form, so they must be written without the punctuation that is removed here.
 */
const folded = (words: string) =>
  fold(words)
    .replace(/[¿?¡!.,]/g, '')
    .trim();

/**
 * `texto` may hold markup while `textoPlano` is the same message without it; with one argument
 * both are equal.
 */
const say = (textoPlano: string, texto = textoPlano) => ({
  tipo: 'texto',
  data: { reproducible: true, texto, textoPlano },
});
const explain = (texto: string) => ({ tipo: 'texto', data: { reproducible: false, texto } });
const act = (operacion: string, data: object) => ({ tipo: 'accion', enrutador: { operacion, data } });

const HELP = `<h2>Qué puedo hacer</h2>
<h3>Abrir</h3><ul><li>Abre la red Casa del lago</li><li>Quién es Elena</li><li>Abre el área Mi semana</li>
<li>Abre mis tareas, el calendario, los chats, los mensajes o las redes</li><li>Busca presupuesto</li></ul>
<h3>Crear</h3><ul><li>Nueva actividad</li><li>Nueva tarea</li><li>Nuevo mensaje</li><li>Pon un temporizador de 5 minutos</li></ul>
<h3>Preguntar</h3><ul><li>Qué hora es</li><li>Qué día es hoy</li><li>Qué es una red</li></ul>`;

const ABOUT_NETS = `<h2>Las redes</h2><p>Una red reúne a las personas que trabajan en un mismo asunto.</p>
<h3>Grupos</h3><p>Cada red se divide en grupos, y cada grupo tiene sus propios integrantes y sus actividades.</p>`;

const SECTIONS: Record<string, string> = {
  tareas: 'tareas',
  calendario: 'calendar',
  chats: 'chat',
  mensajes: 'mensajes-privados',
  redes: 'redes',
};
const SECONDS: Record<string, number> = { segundo: 1, minuto: 60, hora: 3600 };

/**
 * Takes the first item whose folded name contains the words, so "lago" finds "Casa del lago". The
 * name must already be folded, as it is when captured from a phrase. An empty one would match the
 * first item.
 */
const named = <Item extends { nombre: string }>(items: Item[], name = '') =>
  items.find(({ nombre }) => folded(nombre).includes(name));
/**
 * The rules cut this text by position: the first ten characters are the day, and the five from
 * position 11 are hour and minute.
 */
const wallClock = ({ world, me }: Call) => formatTime(world.clock.now(), me.timeZone);

/** The first rule that fits answers; one that finds nothing leaves the phrase not understood. */
const RULES: [RegExp, (call: Call, ...found: string[]) => object | undefined][] = [
  [/^ayuda$/, () => explain(HELP)],
  [/que es una red/, () => explain(ABOUT_NETS)],
  [/^(?:hola|buenos dias|buenas tardes)/, ({ me }) => say(`Hola, ${me.nombre}. Tú dirás.`)],
  [/gracias/, () => say('De nada.')],
  [/quien eres/, () => say('Soy QUIRBO, el asistente de Quelva.')],
  [/que hora es/, (call) => say(`Son las ${wallClock(call).slice(11, 16)}.`)],
  [/que dia es/, (call) => say(`Hoy es ${wallClock(call).slice(0, 10)}.`)],
  [
    /temporizador de (\d+|una?) (segundo|minuto|hora)/,
    (_, count, unit = '') =>
      act('nuevo', { tipo: 'temporizador', tiempo: (Number(count) || 1) * (SECONDS[unit] ?? 1) }),
  ],
  [/temporizador/, () => act('nuevo', { tipo: 'temporizador' })],
  [/(?:nuev[ao]|crea una?) (actividad|tarea|mensaje)/, (_, tipo) => act('nuevo', { tipo })],
  [/^imprime/, () => act('imprimir', { tipo: 'red' })],
  [/^busca (.+)/, (_, texto) => act('abrir', { tipo: 'busqueda', texto })],
  [
    /la red (.+)/,
    (call, name) => {
      // If no net fits, the answer is undefined and the phrase ends as not understood. Later rules
      // aren't tried, even when the phrase ends in a word such as "mensajes".
      const net = named(myNets(call), name);
      return net && act('abrir', { tipo: 'red', idRed: net.idRed });
    },
  ],
  [
    /el area (.+)/,
    ({ world, me }, name) => {
      // Only areas that count the caller among their persons are searched, so the name of another
      // area gives the same answer as one that doesn't exist.
      const area = named(
        [...allWorkAreas(world).values()].filter((one) => personsOf(one).includes(me.idPersona)),
        name,
      );
      return area && act('abrir', { tipo: 'areaTrabajo', idAreaTrabajo: area.idAreaTrabajo });
    },
  ],
  [
    /(?:quien es|ficha de) (\w+)/,
    ({ world, me }, name) => {
      // The pattern captures a single word, so "quien es elena ruiz" looks for "elena" and takes
      // the first acquaintance whose name contains it.
      const person = named(
        [...acquaintancesOf(world, me.idPersona)].map((id) => personById(world, id)),
        name,
      );
      return person && act('abrir', { tipo: 'persona', idPersona: person.idPersona });
    },
  ],
  [
    /(tareas|calendario|chats|mensajes|redes)$/,
    (_, section = '') => act('abrir', { tipo: 'seccion', seccion: SECTIONS[section] }),
  ],
];

/**
 * The right to read is demanded before size or uploader is told.
 */
function aboutDocument({ world, me }: Call, idFichero: number) {
  const file = fileById(world, idFichero);
  demand(mayRead(world, file, me.idPersona));
  // Sizes round up to whole kB: 1500 bytes are 2 kB. The sentence is kept plain here, because it
  // is used once as it is and once escaped inside markup.
  const rest = `ocupa ${Math.ceil(file.bytes.length / 1024)} kB y lo subió ${personById(world, file.idPersona).nombre}.`;
  return say(`El documento ${rest}`, `El documento <strong>${escapeHtml(file.name)}</strong> ${escapeHtml(rest)}`);
}

export const assistant: Feature = {
  methods: {
    quirbo_message: method({ frase: text, idFichero: optional(int) }, (call, { frase, idFichero }) => {
      demand(permissionsOf(call.me).tieneQuirbo);
      if (idFichero) return aboutDocument(call, idFichero);
      // Order matters in this loop: a timer with a duration must be tried before the bare
      // "temporizador", which would match it too. "5 minutos" gives 5 * 60 = 300 seconds, and "una
      // hora" isn't a number, so it counts as 1 * 3600.
      for (const [pattern, answer] of RULES) {
        const found = pattern.exec(folded(frase));
        if (found) return answer(call, ...found.slice(1)) ?? { tipo: 'no-entiendo' };
      }
      return { tipo: 'no-entiendo' };
    }),
  },
};
