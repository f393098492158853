import { memo, useId } from 'react';
import Svg, { Circle, Defs, Path, RadialGradient, Stop } from 'react-native-svg';
import { pointOf, toHex } from './hsv';

const STEP = 2;
const RADIUS = 100;

// Each wedge reaches under the next one, so that no seam shows between them.
const wedges = Array.from({ length: 360 / STEP }, (_, index) => {
  const hue = index * STEP;
  const from = pointOf(hue - STEP / 2, RADIUS);
  const to = pointOf(hue + STEP * 1.5, RADIUS);
  return {
    fill: toHex({ hue, saturation: 1, brightness: 1 }),
    d: `M0 0L${from.x} ${from.y}A${RADIUS} ${RADIUS} 0 0 1 ${to.x} ${to.y}Z`,
  };
});

/** Every hue around the rim, fading to white at the centre. */
export const WheelPicture = memo(({ size }: { size: number }) => {
  const fade = useId();
  return (
    <Svg width={size} height={size} viewBox={`${-RADIUS} ${-RADIUS} ${2 * RADIUS} ${2 * RADIUS}`}>
      <Defs>
        <RadialGradient id={fade}>
          <Stop offset={0} stopColor="#fff" stopOpacity={1} />
          <Stop offset={1} stopColor="#fff" stopOpacity={0} />
        </RadialGradient>
      </Defs>
      {wedges.map((wedge) => (
        <Path key={wedge.fill} {...wedge} />
      ))}
      <Circle r={RADIUS} fill={`url(#${fade})`} />
    </Svg>
  );
});
