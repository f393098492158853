/*
 * Shows a formatted text as a pressable preview and keeps the modal editor beside it, both fed
 * from one piece of state. A press on the preview opens the modal. At closing, the result is read
 * from `getEditorData`, becomes the shown text and goes out through the callbacks. The text
 * therefore has two sources, the `initHTML` prop and the last edit, and the newer of the two is
 * shown.
 */
import { useMemo, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { escapeHtml } from '@/core/utils/escapeHtml';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { type EditorFiles, getEditorData, type TypingStats } from '../editorData';
import { HTMLRender } from '../html/HTMLRender';
import { QUOTE_CLASS } from '../htmlVocabulary';
import { TextEditorModal } from '../modal/TextEditorModal';
import type { TextEditorOptions } from '../useTextEditor';

/** The three callbacks are called at every closing of the editor. */
type Props = Omit<TextEditorOptions, 'onClose'> & {
  /** The background. */
  color?: string;
  /**
   * Gets an empty object when the editor data holds no files.
   */
  addedFiles?: (files: EditorFiles) => void;
  onTextChange?: (html: string) => void;
  /**
   * Hands the stats out rather than fetching them.
   */
  getStats?: (stats: TypingStats | undefined) => void;
};

/** A text that ends in a quote gets a line to write on. */
const writable = (html: string) => (html.includes(QUOTE_CLASS) && html.endsWith('</div>') ? `${html}<br>` : html);

/** Shows a formatted text and opens the editor on it. Every new `initHTML` replaces the text. */
export function TextEditorQuelva({
  initHTML = '',
  placeholder = t('MSG_escribe_aqui_tresPuntos'),
  color,
  addedFiles,
  onTextChange,
  getStats,
  ...options
}: Props) {
  const [isOpen, setOpen] = useState(false);
  // `taken` is the prop the text was last taken from, which tells a new `initHTML` from an edit.
  const [{ taken, text }, setText] = useState({ taken: initHTML, text: writable(initHTML) });
  // Set while rendering, so React renders again before the old text is shown. With 'a' taken and
  // edited to 'b', a further render with 'a' keeps 'b', while 'c' replaces it.
  if (taken !== initHTML) setText({ taken: initHTML, text: writable(initHTML) });
  const spoken = useMemo(() => getTextWithoutHTML(text), [text]);

  function handleClose() {
    setOpen(false);
    const { text = '', files = {}, stats } = getEditorData();
    // `taken` stays as it was, or the next render would put the unedited prop back over the edit.
    setText({ taken, text });
    addedFiles?.(files);
    onTextChange?.(text);
    getStats?.(stats);
  }

  return (
    <>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Touchable
          plain
          label={`${t('MSG_editor_de_texto')}: ${spoken || placeholder}`}
          style={[styles.area, { backgroundColor: color }]}
          onPress={() => setOpen(true)}
        >
          <HTMLRender
            ignoreClick
            text={text || `<span style="color: ${AppColors.placeholder}">${escapeHtml(placeholder)}</span>`}
          />
        </Touchable>
      </ScrollView>
      <TextEditorModal {...options} show={isOpen} initHTML={text} placeholder={placeholder} onClose={handleClose} />
    </>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  area: { flexGrow: 1, minHeight: 250, padding: 20, justifyContent: 'flex-start' },
});
