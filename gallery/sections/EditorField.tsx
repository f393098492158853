/*
 * Shows the editor as an inline field twice: once tied to state, with mentions and pictures, and
 * once given a fixed quoted text and a colour.
 */
import { useState } from 'react';
import { TextEditorQuelva } from '@/components/editor/field/TextEditorQuelva';
import { Button } from '@/components/ui/controls/Button';
import { AppColors } from '@/components/ui/theme';
import { candidates, quotedTicket } from '../editorSamples';
import { Specimen } from '../Specimen';

export default function EditorField() {
  // Each change comes back through onTextChange and goes down again as initHTML, which is how the
  // button empties the field: it sets this state to ''.
  const [html, setHtml] = useState('');
  return (
    <>
      <Specimen title="Empty, with mentions and pictures">
        <TextEditorQuelva
          canMention
          canAddImages
          usersCanBeMentioned={candidates}
          initHTML={html}
          onTextChange={setHtml}
        />
        <Button title="Empty it" type="outline" style={{ margin: 12 }} onPress={() => setHtml('')} />
      </Specimen>
      <Specimen title="With a quote, on a colour">
        <TextEditorQuelva initHTML={quotedTicket} color={AppColors.myActivityNote} />
      </Specimen>
    </>
  );
}
