/*
 * Mounts the hook as two screens of one chat and one of another, and checks that clearing a text
 * reaches the first two.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { initDatabase } from '@/core/LocalStore';
import { useUnsentText } from './useUnsentText';

test('a text that is sent from a chat opened over itself is gone from the screen below, and from no other chat', () => {
  initDatabase();
  const open = (idChat: string) => renderHook(() => useUnsentText(7, idChat)).result;
  const [lower, other] = [open('a'), open('b')];
  act(() => lower.current[1]('Hola'));
  act(() => other.current[1]('Adiós'));
  const upper = open('a');
  expect(upper.current[0]).toBe('Hola');
  act(() => upper.current[1](''));
  // The last mount shows that the stored text is gone too.
  expect([lower, other, open('a')].map(({ current }) => current[0])).toEqual(['', 'Adiós', '']);
});
