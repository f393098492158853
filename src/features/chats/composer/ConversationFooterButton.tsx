/*
 * Draws the composer's button in one of two forms: a plain send button, or one that records while
 * it is held. In the second form a press starts a timer. If the timer fires first, hold() starts
 * the voice note or the video; if the finger lifts first, the tap changes the mode and shows its
 * hint for a moment. The touch ref carries the timer and the held mark from the press to the lift,
 * while the recording itself lives in the voice object of the caller.
 */
import { useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { oncePerDoublePress } from '@/components/ui/doublePress';
import { Icon } from '@/components/ui/icons/Icon';
import { TOUCH_TARGET, Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { swallowClick } from '@/platform/pointer';
import type { VoiceRecording } from './useVoiceRecording';

const HOLD_MS = 1000;
const TOOLTIP_MS = 1500;
const CANCEL_DISTANCE = 80;

const MODES = {
  audio: { glyph: 'microphone', text: 'MSG_manten_presionado_para_grabar_un_audio' },
  video: { glyph: 'video', text: 'MSG_manten_presionado_para_grabar_un_video' },
} as const;

// Somebody who uses a screen reader cannot keep a finger down: a long press starts, and the next press ends.
const ACTIONS = [{ name: 'activate' }, { name: 'longpress' }];

type Props = {
  enableFooter: boolean;
  enableSendButton: boolean;
  canSendAudio: boolean;
  submitAction: () => void;
  voice: VoiceRecording;
  recordVideo: () => void;
};

/** Sends while there is a text. Otherwise holding it records, and a tap switches between voice and video. */
export function ConversationFooterButton({
  enableFooter,
  enableSendButton,
  canSendAudio,
  submitAction,
  voice,
  recordVideo,
}: Props) {
  const [mode, setMode] = useState<keyof typeof MODES>('audio');
  const [tooltip, setTooltip] = useState<keyof typeof MODES>();
  const [pressed, setPressed] = useState(false);
  // A ref, since nothing that is drawn depends on it. Each press puts a new object here, which
  // also forgets the held mark of the press before.
  const touch = useRef<{ left: number; held?: boolean; timer?: ReturnType<typeof setTimeout> }>({ left: 0 });

  useEffect(() => () => clearTimeout(touch.current.timer), []);
  useEffect(() => {
    // Each change of the hint drops the timer of the last one: a hint set at 0 ms and replaced at
    // 1000 ms leaves the second on show until 2500 ms, not 1500.
    const timer = tooltip && setTimeout(() => setTooltip(undefined), TOOLTIP_MS);
    return () => clearTimeout(timer);
  }, [tooltip]);

  function hold() {
    touch.current.held = true;
    setPressed(false);
    setTooltip(undefined);
    if (mode === 'video') recordVideo();
    else void voice.start();
  }

  function switchMode() {
    const other = mode === 'audio' ? 'video' : 'audio';
    setMode(other);
    setTooltip(other);
  }

  const tap = oncePerDoublePress(mode, switchMode);

  // The release passes its event and a termination passes none, so a press that the system takes
  // away doesn't change the mode.
  function lift(event?: GestureResponderEvent) {
    clearTimeout(touch.current.timer);
    setPressed(false);
    // Lifting after a hold keeps the note, unless the finger had moved too far: stop(false) came
    // first then, and the first answer counts. After a hold for video there is no voice note to
    // end, and stop does nothing.
    if (touch.current.held) {
      swallowClick();
      voice.stop(true);
    } else if (event) tap(event);
  }

  if (!enableFooter || enableSendButton || !canSendAudio) {
    // Not ready means grey and disabled. The icon is then a microphone if audio can be sent, which
    // happens with the footer off, and a paper plane if it cannot.
    const ready = enableFooter && enableSendButton;
    return (
      <Touchable plain={!ready} disabled={!ready} label={t('MSG_enviar')} onPress={submitAction} style={styles.button}>
        <CircleIcon
          solid
          size={35}
          name={ready || !canSendAudio ? 'paper-plane' : 'microphone'}
          color={ready ? AppColors.white : AppColors.darkGray}
          backgroundColor={ready ? AppColors.primary : AppColors.gray}
        />
      </Touchable>
    );
  }

  return (
    <View>
      <View
        accessible
        role="button"
        aria-label={t(MODES[mode].text)}
        accessibilityActions={ACTIONS}
        onAccessibilityAction={({ nativeEvent }) =>
          voice.startedAt ? voice.stop(true) : nativeEvent.actionName === 'longpress' ? hold() : switchMode()
        }
        onStartShouldSetResponder={() => true}
        onResponderGrant={({ nativeEvent: { pageX, locationX } }) => {
          // The difference is the button's left edge on the page: a touch at pageX 350 and
          // locationX 20 gives 330. Moving to pageX 249 is 81 beyond that edge and discards the
          // note; 250 is exactly 80 and does not.
          touch.current = { left: pageX - locationX, timer: setTimeout(hold, HOLD_MS) };
          setPressed(true);
        }}
        onResponderMove={({ nativeEvent }) =>
          touch.current.left - nativeEvent.pageX > CANCEL_DISTANCE && voice.stop(false)
        }
        onResponderTerminationRequest={() => false}
        onResponderRelease={lift}
        onResponderTerminate={() => lift()}
        style={[styles.button, styles.hold, { opacity: pressed ? 0.5 : 0.9 }]}
      >
        <CircleIcon
          solid
          size={35}
          name={MODES[mode].glyph}
          color={voice.startedAt ? AppColors.highlight : AppColors.white}
          backgroundColor={AppColors.primary}
        />
      </View>
      {tooltip && (
        <View role="status" style={styles.tooltip}>
          <Icon name={MODES[tooltip].glyph} solid size={16} color={AppColors.primary} />
          <Text style={styles.tooltipText}>{t(MODES[tooltip].text)}</Text>
          <View style={styles.arrow} />
        </View>
      )}
    </View>
  );
}

/**
 * With box-only the button itself is the touch target and not its icon, so locationX is counted
 * from the button's own edge.
 */
const styles = StyleSheet.create({
  button: { width: TOUCH_TARGET, height: TOUCH_TARGET, alignItems: 'center', justifyContent: 'center' },
  hold: { pointerEvents: 'box-only', cursor: 'pointer', userSelect: 'none' },
  tooltip: {
    position: 'absolute',
    right: 0,
    bottom: 55,
    width: 314,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 10,
    borderRadius: 5,
    backgroundColor: AppColors.secondary,
    pointerEvents: 'none',
  },
  tooltipText: { flex: 1, fontSize: 13, color: AppColors.white },
  arrow: {
    position: 'absolute',
    right: 17,
    bottom: -5,
    width: 10,
    height: 10,
    backgroundColor: AppColors.secondary,
    transform: [{ rotate: '45deg' }],
  },
});
