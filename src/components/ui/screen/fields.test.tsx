/*
 * Tries two text controls as a person would use them, finding their buttons by the translated
 * labels.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { t } from '@/i18n';
import { BareInput } from '../controls/BareInput';
import { SearchQuelva } from './SearchQuelva';

// Both handlers write to one array, so that the order of the calls is tested too.
test('clearing the search empties the text first and tells of the clearing second', () => {
  const calls: string[] = [];
  render(
    <SearchQuelva
      searchText="ana"
      handleSearch={(text) => calls.push(`search:${text}`)}
      handleOnClear={() => calls.push('clear')}
    />,
  );
  fireEvent.click(screen.getByLabelText(t('MVL_borrar_busqueda')));
  expect(calls).toEqual(['search:', 'clear']);
});

// `autocorrect` is read while the password is shown as plain text. The input is found by "key",
// which is given only as a placeholder, so the label must come from there.
test('the eye shows and hides a password, which the keyboard never corrects', () => {
  render(<BareInput placeholder="key" secureTextEntry canShowPassword />);
  const input = screen.getByLabelText<HTMLInputElement>('key');
  fireEvent.click(screen.getByLabelText(t('MVL_mostrar_contrasena')));
  expect([input.type, input.getAttribute('autocorrect')]).toEqual(['text', 'off']);
  fireEvent.click(screen.getByLabelText(t('MVL_ocultar_contrasena')));
  expect(input.type).toBe('password');
});
