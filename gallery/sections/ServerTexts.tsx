/*
 * Renders each of the sample server texts in a card of its own, titled with its key.
 */
import { StyleSheet } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { GalleryStack } from '../GalleryStack';
import { Specimen } from '../Specimen';
import { serverTexts } from '../serverTexts';

export default function ServerTexts() {
  // One entry is undefined instead of a string, so `HTMLRender` is also shown without a text.
  return (
    <GalleryStack>
      {Object.entries(serverTexts).map(([title, text]) => (
        <Specimen key={title} title={title} style={styles.card}>
          <HTMLRender text={text} />
        </Specimen>
      ))}
    </GalleryStack>
  );
}

const styles = StyleSheet.create({ card: { paddingHorizontal: 12 } });
