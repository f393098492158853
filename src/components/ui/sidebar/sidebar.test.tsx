import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { expect, test, vi } from 'vitest';
import { t } from '@/i18n';
import { SidebarItem } from './SidebarItem';
import { SidebarWrapper } from './SidebarWrapper';

test('the wrapper reports each closing once, and none that was taken back', () => {
  vi.useFakeTimers();
  const closeDrawer = vi.fn();
  const sidebar = (open: boolean) => (
    <SidebarWrapper
      open={open}
      closeDrawer={closeDrawer}
      sidebarContent={<SidebarItem id="a" name="row" action={() => {}} />}
    >
      {null}
    </SidebarWrapper>
  );
  const settle = () => act(() => void vi.advanceTimersByTime(1000));
  const { rerender } = render(sidebar(false));
  settle();
  for (const open of [true, false, true]) rerender(sidebar(open));
  settle();
  expect(closeDrawer).not.toHaveBeenCalled();

  fireEvent.click(screen.getByLabelText(t('MVL_cerrar_panel')));
  settle();
  expect(screen.queryByText('row')).toBeNull();
  rerender(sidebar(false));
  settle();
  expect(closeDrawer).toHaveBeenCalledOnce();

  rerender(sidebar(true));
  expect(screen.queryByText('row')).not.toBeNull();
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
  act(() => addListener.mock.lastCall?.[1]());
  act(() => void vi.advanceTimersByTime(1000));
  expect(screen.queryByText('panel')).toBeNull();
});

test('a row hands its id to the action and its whole record to the options, and muting hides its counter', () => {
  const [action, options] = [vi.fn(), vi.fn()];
  const group = { id: 'grupo_7', name: 'Ventas', idGrupo: 7, notifications: 12, muted: true };
  render(<SidebarItem<{ idGrupo: number }> {...group} action={action} openOptionsSelector={options} />);
  fireEvent.click(screen.getByRole('checkbox'));
  fireEvent.click(screen.getByRole('button'));
  expect(action.mock.calls).toEqual([['grupo_7']]);
  expect(options).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(group));
  expect(screen.queryByText('12')).toBeNull();
});
