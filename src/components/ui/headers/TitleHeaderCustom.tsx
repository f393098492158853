/*
 * Draws a screen's title as a heading of at most two lines, which can also take a press.
 */
import { Text, useWindowDimensions } from 'react-native';
import { isIOS } from '@/platform/os';
import { Touchable } from '../Touchable';
import { AppColors, AppStyles } from '../theme';

interface Props {
  title?: string;
  onPress?: () => void;
  goToTop?: () => void;
  color?: string;
}

/**
 * Width kept free beside the title: in a window 390 wide, iOS leaves it 238 and other platforms
 * 280.
 */
const ROOM_FOR_BUTTONS = isIOS ? 152 : 110;

export function TitleHeaderCustom({ title = '', onPress, goToTop, color = AppColors.primary }: Props) {
  const maxWidth = useWindowDimensions().width - ROOM_FOR_BUTTONS;
  // Both handlers run when both are given, `onPress` first.
  const press = () => {
    onPress?.();
    goToTop?.();
  };
  return (
    <Touchable
      role="heading"
      label={title}
      plain={!onPress && !goToTop}
      onPress={press}
      style={{ maxWidth, flexShrink: 1 }}
    >
      <Text numberOfLines={2} allowFontScaling={false} style={[AppStyles.headerTitle, { textAlign: 'center', color }]}>
        {title}
      </Text>
    </Touchable>
  );
}
