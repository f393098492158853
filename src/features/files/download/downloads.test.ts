/*
 * Checks downloads against a sandbox server, from the request to the file on disk, the download
 * manager's state and the person's copy. Each test signs in through `open`, which looks a demo
 * file up by name and gives what is needed to download it and watch the result. The sandbox can
 * break off, refuse or hold back an answer, and its record of calls tells what the server was
 * asked. Tests that count calls need that record to hold only their own.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, onTestFinished, test } from 'vitest';
import { wipeOwnFiles } from '@/core/storage/ownFiles';
import { afterAction } from '@/core/store/afterAction';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { leaveSession } from '@/service/leaveSession';
import { demoFileNamed } from '../../../../sandbox/features/files/demoFiles';
import { getFilesById } from '../getFilesById';
import { existsLocalFile, getFileLocalPath, hasFreshCopy } from '../localFiles';
import { cancelDownload, handeDownloadFile } from './downloads';
import { handleFileViewer } from './handleFileViewer';

const { sandbox, signIn } = await appOnSandbox();

const GET_FILE = 'ficheros_getFile';

/**
 * `download` and `manager` are functions, so a test can ask several times and read the state as it
 * is at that moment. A demo file that cannot be read throws here, and so is not mistaken for a
 * failed download.
 */
async function open(name: string) {
  const { dispatch, getState } = await signIn();
  const stored = demoFileNamed(sandbox.world, name);
  const found = await dispatch(getFilesById({ idFichero: stored.idFichero }));
  if (!found.ok || !found.data) throw new Error(`${name} cannot be read`);
  const file = found.data;
  const path = getFileLocalPath({ file, isFileInfo: true });
  return {
    file,
    path,
    stored,
    download: () => dispatch(handeDownloadFile(file)),
    manager: () => getState().downloadManager,
  };
}

test('a file arrives whole, once for two who ask, with a copy for the person; a sign-out wipes the app’s own', async () => {
  const { file, path, stored, download, manager } = await open('Encargo profesional.pdf');
  // The second call finds the first in the map of running downloads and waits for the same
  // outcome.
  expect(await Promise.all([download(), download()])).toEqual([
    { ok: true, data: path },
    { ok: true, data: path },
  ]);
  expect(await files.read(path, 'base64')).toBe(stored.bytes.toString('base64'));
  // `toMatchObject` also compares the length of an array, so this proves that a single request was
  // sent for the two.
  expect(sandbox.calls(GET_FILE).map(({ params }) => params)).toMatchObject([
    { download: '1', marcarReciente: '1', firmado: 'true' },
  ]);
  expect(manager()).toMatchObject({
    downloadingFiles: [],
    downloadFiles: { [file.idFichero]: { progress: 1, pathToShow: path } },
  });
  // The space became an underscore in `normalizeFileName`, and the folder comes from
  // `getUbicationFile`.
  expect(window.quelva.openFile.saved.at(-1)).toBe('Quelva/Actividades/Encargo_profesional.pdf');

  await wipeOwnFiles();
  expect(await existsLocalFile(path)).toBe(false);
});

// With `times: 1` only the first request is spoilt, so the second download in the test can
// succeed. The 200 has to be recognised by its body, in `isRefusal`, while the 502 fails by its
// status; the person reads the same text in all three cases.
test.each<[string, () => unknown]>([
  ['half of the bytes', () => sandbox.breakOff(GET_FILE, { times: 1 })],
  ['a refusal inside a 200', () => sandbox.fail(GET_FILE, { http: 200, times: 1 })],
  ['a busy server', () => sandbox.fail(GET_FILE, { http: 502, error: null, times: 1 })],
])('%s never passes for the file, which can be asked for again at once', async (_, spoil) => {
  const { file, path, download, manager } = await open('Memoria del proyecto.pdf');
  spoil();
  expect(await download()).toMatchObject({ ok: false });
  // Bytes are first written under a temporary name in this folder. It must be empty again, as
  // `downloadTo` deletes that file however it ends.
  expect([await existsLocalFile(path), await files.list('/cache/downloading')]).toEqual([false, []]);
  expect(manager().downloadFiles[file.idFichero]).toMatchObject({
    progress: 0,
    error: t('MSG_no_se_ha_podido_descargar_el_archivo'),
  });
  expect(await download()).toMatchObject({ ok: true });
});

// A short body is parsed in search of a refusal, but counts as one only if its `status` is
// 'ERROR'. The mail is the second request, hence index 1.
test('a short JSON file is a file like any other, and a mail is fetched for showing', async () => {
  expect(await (await open('Capítulos.json')).download()).toMatchObject({ ok: true });
  await (await open('Licencia concedida.eml')).download();
  expect(sandbox.calls(GET_FILE)[1]?.params.download).toBe('0');
});

// The infected file is turned down before any request. The package's display name has its
// extension in capitals, so that spelling is covered too.
test('an infected file is not even asked for, and a package is never opened', async () => {
  const { download } = await open('Factura sospechosa.pdf');
  expect([(await download()).ok, sandbox.calls(GET_FILE)]).toEqual([false, []]);
  await files.write('/cache/a.apk', 'PK');
  expect(await handleFileViewer({ path: '/cache/a.apk', displayName: 'a.APK' })).toBe(false);
});

// Progress is rounded to hundredths and a repeated value is skipped: 0.396 and 0.404 both give
// 0.4, reported once. As 0 is where it starts, it is not reported, which leaves 0.01 to 1, at most
// 100 values.
test('a large file reports each hundredth at most once', async () => {
  const { download } = await open('Reunión con el cliente.wav');
  const reported: number[] = [];
  // What `afterAction` gives back runs when the test is over, so the listener does not outlast it.
  onTestFinished(
    afterAction('DOWNLOAD_MANAGER_ADD_PROGRESS', ({ progress }: { progress: number }) => void reported.push(progress)),
  );
  await download();
  expect(reported.at(-1)).toBe(1);
  expect(reported).toEqual([...new Set(reported)]);
  expect(reported.length).toBeLessThanOrEqual(100);
});

test('a cancelled download says so; one that the session’s end cuts off leaves nothing to the next person', async () => {
  const { file, path, download, manager } = await open('Memoria del proyecto.pdf');
  const release = sandbox.hang(GET_FILE);
  const cancelled = download();
  // This works without waiting for the request, because the download is entered in the map before
  // `download()` returns.
  cancelDownload(file.idFichero);
  expect(await cancelled).toMatchObject({ failure: { kind: 'cancelled' } });
  expect(manager().downloadFiles[file.idFichero]?.error).toBe(t('MSG_descarga_cancelada'));

  const asked = sandbox.calls(GET_FILE).length;
  const cutOff = download();
  // The session must end while the server holds the request, so the test first waits for one call
  // more than before.
  await expect.poll(() => sandbox.calls(GET_FILE).length).toBeGreaterThan(asked);
  const before = manager();
  leaveSession('switch');
  release();
  expect(await cutOff).toMatchObject({ failure: { kind: 'cancelled' } });
  // Compared by identity: an entry written after the session's end would have made a new state
  // object.
  expect(manager()).toBe(before);
  expect(await existsLocalFile(path)).toBe(false);
});

// A size that differs by one byte stands for the online edit, and is enough to make the copy
// stale.
test('the copy of an office file counts until the file is edited online', async () => {
  const { file, download } = await open('Presupuesto.xlsx');
  await download();
  expect(await hasFreshCopy(file)).toBe(true);
  expect(await hasFreshCopy({ ...file, size: Number(file.size) + 1 })).toBe(false);
});
