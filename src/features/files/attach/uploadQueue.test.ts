/*
 * Drives the upload queue through its handle against a sandboxed server, and checks which requests
 * went out, which files arrived, which wait for another try and what the person was told. A test
 * gets its queue and handle from `composer`, usually writes files with `picked`, and compares the
 * promise a call gives with the queue's state, the recorded calls and the notices. To act while a
 * file is on its way, a test hangs a server method and waits until the queue has reached it.
 * Cancelling any earlier would find nothing to drop.
 */
import { appOnSandbox } from '@test/sandbox';
import type { ReactElement } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { toasts } from '@/components/ui/overlays/noticeList';
import { overlays } from '@/components/ui/overlays/openOverlay';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { DONE, type Outcome } from '@/service/callServer';
import { leaveSession } from '@/service/leaveSession';
import { demoFileNamed } from '../../../../sandbox/features/files/demoFiles';
import { VIRUS_MARK } from '../../../../sandbox/features/files/fileHost';
import { demoGroups } from '../../../../sandbox/features/nets/demoNets';
import { typeFiles } from '../FilesUtils';
import { createUploaderHandle, type UploaderOptions } from './uploaderHandle';
import { createUploadQueue, type QueueListeners } from './uploadQueue';

const { sandbox, signIn } = await appOnSandbox();

// Alerts and toasts live in module-wide lists, so one left over would be counted by `told` in the
// next test.
afterEach(() => {
  overlays.set([]);
  toasts.set([]);
});

/**
 * The declared size defaults to the length of the content, so "abc" counts as 3. Passing
 * `fileSize` changes only what is declared, which lets three characters stand for a file of many
 * megabytes.
 */
async function picked(fileName: string, content = 'abc', fileSize = content.length) {
  await files.write(`/cache/${fileName}`, content);
  return { uri: `/cache/${fileName}`, fileName, fileSize };
}

/**
 * The queue gets no shelf, so what is unsent lives only in its state. `names` and `busyTold` read
 * at the moment they are called, so they belong after the awaits whose effect they check.
 */
async function composer(options: Partial<UploaderOptions> = {}, listeners: QueueListeners = {}) {
  const { dispatch } = await signIn();
  const onBusy = vi.fn();
  const queue = createUploadQueue(dispatch, () => ({ onBusy, ...listeners }));
  const handle = createUploaderHandle(queue, () => ({ typeFile: typeFiles.activity, ...options }));
  const names = () => handle.getUploadedFiles().map((file) => file.originalFileName);
  return { queue, handle, names, busyTold: () => onBusy.mock.calls.flat() };
}

/**
 * Parameters are compared as they were sent, which is why numbers are expected as text.
 */
const sent = (method: string) => sandbox.calls(method).map(({ params }) => params);
const told = () => ({ alerts: overlays.get().length, toasts: toasts.get().map(({ text }) => text) });

test('files go up one after another, also those added meanwhile, each checked with the size so far', async () => {
  const { handle, names, busyTold } = await composer({
    selectedNet: { idRed: 1, entorno: { idEntorno: 1 } },
    selectedGroup: { idGrupo: 2 },
  });
  const [first, second, third] = [await picked('año 1%.txt'), await picked('b.txt', 'abcde'), await picked('c.txt')];
  // Neither call is awaited here, so the second finds the first batch running and joins its list
  // instead of starting a run of its own.
  const batches = [
    handle.uploadFiles({ files: [first, second] }),
    handle.uploadFile({ ...third, idImage: 'x', dataToCallback: { typeFile: 4 } }),
  ];

  expect(await Promise.all(batches)).toEqual([true, true]);
  expect(names()).toEqual(['año 1%.txt', 'b.txt', 'c.txt']);
  expect(handle.getUploadedFiles()[2]).toMatchObject({ idImage: 'x', typeFile: 4 });
  // Each check counts the files that have arrived plus its own: 3, then 3 + 5 = 8, then 8 + 3 =
  // 11. Checking in parallel would miss the sizes of those still on their way.
  expect(sent('ficheros_canUploadFile').map(({ totalSize }) => totalSize)).toEqual(['3', '8', '11']);
  // The name travels percent-encoded, so its own "%" becomes "%25". The group is sent because this
  // composer requires no folder; otherwise it would be -1.
  expect(sent('ficheros_uploadFile')[0]).toMatchObject({
    file: { name: 'a%C3%B1o%201%25.txt' },
    tipoFichero: '1',
    idRed: '1',
    idGrupo: '2',
    idEntornoDestino: '1',
  });
  // One pair for both batches: the queue comes to rest only when its whole list is empty.
  expect(busyTold()).toEqual([true, false]);
});

