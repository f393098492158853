/*
 * Lays out what is known of a file: status lines on top, then a row for each detail, then its tags
 * if it has some. `statusLines` and `detailRows` decide what there is to tell, and the code here
 * only draws it. `FileInfoItem` gives the text rows and the tags the same icon, title and dividing
 * line.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getPaleteValues, luminosos, strToColorTable } from '@/components/ui/ColorUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import type { FileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { detailRows, statusLines } from './detailRows';

/** What is known of a file, row by row. */
export function FileDetails({ file }: { file: FileRecord }) {
  // The icon is the React key of a status line and the title that of a detail row, so neither may
  // occur twice for one file. The `!!` before the tag count matters: a bare 0 would be rendered as
  // text outside a `Text`, which React Native does not allow.
  return (
    <View style={styles.details}>
      <View style={styles.status}>
        {statusLines(file).map(({ icon, color, text }) => (
          <View key={icon} style={styles.line}>
            <Icon name={icon} solid size={16} color={color} />
            <Text numberOfLines={1} style={styles.lineText}>
              {text}
            </Text>
          </View>
        ))}
      </View>
      {detailRows(file).map(({ icon, title, text }) => (
        <FileInfoItem key={title} icon={icon} title={t(title)}>
          <Text style={styles.value}>{text}</Text>
        </FileInfoItem>
      ))}
      {!!file.tagsObj?.length && (
        <FileInfoItem icon="tags" title={t('MSG_etiquetas')}>
          <View style={styles.tags}>
            {file.tagsObj.map(({ tag }) => {
              // The colour is worked out from the tag's text and the palette, so no colour has to
              // be stored with the tag.
              const color = strToColorTable(tag, getPaleteValues(luminosos));
              return (
                <Text key={tag} style={[styles.tag, { color, borderColor: color }]}>
                  {tag}
                </Text>
              );
            })}
          </View>
        </FileInfoItem>
      )}
    </View>
  );
}

/**
 * `title` is shown as it comes, so callers translate it first. The children go below it: a `Text`
 * for a plain value, a wrapping `View` for the tags.
 */
function FileInfoItem({ icon, title, children }: { icon: GlyphName; title: string; children: ReactNode }) {
  return (
    <View style={styles.item}>
      <Icon name={icon} size={21} color={AppColors.highlight} style={styles.icon} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        {children}
      </View>
    </View>
  );
}

/**
 * The icon's box is 25 wide for a glyph of 21 and centres it, so the texts of all rows start at
 * the same place. `flex: 1` on the texts keeps them within the row's remaining width, where a long
 * status line is cut short.
 */
const styles = StyleSheet.create({
  details: { paddingHorizontal: 16 },
  status: { gap: 6, paddingVertical: 10 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  lineText: { flex: 1, fontSize: 14, color: AppColors.textPrimary },
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: AppColors.gray,
  },
  icon: { width: 25, textAlign: 'center' },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 12, color: AppColors.textSecondary },
  value: { fontSize: 15, color: AppColors.textPrimary },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 4 },
  tag: { paddingHorizontal: 10, paddingVertical: 3, borderWidth: 1, borderRadius: 12, fontSize: 13 },
});
