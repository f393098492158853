/*
 * Draws the bar that folds and unfolds comments. It keeps no state: the caller passes unfolded and
 * changes it in onPress.
 */
import { StyleSheet, Text } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

type Props = { unfolded: boolean; onPress: () => void };

/**
 * The count appears only while the comments are hidden, for example (4) after the text. The rest
 * of the props go on to FoldBar unchanged.
 */
export function ShowComments({ count, ...bar }: Props & { count: number }) {
  return (
    <FoldBar
      {...bar}
      text={bar.unfolded ? t('MSG_ocultar_comentarios') : `${t('MSG_desvelar_comentarios')} (${count})`}
    />
  );
}

/** The bar that stands for a run of replies that were read. */
export function FoldBar({ text, unfolded, onPress }: Props & { text: string }) {
  // The whole bar is one button, and aria-expanded tells screen readers what the chevron shows.
  return (
    <Touchable label={text} aria-expanded={unfolded} onPress={onPress} style={styles.bar}>
      <CircleIcon
        name={unfolded ? 'chevron-up' : 'chevron-down'}
        size={34}
        glyphSize={17}
        color={AppColors.white}
        backgroundColor="rgba(0, 0, 0, 0.2)"
      />
      <Text style={styles.text}>{text}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 10, height: 45, paddingHorizontal: 10, backgroundColor: AppColors.gray },
  text: { fontSize: 15, color: AppColors.textPrimary },
});
