import { useCallback, useState } from 'react';
import { Text } from 'react-native';
import { Specimen } from './Specimen';

/** What the components of a section have handed back, oldest first. */
export function useAnswers() {
  const [lines, setLines] = useState<string[]>([]);
  const tell = useCallback((answer: unknown) => setLines((before) => [...before, String(answer)]), []);
  const answers = (
    <Specimen title="Answers" row>
      <Text testID="answers">{lines.join(' | ')}</Text>
    </Specimen>
  );
  return { tell, answers };
}
