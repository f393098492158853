/*
 * Turns message records into the strings that the chat shows. Ordinary texts are reduced from HTML
 * to plain text and can then be cut at their links, while event messages become a sentence built
 * from their `control` value and the names of the people involved. The functions keep no state,
 * and names are looked up in the member list passed in.
 */
import { millisecondsToCountdown } from '@/core/utils/durations';
import { ANCHOR } from '@/core/utils/text/html';
import { readPlainText } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import type { ChatMember, ChatMessageRecord } from '../records';
import { memberOf } from './describeMessage';

export function prepareTextMessageChat({ textoPlano, texto = '' }: Pick<ChatMessageRecord, 'texto' | 'textoPlano'>) {
  const parsedText = readPlainText(textoPlano || texto.replace(ANCHOR, '$1'));
  // With no `u` flag the pattern sees surrogate halves, which lie inside its range, so emojis pass
  // and `ok👍` fails on its letters. An empty text passes.
  return { parsedText, onlyEmojis: /^[\s\u1ef0-\uffff]*$/.test(parsedText) };
}

const LINK = /(\b(?:https?:\/\/|www\.)[-a-z\d+&@#/%?=~_|!:,.;()$*\u00c0-\u00d6\u00d8-\u00f6\u00f8-\u024f]+)/i;

/** Text and links by turns: the links have the odd places. */
export const splitAtLinks = (text: string) => text.split(LINK);

/**
 * Takes a base character along with its variation selectors, combining marks and zero-width-joined
 * followers, so that a composed emoji is removed without leaving pieces behind.
 */
const EMOJI = /[\u2700-\u27bf\u{10000}-\u{10ffff}](?:[\ufe0e\ufe0f]|\p{M}|\u200d.)*/gu;

/** A quote's test, which is stricter than a bubble's. */
export const isEmojiOnly = (text: string) => !!text && !text.replace(EMOJI, '').trim();

function callEnding({ atendido, duracion = 0 }: NonNullable<ChatMessageRecord['controlData']>) {
  // Only a leading zero hour is dropped: 65 000 ms reads `(01:05s)` and 3 725 000 ms reads
  // `(01:02:05s)`.
  return atendido
    ? ` (${millisecondsToCountdown(duracion).replace(/^00:/, '')}s)`
    : `: ${t('MSG_sin_respuesta__CHAT')}`;
}

/** The sentence of a message that tells an event. */
export function informationText(message: ChatMessageRecord, members?: readonly ChatMember[]): string {
  const { control, controlData, persona, personaNueva } = message;
  // The member list comes first; the person stored in the message serves when the list doesn't
  // have them.
  const nameOf = (idPersona?: number, fallback?: typeof persona) =>
    bestUserName(memberOf(members, idPersona).person ?? fallback, { format: 'conPrimerApellido', alias: false });
  const actor = nameOf(persona?.idPersona, persona);
  // Only an inclusion brings the person's record along, so for other events someone outside the
  // list has no fallback.
  const concerned = nameOf(controlData?.idPersona, control === 'inclusion' ? personaNueva : undefined);
  switch (control) {
    case 'cambiarNombreChat':
      return controlData?.nombre ? `${actor} ${t('MSG_ha_cambiado_el_nombre_del_chat_a')} '${controlData.nombre}'` : '';
    case 'videoLlamada':
      return `${t('MSG_videollamada_entrante_de')} ${actor}`;
    case 'videoLlamadaEnd':
      return `${t('MSG_videollamada_finalizada_de')} ${actor}${controlData ? callEnding(controlData) : ''}`;
    case 'inclusion':
      return `${concerned} ${t('MSG_ha_sido_anadido_a_la_conversacion')}`;
    case 'expulsion':
      return `${concerned} ${t('MSG_ha_sido_expulsado_de_la_conversacion')}`;
    case 'abandono':
      return `${concerned} ${t('MSG_ha_abandonado_la_conversacion')}`;
    case 'audioRoomSession':
      return t('TEMPLATE_PERSONA_activo_el_walkie_talkie__CHAT', { persona: actor });
    case 'votacion':
      return t('TEMPLATE_PERSONA_ha_publicado_una_votacion', { persona: actor });
    default:
      // An unknown event shows its raw `control`, and a message without one shows its text.
      return control || (message.texto ?? '');
  }
}

/** The day has its own separator, so a date before the hour is left out. */
export const hourOf = ({ hora_str = '' }: ChatMessageRecord) => hora_str.replace(/^\d\d\/\d\d\/\d{4} /, '');
