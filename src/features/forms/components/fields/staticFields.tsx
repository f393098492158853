/*
 * Draws the parts of a form that take no input: page headings, separators, labels, links and
 * paragraphs. They read the component's properties directly and do not touch the draft. FieldTitle
 * serves both the labels here and the titles that FieldList puts above fields, so the two look
 * alike.
 */
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { Icon } from '@/components/ui/icons/Icon';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch } from '@/core/store/hooks';
import { openLink } from '@/features/links/openLink';
import { t } from '@/i18n';
import { numberProperty, textProperty } from '../../FormsUtils';
import type { FieldProps } from '../formDraft';

export function PageForm({ component }: FieldProps) {
  // The page's number, with 1 as the fallback. The break is drawn from page 2 on, so a form does
  // not begin with one.
  const nPage = numberProperty(component, 'ORDEN', 1);
  return (
    <>
      {nPage > 1 && (
        <View style={styles.pageBreak}>
          <View style={styles.rule} />
          <Icon name="bookmark" size={18} color={AppColors.highlight} />
          <View style={styles.rule} />
        </View>
      )}
      <Text role="heading" style={styles.page}>{`- ${t('MSG_pagina')} ${nPage} -`}</Text>
    </>
  );
}

export const SeparatorForm = () => <View style={styles.separator} />;

export const FieldTitle = ({ text }: { text: string }) => <Text style={styles.label}>{text}</Text>;

export function LabelForm({ component }: FieldProps) {
  const dispatch = useAppDispatch();
  const { busy, whileBusy } = useSubmit();
  // A blank stands in for an empty text, so the line keeps its height.
  const text = textProperty(component, 'TEXTO') || ' ';
  const url = textProperty(component, 'URL');
  if (!url) return <FieldTitle text={text} />;
  // While the link is being opened a second press is disabled. A link without visible text is read
  // out by its address.
  return (
    <Touchable
      role="link"
      label={text.trim() || url}
      disabled={busy}
      onPress={() => whileBusy(() => dispatch(openLink(url)))}
    >
      <Text style={[styles.label, { color: AppColors.link }]}>{text}</Text>
    </Touchable>
  );
}

export function ParagraphForm({ component }: FieldProps) {
  // HTML is preferred, and PARRAFO is used when it is empty. The blanks must be replaced first:
  // "<p>&nbsp;</p>" becomes "<p> </p>", which the next step then removes as an empty paragraph.
  const html = (textProperty(component, 'HTML') || textProperty(component, 'PARRAFO'))
    // A blank in its place, or the words around it would be joined.
    .replaceAll('&nbsp;', ' ')
    .replace(/<p(?:\s[^<>]*)?>\s*<\/p>/gi, '')
    .replaceAll('<p><br></p>', '');
  // With nothing left to show, the margins of the paragraph are left out too.
  if (!html.trim()) return null;
  return (
    <View style={styles.paragraph}>
      <HTMLRender text={html} />
    </View>
  );
}

const styles = StyleSheet.create({
  pageBreak: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 8 },
  rule: { flex: 1, height: 1, backgroundColor: AppColors.highlight },
  page: { marginVertical: 8, fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
  separator: { height: 3, marginVertical: 12, backgroundColor: AppColors.black },
  paragraph: { marginTop: 4, marginBottom: 14 },
  label: { marginBottom: 6, fontSize: 15, fontWeight: 'bold', color: AppColors.labelFormColor },
});
