/*
 * Tests the side panel in a small host screen and under a stand-alone navigation context, and then
 * a single row with an options button. The panel tests use fake timers to tell the moment of
 * closing from the end of the slide.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { Pressable, Text } from 'react-native';
import { expect, test, vi } from 'vitest';
import { t } from '@/i18n';
import { SidebarItem } from './SidebarItem';
import { SidebarWrapper } from './SidebarWrapper';

/**
 * Plays the screen: it owns `open` and sets it to false when told of a closing, as SidebarWrapper
 * expects.
 */
function Host({ closings }: { closings: () => void }) {
  const [open, setOpen] = useState(false);
  const closeDrawer = () => {
    closings();
    setOpen(false);
  };
  return (
    <>
      <Pressable aria-label="toggle" onPress={() => setOpen(!open)} />
      <SidebarWrapper open={open} closeDrawer={closeDrawer} sidebarContent={<Text>panel</Text>}>
        {null}
      </SidebarWrapper>
    </>
  );
}

test('the wrapper reports each closing once and at once, and opens again while it slides away', () => {
  vi.useFakeTimers();
  const closings = vi.fn();
  render(<Host closings={closings} />);
  const press = (label: string) => fireEvent.click(screen.getByLabelText(label));
  const settle = () => act(() => void vi.advanceTimersByTime(1000));
  press('toggle');
  press(t('MVL_cerrar_panel'));
  expect(closings).toHaveBeenCalledTimes(1);
  // Still sliding away: this works only because the closing was reported at once and `open` is
  // false again.
  press('toggle');
  settle();
  expect(screen.queryByText('panel')).not.toBeNull();
  // Closed by the screen this time, which is reported as well and brings the count to 2.
  press('toggle');
  settle();
  expect(closings).toHaveBeenCalledTimes(2);
  expect(screen.queryByText('panel')).toBeNull();
});

test('the wrapper closes when another screen covers its own', () => {
  const addListener = vi.fn<(event: 'blur', listener: () => void) => void>();
  render(
    <NavigationContext value={{ addListener } as never}>
      <SidebarWrapper open closeDrawer={() => {}} sidebarContent={<Text>panel</Text>}>
        {null}
      </SidebarWrapper>
    </NavigationContext>,
  );
  vi.useFakeTimers();
  // Fires the blur listener that the wrapper registered. `open` stays true and closeDrawer does
  // nothing, so the panel goes by the wrapper's own `dismissed` alone.
  act(() => addListener.mock.lastCall?.[1]());
  act(() => void vi.advanceTimersByTime(1000));
  expect(screen.queryByText('panel')).toBeNull();
});

test('a row hands its id to the action and its whole record to the options, and muting hides its counter', () => {
  const [action, options] = [vi.fn(), vi.fn()];
  // `idGrupo` is unknown to SidebarRow and must still come back from the options button.
  const group = { id: 'grupo_7', name: 'Ventas', idGrupo: 7, notifications: 12, muted: true };
  render(<SidebarItem<{ idGrupo: number }> {...group} action={action} openOptionsSelector={options} />);
  fireEvent.click(screen.getByRole('checkbox'));
  // The row itself has the role checkbox, so the options button is the only button found.
  fireEvent.click(screen.getByRole('button'));
  expect(action.mock.calls).toEqual([['grupo_7']]);
  expect(options).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(group));
  expect(screen.queryByText('12')).toBeNull();
});
