/*
 * Clicks through a three-item path over stacks of four and two routes, and checks which route keys
 * are popped to.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import * as stack from '@/core/navigation/navigation';
import { Breadcrumb } from './Breadcrumb';

it.each([
  [
    ['home', 'nets', 'net', 'group'],
    [['nets'], ['net'], ['group']],
  ],
  // Opened by a link: the first item has no screen under it.
  [
    ['net', 'group'],
    [['net'], ['group']],
  ],
])('leads its items to the last routes of the stack %j', (keys, expected) => {
  const popTo = vi.spyOn(stack, 'navigatePopToByKey').mockImplementation(() => {});
  const navigation = { getState: () => ({ routes: keys.map((key) => ({ key })) }) };
  render(<Breadcrumb routes={['Nets', 'Sales', 'Sales']} navigation={navigation} />);
  // With two routes the first item looks up at(-3), finds nothing and makes no call; the other two
  // reach "net" and "group".
  for (const item of screen.getAllByRole('link')) fireEvent.click(item);
  expect(popTo.mock.calls).toEqual(expected);
});
