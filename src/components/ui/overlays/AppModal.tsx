import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { DialogCard } from './DialogCard';
import { ModalLayer } from './ModalLayer';

type Props = {
  /** The children are mounted only while this is true. */
  visible?: boolean;
  /** Asked by the system's back, Escape, a tap outside a dialog and the end of the session. */
  onClose: () => void;
  /** `screen` fills the window and leaves the safe areas to its header and footer; `dialog` is a centred card. */
  variant?: 'screen' | 'dialog';
  /** What a screen reader calls it. */
  label?: string;
  /** False for a dialog whose content must not be thrown away by a stray tap, nor by a link that opens a screen. */
  closeOnBackdrop?: boolean;
  /** Added to the screen or the card. */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** The one modal. It keeps its content clear of the keyboard, so it needs no keyboard spacer inside. */
export function AppModal({
  visible = true,
  onClose,
  variant = 'screen',
  label,
  closeOnBackdrop = true,
  style,
  children,
}: Props) {
  if (!visible) return null;
  return (
    <ModalLayer onClose={onClose} label={label} givesWay={closeOnBackdrop}>
      {variant === 'dialog' ? (
        <DialogCard onPressOutside={closeOnBackdrop ? onClose : undefined} style={style}>
          {children}
        </DialogCard>
      ) : (
        <View style={[styles.screen, style]}>{children}</View>
      )}
    </ModalLayer>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: AppColors.background } });
