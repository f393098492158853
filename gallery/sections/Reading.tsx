/*
 * Tries out the ways of reading content: the image preview, the web view and HTML rendered in
 * place. The first two are opened with `push`, with their params ready made. One editable text
 * feeds the web view's second button and both rendered specimens, so typing changes these at once,
 * while the web view receives the text as it is when the button is pressed.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, TextInput } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { Button } from '@/components/ui/controls/Button';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ImagePreviewParams } from '@/features/files/screens/ImagePreview';
import { useAnswers } from '../Answers';
import { GalleryStack } from '../GalleryStack';
import { Specimen } from '../Specimen';
import { landscape, longText } from '../serverTexts';

/**
 * The preview address is a tenth of the size each way and has a grey sky: 4000 by 3000 gives 400
 * by 300. The colour tells which of the two pictures is on screen.
 */
const picture = (width: number, height: number, clamav?: { infected?: boolean }): ImagePreviewParams => ({
  file: { idFichero: '_1', nombre: 'Vistas desde la nueva oficina de la sierra.png', clamav },
  urlImage: landscape(width, height),
  urlImagePreview: landscape(width / 10, height / 10, '#cccccc'),
});

/**
 * The scan result comes in four forms: no `clamav` at all (Wide, Tall), an object without a
 * verdict, `infected: false` and `infected: true`. The local copy has a sky of its own colour, to
 * be told from the full picture and its preview. Broken also goes without a `nombre`.
 */
const previews: Record<string, ImagePreviewParams> = {
  Wide: picture(4000, 3000),
  Tall: picture(1080, 8000),
  Small: picture(200, 100, { infected: false }),
  'Scan pending': picture(4000, 3000, {}),
  Infected: picture(4000, 3000, { infected: true }),
  'Local copy': { ...picture(4000, 3000), localUri: landscape(400, 300, '#f7c5a0') },
  Broken: { file: { idFichero: '_1' }, urlImage: 'data:image/png;base64,', urlImagePreview: 'data:image/png;base64,' },
};

export default function Reading() {
  const [text, setText] = useState('<p>Un texto con <a href="www.example.org">un enlace</a>.</p>');
  const { tell, answers } = useAnswers();
  return (
    <GalleryStack>
      <Specimen title="Image preview" row>
        {Object.entries(previews).map(([title, params]) => (
          <Button key={title} title={title} onPress={() => push('imagePreview', params)} />
        ))}
      </Specimen>
      <Specimen title="Web view" row>
        <Button title="Long activity" onPress={() => push('webViewContent', { text: longText, isActivity: true })} />
        <Button title="Your HTML" onPress={() => push('webViewContent', { text, isComment: true })} />
      </Specimen>
      <Specimen title="Your HTML" style={styles.card}>
        <TextInput multiline aria-label="HTML" value={text} onChangeText={setText} style={styles.source} />
      </Specimen>
      <Specimen title="Rendered" style={styles.card}>
        <HTMLRender text={text} />
      </Specimen>
      <Specimen title="Ignoring clicks" style={styles.card}>
        <Pressable onPress={() => tell('around')}>
          <HTMLRender text={text} selectable={false} ignoreClick />
        </Pressable>
      </Specimen>
      {answers}
    </GalleryStack>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 12 },
  source: { height: 90, padding: 8, borderWidth: 1, borderRadius: 6, borderColor: AppColors.gray },
});
