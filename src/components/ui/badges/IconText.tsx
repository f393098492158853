/*
 * Draws a short text centred on a filled square; the caller passes the letters ready, as nothing
 * here shortens them.
 */
import { Text, View } from 'react-native';
import { AppColors, AppStyles } from '../theme';

interface Props {
  title?: string;
  backgroundColor?: string;
  textColor?: string;
  size?: number;
}

/** A name's initials on a filled square. */
export function IconText({
  title = '',
  backgroundColor = AppColors.primary,
  textColor = AppColors.white,
  size = 34,
}: Props) {
  // The letters take half the side, 17 of the default 34, and ignore the system's font scale.
  return (
    <View style={[AppStyles.containerCentered, { width: size, height: size, backgroundColor }]}>
      <Text allowFontScaling={false} style={{ color: textColor, fontSize: size / 2, textAlign: 'center' }}>
        {title}
      </Text>
    </View>
  );
}
