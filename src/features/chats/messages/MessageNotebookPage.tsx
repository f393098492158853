/*
 * Draws a notebook page that was sent as a message: a coloured sheet with an optional title, HTML
 * text and a folded corner.
 */
import { useMemo } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { AppColors } from '@/components/ui/theme';
import { getNotebookPageFormChatMessage } from '@/features/notebooks/NotebookUtils';

export function MessageNotebookPage({ texto, own }: { texto?: string; own: boolean }) {
  const { title, text, color } = useMemo(() => getNotebookPageFormChatMessage(texto), [texto]);
  // At most 300, otherwise 150 less than the window: 390 gives 240.
  const width = Math.min(300, useWindowDimensions().width - 150);
  return (
    <View style={[styles.sheet, { width, backgroundColor: color }]}>
      {!!title && <Text style={styles.title}>{title}</Text>}
      <HTMLRender text={text} />
      <View style={[styles.fold, { borderRightColor: own ? AppColors.messageSelfBox : AppColors.messageBox }]} />
    </View>
  );
}

/**
 * fold has no content, so its two borders meet in a diagonal: a grey triangle, and one in the
 * bubble's colour that seems to cut the corner off.
 */
const styles = StyleSheet.create({
  sheet: { marginVertical: 3, padding: 15 },
  title: { marginBottom: 6, fontSize: 16, color: AppColors.primary },
  fold: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    borderTopWidth: 20,
    borderRightWidth: 20,
    borderTopColor: AppColors.gray,
  },
});
