/*
 * Runs chooseOption against a mounted OverlayHost on fake timers, and watches when its promise
 * settles and with what. A test opens a sheet, presses an entry, the backdrop or Escape, and then
 * moves the clock, because the answer comes only after the sheet has left. The cases cover
 * competing presses, a second opening, the lock and the end of a session.
 */
import { act, createEvent, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Button } from '@/components/ui/controls/Button';
import { lockOverlays } from '@/components/ui/overlays/lock';
import { OverlayHost } from '@/components/ui/overlays/OverlayHost';
import { endSessionScope } from '@/core/sessionScope';
import type { SheetOption } from './SheetOption';
import { chooseOption } from './showActionSheet';

/**
 * The extra `run` is no field of SheetOption; a caller must get this very object back to be able
 * to call it.
 */
const copy = { id: 1, name: 'Copy', run: () => {} };
const move = { id: 2, name: 'Move' };
/**
 * The async variant also lets promises settle between timers, which chooseOption needs to get from
 * one await to the next.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

async function open(options: SheetOption[]) {
  const chosen = vi.fn();
  await act(async () => {
    // Not awaited, since the promise stays pending while the sheet is up; the spy records its
    // result instead.
    void chooseOption(options).then(chosen);
    await vi.dynamicImportSettled();
  });
  return chosen;
}

beforeEach(() => {
  vi.useFakeTimers();
  render(<OverlayHost />);
});
// A test may end with its sheet still up; once the session has ended, chooseOption can answer only
// undefined for it.
afterEach(() => act(() => endSessionScope('signOut')));

function pressBackdrop(pageX: number) {
  const backdrop = screen.getByTestId('backdrop');
  // The init of a mouse event has no pageX, so it is defined on the event object itself.
  for (const half of [createEvent.mouseDown(backdrop), createEvent.mouseUp(backdrop)])
    fireEvent(backdrop, Object.defineProperty(half, 'pageX', { value: pageX }));
}

const laterPresses = {
  'another entry': () => fireEvent.click(screen.getByText('Move')),
  'the backdrop': () => pressBackdrop(200),
  Escape: () => fireEvent.keyUp(document, { key: 'Escape' }),
};

it.each(Object.entries(laterPresses))('keeps the first choice when %s is pressed while it leaves', async (_, press) => {
  const chosen = await open([copy, move]);
  await pass(300);
  fireEvent.click(screen.getByText('Copy'));
  press();
  await pass(100);
  // Pressed again 100 ms into the leaving; the spy stays silent until the next 200 ms have passed.
  press();
  expect(chosen).not.toHaveBeenCalled();
  await pass(200);
  expect(screen.queryByText('Copy')).toBeNull();
  expect(chosen).toHaveBeenCalledOnce();
  expect(chosen.mock.calls[0]?.[0]).toBe(copy);
});

// An answer is kept as `{ chosen }`, so even an answer of undefined fills the place and `??=`
// ignores the later Copy.
it.each(['the backdrop', 'Escape'] as const)('chooses nothing when %s is pressed first', async (where) => {
  const chosen = await open([copy, move]);
  await pass(300);
  laterPresses[where]();
  fireEvent.click(screen.getByText('Copy'));
  await pass(300);
  expect(chosen).toHaveBeenCalledExactlyOnceWith(undefined);
});

it('stays open after a double press on the button that opens it', async () => {
  const chosen = vi.fn();
  render(<Button title="Menu" onPress={() => chooseOption([copy, move]).then(chosen)} />);
  fireEvent.click(screen.getByText('Menu'));
  await act(() => vi.dynamicImportSettled());
  // No time has passed since the opening, as with the second half of a double press; Copy must
  // still be there to choose.
  pressBackdrop(0);
  await pass(300);
  fireEvent.click(screen.getByText('Copy'));
  await pass(300);
  expect(chosen).toHaveBeenCalledExactlyOnceWith(copy);
});

it('holds a choice back while the app is locked, and drops it if the session ends there', async () => {
  for (const ends of [false, true]) {
    const chosen = await open([copy]);
    const gate = new AbortController();
    fireEvent.click(screen.getByText('Copy'));
    act(() => lockOverlays(gate.signal));
    // The choice is already made, but chooseOption waits in whenUnlocked until the gate is
    // aborted, and only then compares the session.
    await pass(5000);
    expect(chosen).not.toHaveBeenCalled();
    if (ends) act(() => endSessionScope('signOut'));
    await act(async () => gate.abort());
    expect(chosen).toHaveBeenCalledExactlyOnceWith(ends ? undefined : copy);
  }
});

it('gives a choice to the opening it was made in, also when another opens while it leaves', async () => {
  const first = await open([copy]);
  fireEvent.click(screen.getByText('Copy'));
  // This opening aborts the first sheet, whose answer survives because each call keeps its own.
  const second = await open([move]);
  await pass(1000);
  expect(first).toHaveBeenCalledWith(copy);
  expect(second).not.toHaveBeenCalled();
  expect(screen.queryByText('Move')).not.toBeNull();
});

it('is replaced by a later opening, unless that has no options', async () => {
  const replaced = await open([copy]);
  const chosen = await open([move]);
  // An empty list returns before the shown sheet is aborted, so Move stays.
  await open([]);
  expect(screen.queryByText('Copy')).toBeNull();
  fireEvent.click(screen.getByText('Move'));
  await pass(750);
  expect(chosen).toHaveBeenCalledWith(move);
  expect(replaced).toHaveBeenCalledWith(undefined);
});

it('never carries a choice into the next session', async () => {
  const chosen = await open([copy]);
  fireEvent.click(screen.getByText('Copy'));
  act(() => endSessionScope('switch'));
  await pass(1000);
  expect(chosen).toHaveBeenCalledExactlyOnceWith(undefined);
});
