import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Keyboard, View } from 'react-native';
import { isIOS } from '@/platform/os';
import { useInsets } from './useInsets';

/**
 * Placed last, it keeps what is above it clear of the keyboard. The app draws from edge to edge, so Android does not
 * shrink the window for it; a browser does, and reports no keyboard. `sceneOf` puts one under each screen, and a
 * modal's layer makes room by itself: only the login, the home and what else reaches the bottom edge place their own.
 */
export function PlatformAwareKeyboardSpacer() {
  const inFront = useIsFocused();
  const { bottom } = useInsets();
  const [height, setHeight] = useState(() => (Keyboard.isVisible() ? (Keyboard.metrics()?.height ?? 0) : 0));
  useEffect(() => {
    const listeners = [
      Keyboard.addListener(isIOS ? 'keyboardWillShow' : 'keyboardDidShow', (event) =>
        setHeight(event.endCoordinates.height),
      ),
      Keyboard.addListener(isIOS ? 'keyboardWillHide' : 'keyboardDidHide', () => setHeight(0)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, []);
  // Screens already end above the system's bottom bar, which only iOS counts into the keyboard's height.
  return inFront ? <View style={{ height: Math.max(0, height - (isIOS ? bottom : 0)) }} /> : null;
}
