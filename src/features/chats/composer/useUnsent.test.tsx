/*
 * Mounts the hook several times over one local database, as stacked screens would, and checks
 * which of them a change reaches.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { initDatabase } from '@/core/LocalStore';
import { useUnsent } from './useUnsent';

test('what is sent from a chat opened over itself is gone from the screen below, and from no other chat', () => {
  initDatabase();
  const open = (idChat: string, field: 'text' | 'replyTo' = 'text') =>
    renderHook(() => useUnsent(field, 7, idChat)).result;
  const [lower, answered, other] = [open('a'), open('a', 'replyTo'), open('b')];
  act(() => lower.current[1]('Hola'));
  act(() => answered.current[1]('12'));
  act(() => other.current[1]('Adiós'));
  // Mounted after the changes, so its first value can come from storage alone.
  const upper = open('a');
  expect([upper, open('a', 'replyTo')].map(({ current }) => current[0])).toEqual(['Hola', '12']);
  act(() => upper.current[1](''));
  expect([lower, other, open('a')].map(({ current }) => current[0])).toEqual(['', 'Adiós', '']);
  // The emptied text doesn't take the stored record away, because replyTo still fills it.
  expect(open('a', 'replyTo').current[0]).toBe('12');
});
