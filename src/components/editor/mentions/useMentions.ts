/*
 * Follows a mention from the at sign to the chosen person. `track` turns an input event into a
 * step, which changes the keyword and, at the start and the end, sends commands to the page. A
 * keyword other than null means that a mention is being typed; the strip can also be open without
 * one, through the toggle.
 */
import { type RefObject, useMemo, useRef, useState } from 'react';
import { MENTION_START, TRACKING_MARKER } from '../page/protocol';
import type { RichEditorHandle } from '../page/RichEditor';
import { findSuggestions, type Keyword, type MentionCandidate, mentionNames, type TrackingStep } from './tracking';

/** The mention being typed and its strip. They last for one opening of the editor. */
export function useMentions(editor: RefObject<RichEditorHandle | null>, candidates: readonly MentionCandidate[]) {
  const [isOpen, setOpen] = useState(false);
  const [shownKeyword, showKeyword] = useState<Keyword>(null);
  // Several keys may arrive between two drawings.
  const keyword = useRef<Keyword>(null);
  const suggestions = useMemo(() => findSuggestions(candidates, shownKeyword), [candidates, shownKeyword]);

  // The ref changes at once, for the next key to decide on; the state follows with the redraw and
  // filters the suggestions.
  function setKeyword(next: Keyword) {
    keyword.current = next;
    showKeyword(next);
  }

  function startTrackingMention() {
    editor.current?.insertTrackingMarker();
    setKeyword('');
    setOpen(true);
  }

  function stopTrackingMention() {
    setKeyword(null);
    setOpen(false);
    editor.current?.quelvaDeleteTrackingMention(TRACKING_MARKER);
  }

  return {
    isOpen,
    suggestions,

    handleToggleMentionsList() {
      setOpen(!isOpen);
      editor.current?.focusContentEditor();
    },

    track(decide: (keyword: Keyword) => TrackingStep) {
      const step = decide(keyword.current);
      if (step === 'start') startTrackingMention();
      else if (step === 'stop') stopTrackingMention();
      else if (step) setKeyword(step.keyword);
    },

    handleMentionLeft() {
      // Without this check, moving the caret would close a strip that was opened by the button.
      if (keyword.current !== null) stopTrackingMention();
    },

    handleUserMentioned(picked: MentionCandidate) {
      if (keyword.current !== null) {
        // The blank makes the keyboard give up the word that it is composing.
        editor.current?.insertText(' ');
        editor.current?.quelvaDeleteTrackingMention(MENTION_START + keyword.current);
      }
      editor.current?.insertMentionQuelva(mentionNames(picked, candidates));
      // Comes last because it sets the keyword to null, and the deletion above still needs it.
      stopTrackingMention();
    },
  };
}
