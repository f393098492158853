import { useWindowDimensions } from 'react-native';
import { useInsets } from '@/components/ui/screen/useInsets';
import { isIOS } from '@/platform/os';
import { EmojiPicker } from './EmojiPicker';

interface Props {
  visible: boolean;
  onEmojiSelected: (emoji: string) => void;
}

const DYNAMIC_ISLAND_INSET = 59;

/** The height of the system's keyboard, whose place the picker takes. */
function keyboardHeight({ top, bottom }: { top: number; bottom: number }) {
  if (!isIOS) return 312;
  return 260 + (top >= DYNAMIC_ISLAND_INSET ? 86 : bottom > 0 ? 76 : 0);
}

/** The emoji keyboard, to be placed under a text input. Every opening starts afresh. */
export function EmojiSelector({ visible, onEmojiSelected }: Props) {
  const { width, height } = useWindowDimensions();
  const pickerHeight = keyboardHeight(useInsets()) - (width > height ? 100 : 0);
  if (!visible) return null;
  return <EmojiPicker onEmojiSelected={onEmojiSelected} pickerHeight={pickerHeight} widthScreen={width} />;
}
