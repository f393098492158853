/*
 * Previews content about to be shared, in one of three forms. Anything that is not a file appears
 * as text of up to four lines, a set of pictures as a strip that scrolls sideways, and other files
 * as a short list with a count of the rest. The type of the content is tested first, since only
 * files have values.
 */
import { Image, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { sentenceCase } from '@/core/utils/text/letters';
import { FileIconList } from '@/features/files/components/FileIconList';
import type { SharedContentRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { arePictures } from './sharedContent';

const LISTED_FILES = 3;

export function SharePreview({ content }: { content: SharedContentRecord }) {
  // Leaves 80 of the window free and stops at 500: a window of 390 gives 310, one of 800 gives
  // 500.
  const width = Math.min(useWindowDimensions().width - 80, 500);
  if (content.type !== 'file') {
    const { text } = content.value;
    // Quotation marks go around plain text alone; other kinds show their text bare.
    return (
      <Text numberOfLines={4} style={[styles.box, styles.text]}>
        {content.type === 'text' ? `"${text}"` : text}
      </Text>
    );
  }
  if (arePictures(content.values)) {
    return (
      <ScrollView horizontal contentContainerStyle={styles.strip}>
        {content.values.map(({ uri, fileName }) => (
          <Image
            key={uri}
            aria-label={fileName}
            source={{ uri }}
            resizeMethod="resize"
            style={[styles.picture, { width }]}
          />
        ))}
      </ScrollView>
    );
  }
  // Five files give 2, shown as "+ 2" with the plural word; four give 1 and the singular. With
  // three or fewer the result is zero or negative, and the line is left out.
  const further = content.values.length - LISTED_FILES;
  return (
    <View style={styles.box}>
      {content.values.slice(0, LISTED_FILES).map(({ uri, fileName, extension }) => (
        <View key={uri} style={styles.file}>
          <FileIconList file={{ nombre: fileName, extension }} iconSize={24} containerStyle={styles.icon} />
          <Text numberOfLines={2} style={[styles.text, styles.name]}>
            {fileName}
          </Text>
        </View>
      ))}
      {further > 0 && (
        <View style={styles.file}>
          <Icon name="files" size={24} color={AppColors.closeIconColor} />
          <Text style={styles.text}>
            {sentenceCase(`+ ${further} ${t(further === 1 ? 'MSG_archivo' : 'MSG_archivos')}`)}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * flexGrow with centring puts a strip narrower than the screen in the middle, while a wider one
 * still scrolls. The width of a picture is set where it is drawn, because it depends on the
 * window.
 */
const styles = StyleSheet.create({
  box: { gap: 8, padding: 12, borderRadius: 8, backgroundColor: AppColors.lightGray },
  text: { fontSize: 15, color: AppColors.textPrimary },
  name: { flex: 1, minWidth: 0 },
  strip: { flexGrow: 1, justifyContent: 'center', gap: 8 },
  picture: { height: 150, borderRadius: 8, backgroundColor: AppColors.lightGray },
  file: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  icon: { width: 24 },
});
