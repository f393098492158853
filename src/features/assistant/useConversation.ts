import { useCallback, useEffect, useRef, useState } from 'react';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { escapeHtml } from '@/core/utils/escapeHtml';
import { cleanName } from '@/core/utils/person/names';
import type { Id } from '@/core/utils/sameId';
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import { nextLocalId } from '@/core/utils/uniqueID';
import { createFakeLink } from '@/features/links/decodeLink';
import type { DecodedLinkRecord } from '@/features/links/records';
import { t } from '@/i18n';
import { speech } from '@/platform/speech';
import { callServer, toldIfFails } from '@/service/callServer';
import { type AssistantReplyRecord, outcomeOf } from './outcome';

export type AnalysedDocument = { idFichero: Id; nombre?: string };

export type AssistantMessage = {
  id: number;
  /** The person's, whose text is plain. The assistant's may hold HTML. */
  own: boolean;
  text: string;
  at: number;
  /** The action that it stands for, which can be run again. */
  enrutador?: DecodedLinkRecord;
};

/** The time to read an answer before it is spoken or carried out. */
const FOLLOW_UP_MS = 1000;

/** A question changes nothing on the server: what comes of it the app does. */
const messageToAssistant = (params: { frase: string; idFichero?: Id }) =>
  toldIfFails(callServer('quirbo_message', params, { pick: (reply: AssistantReplyRecord = {}) => reply }));

const newMessage = (text: string, more?: Partial<AssistantMessage>) => ({
  id: nextLocalId(),
  own: false,
  text,
  at: Date.now(),
  ...more,
});

/** What the assistant says unasked, and how long after the opening. */
function openingLines(name = '', document?: AnalysedDocument): [ms: number, text: string][] {
  if (document) {
    return [
      [500, t('MVL_quirbo_va_a_trabajar_sobre', { nombre: escapeHtml(document.nombre ?? '') })],
      [750, t('MVL_puede_realizar_cualquier_consulta_sobre')],
    ];
  }
  return [
    // Where no name is known, its place closes up.
    [0, t('MVL_hola_soy_quirbo_en_que_puedo', { nombre: escapeHtml(name) }).replace(/,? ,/, ',')],
    [0, t('MVL_puedes_mantener_pulsado_el_boton')],
    [1000, t('MVL_si_necesitas_ayuda_di_ayuda')],
  ];
}

/** A conversation, oldest message first. It ends with its screen: of a later answer only the action still runs. */
export function useConversation(document?: AnalysedDocument) {
  const dispatch = useAppDispatch();
  const name = useAppSelector(({ user }) => cleanName(user.user?.nombre));
  const [opening] = useState(() => openingLines(name, document));
  const [messages, setMessages] = useState<AssistantMessage[]>(() =>
    opening.flatMap(([ms, text]) => (ms ? [] : newMessage(text))),
  );
  const [unanswered, setUnanswered] = useState(0);
  const [actionsUnderWay, setActionsUnderWay] = useState(0);
  const [longText, setLongText] = useState<string>();
  const open = useRef(false);
  const [add] = useState(() => (message: AssistantMessage) => setMessages((before) => [...before, message]));

  useEffect(() => {
    open.current = true;
    void speech.prepareVoice();
    const timers = opening.flatMap(([ms, text]) => (ms ? setTimeout(() => add(newMessage(text)), ms) : []));
    return () => {
      open.current = false;
      for (const timer of timers) clearTimeout(timer);
      speech.stopSpeaking();
    };
  }, [opening, add]);

  const carryOut = useCallback(
    async (enrutador: DecodedLinkRecord) => {
      setActionsUnderWay((count) => count + 1);
      await dispatch(createFakeLink({ ...enrutador, enlace: {} }));
      setActionsUnderWay((count) => count - 1);
    },
    [dispatch],
  );

  /** False when the phrase has not reached the assistant. */
  async function say(frase: string): Promise<boolean> {
    const hush = sanitizeTextToSearch(frase) === 'callate';
    add(newMessage(hush ? 'Cállate' : frase, { own: true }));
    if (hush) {
      speech.stopSpeaking();
      return true;
    }

    setUnanswered((count) => count + 1);
    const answer = await dispatch(messageToAssistant({ frase, idFichero: document?.idFichero }));
    setUnanswered((count) => count - 1);
    if (!answer.ok) return false;
    const outcome = outcomeOf(answer.data);
    if (outcome.message) add(newMessage(outcome.message, { enrutador: answer.data.enrutador }));
    sessionTimeout(() => {
      if (outcome.carryOut) void carryOut(outcome.carryOut);
      if (outcome.speak && open.current) speech.speak(outcome.speak);
      if (outcome.show) setLongText(outcome.show);
    }, FOLLOW_UP_MS);
    return true;
  }

  return {
    messages,
    waiting: unanswered > 0,
    say,
    carryOut,
    carryingOut: actionsUnderWay > 0,
    longText,
    closeLongText: () => setLongText(undefined),
  };
}
