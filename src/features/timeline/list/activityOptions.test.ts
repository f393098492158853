/*
 * Runs `edit` on an activity and checks that its title reaches `push` with the HTML entities
 * decoded.
 */
import { expect, test, vi } from 'vitest';
import { push } from '@/core/navigation/navigation';
import { edit } from './activityOptions';

vi.mock('@/core/navigation/navigation', { spy: true });

test('a title is edited as people read it', () => {
  // The spied module keeps its real code, so `push` is stubbed here to navigate nowhere.
  vi.mocked(push).mockImplementation(() => {});
  const place = { red: { idRed: 1 }, grupo: { idGrupo: 2 } };
  edit({ activity: { idActividad: 3, ...place, titulo: 'Luz &amp; sombra' } });
  expect(push).toHaveBeenCalledWith(
    'newActivity',
    expect.objectContaining({ editData: expect.objectContaining({ title: 'Luz & sombra' }) }),
  );
});
