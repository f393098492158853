/*
 * Checks what an editor leaves in the shared editor data on closing, both for typing counts and
 * across the end of a session.
 */
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { endSessionScope } from '@/core/sessionScope';
import { getEditorData } from './editorData';
import { createEditorMemory, type TextEditorOptions, useTextEditor } from './useTextEditor';

const open = (options: Partial<TextEditorOptions>, memory = createEditorMemory()) =>
  renderHook(() => useTextEditor({ onClose: () => {}, ...options }, memory)).result.current;

test('keys and seconds of typing add up over the openings of one editor', () => {
  vi.useFakeTimers();
  const memory = createEditorMemory();
  // 9.6 and 10.4 both round to second 10, and 10.5 rounds to 11: three keys in two seconds, across
  // two openings.
  for (const times of [[9_600, 10_400], [10_500]]) {
    const editing = open({ statsEnabled: true }, memory);
    for (const time of times) {
      vi.setSystemTime(time);
      memory.stats.countKey();
    }
    editing.close();
  }
  expect(getEditorData().stats).toEqual({ statsNumKeys: 3, statsTypingSecs: 2 });

  // The memory still holds its counts, but without `statsEnabled` none are stored.
  open({}, memory).close();
  expect(getEditorData().stats).toBeUndefined();
});

test("the next person finds nothing of the last one's text, though an open editor still hands it over", () => {
  open({ initHTML: 'closed before' }).close();
  let handedOver: string | undefined;
  // Opened before the session ends, because the hook starts watching the session when it is first
  // rendered.
  const stillOpen = open({
    onClose() {
      handedOver = getEditorData().text;
    },
  });
  stillOpen.handleChange('being written');

  endSessionScope('expired');
  expect(getEditorData()).toEqual({});

  // The text is stored, read by `onClose`, and only then wiped.
  stillOpen.close();
  expect(handedOver).toBe('being written');
  expect(getEditorData()).toEqual({});
});
