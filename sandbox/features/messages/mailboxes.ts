/*
 * Stores message threads, one list per world for all persons, and fills it with demo mailboxes. A
 * mailbox is not stored as such: a thread belongs to whoever wrote or received any part of it. New
 * messages go through addMessage, which also gives attached files their place and audience. It
 * appends without sorting, so seeding, which grows one mailbox after another, has to sort the list
 * at the end.
 */
import { HOUR } from '../../core/clock';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { join } from '../../directory/memberships';
import { textPdf } from '../../drawing/textPdf';
import { setTag } from '../activities/tags';
import { type StoredFile, storeFile } from '../files/storedFiles';
import { notify } from '../notifications/ledger';

export const NEW_MESSAGE = 5;
export const MESSAGE_TAGS = 8;
const MESSAGE_FILE = 3;

export type Message = {
  id: number;
  from: number;
  to: number[];
  asunto: string;
  texto: string;
  fecha: number;
  files: StoredFile[];
  edited?: boolean;
};
/**
 * A thread is its own first message, with the same id, and its answers are held flat, not nested.
 */
export type Thread = Message & { answers: Message[] };

/** Oldest first. */
export const allThreads = defineState((): Thread[] => []);

export const partsOf = (thread: Thread) => [thread, ...thread.answers];
/**
 * Worked out anew each time, so someone first written to in an answer becomes a partner of the
 * whole thread.
 */
export const partnersOf = (thread: Thread) => new Set(partsOf(thread).flatMap(({ from, to }) => [from, ...to]));

/** By its own id or that of an answer. */
export const threadById = (world: World, id: number) =>
  allThreads(world).find((thread) => partsOf(thread).some((one) => one.id === id)) ??
  refuse('No existe el mensaje', { http: 404 });

export const markUnread = (world: World, { id, from, fecha }: Message, recipients: number[]) =>
  notify(world, recipients, { idTipoNotificaciones: NEW_MESSAGE, id: String(id), idPersonaEmite: from, fecha });

export function addMessage(world: World, fields: Omit<Message, 'id'>, answered?: Thread) {
  const message = { ...fields, id: world.newId() };
  // A new thread is a copy of its message, so changing the returned message doesn't change what is
  // stored. An answer, by contrast, is stored as that very object.
  const thread = answered ?? { ...message, answers: [] };
  if (answered) answered.answers.push(message);
  else allThreads(world).push(thread);
  for (const file of message.files) {
    // An audience set earlier is kept. Files in an answer get the thread's id, not the answer's,
    // so all partners share one audience.
    file.audience ??= `message:${thread.id}`;
    file.place = { idMensaje: thread.id };
  }
  // Looks at the whole thread, not just the new message: an answer without files may bring in a
  // person who must now be able to read earlier ones.
  if (partsOf(thread).some(({ files }) => files.length > 0)) {
    for (const idPersona of partnersOf(thread)) join(world, `message:${thread.id}`, idPersona);
  }
  return { message, thread };
}

// biome-ignore format: a table
const TOPICS = [
  ['Vacaciones de verano', '¿Puedes confirmarme tus fechas antes del viernes? Tengo que cerrar el cuadrante.'],
  ['Presupuesto de I&D', 'Te paso la propuesta para el año que viene. Sube un 8 % por las licencias nuevas.'],
  ['Visita del cliente', 'Vienen el jueves a las diez. ¿Preparas tú la maqueta?'],
  ['Certificación de marzo', 'Falta la firma del aparejador para poder enviarla.'],
  ['Notas de la reunión', 'Acordamos mantener el calendario previsto, con una revisión intermedia en la que cada equipo presentará sus cifras y los riesgos que haya encontrado. La entrega del proyecto básico no se mueve, y el de ejecución gana <b>dos semanas</b>.'],
  ['Llaves del archivo', 'Las dejo en recepción, en el segundo cajón.'],
  ['Muestras de madera', 'Han llegado el roble y el castaño. El fresno tardará otra semana.'],
] as const;
const ANSWERS = [
  'De acuerdo, gracias.',
  'Lo miro esta tarde y te digo.',
  '¿Podemos hablarlo mañana?',
  'Hecho.',
  'Perfecto, así queda.',
];
const PARTNERS = [11, 12, 13, 14, 18];

/** That many threads for one person, a few hours apart and the newest last. */
export function growMailbox(world: World, me: number, count: number) {
  // Age counts down from count to 1, so the oldest is added first and the newest has age 1
  // whatever the count. The cases below hang on age and so fall on the same recent threads in each
  // mailbox.
  return Array.from({ length: count }, (_, index) => {
    const age = count - index;
    const [asunto, text] = TOPICS[age % TOPICS.length] ?? TOPICS[0];
    const other = age === 6 ? accounts.deregistered.idPersona : (PARTNERS[age % PARTNERS.length] ?? 0);
    // Every fourth thread is one the person sent; the others were received.
    const [from, to] = age % 4 === 0 ? [me, other] : [other, me];
    const fecha = world.createdAt - age * 7 * HOUR;
    const attach = () =>
      storeFile(world, {
        idPersona: from,
        name: `${asunto}.pdf`,
        tipoFichero: MESSAGE_FILE,
        bytes: textPdf(asunto, [text]),
      });
    const copied = age % 9 === 2 ? [16, 20] : [];
    const { thread } = addMessage(world, {
      from,
      to: [to, ...copied],
      asunto,
      texto: `<p>${text}</p>`,
      fecha,
      files: age < 70 && age % 7 === 1 ? [attach()] : [],
    });
    // Ages 2 to 5 get 6, 2, 1 and 15 answers; from 6 on, multiples of 11 get three and the rest
    // none. The recipient answers first, then both take turns. At a quarter of an hour each, 15
    // answers take 3 h 45 min, less than the 7 hours between threads.
    for (let turn = 0; turn < ([0, 0, 6, 2, 1, 15][age] ?? (age % 11 === 0 ? 3 : 0)); turn++) {
      const [writer, reader] = turn % 2 ? [from, to] : [to, from];
      const texto = `<p>${ANSWERS[turn % ANSWERS.length]}</p>`;
      addMessage(
        world,
        {
          from: writer,
          to: [reader],
          asunto: `Re: ${asunto}`,
          texto,
          fecha: fecha + ((turn + 1) * HOUR) / 4,
          files: [],
        },
        thread,
      );
    }
    return thread;
  });
}

export function seedMailboxes(world: World) {
  for (const [{ idPersona }, count] of [
    [accounts.manager, 70],
    [accounts.regular, 25],
    [accounts.readOnly, 3],
  ] as const) {
    // The reversed list starts with ages 1 and 2, so second is the thread with six answers.
    const [newest, second] = growMailbox(world, idPersona, count).reverse();
    if (second) setTag(world, idPersona, MESSAGE_TAGS, second.id, 'clientes');
    // The second answer is written by the thread's sender, here the other person, so it makes
    // sense as unread for the mailbox's owner.
    const answer = second?.answers[1];
    if (newest) markUnread(world, newest, [idPersona]);
    // Object.assign marks the stored answer itself as edited, not a copy.
    if (answer && idPersona === accounts.manager.idPersona)
      markUnread(world, Object.assign(answer, { edited: true }), [idPersona]);
  }
  // Sorted in place, as readers take the list's order for the order in time.
  allThreads(world).sort((a, b) => a.fecha - b.fecha);
}
