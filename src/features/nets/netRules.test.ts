/*
 * Checks the rules about nets that need no server: sorting and filtering lists, passwords, packed
 * descriptions, the drafts behind the net form, and the marks of members. The tests call plain
 * functions with small hand-made records and compare whole results. One list of eight nets serves
 * both the orders and the filters, so changing a net there shifts the expected ids of several
 * cases.
 */
import { expect, test } from 'vitest';
import {
  changesOf,
  draftOf,
  draftOver,
  emptyNet,
  type NetDraft,
  type NewNetDraft,
  newNetParams,
} from './components/forms/netDraft';
import { filterNets, type NetFilters, NO_FILTERS } from './components/list/filterNets';
import { getEquiposDeLaRed, getPersonasDeLaRed } from './InvitationsUtils';
import { type NetOrder, sortNets } from './NetUtils';
import { identityName, readMailAccount, readPoll, writeMailAccount } from './packedTexts';
import { isValidPassword } from './passwords';
import type { IdentityRecord, NetRecord } from './records';

const user = { idPersona: 1, redMiQuelva: { idRed: 3 } };
/**
 * Counts by net id. Net 6 has the highest one but is hidden, which separates sorting by
 * notifications from filtering on them.
 */
const notifications = { 5: 2, 6: 9, 8: 1 };
const ofType = (idTipoRed: number) => ({ tipoRed: { idTipoRed } });
/**
 * Each net brings a trait or two that some order or filter looks at: type 1, the user's own
 * personal net and another's, favourite, hidden, muted, tagged. Net 8 has nothing but its
 * notification.
 */
const NETS: NetRecord[] = [
  { idRed: 1, nombre: 'álamo', tagsObj: [{ tag: 'obra' }] },
  { idRed: 2, nombre: 'Entorno', ...ofType(1), oculta: true, silenciada: true },
  { idRed: 3, nombre: 'Mía', ...ofType(4), personaRedPersonal: { idPersona: 1 } },
  { idRed: 4, nombre: 'Ajena', ...ofType(4), personaRedPersonal: { idPersona: 2 } },
  { idRed: 5, nombre: 'Zeta', favorita: true, tagsObj: [{ tag: 'obra', compartido: true }] },
  { idRed: 6, nombre: 'Oculta', favorita: true, oculta: true },
  { idRed: 7, nombre: 'Aaa', silenciada: true },
  { idRed: 8, nombre: 'nueva' },
];
const ids = (nets: NetRecord[]) => nets.map(({ idRed }) => idRed);

// "magic" puts net 2 of type 1 first, then the user's own net 3, favourite 5 and net 8 with its
// notification; muted 7 and hidden 6 close the list. By name, case and accents do not count, so
// "álamo" falls between "Ajena" and "Entorno".
test.each<[NetOrder, number[]]>([
  ['magic', [2, 3, 5, 8, 4, 1, 7, 6]],
  ['notifications', [6, 5, 8, 1, 3, 4, 2, 7]],
  ['name', [7, 4, 1, 2, 3, 8, 6, 5]],
  ['selector', [5, 4, 1, 3, 8, 7, 6, 2]],
])('nets in the order %s', (order, expected) => {
  expect(ids(sortNets(NETS, { user, notifications }, order))).toEqual(expected);
});

// Without filters the hidden nets 2 and 6 drop out, and so does net 4, another person's personal
// net, which asking for type 4 brings back. A tag without `compartido` matches as not shared.
test.each<[Partial<NetFilters>, number[]]>([
  [{}, [1, 3, 5, 7, 8]],
  [{ typeNet: 4 }, [3, 4]],
  [{ favorites: true, hidden: true }, [5, 6]],
  [{ withNotifications: true }, [5, 8]],
  [{ tag: { tag: 'obra', compartido: false } }, [1]],
  [{ tag: { tag: 'obra', compartido: true } }, [5]],
])('the filters %j', (filters, expected) => {
  expect(ids(filterNets({ nets: NETS, filters: { ...NO_FILTERS, ...filters }, notifications, user }))).toEqual(
    expected,
  );
});

