import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useInsets } from '../screen/useInsets';
import { TOUCH_TARGET } from '../Touchable';
import { AppColors } from '../theme';
import { CloseIcon } from './CloseIcon';
import { GoBackIcon } from './GoBackIcon';

interface Props {
  title: string;
  titleLines?: 1 | 2;
  onCloseModal?: () => void;
  onGoBack?: () => void;
  backgroundColor?: string;
  textColor?: string;
  /** Takes the place of the close button when there is no `onCloseModal`. */
  customRightBtn?: ReactNode;
  /** False for a header that does not reach up under the status bar, as in a dialog. */
  defaultHeight?: boolean;
  showHeaderBorderBottom?: boolean;
}

const HEIGHT = 56;

export function HeaderModal({
  title,
  titleLines = 1,
  onCloseModal,
  onGoBack,
  backgroundColor = AppColors.navigationHeader,
  textColor = AppColors.primary,
  customRightBtn,
  defaultHeight = true,
  showHeaderBorderBottom = true,
}: Props) {
  const { top } = useInsets();
  // The left slot mirrors the right one, so that the title stays in the middle beside a text button.
  const [slotWidth, setSlotWidth] = useState(TOUCH_TARGET);
  return (
    <View
      style={[
        styles.header,
        { backgroundColor, borderBottomColor: showHeaderBorderBottom ? AppColors.gray : 'transparent' },
        defaultHeight && { height: HEIGHT + top, paddingTop: top },
      ]}
    >
      <View style={{ width: slotWidth, alignItems: 'flex-start' }}>
        {onGoBack && <GoBackIcon color={textColor} onPress={onGoBack} />}
      </View>
      <Text
        role={title ? 'heading' : undefined}
        numberOfLines={titleLines}
        style={[styles.title, { color: textColor }]}
      >
        {title}
      </Text>
      <View onLayout={({ nativeEvent }) => setSlotWidth(nativeEvent.layout.width)} style={styles.right}>
        {onCloseModal ? <CloseIcon color={textColor} onPress={onCloseModal} /> : customRightBtn}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: HEIGHT,
    paddingHorizontal: 8,
    borderBottomWidth: 1,
    elevation: 5,
    zIndex: 5,
  },
  right: { minWidth: TOUCH_TARGET, alignItems: 'flex-end' },
  title: { flex: 1, paddingHorizontal: 4, fontSize: 18, fontWeight: 'bold', textAlign: 'center' },
});
