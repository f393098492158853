/*
 * Checks the text of the upload line together with the value its bar speaks, and then the order in
 * which the endless bar takes its colours.
 */
import { render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { expect, test } from 'vitest';
import { t } from '@/i18n';
import { colorIndexAfter } from './IndeterminateProgressBar';
import { UploadingProgress } from './UploadingProgress';

const percent = { showPercentageProgress: true };

// Each row holds the props, the whole text and the spoken percentage. Shares outside the range are
// clamped, -0.2 to 0 and 1.7 to 100, and NaN counts as 0.
test.each<[ComponentProps<typeof UploadingProgress>, string, number]>([
  [{}, t('MSG_subiendo'), 0],
  [{ typeProcessFile: 'downloading', uploadProgress: -0.2 }, t('MSG_descargando'), 0],
  [{ ...percent, typeProcessFile: 'downloading', uploadProgress: 0.426 }, '43 %', 43],
  [{ ...percent, uploadProgress: Number.NaN }, '0 %', 0],
  [{ ...percent, typeProcessFile: 'encrypt', uploadProgress: 1.7 }, t('MSG_encriptando_fichero'), 100],
  [{ typeProcessFile: null }, t('MSG_encriptando_fichero'), 0],
])('the line for %o', (props, text, filled) => {
  const { container } = render(<UploadingProgress {...props} />);
  // Compares all the text drawn, so an unexpected button title would fail too.
  expect(container.textContent).toBe(text);
  expect(screen.getByRole('progressbar').getAttribute('aria-valuenow')).toBe(String(filled));
});

// The place in each list is the number of sweeps done, the value there the expected colour index.
test.each([
  [1, [0, 0, 0, 0, 0, 0]],
  [2, [0, 1, 0, 1, 0, 1]],
  [3, [0, 1, 2, 1, 0, 1]],
])('a sweep of %i colours goes there and back', (colors, order) => {
  expect(order.map((_, sweeps) => colorIndexAfter(sweeps, colors))).toEqual(order);
});
