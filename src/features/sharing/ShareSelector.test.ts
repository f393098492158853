/*
 * Checks that readShared returns the newest share when another arrives during a file copy.
 */
import '@test/diskInMemory';
import { expect, test, vi } from 'vitest';
import { files } from '@/platform/files';
import { readShared } from './ShareSelector';

test('what is shared while an earlier file is being copied takes its place', async () => {
  const items = (text: string) => [{ text }];
  window.quelva.receivedShares.items = [{ uri: '/cache/a.txt', fileName: 'a.txt' }];
  // The mocked copy puts the new text in place while readShared is still waiting for the file.
  vi.spyOn(files, 'copy').mockImplementation(async () => {
    window.quelva.receivedShares.items = items('Mirad esto');
  });
  expect(await readShared()).toEqual({ type: 'text', value: { text: 'Mirad esto' } });
  // A share is handed out once, so a second read finds nothing.
  expect(await readShared()).toBeUndefined();
});
