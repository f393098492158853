/*
 * Exercises file upload and download over real HTTP against one sandbox. The helpers send a
 * multipart form as the regular account and fetch a stored file as a chosen one; the tests pass
 * the server's name for the file from the first to the second. They cover ownership, byte ranges,
 * broken and slow transfers, refusals and profile pictures.
 */
import { expect, test } from 'vitest';
import type { Who } from '../directory/accounts';
import { VIRUS_MARK } from '../features/files/fileHost';
import { harness } from './harness';

const { sandbox, post } = await harness();

async function upload(name: string, content: string) {
  // No content type is set by hand, because fetch has to write the multipart boundary into that
  // header itself.
  const form = new FormData();
  const fields = { ...sandbox.credentials('regular'), tipoFichero: 4 };
  for (const [field, value] of Object.entries(fields)) form.append(field, String(value));
  form.append('file', new Blob([content]), name);
  return (await fetch(`${sandbox.url}/ficheros_uploadFile`, { method: 'POST', body: form })).json();
}

/**
 * Credentials travel in the query, and the raw response is returned so that tests can read its
 * status and headers as well as its body.
 */
function download(who: Who, fileNameServer: string, headers = {}) {
  const { TOKEN, idPersona } = sandbox.credentials(who);
  const query = new URLSearchParams({ fileNameServer, TOKEN, idPersona: String(idPersona), download: '0' });
  return fetch(`${sandbox.url}/ficheros_getFile?${query}`, { headers });
}

test('an upload comes back byte for byte to its owner, in ranges too, and to nobody else', async () => {
  const { file } = (await upload('Año.TXT', '0123456789')).data.files;
  expect(file).toMatchObject({ originalFileName: 'Año.TXT', extension: 'txt', size: 10 });
  const whole = await download('regular', file.serverFileName);
  expect([whole.headers.get('content-length'), await whole.text()]).toEqual(['10', '0123456789']);
  // Both ends of a range are included, so 2-4 is three bytes out of ten.
  const part = await download('regular', file.serverFileName, { range: 'bytes=2-4' });
  expect([part.headers.get('content-range'), await part.text()]).toEqual(['bytes 2-4/10', '234']);
  expect((await download('manager', file.serverFileName)).status).toBe(403);

  // The single break-off is used up by the next download, which leaves the throttled one after it
  // free to finish.
  sandbox.breakOff('ficheros_getFile', { times: 1 });
  // Reading the body belongs inside the expectation, as a connection may fail after the headers
  // have arrived.
  await expect(download('regular', file.serverFileName).then((response) => response.text())).rejects.toThrow();
  sandbox.throttle('ficheros_getFile', 100);
  expect(await (await download('regular', file.serverFileName)).text()).toBe('0123456789');
});

// HTML and SVG can both carry scripts, which a browser would run if it displayed the file instead
// of saving it.
test.each(['page.html', 'logo.svg'])('%s is never shown in place', async (name) => {
  const { file } = (await upload(name, '<script></script>')).data.files;
  expect((await fetch(file.urlFileTMP)).headers.get('content-disposition')).toMatch(/^attachment/);
});

test('the file host refuses inside a 200', async () => {
  const params = { ...sandbox.credentials('regular'), nombreFichero: 'a.mp4', fileSize: String(2 ** 30) };
  const response = await post('ficheros_canUploadFile', params);
  // The HTTP status says nothing of the refusal; a client has to read the status field in the
  // body.
  expect([response.status, (await response.json()).status]).toEqual([200, 'ERROR']);
  expect(await upload('a.txt', VIRUS_MARK)).toMatchObject({ status: 'ERROR', error: 'El fichero está infectado' });
});

test('pictures of persons, drawn or uploaded, need a token', async () => {
  type Pictured = { urlImagen: string };
  // The address carries a placeholder for the token. The manager's token is put in here, so the
  // picture of another person is loaded.
  const load = ({ urlImagen }: Pictured) => fetch(urlImagen.replace('__TOKEN__', sandbox.credentials('manager').TOKEN));
  const record = await sandbox.callAs<Pictured>('regular', 'personas_getDatosPersonaDeIdPersona', {
    tratarVersion: true,
  });
  // A PNG starts with one byte that is not text, followed by these three letters, hence the slice
  // from 1.
  expect((await (await load(record)).text()).slice(1, 4)).toBe('PNG');
  expect((await fetch(record.urlImagen)).status).toBe(401);

  // The regular account owns this upload, so the manager may not take it as a profile picture.
  const fileName = (await upload('me.png', 'my face')).data.files.file.serverFileName;
  await expect(sandbox.callAs('manager', 'personas_cambiarFotoPerfil', { fileName })).rejects.toThrow('permisos');
  const changed = await sandbox.callAs<Pictured>('regular', 'personas_cambiarFotoPerfil', { fileName });
  expect(await (await load(changed)).text()).toBe('my face');
});
