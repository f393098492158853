import { useCallback, useEffect, useRef, useState } from 'react';
import { ScrollView, type ScrollViewProps, type Text, type View } from 'react-native';
import { Messages, openForms } from './FieldMessage';

/** What is shown around a message: below it a margin, and above it the field that it stands under. */
const MARGIN = 24;
const FIELD = 90;

type Measured = Pick<View, 'measureInWindow'>;

const boxOf = (view: Measured) =>
  new Promise<{ top: number; bottom: number }>((resolve) =>
    view.measureInWindow((_x, top, _width, height) => resolve({ top, bottom: top + height })),
  );

/** The scroll view of a form. It scrolls to the first of the messages under its fields. */
export function FormScroll({ onScroll, ...props }: ScrollViewProps) {
  // Its type leaves out what every view has.
  const view = useRef<ScrollView & Measured>(null);
  const offset = useRef(0);
  const [messages] = useState(() => new Set<Text>());

  const showFirst = useCallback(async () => {
    if (!view.current || messages.size === 0) return;
    const [frame, ...boxes] = await Promise.all([view.current, ...messages].map(boxOf));
    const first = boxes.sort((one, other) => one.top - other.top)[0];
    if (!frame || !first) return;
    const [below, above] = [first.bottom + MARGIN - frame.bottom, first.top - FIELD - frame.top];
    if (below > 0 || above < 0)
      view.current?.scrollTo({ y: Math.max(0, offset.current + (below > 0 ? below : above)) });
  }, [messages]);

  useEffect(() => {
    openForms.add(showFirst);
    return () => void openForms.delete(showFirst);
  }, [showFirst]);

  const add = useCallback(
    (message: Text) => {
      messages.add(message);
      void showFirst();
      return () => void messages.delete(message);
    },
    [messages, showFirst],
  );

  return (
    <Messages value={add}>
      <ScrollView
        ref={view}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={(event) => {
          offset.current = event.nativeEvent.contentOffset.y;
          onScroll?.(event);
        }}
        {...props}
      />
    </Messages>
  );
}
