import { type ReactNode, useEffect, useEffectEvent, useId, useState } from 'react';
import { KeyboardAvoidingView, Modal, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { onSessionEnd } from '@/core/sessionScope';
import { useInsets } from '../screen/useInsets';
import { coveringModals } from './aboveModals';
import { useIsLocked } from './lock';
import { Notices } from './Notices';
import { layers } from './noticeList';

type Props = {
  /** Asked by the system's back, by Escape and by the end of the session. */
  onClose: () => void;
  label?: string;
  outlivesSession?: boolean;
  /** Closes when a link or a notice opens a screen, which it would hide. */
  givesWay?: boolean;
  /** Part of what locks the app, so it does not wait for the lock to go. */
  aboveLock?: boolean;
  children: ReactNode;
};

/** A transparent window above all that are open. Mount it only while it shows: the order of mounting is the stack. */
export function ModalLayer({ onClose, label, outlivesSession, givesWay, aboveLock, children }: Props) {
  const id = useId();
  const close = useEffectEvent(onClose);
  const { bottom } = useInsets();
  // One that was open before the lock lies under it, and keeps what it holds.
  const locked = useIsLocked();
  const [waits, setWaits] = useState(locked && !aboveLock);
  if (waits && !locked) setWaits(false);

  useEffect(() => {
    if (waits) return;
    layers.add(id);
    return () => layers.remove(id);
  }, [id, waits]);
  useEffect(() => (outlivesSession ? undefined : onSessionEnd(() => close())), [outlivesSession]);

  useEffect(() => {
    if (!givesWay) return;
    const closeThis = () => close();
    coveringModals.add(closeThis);
    return () => coveringModals.remove(closeThis);
  }, [givesWay]);

  if (waits) return null;
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="none"
      supportedOrientations={['portrait', 'landscape']}
      aria-label={label}
      onRequestClose={() => onClose()}
    >
      {/* The app's gesture root does not reach into another window. */}
      <GestureHandlerRootView style={styles.fill}>
        {/* A browser focuses the first thing that it can: this, or else a button, which it would draw with a ring. */}
        <KeyboardAvoidingView
          behavior="padding"
          // The content keeps clear of the system's bottom bar by itself, and the keyboard covers that bar.
          keyboardVerticalOffset={-bottom}
          tabIndex={-1}
          style={[styles.fill, styles.noRing]}
        >
          {children}
        </KeyboardAvoidingView>
        <Notices layer={id} />
      </GestureHandlerRootView>
    </Modal>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, noRing: { outlineStyle: 'solid', outlineWidth: 0 } });
