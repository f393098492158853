/*
 * Draws the patterned backdrop of a conversation and two strips of text. The backdrop depends on
 * no data. The header strip asks the server for the chat's predefined message and shows whatever
 * the store then holds for that chat, while the absence strip follows the state of the person it
 * is given. Both strips draw nothing while they have no text, so a parent can mount them without a
 * condition. The SVG fills refer to their definitions by an id made for each instance.
 */
import { memo, useId } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import Svg, { Defs, G, LinearGradient, Path, Pattern, Rect, Stop } from 'react-native-svg';
import { Icon } from '@/components/ui/icons/Icon';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { useAppSelector, usePersonState } from '@/core/store/hooks';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getPredefinedMessages } from '../actions/messages';
import type { ChatRecord } from '../records';

// In a browser all drawings share their ids, and one on a hidden screen paints nothing.
const useDrawingId = () => `chat${useId().replace(/\W/g, '')}`;

/** A speech bubble, a paper plane, a tick, a star and a ring on a tile of 120. */
const DOODLES =
  'M14 12h20a5 5 0 0 1 5 5v10a5 5 0 0 1-5 5H22l-8 7v-7a5 5 0 0 1-5-5V17a5 5 0 0 1 5-5z M72 38l30-14-9 30-7-11z M86 43l16-19 ' +
  'M18 78l7 7 14-16 M88 82l4 9 10 1-8 6 3 10-9-5-9 5 3-10-8-6 10-1z M50 104a5 5 0 1 0 .1 0 M56 60h.1 M60 12h.1 M110 66h.1';

/**
 * It takes no props, so `memo` keeps a parent's redraw from reaching it. The tile is measured in
 * user space, so the doodles repeat every 120 units and keep their size on a larger screen instead
 * of stretching.
 */
export const ConversationBackground = memo(() => {
  const id = useDrawingId();
  return (
    <View aria-hidden style={StyleSheet.absoluteFill}>
      <Svg width="100%" height="100%">
        <Defs>
          <Pattern id={id} width={120} height={120} patternUnits="userSpaceOnUse">
            <G fill="none" stroke="#e1d8cd" strokeWidth={2} strokeLinecap="round" strokeLinejoin="round">
              <Path d={DOODLES} />
            </G>
          </Pattern>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
});

export function HeaderMessageConversation({ chat }: { chat: ChatRecord }) {
  const { idChat } = chat;
  const id = useDrawingId();
  // The text comes from the store and not from the load below, so one that is already held shows
  // at once.
  const text = useAppSelector(({ chats }) => chats.predefinedMessages[idChat]);
  // Asks on behalf of the private chat's other member when the record names one, and otherwise of
  // the chat's creator; with neither, the id goes out undefined.
  useLoad(getPredefinedMessages, {
    idChat,
    idPersonaConsultar: (chat.integranteChatPrivadoMovil ?? chat.personaCreador)?.idPersona,
  });
  // This has to stay below the hooks, which must run in the same order at every render.
  if (!text) return null;
  return (
    <View role="note" style={styles.header}>
      <View aria-hidden style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%">
          <Defs>
            <LinearGradient id={id} x1="0" y1="0" x2="1" y2="0">
              <Stop offset="0.5" stopColor={AppColors.primary} />
              <Stop offset="1" stopColor={AppColors.statusBar} />
            </LinearGradient>
          </Defs>
          <Rect width="100%" height="100%" fill={`url(#${id})`} />
        </Svg>
      </View>
      <Icon name="message" size={32} color={AppColors.white} />
      <ScrollView tabIndex={0} showsVerticalScrollIndicator={false} style={styles.headerScroll}>
        <Text style={styles.headerText}>{text}</Text>
      </ScrollView>
    </View>
  );
}

const UNAVAILABLE = t('MVL_no_esta_disponible_en_este');
/**
 * Keyed by `idEstadoPersona` as a string. A state that is not listed has no banner.
 */
const ABSENCES: Partial<Record<string, string>> = {
  1: UNAVAILABLE,
  2: t('MVL_esta_de_vacaciones_no_recibira'),
  5: UNAVAILABLE,
  7: t('MVL_esta_de_vacaciones'),
};
const INK = '#003B4A';

export function UserDigitalDesconnectionChat({ currentUser }: { currentUser: PersonRecord }) {
  // State 2 finds the holiday text, while 3 finds nothing. An unknown person gives the key
  // 'undefined', which finds nothing either.
  const text = ABSENCES[String(usePersonState(currentUser)?.idEstadoPersona)];
  if (!text) return null;
  return (
    <View role="status" style={styles.absence}>
      <Icon name="triangle-exclamation" solid size={30} color={INK} />
      <Text style={styles.absenceText}>
        <Text style={styles.name}>{bestUserName(currentUser, { format: 'soloNombre' })}</Text> {text}
      </Text>
    </View>
  );
}

/**
 * `maxHeight` is what makes a long header text scroll instead of pushing the messages down, and
 * `flexShrink` lets the absence text wrap beside its icon.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 20, paddingVertical: 8, paddingHorizontal: 16 },
  headerScroll: { maxHeight: 65 },
  headerText: { fontSize: 16, fontWeight: '500', color: AppColors.white },
  absence: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    paddingVertical: 5,
    paddingHorizontal: 25,
    backgroundColor: AppColors.warning,
  },
  absenceText: { flexShrink: 1, fontSize: 16, textAlign: 'center', color: INK },
  name: { fontWeight: 'bold' },
});
