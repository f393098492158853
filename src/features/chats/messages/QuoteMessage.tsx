/*
 * Draws the message that another one quotes. `QuoteMessage` is the pressable form, which takes the
 * members and the jump to the original from the host, and it wraps `Quote`, which depends on its
 * props alone and so also works outside a message list. The body is then chosen by the quoted
 * type: stripped text, a file with an optional picture, or a single line for audio and video.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { getTypeFile, getURLFile } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { messageType } from '../codes';
import type { ChatFile, ChatMember, QuotedMessage } from '../records';
import { memberOf } from './describeMessage';
import { useMessageHost } from './host';
import { isEmojiOnly } from './messageTexts';

/**
 * Typed as `unknown[]` so that `includes` accepts the optional `tipo` without a cast.
 */
const QUOTABLE: unknown[] = [messageType.text, messageType.file, messageType.audio, messageType.video];

function QuotedText({ html, lines }: { html?: string; lines: number }) {
  // The HTML is stripped again only when it changes. The emoji test needs the stripped text, since
  // tags would make it fail.
  const text = useMemo(() => getTextWithoutHTML(html), [html]);
  return (
    <Text numberOfLines={lines} style={[styles.text, isEmojiOnly(text) && styles.emojis]}>
      {text}
    </Text>
  );
}

function QuotedFile({ file }: { file: ChatFile }) {
  // A failed picture stays hidden for the life of this component, which is why the parent keys it
  // by file id.
  const [failed, setFailed] = useState(false);
  const { iconName, color } = getTypeFile(file.extension);
  // A picture is tried only for a file that has an id and whose preview is not one of the two
  // generic images. A missing `preview` doesn't rule it out: `{ idFichero: 7 }` still tries,
  // whereas a file without an id goes straight to the large icon.
  const hasPreview = !failed && !!file.idFichero && !['__generic.png', '__compress.png'].includes(file.preview ?? '');
  return (
    <View style={styles.line}>
      {hasPreview && (
        <ImageQuelva
          source={{ uri: getURLFile({ file, preview: true }) }}
          alt=""
          resizeMode="cover"
          onError={() => setFailed(true)}
          style={styles.picture}
        />
      )}
      <Icon name={iconName} size={hasPreview ? 20 : 36} color={color} />
      <Text numberOfLines={1} style={styles.text}>
        {file.nombre}
      </Text>
    </View>
  );
}

function QuotedContent({ quoted: { tipo, mensaje, fichero }, lines }: { quoted: QuotedMessage; lines: number }) {
  if (tipo === messageType.text) return <QuotedText html={mensaje} lines={lines} />;
  // The key remounts the component for another file, which resets its failed state. A quote
  // without its file gets an empty one, so it shows an icon and no picture.
  if (tipo === messageType.file) return <QuotedFile key={fichero?.idFichero} file={fichero ?? {}} />;
  // `Quote` can be used without the check in `QuoteMessage`, so the type is tested here too. Past
  // this line only audio and video remain, which lets a single flag tell them apart.
  if (!QUOTABLE.includes(tipo)) return null;
  const isAudio = tipo === messageType.audio;
  return (
    <View style={styles.line}>
      <Icon
        name={isAudio ? 'headphones-alt' : 'user-circle'}
        solid={!isAudio}
        size={isAudio ? 18 : 30}
        color={AppColors.messageReplyText}
      />
      <Text numberOfLines={1} style={styles.text}>
        {isAudio ? `${t('MSG_audio')}: ${fichero?.nombre ?? ''}` : t('MSG_video_mensaje')}
      </Text>
    </View>
  );
}

/** A quoted message under its author's name and colour: in a bubble, and above the composer. */
export function Quote({
  quoted,
  usersChat,
  lines = 3,
}: {
  quoted: QuotedMessage;
  /**
   * Their order matters, because `memberOf` derives the author's colour from the position in this
   * list.
   */
  usersChat?: readonly ChatMember[];
  /**
   * Limits a quoted text only; the other kinds keep to one line.
   */
  lines?: number;
}) {
  // An author who is not among the members has no name line, but the border still gets a colour.
  const { person, color } = memberOf(usersChat, quoted.idPersona);
  return (
    <View style={[styles.quote, { borderLeftColor: color }]}>
      {person && (
        <Text numberOfLines={1} style={[styles.author, { color }]}>
          {bestUserName(person)}
        </Text>
      )}
      <QuotedContent quoted={quoted} lines={lines} />
    </View>
  );
}

export function QuoteMessage({ quoted, onLongPress }: { quoted: QuotedMessage; onLongPress: () => void }) {
  const { usersChat, goToMessage } = useMessageHost();
  // Leaves before the touchable is built, so a type that can't be quoted doesn't leave an empty
  // pressable area in the bubble.
  if (!QUOTABLE.includes(quoted.tipo)) return null;
  // The label prefers the file's name and falls back to the stripped text when there is none.
  return (
    <Touchable
      label={`${t('MVL_mensaje_citado')}: ${quoted.fichero?.nombre ?? getTextWithoutHTML(quoted.mensaje)}`}
      onPress={() => goToMessage?.(quoted.idMensajeChat)}
      onLongPress={onLongPress}
      style={styles.inBubble}
    >
      <Quote quoted={quoted} usersChat={usersChat} />
    </Touchable>
  );
}

/**
 * `emojis` is applied after `text` and has to raise the line height along with the font size, as
 * 30-point glyphs don't fit in lines of 20.
 */
const styles = StyleSheet.create({
  inBubble: { marginBottom: 4 },
  quote: {
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 4,
    borderLeftWidth: 3,
    backgroundColor: 'rgba(243, 240, 240, 0.7)',
  },
  author: { fontSize: 13, lineHeight: 20, fontWeight: 'bold' },
  text: { flexShrink: 1, fontSize: 13, lineHeight: 20, color: AppColors.messageReplyText },
  emojis: { fontSize: 30, lineHeight: 38 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  picture: { width: 42, height: 42, borderRadius: 3 },
});