// Both faults strike only b.txt and only once, so the same file can get through on a later try.
test.each<[string, () => unknown]>([
  [
    'a busy server',
    () =>
      sandbox.fail('ficheros_canUploadFile', {
        http: 502,
        error: null,
        times: 1,
        when: ({ nombreFichero }) => nombreFichero === 'b.txt',
      }),
  ],
  [
    'a lost answer',
    () =>
      sandbox.loseAnswer('ficheros_canUploadFile', {
        times: 1,
        when: ({ nombreFichero }) => nombreFichero === 'b.txt',
      }),
  ],
])(
  '%s in the middle of a batch stops none behind it, is told once, and leaves its file for another try',
  async (_, spoil) => {
    const { queue, handle, names, busyTold } = await composer();
    const unsent = () => queue.getState().unsent.map(({ source }) => 'uri' in source && source.fileName);
    spoil();
    const batch = [await picked('a.txt'), await picked('b.txt'), await picked('c.txt')];
    // Shared files are kept by the queue after a failure. With `uploadFiles` the caller would
    // still hold them, and `unsent` would stay empty.
    expect(await handle.uploadShareFile({ shareFiles: batch })).toBe(false);
    expect([names(), unsent(), busyTold(), told()]).toEqual([
      ['a.txt', 'c.txt'],
      ['b.txt'],
      [true, false],
      { alerts: 1, toasts: [] },
    ]);

    const release = sandbox.hang('ficheros_uploadFile');
    const cancelled = handle.finish();
    // `finish` first awaits the earlier arrivals, so the retry hasn't begun when it returns its
    // promise.
    await expect.poll(() => queue.getState().sending).toBeTruthy();
    queue.cancel();
    // The retry had taken b.txt out of `unsent`. Ending the run puts it back because the job is
    // marked as a retry; a file on its first try would be dropped.
    expect([await cancelled, unsent()]).toEqual([false, ['b.txt']]);
    release();
    // b.txt comes last, since files are listed in the order of their arrival.
    expect([await handle.finish(), names(), unsent()]).toEqual([true, ['a.txt', 'c.txt', 'b.txt'], []]);
  },
);

test('a file whose attaching got no answer waits, and the next try attaches it without another upload', async () => {
  const lost: Outcome = { ok: false, failure: { kind: 'noAnswer', text: '' } };
  const attach = vi.fn(async () => DONE as Outcome).mockResolvedValueOnce(lost);
  const { queue, handle, names } = await composer({}, { attach });
  await handle.uploadShareFile({ shareFiles: [await picked('a.txt')] });
  // The upload counts as arrived before its attaching is over, so the unsent entry may appear only
  // after the call has settled.
  await expect.poll(() => queue.getState().unsent).toHaveLength(1);
  expect(await handle.retry()).toBe(true);
  await expect.poll(() => attach.mock.calls).toHaveLength(2);
  // The unsent entry carries the uploaded record, so the retry skips the upload and doesn't list
  // the file a second time.
  expect([queue.getState().unsent, names(), sent('ficheros_uploadFile').length]).toEqual([[], ['a.txt'], 1]);
});

test('a file that is refused for good is told by its name, and doesn’t stay in the way of what is written', async () => {
  const { queue, handle, names } = await composer();
  const batch = [await picked('a.txt', VIRUS_MARK), await picked('b.txt'), await picked('c.exe')];
  expect(await handle.uploadShareFile({ shareFiles: batch })).toBe(false);
  // Two alerts, because the names make the texts differ; equal texts within one run are shown
  // once.
  expect([names(), queue.getState().unsent, told().alerts]).toEqual([['b.txt'], [], 2]);
  expect(await handle.finish()).toBe(true);
});

test('a shared file outlasts a closed folder chooser, and goes into the folder of the next one', async () => {
  const { idRed, idGrupo } = demoGroups.folderRequired;
  const { queue, handle, names } = await composer({
    selectedNet: { idRed },
    selectedGroup: { idGrupo },
    isRequiredFolder: true,
  });
  type Chooser = ReactElement<{ resolve: (answer: unknown) => void; dismiss: () => void }>;
  const chooser = () => vi.waitUntil(() => overlays.get()[0]?.draw() as Chooser | undefined);

  const shared = handle.uploadShareFile({ shareFiles: [await picked('a.txt')] });
  (await chooser()).props.dismiss();
  expect([await shared, queue.getState().unsent.length]).toEqual([false, 1]);

  // The held file still lacks a folder, so finishing asks for one again, and a second dismissal
  // sends nothing.
  const publishing = handle.finish();
  (await chooser()).props.dismiss();
  expect([await publishing, names()]).toEqual([false, []]);

  // With a file waiting for a folder, the choice goes straight to a retry and no picker opens.
  void handle.openSelectTypeFile();
  (await chooser()).props.resolve({ path: [{ idCarpeta: 5 }], wants: 'place' });
  await expect.poll(names).toEqual(['a.txt']);
  expect([handle.getUploadedFiles()[0]?.folder?.idCarpeta, queue.getState().unsent]).toEqual([5, []]);
});

