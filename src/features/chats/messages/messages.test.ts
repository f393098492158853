/*
 * Checks the pure functions that decide how messages look and read, mostly through tables of
 * cases. `from` builds a complete message by a given person and `host` describes the screen, so
 * each row states only what differs from those defaults.
 */
import { expect, test } from 'vitest';
import type { ChatMessageRecord } from '../records';
import { describeMessage } from './describeMessage';
import { informationText, prepareTextMessageChat, splitAtLinks } from './messageTexts';

/**
 * `fields` is spread last, so a case can override any default, including the date and the type.
 */
const from = (idPersona: number, fields: Partial<ChatMessageRecord> = {}): ChatMessageRecord => ({
  idMensajeChat: '1',
  tipo: 1,
  persona: { idPersona, nombre: 'Ana', apellido1: 'Ruiz' },
  fechaHoraMS: 1,
  fecha_str: '01/03/2026',
  ...fields,
});
/**
 * Person 1 is the signed-in one, so messages from person 2 are somebody else's. Sharing and
 * options are both supplied, which leaves those flags to depend on the message alone.
 */
const host = { idPersona: 1, idTypeChat: 2, goToShare() {}, showOptions() {} };

// `toMatchObject` compares only the properties listed in a row. The upper-case `MP3` row pins down
// that extensions are matched exactly.
test.each([
  [{ tipo: 3 }, { kind: 'text' }],
  [
    { tipo: 4, fichero: { extension: 'aac' } },
    { kind: 'audio', canShare: false },
  ],
  [
    { tipo: 3, fichero: { extension: 'MP3' } },
    { kind: 'file', canShare: true },
  ],
  [
    { tipo: 3, fichero: {}, fakeMessageFile: true },
    { kind: 'file', canShare: false },
  ],
  [{ tipo: 7 }, { kind: 'timer', hasOptions: true }],
  [
    { tipo: 7, fechaEliminado: 'x' },
    { kind: 'text', hasOptions: false },
  ],
  [{ texto: '<!-- aviso -->' }, { kind: 'information' }],
  [{ control: '__VIDEOLLAMADA__' }, { kind: 'hidden' }],
  [{ tipo: 99 }, { kind: 'text' }],
])('%j is drawn as %j', (fields, looks) => expect(describeMessage(from(2, fields), {}, host)).toMatchObject(looks));

// The columns are the chat type, the sender, the previous message and whether the name shows. In
// the private case the previous message is from another person, so only the chat type can hide the
// name.
test.each([
  ['within a run', 2, 2, from(2), false],
  ['after another person', 2, 2, from(3), true],
  ['after a notice of their own', 2, 2, from(2, { tipo: 2 }), true],
  ['on a new day', 2, 2, from(2, { fecha_str: '28/02/2026' }), true],
  ['on an own message', 2, 1, from(3), false],
  ['on an own message in a support chat', 3, 1, from(3), true],
  ['in a private chat', 1, 2, from(1), false],
])("the sender's name %s", (_, idTypeChat, sender, previousMessage, shown) => {
  expect(describeMessage(from(sender), { previousMessage }, { ...host, idTypeChat }).showUser).toBe(shown);
});

// The first row fixes the order of the work: a real `<br>` becomes a line break, while an escaped
// one must survive as visible text.
test.each([
  [{ texto: '&lt;br&gt; a&amp;b<br>c' }, '<br> a&b\nc', false],
  [{ texto: 'ver <a href="http://x.es">www.x.es</a>' }, 'ver www.x.es', false],
  [{ texto: 'otro', textoPlano: '👍 👍' }, '👍 👍', true],
  [{ texto: 'ok👍' }, 'ok👍', false],
])('%j reads %j', (message, parsedText, onlyEmojis) => {
  expect(prepareTextMessageChat(message)).toEqual({ parsedText, onlyEmojis });
});

test.each([
  ['(ver WWW.x.es/año).', ['WWW.x.es/año).']],
  ['awww.x.es y "https://a.es" o http://b.es中', ['https://a.es', 'http://b.es']],
])('%s holds the links %j', (text, links) => expect(splitAtLinks(text).filter((_, at) => at % 2)).toEqual(links));

test.each([
  ['videoLlamadaEnd', { atendido: true, duracion: 65_000 }, /Ana Ruiz \(01:05s\)$/],
  ['videoLlamadaEnd', { atendido: true, duracion: 3_725_000 }, /\(01:02:05s\)$/],
  ['inclusion', { idPersona: 5 }, /^Luis Gil /],
  ['cambiarNombreChat', { nombre: '' }, /^$/],
  ['otro', undefined, /^otro$/],
])('the notice %s with %j reads %s', (control, controlData, text) => {
  // The list holds person 5 alone, so `Luis Gil` comes from it, without the alias `Lu`, while `Ana
  // Ruiz` comes from the message itself.
  const members = [{ persona: { idPersona: 5, nombre: 'Luis', apellido1: 'Gil', alias: 'Lu' } }];
  expect(informationText(from(2, { control, controlData }), members)).toMatch(text);
});
