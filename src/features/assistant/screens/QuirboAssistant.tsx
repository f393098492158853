/*
 * Draws the conversation with the assistant using the chat feature's own list and input.
 * useConversation holds the messages and sends the phrases; useVoice feeds it what was heard,
 * through the same `say` that the typed text uses. Messages are converted to chat records on the
 * way to the list, and a host object tells the list what a selection or a rerun does. Covers for a
 * running action, for listening and for a long answer are drawn last, over the rest.
 */
import dayjs from 'dayjs';
import { useMemo, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { copyText } from '@/components/ui/outside/copyText';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { escapeHtml } from '@/core/utils/escapeHtml';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { chatType } from '@/features/chats/codes';
import { InputChat } from '@/features/chats/composer/InputChat';
import type { MessageHost } from '@/features/chats/messages/host';
import { MessageList } from '@/features/chats/messages/MessageList';
import { DOTS } from '@/features/chats/messages/MessageText';
import type { ChatMessageRecord } from '@/features/chats/records';
import { Countdown } from '@/features/countdown/Timer';
import { t } from '@/i18n';
import { AssistantTextInfoModal, ListeningOverlay } from '../components/modals';
import { type AnalysedDocument, type AssistantMessage, useConversation } from '../useConversation';
import { useVoice } from '../useVoice';

/**
 * Merges this screen's parameters into the navigation's shared type, which is what lets
 * ScreenProps<'quirbo'> know them. The screen may also be opened with no parameters.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** With a document, every phrase is a question about it. */
    quirbo: { ficheroAnalizado?: AnalysedDocument } | undefined;
  }
}

/** The person id of the assistant's messages: nobody's. */
const QUIRBO = 0;

/**
 * The person's text is plain and is escaped here, so that a typed `<b>` shows as typed; the
 * assistant's text may hold HTML and passes unchanged.
 */
function asChatMessage({ id, own, text, at, enrutador }: AssistantMessage, me: number): ChatMessageRecord {
  const idPersona = own ? me : QUIRBO;
  return {
    idChat: 'quirbo',
    idMensajeChat: `${id}:${idPersona}`,
    texto: own ? escapeHtml(text) : text,
    persona: { idPersona },
    leido: true,
    leidoPor: { [QUIRBO]: true, [idPersona]: true },
    fechaHoraMS: at,
    hora_str: dayjs(at).format('HH:mm'),
    enrutador,
  };
}

/**
 * Built like a message of the assistant, then given the id DOTS in place of the made-up one. It is
 * a function so that the time is that of the moment it is called.
 */
const waitingDots = () => ({
  ...asChatMessage({ id: 0, own: false, text: '…', at: Date.now() }, QUIRBO),
  idMensajeChat: DOTS,
});

async function offerCopy({ texto }: ChatMessageRecord) {
  Keyboard.dismiss();
  const copy = { id: 'copy', name: t('MSG_copiar'), icon: menuIcon('copy') } as const;
  // With a single option on offer, a truthy choice can mean only copying. The markup is stripped,
  // so plain text reaches the clipboard.
  if (await chooseOption([copy])) await copyText(getTextWithoutHTML(texto), t('MVL_mensaje_copiado'));
}

