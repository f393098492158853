/*
 * Tests the colour choice with a simulated clock, covering the delay with which the field and the
 * wheel follow each other and the check that skips it.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useColorChoice } from './useColorChoice';

function openPicker() {
  // Set before the hook is rendered, so that its timers move only when a test advances them.
  vi.useFakeTimers();
  return renderHook(() => useColorChoice('#112233', true)).result;
}

it("hands back the wheel's colour when it is accepted before the field has followed", () => {
  const choice = openPicker();
  act(() => choice.current.turnWheel('#00aeef'));
  expect(choice.current.text).toBe('#112233');
  act(() => expect(choice.current.check()).toBe('#00aeef'));
});

it('tells a wrong text after a second, and forgets it when the wheel turns', () => {
  const choice = openPicker();
  act(() => choice.current.type('#12'));
  act(() => void vi.advanceTimersByTime(999));
  expect(choice.current.wrong).toBeFalsy();
  // The 1000th millisecond completes the wait; the wheel keeps its last valid colour.
  act(() => void vi.advanceTimersByTime(1));
  expect(choice.current).toMatchObject({ wrong: true, wheel: '#112233' });
  act(() => choice.current.turnWheel('#00aeef'));
  act(() => void vi.advanceTimersByTime(250));
  expect([choice.current.text, choice.current.wrong]).toEqual(['#00aeef', undefined]);
});
