/*
 * Shows a title and an HTML text, both handed over ready-made in the route params, inside a
 * scrolling frame with a close button. It loads and replaces nothing itself, so whoever pushes it
 * must have treated the variables already.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { useInsets } from '@/components/ui/screen/useInsets';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';

/** A template as its activity will read, with its variables marked. */
export function TemplatePreview({ navigation, route: { params } }: ScreenProps<'templatePreview'>) {
  // The screen pads its own top by this inset, which keeps the close button below the status bar.
  const { top } = useInsets();
  // The "40" appended to the colour is its alpha in hexadecimal, 64 of 255 or about a quarter,
  // which holds as long as the theme colour is written as six hex digits. An absent or empty title
  // leaves out the heading.
  return (
    <View style={[styles.screen, { paddingTop: top }]}>
      <Touchable label={t('MSG_cerrar')} onPress={() => navigation.goBack()} style={styles.close}>
        <CircleIcon name="xmark" size={36} color={AppColors.white} backgroundColor={`${AppColors.secondary}40`} />
      </Touchable>
      <ScrollView style={styles.frame} contentContainerStyle={styles.page}>
        {!!params.title && (
          <Text role="heading" style={styles.title}>
            {params.title}
          </Text>
        )}
        <HTMLRender text={params.html} />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, ...pageColumn, paddingHorizontal: 14, paddingBottom: 14 },
  close: { alignSelf: 'flex-start', height: 58 },
  frame: { borderWidth: 2, borderRadius: 4, borderColor: AppColors.darkGray },
  page: { minHeight: 250, padding: 14 },
  title: { marginBottom: 8, fontSize: 20, fontWeight: '500', color: AppColors.primary },
});