// Lengths of 8 and 32 pass while 7 and 33 fail. An accented letter serves in place of a sign, and
// white space is refused, even a line break at the very end.
test.each([
  ['Abcde1!x', true],
  [`Ab1!${'x'.repeat(28)}`, true],
  ['Abcdefé1', true],
  ['Abcd1!x', false],
  [`Ab1!${'x'.repeat(29)}`, false],
  ['Abcdefg1', false],
  ['Abcd efg1', false],
  ['Abcde1!x\n', false],
])('the encryption password %j is valid: %s', (password, valid) => expect(isValidPassword(password)).toBe(valid));

/**
 * The password has a separator inside and another at its end, so a plain split gives more parts
 * than there are fields.
 */
const ACCOUNT = 'a@b.es;imap.b.es;993;1;smtp.b.es;25;0;ana;con;punto;;1;-1';

// The fields before and after the password are counted from both ends and what is left between
// them is the password. A poll's description is likewise all that follows its third ";". An
// identity's name loses ":" and ",", which separate the packed identities.
test('texts packed with ";" keep the ";" of a password and of HTML', () => {
  expect(readMailAccount(ACCOUNT)).toMatchObject({ emailPassword: 'con;punto;', synEmail: true, smtpSslEmail: false });
  expect(writeMailAccount(readMailAccount(ACCOUNT))).toBe(ACCOUNT);
  expect(readPoll('01/02/2026;03/02/2026;7;Opini&oacute;n; y más').descripcionEncuesta).toBe('Opini&oacute;n; y más');
  expect(identityName(' Obra: norte,sur ')).toBe('Obra  norte sur');
});

// The field shows just the text, so putting the same text back is no change, though the stored
// markup differs. A new text is sent with the old dates and number in front, and escaped.
test("a poll's dates are read without markup, and outlive the editing of its description", () => {
  const descripcion = '<p style="color: red;">01/02/2026;&nbsp;03/02/2026;7;Tu <b>opini&oacute;n</b></p>';
  const poll: NetRecord = { idRed: 1, ...ofType(10), descripcion };
  expect(readPoll(descripcion)).toMatchObject({ fechaInicio: '01/02/2026', fechaFin: '03/02/2026' });
  expect(draftOf(poll).descripcion).toBe('Tu opinión');
  expect(changesOf(poll, { descripcion: 'Tu opinión' })).toEqual({});
  expect(changesOf(poll, { descripcion: 'a<b; c' })).toEqual({ descripcion: '01/02/2026;03/02/2026;7;a&lt;b; c' });
});

// Line breaks and signs become HTML on the way out and come back as they were typed. A new net
// must be packed the same way as an edited one.
test('a description keeps its lines and signs through the field', () => {
  const typed = 'Uno\nVer <Plan B> & más';
  const { descripcion } = changesOf({ idRed: 1 }, { descripcion: typed });
  expect(descripcion).toBe('Uno<br>Ver &lt;Plan B&gt; &amp; más');
  expect(draftOf({ idRed: 1, descripcion: String(descripcion) }).descripcion).toBe(typed);
  expect(newNetParams({ ...emptyNet(), idTipoRed: 2, descripcion: typed })).toMatchObject({ descripcion });
});

const saved = [7, 9].map((idIdentidad) => ({ idIdentidad, nombre: `I${idIdentidad}` }));
const talk: NetRecord = { idRed: 1, nombre: 'Obra', descripcion: 'Texto', urlImagen: 'x.png', identidadesRed: saved };
const mail: NetRecord = { idRed: 1, nombre: 'Correo', ...ofType(6), descripcion: ACCOUNT };

// Columns: a title, the stored net, the touched fields and the expected changes. In the identities
// case -1 is sent as 0 for a new one, 9 is renamed with its picture's comma turned into "@", and
// the absent 7 is listed as removed.
test.each<[string, NetRecord, Partial<NetDraft>, object]>([
  ['emptied texts', talk, { nombre: ' ', descripcion: '' }, {}],
  ['a mail net’s name', mail, { nombre: 'Otro' }, { nombre: 'Otro' }],
  [
    'the name of a mail net in its short form',
    { ...mail, descripcion: undefined },
    { nombre: 'Otro' },
    { nombre: 'Otro' },
  ],
  ['a mail switch', mail, { synEmail: false }, { descripcion: { descripcion: ACCOUNT.replace(';1;-1', ';0;-1') } }],
  ['the direction', talk, { oneWay: true }, { setUnidireccionalidad: true }],
  ['both pictures dropped, of which it has one', talk, { imagen: null, imagenPublica: null }, { imagen: null }],
  [
    'identities',
    talk,
    {
      identities: [
        { idIdentidad: -1, nombre: 'Nueva' },
        { idIdentidad: 9, nombre: 'Obra: norte', imagen: 'data:image/jpeg;base64,QQ==' },
      ],
    },
    { identidades: '0:Nueva:0,9:Obra  norte:image/jpeg;base64@QQ==', idsIdentidadesEliminadas: '7' },
  ],
])('an edit of %s sends only that', (_, net, touched, changes) => expect(changesOf(net, touched)).toEqual(changes));

