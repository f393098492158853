/*
 * Lays out one line of the task detail view, an icon on the left and any content on the right, and
 * offers the plain and the pressable text that go inside. The parent-task row is composed from
 * these same pieces and shows how they fit together.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type GlyphProps, Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { sentenceCase } from '@/core/utils/text/letters';
import { t } from '@/i18n';

type RowProps = { icon: GlyphProps['name']; solid?: boolean; children: ReactNode };

/**
 * The icon sits in a box of fixed width, so the contents of successive rows line up whatever glyph
 * each one uses.
 */
export function InfoRow({ icon, solid, children }: RowProps) {
  return (
    <View style={styles.row}>
      <View style={styles.icon}>
        <Icon name={icon} solid={solid} size={22} color={AppColors.secondary} />
      </View>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

/** `bold` follows the words. */
export function InfoText({ color, bold, text }: { color?: string; bold?: string | number; text: string }) {
  // bold is compared with undefined and not tested for truth, so a count of 0 is still written
  // out.
  return (
    <Text style={[styles.text, !!color && { color }]}>
      {text}
      {bold !== undefined && <Text style={styles.bold}>{bold}</Text>}
    </Text>
  );
}

export function InfoLink({ text, onPress }: { text: string; onPress: () => void }) {
  return (
    <Touchable compact role="link" label={text} onPress={onPress} style={styles.link}>
      <InfoText color={AppColors.link} text={text} />
    </Touchable>
  );
}

/**
 * Draws its row unconditionally, so the caller checks first that there is a parent. The two
 * translated pieces are joined before sentenceCase runs, which lets it treat them as one sentence.
 */
export function ParentRow({ onPress }: { onPress: () => void }) {
  return (
    <InfoRow icon="circle-info">
      <InfoText text={t('MSG_estas_visualizando_una_subtarea__TAREAS')} />
      <InfoLink text={sentenceCase(`${t('MSG_ir_a')} ${t('MSG_tarea_padre__TAREAS')}`)} onPress={onPress} />
    </InfoRow>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingVertical: 10, paddingRight: 16 },
  icon: { width: 56, height: 24, alignItems: 'center', justifyContent: 'center' },
  content: { flex: 1, justifyContent: 'center', gap: 4 },
  text: { fontSize: 15, lineHeight: 21, color: AppColors.textPrimary },
  bold: { fontWeight: 'bold' },
  link: { alignSelf: 'flex-start', maxWidth: '100%' },
});
