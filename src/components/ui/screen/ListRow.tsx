import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { Touchable } from '../Touchable';
import { AppColors } from '../theme';
import { ListItemTitle } from './ListItemTitle';

interface Props {
  left?: ReactNode;
  title: string;
  subtitle?: ReactNode;
  /** Marks at the end of the row, pressed with it. */
  right?: ReactNode;
  /** A control of its own after the row, such as an options button or a switch. */
  accessory?: ReactNode;
  chevron?: boolean;
  /** How many lines the title and the subtitle may each take; 0 sets no limit. */
  numberOfLines?: number;
  /** Where a title that is too long is cut. */
  ellipsizeMode?: 'middle' | 'tail';
  onPress?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function ListRow({
  left,
  title,
  subtitle,
  right,
  accessory,
  chevron,
  numberOfLines = 1,
  ellipsizeMode,
  onPress,
  onLongPress,
  disabled,
  style,
}: Props) {
  const plainSubtitle = !!subtitle && typeof subtitle === 'string';
  const lines = numberOfLines || undefined;
  const content = (
    <>
      {left}
      <View style={styles.texts}>
        <ListItemTitle numberOfLines={lines} ellipsizeMode={ellipsizeMode}>
          {title}
        </ListItemTitle>
        {plainSubtitle ? (
          <ListItemTitle subtitle numberOfLines={lines}>
            {subtitle}
          </ListItemTitle>
        ) : (
          subtitle || null
        )}
      </View>
      {right}
      {chevron && <Icon name="chevron-right" size={18} color={AppColors.darkGray} />}
    </>
  );
  return (
    <View style={[styles.row, !!accessory && styles.withAccessory, style]}>
      {onPress || onLongPress ? (
        <Touchable
          label={plainSubtitle ? `${title}, ${subtitle}` : title}
          disabled={disabled}
          onPress={() => onPress?.()}
          onLongPress={onLongPress && (() => onLongPress())}
          style={styles.main}
        >
          {content}
        </Touchable>
      ) : (
        <View style={styles.main}>{content}</View>
      )}
      {accessory}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', backgroundColor: AppColors.white },
  withAccessory: { paddingRight: 12 },
  main: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  texts: { flex: 1, gap: 2 },
});
