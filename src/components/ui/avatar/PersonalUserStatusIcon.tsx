/*
 * Draws a status image on a round backing pinned to the parent's corner; the backing turns to the
 * error colour for a forced disconnection.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { AppColors } from '../theme';

interface Props {
  source: ImageSourcePropType;
  size?: number;
  forcedDisconnection?: boolean;
  /** The state in words, for a screen reader. */
  label?: string;
}

/** The status dot, at the bottom right corner of its parent. */
export function PersonalUserStatusIcon({ source, size = 20, forcedDisconnection, label }: Props) {
  // The backing exceeds the image by 6, leaving a rim of 3: a size of 20 gives a dot of 28 around
  // an image of 22.
  const diameter = size + 8;
  const backgroundColor = forcedDisconnection ? AppColors.error : AppColors.white;
  return (
    <View
      {...(label && { role: 'img', 'aria-label': label })}
      style={[styles.dot, { width: diameter, height: diameter, borderRadius: diameter / 2, backgroundColor }]}
    >
      <Image aria-hidden source={source} style={{ width: size + 2, height: size + 2 }} />
    </View>
  );
}

/**
 * Touches pass through the dot, so an avatar beneath it can still be pressed.
 */
const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '1px 1px 1px rgba(0, 0, 0, 0.4)',
    pointerEvents: 'none',
  },
});
