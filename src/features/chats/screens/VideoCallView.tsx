/*
 * Shows an incoming video call with the chat it comes from, and lets the person answer or hang up.
 * The current call in the store decides how long the screen lives: when it disappears, an effect
 * removes the screen. The chat id is kept from the first render, so the caller can still be shown
 * while the screen is closing. Leaving by either button or by that effect passes through
 * `beforeRemove`, where the ringing is stopped.
 */
import { StackActions } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { IconText } from '@/components/ui/badges/IconText';
import { strToColorTable } from '@/components/ui/ColorUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { BackgroundLinearGradient } from '@/components/ui/screen/BackgroundLinearGradient';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { initialsOf } from '@/core/utils/text/initials';
import { goToQuelvaMeeting } from '@/features/meetings/companionApps';
import { videoChatSlice } from '@/features/meetings/videoChatSlice';
import { t } from '@/i18n';
import { findChat, getChatTitle } from '../ChatUtils';

const stopRinging = videoChatSlice.actions.VIDEO_CHAT_STOP_RINGING;

export function VideoCallView({ navigation }: ScreenProps<'videoCall'>) {
  const dispatch = useAppDispatch();
  const call = useAppSelector(({ videoChat }) => videoChat.currentCall);
  // `useState` keeps its first value, so the id outlasts the call. Read straight from `call`, it
  // would be gone at the very moment `hasEnded` needs it.
  const [idChat] = useState(call?.idChat);
  const chat = useAppSelector(({ chats }) => findChat(chats.chats, idChat));
  const title = useAppSelector(({ user }) => (chat ? getChatTitle(chat, user.user) : ''));

  // Opened when there is no call, the screen has no id and doesn't close by itself: it says that
  // the call has ended and offers only the button to hang up.
  const hasEnded = idChat !== undefined && !call;
  useEffect(() => {
    // With a target it is this screen that goes, also when a link or a notice has opened another above it.
    if (hasEnded) navigation.dispatch({ ...StackActions.pop(), target: navigation.getState().key });
  }, [hasEnded, navigation]);
  // Tied to the removal of the screen, not to the buttons, so the back gesture stops the ringing
  // too. The effect returns the function that `addListener` gives, which unsubscribes.
  useEffect(() => navigation.addListener('beforeRemove', () => dispatch(stopRinging())), [navigation, dispatch]);

  // The meeting is started before the screen goes back, and the going back doesn't wait for it.
  function answer() {
    if (chat) void dispatch(goToQuelvaMeeting({ chat }));
    navigation.goBack();
  }

  return (
    <BackgroundLinearGradient>
      <View style={styles.caller}>
        <View style={styles.initials}>
          {chat ? (
            <IconText
              size={120}
              title={initialsOf(title).slice(0, 2)}
              backgroundColor={strToColorTable(String(chat.idChat))}
            />
          ) : (
            <CircleIcon name="video" solid size={120} color={AppColors.white} backgroundColor={AppColors.secondary} />
          )}
        </View>
        <Text style={styles.words}>{t(chat ? 'MSG_videollamada_entrante_de' : 'MVL_la_llamada_ha_terminado')}</Text>
        <Text style={styles.name}>{title}</Text>
      </View>
      <View style={styles.buttons}>
        <CallButton label={t('MVL_colgar')} icon="phone-hangup" color={AppColors.error} onPress={navigation.goBack} />
        {chat && <CallButton label={t('MSG_responder')} icon="video" color={AppColors.success} onPress={answer} />}
      </View>
    </BackgroundLinearGradient>
  );
}

/**
 * The press handler is called without arguments, so the event of the press doesn't reach
 * `navigation.goBack` or `answer`.
 */
function CallButton(props: { label: string; icon: GlyphName; color: string; onPress: () => void }) {
  return (
    <Touchable label={props.label} onPress={() => props.onPress()} style={styles.button}>
      <CircleIcon name={props.icon} solid size={68} color={AppColors.white} backgroundColor={props.color} />
      <Text style={styles.words}>{props.label}</Text>
    </Touchable>
  );
}

/**
 * The radius of 60 in `initials` is half the icon's size of 120, which together with the hidden
 * overflow clips it to a circle.
 */
const styles = StyleSheet.create({
  caller: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, padding: 24 },
  initials: { marginBottom: 16, borderRadius: 60, overflow: 'hidden' },
  words: { fontSize: 16, color: AppColors.white },
  name: { fontSize: 26, fontWeight: '500', textAlign: 'center', color: AppColors.white },
  buttons: { flexDirection: 'row', justifyContent: 'space-evenly', alignSelf: 'stretch', paddingBottom: 56 },
  button: { alignItems: 'center', gap: 8 },
});
