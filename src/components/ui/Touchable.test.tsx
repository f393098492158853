/*
 * Checks that Enter activates a Touchable once in each listed role.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Touchable } from './Touchable';

test.each(['button', 'radio', 'checkbox', 'switch', 'tab'] as const)('Enter presses a %s', (role) => {
  const press = vi.fn();
  render(<Touchable role={role} label="Uno" onPress={press} />);
  const control = screen.getByRole(role);
  control.focus();
  // Simulated key events bring no click of their own, so the test adds the one a browser would
  // make.
  for (const type of ['keyDown', 'keyUp'] as const) fireEvent[type](control, { key: 'Enter' });
  // A browser makes a click of it only for a true button.
  if (control.tagName === 'BUTTON') fireEvent.click(control);
  // Exactly once: handling both the key and the click would count two.
  expect(press).toHaveBeenCalledOnce();
});
