/*
 * Checks the helpers that name, address, store and describe files, mostly through tables of an
 * input and its expected result. The cases that need a session open one with signedInStore first,
 * because the descriptions take idEntorno from it.
 */
import { signedInStore } from '@test/store';
import { expect, test } from 'vitest';
import { describeFile, describeFiles } from './attach/describeFile';
import { setChatsKeysNames } from './chatFolders';
import { getTypeFile, getURLFile, whyNotRename } from './FilesUtils';
import { getFileLocalPath, getThumbnailPath, getUbicationFile, normalizeFilename } from './localFiles';

// The second row shows that case is ignored and the first three that variants fold into one
// extension. An extension without a kind of its own, such as dwg, is kept and gets the plain file
// icon.
test.each([
  ['jpeg', 'jpg', 'file-image'],
  ['HTM', 'html', 'file-code'],
  ['log', 'txt', 'file-lines'],
  ['7z', '7z', 'file-zipper'],
  ['dwg', 'dwg', 'file'],
])('the kind of %s is %s, shown as %s', (given, extension, iconName) => {
  expect(getTypeFile(given)).toMatchObject({ extension, iconName });
});

// The two long names sit on either side of the limit: 245 letters plus ".pdf" make 249 and pass,
// 246 make 250 and fail. "VISTA.JPG" passes because both extensions are lowered before they are
// compared. A tab is refused as a character below the space, and "acta" fails last, as its
// extension is empty.
test.each([
  ['acta final.pdf', 'pdf', undefined],
  ['VISTA.JPG', 'JPG', undefined],
  [`${'a'.repeat(245)}.pdf`, 'pdf', undefined],
  [`${'a'.repeat(246)}.pdf`, 'pdf', 'MSG_nombre_del_fichero_demasiado_largo'],
  ['.pdf', 'pdf', 'MSG_el_nombre_del_fichero_no_es_valido'],
  ['a/b.pdf', 'pdf', 'MSG_el_nombre_del_fichero_no_es_valido'],
  ['a\tb.pdf', 'pdf', 'MSG_el_nombre_del_fichero_no_es_valido'],
  ['acta', 'pdf', 'MSG_no_puede_editar_la_extension_del_fichero'],
])('renaming to %s a file of the kind %s meets %s', (name, extension, objection) => {
  expect(whyNotRename(name, extension)).toBe(objection);
});

test('a token with signs is encoded once', () => {
  // The token is given here, so the session's credentials are not consulted and no store is
  // needed. Encoding twice would turn %2B into %252B. Options left out, such as download, come out
  // as 0.
  const address = new URL(getURLFile({ file: { idFichero: 7 }, token: 'a+b/c=', idPersona: 3, preview: true }));
  expect(address.search).toBe('?idFichero=7&idPersona=3&download=0&getPreview=1&TOKEN=a%2Bb%2Fc%3D&marcarReciente=0');
});

test('no name leads a local copy out of its folder, and no two files share one', () => {
  // Both the name and the extension try to climb out. The pattern allows a single segment after
  // downloads, so a slash surviving from either would fail it.
  const hostile = { idFichero: 7, nombre: '../../Año 1.final.pdf', extension: 'pdf/../../x' };
  expect(getFileLocalPath({ file: hostile, isFileInfo: true })).toMatch(/^\/documents\/copies\/downloads\/[^/]+$/);
  expect(getFileLocalPath({ file: { nombre: 'a', nombreServer: '/../b', idChat: '..' } }).split('/')).not.toContain(
    '..',
  );
  // The accent goes, the space becomes an underscore and the name is cut at its first dot, giving
  // Ano_1; then come the id, the signature's state and the extension.
  const signed = { idFichero: 7, nombre: 'Año 1.final.pdf', firma: { estado: 'FIRMADO' } } as const;
  expect(getFileLocalPath({ file: signed, isFileInfo: true })).toMatch(/\/Ano_1_7\(FIRMADO\)\.pdf$/);
  // Two videos share a display name and differ only in their server name, which must be enough to
  // keep their thumbnails apart.
  const [one, other] = ['1.mp4', '2.mp4'].map((nombreServer) =>
    getThumbnailPath({ nombre: 'video.mp4', nombreServer }),
  );
  expect(one).not.toBe(other);
});

// The rows follow the order of preference: a fileName with an extension, then a subject with one,
// then the last part of the path. When none has an extension, the MIME type supplies it, so 12
// becomes 12.pdf; an unknown type leaves the name as it was.
test.each([
  [{ fileName: 'a.pdf', subject: 'b.txt' }, 'a.pdf'],
  [{ fileName: 'a', subject: 'b.txt' }, 'b.txt'],
  [{ subject: 'b', filePath: 'content://media/c.png' }, 'c.png'],
  [{ filePath: 'content://media/12', mimeType: 'application/pdf' }, '12.pdf'],
  [{ fileName: 'a', mimeType: 'x/unknown' }, 'a'],
])('a shared file %j is uploaded as %s', (received, name) => {
  expect(normalizeFilename(received)).toBe(name);
});

const upload = {
  originalFileName: 'informe',
  extension: 'pdf',
  serverFileName: 's.pdf',
  size: 5,
  pathEnGrupo: '',
  folder: { idCarpeta: -1 },
};

test('each composer gets its own fields, and stored files are not described again', async () => {
  await signedInStore({ entorno: { idEntorno: 3 } });
  // The expected text is compared exactly, so the order of the fields counts too. The stored file,
  // known by its idFichero, yields no entry, and idEntorno 3 comes from the session.
  expect(describeFiles([{ idFichero: 9 }, upload], 'activity')).toBe(
    '[{"nombreFichero":"informe.pdf","extensionFichero":"pdf","nombreFicheroServer":"s.pdf","size":5,"idEntorno":3,"esPDFDeFormulario":null,"idCarpeta":-1}]',
  );
  // A task gets the name without its extension, and neither idEntorno nor idCarpeta.
  expect(describeFile(upload, 'task')).toEqual({
    extensionFichero: 'pdf',
    nombreFichero: 'informe',
    nombreFicheroServer: 's.pdf',
    pathEnGrupo: '',
    size: 5,
  });
  // An idEntorno passed by the caller wins over the session's 3.
  expect(describeFile(upload, 'chat', { idEntorno: 8 }).idEntorno).toBe(8);
});

// Readers are left out when they are the whole group. The second row has three ids on both sides,
// so comparing counts alone would wrongly drop the choice; an empty group must not pass for a full
// match either.
test.each([
  ['all of the group', [1, 2, 3], undefined],
  ['as many, but others', [1, 2, 4], [1, 2, 3]],
  ['a group that is not known yet', [], [1, 2, 3]],
])('readers chosen for a file, against %s', (_, ids, sent) => {
  const users = ids.map((idPersona) => ({ idPersona }));
  expect(
    describeFile({ ...upload, personasPuedenVer: [1, 2, 3] }, 'activity', { users, idEntorno: 1 }).personasPuedenVer,
  ).toEqual(sent);
});

test("a chat's title names the folder of its files, which it cannot leave", async () => {
  await signedInStore();
  // The title's leading "../" ends up as "_._", which holds no separator and is no parent segment.
  setChatsKeysNames([{ idChat: 7 }], () => '../Año Nuevo');
  expect(getUbicationFile({ idChat: 7 })).toBe('Chats/_._ano_nuevo');
});
