import { Text, type TextProps } from 'react-native';
import { decodeEntities } from '@/core/utils/textWithoutHtml';

/** A short text of the server whose only markup is bold runs, line breaks and paragraphs. Unlike HTML it can be cut. */
export function BoldText({ text, ...props }: TextProps & { text: string }) {
  const pieces = text
    .replace(/<br\s?\/?>/gi, '\n')
    .replace(/<p>/gi, '')
    .replace(/<\/p>/gi, ' ')
    .split(/<(\/?)(?:b|strong)>/i);
  // Texts alternate with the slash of the tag between them, which is empty where that tag opens.
  const runs = pieces.map((piece, at) => ({ at, piece, bold: pieces[at - 1] === '' })).filter(({ at }) => at % 2 === 0);
  return (
    <Text {...props}>
      {runs.map(({ at, piece, bold }) => (
        <Text key={at} style={bold && { fontWeight: 'bold' }}>
          {decodeEntities(piece)}
        </Text>
      ))}
    </Text>
  );
}
