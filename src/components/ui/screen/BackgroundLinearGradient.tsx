import { type ReactNode, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { AppColors } from '../theme';

export function BackgroundLinearGradient({ children }: { children?: ReactNode }) {
  // In a browser all drawings share their ids, and one on a hidden screen paints nothing.
  const id = `brand${useId().replace(/\W/g, '')}`;
  return (
    <View style={styles.screen}>
      <View aria-hidden style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%">
          <Defs>
            <LinearGradient id={id} x1="0" y1="0" x2="1" y2="0">
              <Stop offset="0" stopColor="#1586ff" />
              <Stop offset="1" stopColor={AppColors.primary} />
            </LinearGradient>
          </Defs>
          <Rect width="100%" height="100%" fill={`url(#${id})`} />
        </Svg>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: AppColors.primary },
});