test('a cancellation during the check starts no upload, and spoils no later one', async () => {
  const { queue, handle, names } = await composer();
  const release = sandbox.hang('ficheros_canUploadFile');
  const cancelled = handle.uploadFile(await picked('a.txt'));
  await expect.poll(() => sent('ficheros_canUploadFile')).toHaveLength(1);
  queue.cancel();
  const later = handle.uploadFile(await picked('b.txt'));
  release();
  // The cancelled check is answered after b.txt was added. By then the queue's transaction id is
  // no longer that of a.txt, so its upload never starts, and its run leaves the new list alone.
  expect([await cancelled, await later, names()]).toEqual([false, true, ['b.txt']]);
  expect(sent('ficheros_uploadFile')).toHaveLength(1);
});

// The limit is 10 × 1024 × 1024 bytes, and a file of exactly that size still goes in the
// foreground.
test.each([
  [10_485_760, false],
  [10_485_761, true],
])('a file of %i bytes goes in the background: %s', async (size, inBackground) => {
  const { handle } = await composer();
  // `uploadFile` takes the declared size as it is, while `uploadShareFile` would first measure the
  // three bytes on disk.
  await handle.uploadFile(await picked('a.txt', 'abc', size));
  expect(String(sent('ficheros_uploadFile')[0]?.transactionID).endsWith('_isBigFile')).toBe(inBackground);
});

test('cancelling from the system’s notice frees the composer', async () => {
  const { handle, busyTold } = await composer();
  sandbox.hang('ficheros_uploadFile');
  const upload = handle.uploadFile(await picked('a.txt', 'abc', 20_000_000));
  await expect.poll(() => sent('ficheros_uploadFile')).toHaveLength(1);
  window.quelva.backgroundUpload.notices.at(-1)?.pressCancel();
  // Here the upload itself ends as cancelled, and the run tells it with a toast, not as a failure
  // with an alert.
  expect([await upload, busyTold(), told()]).toEqual([
    false,
    [true, false],
    { alerts: 0, toasts: [t('MSG_subida_cancelada')] },
  ]);
});

test('the session’s end drops the batch without a word', async () => {
  const { handle, names } = await composer();
  sandbox.hang('ficheros_uploadFile');
  const batch = handle.uploadFiles({ files: [await picked('a.txt'), await picked('b.txt')] });
  await expect.poll(() => sent('ficheros_uploadFile')).toHaveLength(1);
  leaveSession('switch');
  // The run looks at the session before it looks at the outcome, so it reports nothing, yet still
  // settles both files as not arrived.
  expect([await batch, names(), told()]).toEqual([false, [], { alerts: 0, toasts: [] }]);
});

// A copy has no transaction id to cancel, so the server may finish it. Its late answer is ignored
// because the cancellation has replaced the job list.
test('a stored file is copied into a chat’s environment, without a net; a cancelled copy is never attached', async () => {
  const { queue, handle, names } = await composer({
    typeFile: typeFiles.chat,
    currentChat: { entorno: { idEntorno: 2 } },
  });
  const file = (name: string) => ({ idFichero: demoFileNamed(sandbox.world, name).idFichero });
  const release = sandbox.hang('ficheros_copiar');
  const cancelled = handle.copyFile(file('Mediciones.csv'));
  await expect.poll(() => sent('ficheros_copiar')).toHaveLength(1);
  queue.cancel();
  release();
  expect([await cancelled, await handle.copyFile(file('Presupuesto.xlsx')), names()]).toEqual([
    false,
    true,
    ['Presupuesto.xlsx'],
  ]);
  expect(sent('ficheros_copiar')[1]).toMatchObject({ tipoFicheroDestino: '10', idEntornoDestino: '2' });
  expect(sent('ficheros_copiar')[1]).not.toHaveProperty('idRed');
});

test('one file of a type that is not wanted stops its whole batch', async () => {
  const { handle } = await composer({ availablesTypes: ['application/x-pkcs12'] });
  // The picked files carry no type, so their names decide. The whole batch is judged before
  // anything is queued, hence not even a.p12 reaches the server's check.
  expect(await handle.uploadFiles({ files: [await picked('a.p12'), await picked('b.txt')] })).toBe(false);
  expect(sent('ficheros_canUploadFile')).toEqual([]);
});
