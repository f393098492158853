import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { FieldList } from './FieldList';
import { createDraft } from './formDraft';

// The HTML renderer cannot be loaded outside a bundle, and no paragraph is drawn here.
vi.mock('@/components/editor/html/HTMLRender', () => ({}));

test('a keystroke redraws its own field alone', () => {
  // A text field reads its properties when it is drawn, and at no other time.
  const drawn = new Set<number>();
  const components = Array.from({ length: 300 }, (_, id) => ({
    idActividadFormularioComponente: id,
    idFormularioComponente: 4,
    isEditable: true,
    get propiedades() {
      drawn.add(id);
      return { 8: { Valor: `Campo ${id}` } };
    },
  }));
  render(<FieldList ref={null} host={{ draft: createDraft(), components }} />);
  expect(screen.getAllByRole('textbox').length).toBeLessThan(60);

  drawn.clear();
  fireEvent.change(screen.getByLabelText('Campo 3'), { target: { value: 'a' } });
  expect(screen.getByLabelText<HTMLInputElement>('Campo 3').value).toBe('a');
  expect([...drawn]).toEqual([3]);
});
