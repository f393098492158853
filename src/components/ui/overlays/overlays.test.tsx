/*
 * Drives the overlays through a rendered `OverlayHost`, from the opening call through presses,
 * timers and endings to the promised answer. `opened` hands that promise back wrapped in an
 * object, so each test can act on the screen first and await the answer last.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { endSessionScope } from '@/core/sessionScope';
import { confirm } from './confirm';
import { OverlayHost } from './OverlayHost';
import { showAlert } from './showAlert';
import { showBanner } from './showBanner';

const pressEscape = () => fireEvent.keyUp(document, { key: 'Escape' });

/** Wrapped, so that awaiting the opening does not wait for its answer. */
const opened = <Answer,>(open: () => Promise<Answer>) => act(async () => ({ answer: open() }));

beforeEach(() => {
  render(<OverlayHost />);
});

it('keeps an alert whose only button acts until that is pressed', async () => {
  const onPress = vi.fn();
  const { answer } = await opened(() => showAlert('Update needed', undefined, [{ text: 'Update', onPress }]));
  // Expected to change nothing: the only button has an `onPress`, so `harmlessButton` finds none
  // to press and the alert is not cancelable.
  pressEscape();
  fireEvent.click(screen.getByText('Update'));
  expect(await answer).toBe(0);
  expect(onPress).toHaveBeenCalledOnce();
});

it('takes a yes that outlived its session for a no', async () => {
  const { answer } = await opened(() => confirm('Delete?', undefined, { acceptText: 'Yes' }));
  // The alert outlives the session, so its button can still be pressed, but index 1 alone no
  // longer makes a yes.
  act(() => endSessionScope('switch'));
  fireEvent.click(screen.getByText('Yes'));
  expect(await answer).toBe(false);
});

it('leaves nothing of a closed window to the next one', async () => {
  const { answer } = await opened(() => confirm('Delete?'));
  // Unmounting the host has to settle the question too, or the await below would never finish.
  cleanup();
  render(<OverlayHost />);
  expect(screen.queryByText('Delete?')).toBeNull();
  expect(await answer).toBe(false);
});

it('brings a lasting banner back after a passing one, until it is withdrawn', async () => {
  // Faked before any banner opens, since `showBanner` starts its timer at once.
  vi.useFakeTimers();
  const offline = new AbortController();
  const lasting = await opened(() => showBanner({ type: 'error', title: 'Offline', signal: offline.signal }));
  const passing = await opened(() => showBanner({ type: 'info', title: 'Saved', duration: 3000 }));
  expect(screen.getByRole('alert').textContent).toBe('Saved');
  // Well past the 3000 ms of the second banner; the first has no duration and so no timer.
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect(screen.getByRole('alert').textContent).toBe('Offline');
  act(() => offline.abort());
  expect([await passing.answer, await lasting.answer]).toEqual(['timeout', 'withdrawn']);
  expect(screen.queryByRole('alert')).toBeNull();
});
