/*
 * Draws a note icon as a sheet of coloured paper with an optional title, the start of its HTML
 * text and a folded corner.
 */
import { useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { darken, notebookPagesPalette, type Palette } from '@/components/ui/ColorUtils';
import { AppColors } from '@/components/ui/theme';
import { clipHtml } from '@/core/utils/textAbstract';
import type { DesktopIconRecord } from './records';

/** More than a note has room for. */
const SHOWN_CHARACTERS = 300;
const CORNER = 20;

export function IconNote({ icon: { titulo, texto, color = '' } }: { icon: DesktopIconRecord }) {
  // A missing or unknown colour name falls back to light yellow.
  const backgroundColor = (notebookPagesPalette as Palette)[color] ?? notebookPagesPalette.lightyellow;
  // Clipping is repeated only when the text changes, not on each render.
  const html = useMemo(() => clipHtml(texto ?? '', SHOWN_CHARACTERS), [texto]);
  // The corner view has no content, just a top and a right border of 20, which meet along a
  // diagonal. The upper left triangle gets the darker shade and the lower right one the lighter.
  const fold = { borderTopColor: darken(backgroundColor, 60), borderRightColor: darken(backgroundColor, 20) };
  return (
    <View style={[styles.note, { backgroundColor }]}>
      {!!titulo && (
        <Text numberOfLines={1} style={styles.title}>
          {titulo}
        </Text>
      )}
      <HTMLRender text={html} selectable={false} />
      <View style={[styles.corner, fold]} />
    </View>
  );
}

const styles = StyleSheet.create({
  note: { flex: 1, padding: 5, overflow: 'hidden' },
  title: { flexShrink: 0, fontSize: 14, fontWeight: 'bold', textAlign: 'center', color: AppColors.textPrimary },
  corner: { position: 'absolute', right: 0, bottom: 0, borderTopWidth: CORNER, borderRightWidth: CORNER },
});