function Composer({ say, voice }: { say: (phrase: string) => Promise<boolean>; voice: ReturnType<typeof useVoice> }) {
  const [text, setText] = useState('');

  // The field is cleared before the wait, so the person can go on typing. If the phrase fails, it
  // returns just to an empty field: anything typed meanwhile stays. "Hola" followed by a line
  // break is sent as "Hola", while a line break alone remains in the field.
  async function send(phrase: string) {
    setText('');
    // A phrase that got no answer comes back, to be sent again.
    if (!(await say(phrase))) setText((typed) => typed || phrase);
  }

  const circle = { size: 35, solid: true, backgroundColor: AppColors.primary };
  // While listening, the microphone stays even if there is text, since swapping it out would lose
  // the release that stops the listening. The key on the send button makes React mount a separate
  // Touchable instead of reusing the one being pressed.
  return (
    <View style={styles.footer}>
      <InputChat
        placeholder={t('MSG_escribe_tu_mensaje_aqui')}
        value={text}
        // In a field of several lines, the return key only writes a line break.
        onChangeText={(typed) => (typed.trim() && typed.endsWith('\n') ? send(typed.slice(0, -1)) : setText(typed))}
        returnKeyType="send"
        style={styles.input}
      />
      {text && !voice.listening ? (
        <Touchable key="send" label={t('MSG_enviar')} onPress={() => send(text)} style={styles.button}>
          <CircleIcon name="paper-plane" color={AppColors.white} {...circle} />
        </Touchable>
      ) : (
        <Touchable
          label={t('MVL_mantener_pulsado_para_hablar')}
          plain
          onPressIn={voice.hold}
          onPressOut={voice.release}
          // Or a browser would answer the hold with its own menu.
          onLongPress={() => {}}
          style={[styles.button, { opacity: voice.listening ? 0.5 : 0.9 }]}
        >
          <CircleIcon name="microphone" color={voice.listening ? AppColors.highlight : AppColors.white} {...circle} />
        </Touchable>
      )}
    </View>
  );
}

function Conversation({ document }: { document?: AnalysedDocument }) {
  const idPersona = useAppSelector(({ user }) => Number(user.idPersona));
  const { messages, waiting, say, carryOut, carryingOut, longText, closeLongText } = useConversation(document);
  // A spoken phrase that fails is not put back in the field, as a typed one is: the result of
  // `say` is not used here.
  const voice = useVoice(say);
  const canShowHtml = !!document;

  // The list gets the newest message first. With A, B and a pending answer about a document, the
  // rows are dots, B, A. Reversing in place is harmless to the hook's state, as the spread has
  // made a new array.
  const rows = useMemo(
    () =>
      [
        ...messages.map((message) => asChatMessage(message, idPersona)),
        ...(canShowHtml && waiting ? [waitingDots()] : []),
      ].reverse(),
    [messages, idPersona, canShowHtml, waiting],
  );
  // Memoised so that new messages or a change in listening don't give the list a new host.
  const host = useMemo(
    (): MessageHost => ({
      idPersona,
      idTypeChat: chatType.private,
      canShowHtml,
      onSelectedMessage: offerCopy,
      // Runs the stored action directly, without asking the assistant again.
      onRerun: ({ enrutador = {} }) => carryOut(enrutador),
    }),
    [carryOut, idPersona, canShowHtml],
  );

  return (
    <View style={styles.screen}>
      <Countdown style={styles.countdown} />
      <MessageList messages={rows} host={host} />
      <Composer say={say} voice={voice} />
      {carryingOut && <BusyCover />}
      {voice.listening && <ListeningOverlay />}
      {longText && <AssistantTextInfoModal text={longText} onCloseModal={closeLongText} />}
    </View>
  );
}

/**
 * The key makes a different document start a fresh conversation. useConversation fixes its opening
 * lines when it mounts, so without the key the old messages would remain while new phrases went
 * out with the new document's id.
 */
export function QuirboAssistant({ route }: ScreenProps<'quirbo'>) {
  const document = route.params?.ficheroAnalizado;
  // The alert of a finished analysis may bring another document to the screen that is open.
  return <Conversation key={document?.idFichero} document={document} />;
}

/**
 * The input takes the width that the button leaves, and the footer's minimum height lets it grow
 * with a text of several lines.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: AppColors.chatBackgroundColor },
  countdown: { margin: 8 },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 50,
    paddingLeft: 10,
    paddingRight: 4,
    paddingVertical: 4,
    backgroundColor: AppColors.white,
  },
  input: { flex: 1 },
  button: { alignItems: 'center' },
});
