/*
 * Checks when the floating menu closes after a choice, using fake timers and finding buttons by
 * their spoken labels.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { FloatingActionButton } from './FloatingActionButton';

function openMenu(action?: () => void) {
  // Set before rendering, so that timers started by the component move only through `wait`.
  vi.useFakeTimers();
  render(<FloatingActionButton label="plus" options={[{ title: 'note', icon: { name: 'note' }, action }]} />);
  press('plus');
}
const press = (label: string) => fireEvent.click(screen.getByLabelText(label));
/**
 * `act` applies the state changes that the timers cause before the next check.
 */
const wait = (ms: number) => act(() => void vi.advanceTimersByTime(ms));
const isOpen = () => screen.getByLabelText('plus').getAttribute('aria-expanded') === 'true';

test('a choice runs once, however often it is pressed, and closes the menu a second later', () => {
  const action = vi.fn();
  openMenu(action);
  press('note');
  // The menu is still on screen here, but its state is already `chosen`, so this press is ignored.
  press('note');
  expect(action).toHaveBeenCalledOnce();
  wait(999);
  expect(isOpen()).toBe(true);
  wait(1);
  expect(isOpen()).toBe(false);
});

test('a menu closed by hand after a choice does not open again by itself', () => {
  openMenu(() => {});
  press('note');
  press('plus');
  // Twice the closing delay, enough for a leftover timer to show itself.
  wait(2000);
  expect(isOpen()).toBe(false);
});

test('an entry without an action closes the menu at once', () => {
  openMenu();
  press('note');
  expect(isOpen()).toBe(false);
});
