import { useIsFocused } from '@react-navigation/native';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { Keyboard, View } from 'react-native';
import { isIOS } from '@/platform/os';
import { useInsets } from './useInsets';

const IsClear = createContext(false);

/** Around a whole screen: its content ends above the keyboard, and the spacers in it take no further room. */
export function KeyboardClearance({ children }: { children: ReactNode }) {
  const inFront = useIsFocused();
  return (
    <>
      <IsClear value>{children}</IsClear>
      {inFront && <PlatformAwareKeyboardSpacer />}
    </>
  );
}

/**
 * Placed last, it keeps what is above it clear of the keyboard. The app draws from edge to edge, so Android does not
 * shrink the window for it; a browser does, and reports no keyboard. The navigator's screens have one around them
 * already, and a modal's layer makes room by itself, so with `isModal` it takes none.
 */
export function PlatformAwareKeyboardSpacer({ isModal }: { isModal?: boolean }) {
  const isClear = useContext(IsClear);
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
  return isModal || isClear ? null : <View style={{ height: Math.max(0, height - (isIOS ? bottom : 0)) }} />;
}
