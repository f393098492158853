/*
 * Paints a card's gradient as an SVG rectangle. It measures its parent first, so the drawing has
 * no size until the first layout.
 */
import { useId, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import type { CardConfiguration } from './cardDesign';

/** Fills its parent. The colours run along a line through the centre point, as long as the parent is in that direction. */
export function CardGradient({ configuration }: { configuration: CardConfiguration }) {
  const { linearGradientColors: colors, linearGradientAngle, linearGradianAngleCenter: centre } = configuration;
  const [{ width, height }, setSize] = useState({ width: 0, height: 0 });
  // React's ids can hold characters such as colons, which would upset the `url(#…)` reference.
  const id = `card${useId().replace(/\W/g, '')}`;
  const angle = (linearGradientAngle * Math.PI) / 180;
  // On 400 by 800 at 180 degrees, `half` is 400. With the centre at 0.640625 of the height, y is
  // 512.5, so the line runs down from 112.5 to 912.5.
  const half = (Math.abs(width * Math.sin(angle)) + Math.abs(height * Math.cos(angle))) / 2;
  const [x, y, dx, dy] = [centre.x * width, centre.y * height, half * Math.sin(angle), -half * Math.cos(angle)];
  // Needs at least two colours, or it divides by zero. Three get 0, 0.5 and 1.
  const stops = colors.map((color, index) => ({ color, offset: index / (colors.length - 1) }));
  return (
    <View aria-hidden style={StyleSheet.absoluteFill} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
      <Svg width={width} height={height}>
        <Defs>
          <LinearGradient id={id} gradientUnits="userSpaceOnUse" x1={x - dx} y1={y - dy} x2={x + dx} y2={y + dy}>
            {stops.map(({ color, offset }) => (
              <Stop key={offset} offset={offset} stopColor={color} />
            ))}
          </LinearGradient>
        </Defs>
        <Rect width={width} height={height} fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}
