import { createContext, useContext, useEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import { AppColors } from '../theme';

/** `FormScroll` gives what takes its messages. */
export const Messages = createContext<(message: Text) => () => void>(() => () => {});

export const openForms = new Set<() => void>();

/** For the button that a form refuses: its message may be there already, and scrolled out of view. */
export function showFirstMessage() {
  for (const show of openForms) show();
}

/** The line under a field that tells what is wrong with it. */
export function FieldMessage({ text }: { text?: string | false | null }) {
  const line = useRef<Text>(null);
  const add = useContext(Messages);
  useEffect(() => (text && line.current ? add(line.current) : undefined), [text, add]);
  if (!text) return null;
  return (
    <Text ref={line} role="alert" style={styles.message}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({ message: { marginTop: 5, fontSize: 13, color: AppColors.error } });
