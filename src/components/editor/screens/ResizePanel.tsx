/*
 * Shows a draggable panel whose slider resizes the picture once the finger has rested. `value`
 * follows the slider at once, while `applied` holds the last width handed on; an effect waits for
 * the two to differ and then calls `apply`. Closing applies what is still waiting.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Slider } from '@/components/ui/controls/Slider';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { SMALLEST_WIDTH } from '../pictures/pictureSizes';
import { Draggable } from './Draggable';

type Props = {
  /** The width of the tapped picture. */
  width: number;
  /** The distance from the top. */
  position: number;
  onChangeSize: (width: number) => void;
  onClose: () => void;
};

const SETTLE_DELAY = 500;

/** Floats over the text and resizes a picture in place. */
export function ResizePanel({ width, position, onChangeSize, onClose }: Props) {
  const window = useWindowDimensions();
  // A picture 500 wide in a window of 400 starts at 390.
  const [value, setValue] = useState(width > window.width ? window.width - 10 : width);
  // Starts equal to `value`, even a capped one, so merely opening the panel resizes nothing.
  const [applied, setApplied] = useState(value);

  function apply() {
    if (value !== applied) onChangeSize(value);
    setApplied(value);
  }

  const applyLater = useEffectEvent(apply);
  // Each new value clears the timer of the one before, so a drag leads to one resize, half a
  // second after its last change.
  useEffect(() => {
    if (value === applied) return;
    const timer = setTimeout(() => applyLater(), SETTLE_DELAY);
    return () => clearTimeout(timer);
  }, [value, applied]);

  return (
    <Draggable style={[styles.panel, { top: position }]}>
      <Text style={styles.title}>{t('MSG_ajustar_tamano')}</Text>
      <Slider label={t('MSG_ancho')} value={value} min={SMALLEST_WIDTH} max={window.width} onChange={setValue} />
      <IconButton
        icon="xmark"
        color={AppColors.secondary}
        label={t('MSG_cerrar')}
        style={styles.close}
        onPress={() => {
          // Must come before closing: unmounting clears the timer, and a width chosen within the
          // last half second would be lost.
          apply();
          onClose();
        }}
      />
    </Draggable>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    left: 25,
    right: 25,
    height: 80,
    justifyContent: 'flex-end',
    paddingHorizontal: 13,
    borderWidth: 2,
    borderRadius: 4,
    borderColor: AppColors.gray,
    backgroundColor: AppColors.lightGray,
    userSelect: 'none',
  },
  title: { fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.primary },
  close: { position: 'absolute', top: -7, right: -7 },
});
