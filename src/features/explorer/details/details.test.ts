/*
 * Checks which menu options a file is offered, and what the details tell of its place and
 * uploader. The menu is compared as a whole list of ids, so an option too many, one too few or a
 * changed order fails.
 */
import { expect, test } from 'vitest';
import { typeFiles } from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { getUbication, getUploadedBy } from './detailRows';
import { generateOptionsSelect } from './fileOptions';

const editable = { puedeEditar: true, puedeSerFirmado: true, puedePonerTags: true };
const office = { document: { permissions: { edit: true } } };

// The fields are laid over a record that has nothing but an id, and the expected ids are written
// in menu order. The third and fourth rows differ by `idChat` alone: with it, renaming and
// collaborative editing are no longer offered.
test.each<[Partial<FileRecord>, boolean, string]>([
  [{}, false, 'share_file copiar_para_quelva addFastList'],
  [
    { nombre: 'a.PDF', estaQuirbeado: true },
    false,
    'share_file copiar_para_quelva firma_con_autofirma quirbear addFastList',
  ],
  [
    { permisos: editable, ofimatica: office },
    false,
    'share_file copiar_para_quelva editFileName editCollaborativeAccess sign etiquetas addFastList',
  ],
  [
    { permisos: editable, ofimatica: office, idChat: 4 },
    false,
    'share_file copiar_para_quelva sign etiquetas addFastList',
  ],
  [{ permisos: editable }, true, 'firma_con_certificado firma_grafometrica rechazar_firma etiquetas addFastList'],
])('the menu of %j (signing: %s)', (fields, signing, ids) => {
  expect(generateOptionsSelect({ idFichero: 1, ...fields }, signing).map(({ id }) => id)).toEqual(ids.split(' '));
});

test('the person behind an identity is named only to who holds one in the group', () => {
  const file = (personaConIdentidadEnGrupo: boolean): FileRecord => ({
    idFichero: 1,
    tipoArchivo: typeFiles.comment,
    persona: { nombreCompleto: 'Ana Ruiz' },
    identidad: { idIdentidad: 1, nombre: 'Dirección' },
    red: { idRed: 1, nombre: 'Obra' },
    grupo: { idGrupo: 2, nombre: 'Planos', grupoConIdentidades: true, personaConIdentidadEnGrupo },
    rutaCarpeta: [{ nombre: 'A' }, { nombre: 'B' }],
  });
  expect([getUploadedBy(file(false)), getUploadedBy(file(true))]).toEqual(['Dirección', 'Dirección (Ana Ruiz)']);
  // The pattern leaves out the first part, which is a translated text, and checks the order of
  // net, group and folders up to the end.
  expect(getUbication(file(true))).toMatch(/ > Obra > Planos > A > B$/);
});
