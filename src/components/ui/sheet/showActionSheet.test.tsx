import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { OverlayHost } from '@/components/ui/overlays/OverlayHost';
import { endSessionScope } from '@/core/sessionScope';
import type { SheetOption } from './SheetOption';
import { chooseOption } from './showActionSheet';

const copy = { id: 1, name: 'Copy', run: () => {} };
const move = { id: 2, name: 'Move' };
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

async function open(options: SheetOption[]) {
  const chosen = vi.fn();
  await act(async () => {
    void chooseOption(options).then(chosen);
    await vi.dynamicImportSettled();
  });
  return chosen;
}

beforeEach(() => {
  vi.useFakeTimers();
  render(<OverlayHost />);
});
afterEach(() => act(() => endSessionScope('signOut')));

it('hands back the first tapped entry itself, after 750 ms', async () => {
  const chosen = await open([copy, move]);
  fireEvent.click(screen.getByText('Copy'));
  fireEvent.click(screen.getByText('Move'));
  await pass(749);

  expect(chosen).not.toHaveBeenCalled();
  await pass(2000);
  expect(chosen).toHaveBeenCalledOnce();
  expect(chosen.mock.calls[0]?.[0]).toBe(copy);
});

it('gives a choice to the opening it was made in, also when another opens during the wait', async () => {
  const first = await open([copy]);
  fireEvent.click(screen.getByText('Copy'));
  const second = await open([move]);
  await pass(1000);
  expect(first).toHaveBeenCalledWith(copy);
  expect(second).not.toHaveBeenCalled();
  expect(screen.queryByText('Move')).not.toBeNull();
});

it('is replaced by a later opening, unless that has no options', async () => {
  const replaced = await open([copy]);
  const chosen = await open([move]);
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
