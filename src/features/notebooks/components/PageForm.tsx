/*
 * A form for writing a new note: a title, a rich text and a colour from the palette. Saving sends
 * it to the default notebook and hands the stored page to the caller through onSaved. The same
 * test of whether anything is written enables the save button and guards against leaving by
 * accident.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextEditorQuelva } from '@/components/editor/field/TextEditorQuelva';
import { BusyCover } from '@/components/ui/BusyCover';
import { notebookPagesPalette } from '@/components/ui/ColorUtils';
import { BareInput } from '@/components/ui/controls/BareInput';
import { Icon } from '@/components/ui/icons/Icon';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showToast } from '@/components/ui/overlays/showToast';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { addNotebookPageInDefaultNotebook } from '../actions';
import { getColorName, getPageColor } from '../NotebookUtils';
import type { NotebookPageRecord } from '../records';

export function PageForm({ onSaved }: { onSaved: (page: NotebookPageRecord) => void }) {
  const [titulo, setTitulo] = useState('');
  const [texto, setTexto] = useState('');
  // React calls the initializer without arguments, so getColorName returns its default name. The
  // state holds a palette name, not a colour value.
  const [color, setColor] = useState(getColorName);
  const { busy, submit } = useSubmit();
  // The markup is stripped first, so a text such as "<p> </p>" still counts as nothing written.
  // Either a title or a text is enough; a colour alone is not.
  const written = !!(titulo.trim() || getTextWithoutHTML(texto).trim());
  useLeaveGuard(written, mayDiscard);

  async function save() {
    // The title is trimmed, while the text goes as the editor gave it, with its markup.
    const outcome = await submit(addNotebookPageInDefaultNotebook({ titulo: titulo.trim(), texto, color }));
    // After a failure the form keeps what was typed, so the user can try again.
    if (!outcome?.ok) return;
    showToast(t('MVL_nota_guardada'));
    // The caller gets the page from the outcome, not the form's state, because it carries what the
    // server added, such as the id.
    onSaved(outcome.data);
  }

  // Sheet and editor both take their background through getPageColor, so picking a swatch
  // recolours them together. The swatches act as one radio group in which the name equal to the
  // state is checked. The title cannot be edited while a save is running.
  return (
    <>
      <View style={[styles.sheet, { backgroundColor: getPageColor(color) }]}>
        <View style={styles.page}>
          <BareInput
            aria-label={t('MSG_titulo')}
            placeholder={t('MSG_titulo')}
            value={titulo}
            onChangeText={setTitulo}
            editable={!busy}
            style={styles.title}
          />
          <TextEditorQuelva color={getPageColor(color)} onTextChange={setTexto} />
        </View>
      </View>
      <View role="radiogroup" aria-label={t('MSG_color')} style={styles.palette}>
        {Object.entries(notebookPagesPalette).map(([name, backgroundColor]) => (
          <Touchable
            key={name}
            role="radio"
            label={`${t('MSG_color')} ${name}`}
            aria-checked={name === color}
            onPress={() => setColor(name)}
            style={styles.choice}
          >
            <View style={[styles.swatch, { backgroundColor }]}>
              {name === color && <Icon name="check" size={16} color={AppColors.secondary} />}
            </View>
          </Touchable>
        ))}
      </View>
      <FooterScreen confirmBtnText={t('MSG_guardar')} confirmBtnAction={save} confirmBtnDisabled={!written} />
      {busy && <BusyCover />}
    </>
  );
}

/**
 * The title has flex 0 and a minimum height, which leaves the remaining room of the page to the
 * editor.
 */
const styles = StyleSheet.create({
  sheet: { flex: 1 },
  page: { flex: 1, ...pageColumn },
  title: { flex: 0, minHeight: 56, paddingHorizontal: 20, paddingTop: 12, fontSize: 20, fontWeight: '500' },
  palette: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', padding: 4 },
  choice: { alignItems: 'center' },
  swatch: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: AppColors.border,
  },
});
