import { useRef, useState } from 'react';
import type { TextInputProps } from 'react-native';
import { matchKeyword } from '@/core/utils/TextUtils';
import { bestUserNameToMetion } from '@/core/utils/UserUtils';
import { findSuggestions, type Keyword, type MentionCandidate } from './tracking';

/** Where the cursor is after an edit. Fields report it before the new text on one platform and after it on another. */
function endOfEdit(before: string, after: string, cursor: number) {
  const [head, tail] = [before.slice(0, cursor), before.slice(cursor)];
  const newHead = after.slice(0, after.length - tail.length);
  if (after.endsWith(tail) && (newHead.startsWith(head) || head.startsWith(newHead))) return newHead.length;
  let kept = 0;
  while (kept < after.length && before.at(-kept - 1) === after.at(-kept - 1)) kept++;
  return after.length - kept;
}

/**
 * Mentions in a plain text field whose text the caller keeps. Spread `input` into the field and `list` into a
 * `MentionsList`; `parseContentToGetMentions` reads them out of the finished text.
 */
export function usePlainMentions<Candidate extends MentionCandidate>(
  text: string,
  setText: (text: string) => void,
  candidates: readonly Candidate[],
) {
  const [open, setOpen] = useState(false);
  const [keyword, setKeyword] = useState<Keyword>(null);
  /** Counted from the text's end, which typing does not move, and which holds when the caller replaces the text. */
  const fromEnd = useRef(0);
  const latest = useRef(text);
  latest.current = text;
  const cursor = () => Math.max(0, text.length - fromEnd.current);

  function close() {
    setOpen(false);
    setKeyword(null);
  }

  function onChangeText(next: string) {
    const head = next.slice(0, endOfEdit(text, next, cursor()));
    fromEnd.current = next.length - head.length;
    latest.current = next;
    setText(next);
    if (head.endsWith('@') && next.length > text.length) {
      setOpen(keyword !== null || !open);
      setKeyword('');
    } else if (!next || (keyword !== null && !/@\S*$/.test(head))) close();
    else if (keyword !== null) setKeyword(matchKeyword(head, '@')?.at(-1)?.slice(1) ?? '');
  }

  const onSelectionChange: TextInputProps['onSelectionChange'] = ({ nativeEvent }) => {
    fromEnd.current = Math.max(0, latest.current.length - nativeEvent.selection.end);
  };

  function onUserSelected(person: Candidate) {
    const [typed, tail] = [text.slice(0, cursor()), text.slice(cursor())];
    const head = keyword === null ? typed : typed.replace(/@[^\s@]*$/, '');
    setText(`${head}${/\S$/.test(head) ? ' ' : ''}${bestUserNameToMetion(person)} ${tail}`);
    close();
  }

  return {
    input: { value: text, onChangeText, onSelectionChange },
    list: { open, suggestionsData: findSuggestions(candidates, keyword), onUserSelected },
    close,
    /** For the button with the at sign. */
    toggle() {
      setOpen(!open);
      if (keyword) setKeyword('');
    },
  };
}
