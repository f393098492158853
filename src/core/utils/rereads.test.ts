import { expect, test, vi } from 'vitest';
import { endSessionScope } from '../sessionScope';
import { createRereads } from './rereads';

test('many pushes for one record read it twice, and the waiting read ends with the session', async () => {
  const reread = createRereads();
  const read = vi.fn(async () => {});
  await Promise.all([1, '1', 1, 1, 2].map((id) => reread(id, read)));
  expect(read).toHaveBeenCalledTimes(3);

  const burst = [reread(1, read), reread(1, read)];
  endSessionScope('signOut');
  await Promise.all(burst);
  expect(read).toHaveBeenCalledTimes(4);
});
