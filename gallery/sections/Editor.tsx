/*
 * Shows two text editor modals, two mention strips and a slider, with state held in one component.
 * Both modals start from the HTML typed into the input, and one state value decides which of them
 * is on show. Closing either one runs the same handler, which hides it, reads the edited record
 * through getEditorData and prints a description of it. The result isn't written back to the
 * input, so both modals keep receiving the typed HTML.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { type EditorDataRecord, getEditorData } from '@/components/editor/editorData';
import { MentionsList } from '@/components/editor/mentions/MentionsList';
import { TextEditorModal } from '@/components/editor/modal/TextEditorModal';
import { Button } from '@/components/ui/controls/Button';
import { Input } from '@/components/ui/controls/Input';
import { Slider } from '@/components/ui/controls/Slider';
import { candidates, describeResult } from '../editorSamples';
import { Specimen } from '../Specimen';

export default function Editor() {
  const [html, setHtml] = useState('');
  // 'full' and 'plain' each name one modal and undefined hides both, so the two can't be open at
  // the same time.
  const [open, setOpen] = useState<'full' | 'plain'>();
  const [result, setResult] = useState<Partial<EditorDataRecord>>({});
  const [width, setWidth] = useState(120);

  // The modals hand no text over here: whichever one closes, the result is fetched from
  // getEditorData at that moment.
  function handleClose() {
    setOpen(undefined);
    setResult(getEditorData());
  }

  return (
    <>
      <Specimen title="Editor" style={styles.padded}>
        <Input label="HTML" multiline value={html} onChangeText={setHtml} />
        <Button title="With mentions and pictures" onPress={() => setOpen('full')} />
        <Button title="Formatted text only" type="outline" onPress={() => setOpen('plain')} />
        <TextEditorModal
          canMention
          canAddImages
          statsEnabled
          show={open === 'full'}
          initHTML={html}
          placeholder="Escribe aquí, para mencionar a personas pulsa @"
          usersCanBeMentioned={candidates}
          onClose={handleClose}
        />
        <TextEditorModal show={open === 'plain'} initHTML={html} onClose={handleClose} />
        <Text testID="result" numberOfLines={8}>
          {describeResult(result)}
        </Text>
      </Specimen>
      <Specimen title="Mention strip">
        <MentionsList open suggestionsData={candidates} onUserSelected={() => {}} />
      </Specimen>
      <Specimen title="Mention strip, nobody">
        <MentionsList open onUserSelected={() => {}} />
      </Specimen>
      <Specimen title="Slider" style={styles.padded}>
        <Slider label="Sample" value={width} min={20} max={400} onChange={setWidth} />
      </Specimen>
    </>
  );
}

const styles = StyleSheet.create({ padded: { gap: 12, paddingHorizontal: 12 } });
