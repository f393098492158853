/*
 * Draws the text of a message with links that can be pressed. MessageText prepares the text,
 * splitAtLinks cuts it up, and useLinks draws the pieces and holds the state they share: the
 * anchor for the copy menu and the flag for the loading cover while a link opens.
 */
import { useMemo, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { oncePerDoublePress } from '@/components/ui/doublePress';
import { Loading } from '@/components/ui/Loading';
import { copyText } from '@/components/ui/outside/copyText';
import { openMenu } from '@/components/ui/overlays/openMenu';
import { option } from '@/components/ui/sheet/menuEntries';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { useAppDispatch } from '@/core/store/hooks';
import { openLink } from '@/features/links/openLink';
import { t } from '@/i18n';
import { Pulse } from '@/platform/Pulse';
import type { ChatMessageRecord } from '../records';
import { useMessageHost } from './host';
import { prepareTextMessageChat, splitAtLinks } from './messageTexts';

function useLinks(own: boolean) {
  const dispatch = useAppDispatch();
  const anchor = useRef<View>(null);
  const [decoding, setDecoding] = useState(false);
  // The menu resolves to the chosen entry, or to nothing when it is dismissed, so the link is
  // copied only after a choice.
  const offerCopy = async (link: string) =>
    (await openMenu(anchor.current, [option('copy', t('MSG_copiar_enlace'), 'copy', () => copyText(link))]))?.run();
  // Relies on splitAtLinks alternating text and links: in 'see ', link, ' now' the link has place
  // 1. Text that begins with a link therefore needs an empty piece before it.
  const draw = (part: string, place: number) =>
    place % 2 === 0 ? (
      part
    ) : (
      <Text
        key={place}
        role="link"
        onPress={oncePerDoublePress(part, () => dispatch(openLink(part, setDecoding)))}
        onLongPress={() => offerCopy(part)}
        style={[styles.link, !own && styles.otherLink]}
      >
        {part}
      </Text>
    );
  return { anchor, decoding, draw };
}

/** The id of the assistant's placeholder while it works. */
export const DOTS = 'isAnimation';

const Dots = () => (
  <View role="img" aria-label={t('MVL_cargando')}>
    <Pulse active>
      <Text style={styles.dots}>•••</Text>
    </Pulse>
  </View>
);

export function MessageText({ message, own }: { message: ChatMessageRecord; own: boolean }) {
  const { canShowHtml } = useMessageHost();
  const { texto, textoPlano } = message;
  // Depends on the two strings and not on the message, so a new message object with the same text
  // is not parsed again.
  const { parsedText, onlyEmojis } = useMemo(() => prepareTextMessageChat({ texto, textoPlano }), [texto, textoPlano]);
  const { anchor, decoding, draw } = useLinks(own);

  // The order matters. The placeholder is known by its id alone, and a deleted message must return
  // before the HTML and link branches, so it shows neither.
  if (message.idMensajeChat === DOTS) return <Dots />;
  if (message.fechaEliminado) return <Text style={styles.deleted}>{parsedText}</Text>;
  if (canShowHtml) return <HTMLRender text={textoPlano || texto} />;
  // collapsable keeps Android from flattening this View away, which would leave the menu without a
  // native view to anchor to.
  return (
    <View ref={anchor} collapsable={false}>
      <Text style={[styles.text, own && styles.own, onlyEmojis && styles.emojis]}>
        {splitAtLinks(parsedText).map(draw)}
      </Text>
      {decoding && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}

/**
 * emojis comes last in the array above, so its size of 30 replaces the 14 of text.
 */
const styles = StyleSheet.create({
  text: { fontSize: 14, lineHeight: 20, color: AppColors.messageText },
  own: { color: AppColors.messageSelfText },
  emojis: { fontSize: 30, lineHeight: 38 },
  deleted: { fontSize: 15, fontStyle: 'italic', color: AppColors.messageTextDelete },
  link: { textDecorationLine: 'underline' },
  otherLink: { color: AppColors.link },
  dots: { fontSize: 24, lineHeight: 24, letterSpacing: 3, color: AppColors.messageText },
});