// The user removed 7, added "Nueva" and left 9 alone. Meanwhile 9 was renamed by others and
// "Nueva" was stored as 12. So 7 stays out, 9 takes the newer name, and 12 stands for the added
// one instead of a second copy.
test('identities that were changed lie over what others have made of the rest, and none is made twice', () => {
  const [kept, renamed] = saved as [IdentityRecord, IdentityRecord];
  const made = { idIdentidad: 12, nombre: 'Nueva' };
  const theirs = { ...renamed, nombre: 'Norte' };
  const touched = { identities: [{ idIdentidad: -1, nombre: 'Nueva' }, renamed], identitiesBefore: saved };
  expect(draftOver({ ...talk, identidadesRed: [kept, theirs, made] }, touched).identities).toEqual([theirs, made]);
});

const provider = { nombre: 'Nube', imapEmail: 'i', imapPortEmail: 1, smtpEmail: 's', smtpPortEmail: 2 };

// A text as the expected value is the key of the error message; an object is what would be sent. A
// password goes along for type 2 but not for type 3, and a mail net needs a provider, whose fields
// replace the description that was typed.
test.each<[Partial<NewNetDraft>, unknown]>([
  [{ idTipoRed: 2, encrypted: true }, 'MSG_contrasena_quelva_no_valida_DESC'],
  [
    { idTipoRed: 2, encrypted: true, password: 'Añejo.12' },
    expect.objectContaining({ passwordDeCifrado: 'QcOxZWpvLjEy' }),
  ],
  [
    { idTipoRed: 3, encrypted: true, password: 'Añejo.12' },
    expect.not.objectContaining({ passwordDeCifrado: expect.anything() }),
  ],
  [{ idTipoRed: 6 }, 'MVL_existen_campos_requeridos_vacios'],
  [{ idTipoRed: 6, provider, descripcion: 'x' }, expect.objectContaining({ descripcion: ';i;1;1;s;2;0;;;1;-1' })],
  [{ idTipoRed: 16 }, expect.not.objectContaining({ idPropietario: expect.anything() })],
  [{}, 'MVL_existen_campos_requeridos_vacios'],
])('a new net %j', (draft, expected) => expect(newNetParams({ ...emptyNet(), ...draft })).toEqual(expected));

// Persons 11 and 12 have opposite seats in groups 1 and 5, so reading the wrong group would swap
// their marks.
test('the highest group decides the marks of a person and of a team, and the unknown are left out', () => {
  const currentMembers = {
    matrix: {
      personasPorGrupo: {
        1: { 11: { equipos: { '-1': 1 } }, 12: { invitacion: 1, equipos: { 7: 1 } }, 99: {} },
        5: { 11: { invitacion: 1, equipos: { 8: 1 } }, 12: { equipos: { '-1': 1 } }, 13: { equipos: { 7: 1 } } },
      },
    },
    diccionario: {
      personas: { 11: { idPersona: 11 }, 12: { idPersona: 12 } },
      equipos: { 7: { idEquipo: 7 }, 8: { idEquipo: 8 } },
    },
  };
  // Group 5 has 11 invited through team 8, hence both marks, and 12 on their own account, hence
  // none but the owner's. Persons 13 and 99 are not in the dictionary.
  expect(getPersonasDeLaRed({ currentMembers, net: { idRed: 1, creador: { idPersona: 12 } } })).toEqual({
    11: { idPersona: 11, hasInvitation: true, fromTeam: true },
    12: { idPersona: 12, isNetOwner: true },
  });
  // Team 7 is pending in group 1 but seated in group 5 by person 13, who counts here although the
  // dictionary of people lacks them.
  expect(getEquiposDeLaRed(currentMembers)).toEqual({ 7: { idEquipo: 7 }, 8: { idEquipo: 8, hasInvitation: true } });
});
