/*
 * Runs `deleteFiles` against a mocked `files.delete` in which one path fails, one is slow and the
 * rest succeed directly.
 */
import { expect, test, vi } from 'vitest';
import { sleep } from '@/core/utils/sleep';
import { files } from '@/platform/files';
import { deleteFiles } from './ownFiles';

test('the deletion ends with its slowest file, and one that fails stops no other', async () => {
  const deleted: string[] = [];
  vi.spyOn(files, 'delete').mockImplementation(async (path) => {
    if (path === 'locked') throw new Error('In use');
    if (path === 'large') await sleep(20);
    deleted.push(path);
  });
  expect(await deleteFiles(['large', 'locked', 'small'])).toBe(false);
  // "small" comes first though listed last, because the deletions overlap.
  expect(deleted).toEqual(['small', 'large']);
});
