/*
 * Renders one row of the last-actions lists: a coloured stripe, an icon or day number, up to
 * several lines of text and a control at the right. The caller supplies the content as plain
 * optional fields, and a field that is missing or empty takes no line. Pressing the main area
 * calls `onPress`; the options button sits beside that area, so its presses stay separate.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';

export type ActionRowContent = {
  title?: string;
  /** May hold HTML. */
  text?: string;
  dateText?: ReactNode;
  /** The day of the month, drawn over the icon. */
  dateDay?: string;
  /**
   * May be combined with `dateDay`; the number is then drawn over this icon, in `iconColor`.
   */
  iconName?: GlyphName;
  iconColor?: string;
  solid?: boolean;
  infoText?: string;
  isComment?: boolean;
  /** A draft's net and group, its number of files, and whether only the device has it. */
  ubication?: string;
  /**
   * Zero is treated like a missing number, so no paperclip is shown.
   */
  numFiles?: number;
  noSync?: boolean;
};

type Props = {
  content: ActionRowContent;
  /** The stripe at its left. */
  color?: string;
  isFirstElement?: boolean;
  isLastElement?: boolean;
  /** What the row stands for is being opened. */
  busy?: boolean;
  onPress: () => void;
  /**
   * Decides the right side of the row: with it there is an options button, without it a chevron.
   */
  onPressOptions?: () => void;
  /** Takes the place of the options button. */
  handle?: ReactNode;
};

/** Two lines never need more, however long the text. */
const READ_CHARACTERS = 2000;

export function ActionItem({
  content,
  color,
  isFirstElement,
  isLastElement,
  busy,
  onPress,
  onPressOptions,
  handle,
}: Props) {
  const { title, dateText, dateDay, iconName, iconColor, solid, infoText, isComment, ubication, numFiles } = content;
  // The cut comes before the HTML is removed, so a very long text is never parsed whole. Line
  // breaks become spaces because each would otherwise use up one of the two lines shown.
  const text = getTextWithoutHTML(content.text?.slice(0, READ_CHARACTERS)).replaceAll('\n', ' ');
  // The first non-empty value names the row for accessibility, and the options button too. A draft
  // with neither title nor text but with a `ubication` is named by that; a row with nothing at all
  // gets the generic "see" text.
  const label = title || text || infoText || ubication || t('MSG_ver');
  // While `busy`, the spinner replaces both icon and day number inside the same 36 by 36 box, so
  // the lines do not move. `handle` is shown only if `onPressOptions` is also given, since it
  // stands in for that button.
  return (
    <View
      style={[
        styles.row,
        { borderLeftColor: color || AppColors.white },
        isFirstElement && styles.first,
        isLastElement && styles.last,
      ]}
    >
      <Touchable label={label} onPress={onPress} style={styles.main}>
        <View style={styles.icon}>
          {busy && <ActivityIndicator color={AppColors.primary} aria-label={t('MVL_cargando')} />}
          {!busy && iconName && <Icon name={iconName} size={26} color={iconColor} solid={solid} />}
          {!busy && !!dateDay && <Text style={[styles.day, { color: iconColor }]}>{dateDay}</Text>}
        </View>
        <View style={styles.lines}>
          {!!dateText && <Text style={styles.small}>{dateText}</Text>}
          {!!ubication && (
            <Text numberOfLines={1} style={styles.small}>
              {ubication}
            </Text>
          )}
          {!!title && (
            <Text numberOfLines={1} style={styles.title}>
              {title}
            </Text>
          )}
          {isComment && <Text style={styles.small}>[{t('MSG_comentario')}]</Text>}
          {!!text && (
            <Text numberOfLines={2} style={styles.text}>
              {text}
            </Text>
          )}
          {!!numFiles && (
            <Text style={styles.small}>
              <Icon name="paperclip" color={AppColors.closeIconColor} /> {numFiles}
            </Text>
          )}
          {!!infoText && <Text style={styles.small}>{infoText}</Text>}
          {content.noSync && (
            <Text style={styles.unsynced}>
              <Icon name="rotate" color={AppColors.warning} /> {t('MVL_no_sincronizado')}
            </Text>
          )}
        </View>
        {!onPressOptions && <Icon name="chevron-right" size={14} color={AppColors.darkGray} style={styles.chevron} />}
      </Touchable>
      {onPressOptions && (handle ?? <OptionsButton of={label} onPress={onPressOptions} style={styles.options} />)}
    </View>
  );
}

/**
 * The bottom border separates rows, so the last one drops it. `day` is positioned absolutely to
 * lie over the icon instead of below it.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    borderLeftWidth: 5,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.border,
    backgroundColor: 'rgba(255, 255, 255, 0.85)',
  },
  first: { borderTopLeftRadius: 5, borderTopRightRadius: 5 },
  last: { borderBottomLeftRadius: 5, borderBottomRightRadius: 5, borderBottomWidth: 0 },
  main: { flex: 1, flexDirection: 'row', gap: 10, paddingVertical: 10, paddingLeft: 8 },
  icon: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  day: { position: 'absolute', top: 14, fontSize: 11, fontWeight: 'bold' },
  lines: { flex: 1, gap: 1 },
  small: { fontSize: 12, color: AppColors.closeIconColor },
  title: { fontSize: 15, fontWeight: '600', color: AppColors.textPrimary },
  text: { fontSize: 14, color: AppColors.textPrimary },
  unsynced: { fontSize: 12, fontWeight: '600', color: AppColors.warning },
  chevron: { marginHorizontal: 14 },
  options: { alignSelf: 'stretch' },
});
