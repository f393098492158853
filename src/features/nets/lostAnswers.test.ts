/*
 * Puts the writing calls of nets, groups, members, invitations and suggestions into a table of
 * rows for testLostAnswers. A row names a server method, builds the action that uses it in
 * `press`, and reads in `held` what the sandbox then holds. The readers ask the sandbox directly
 * with callAs, so what they report does not depend on the app's store. Rows whose `press` takes
 * the state need their `open` actions to have filled the store first. The closing test covers a
 * case that the table does not: a suggestion that disappeared because someone else had rejected
 * it.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import type { RootState } from '@/core/store/store';
import { demoGroups, demoNets } from '../../../sandbox/features/nets/demoNets';
import * as groups from './actions/groups';
import * as invitations from './actions/invitations';
import * as members from './actions/members';
import { getNetById, getNets } from './actions/nets';
import * as nets from './actions/netWrites';
import { groupFormOf, settingsOf } from './components/forms/groupForm';
import type { GroupRecord, NetMembersMatrixRecord, NetRecord, SuggestionRecord } from './records';

const app = await appOnSandbox();
const { callAs } = app.sandbox;

const idRed = demoNets.lake;
/**
 * The rows depend on the part each person plays in the demo data: NEWCOMER gets invited, PENDING
 * has an invitation to withdraw, OF_TEAM sits in group 4 through a team, and SUGGESTED is the one
 * whose seat in group 4 an accepted suggestion should bring.
 */
const [IRENE, NEWCOMER, PENDING, OF_TEAM, SUGGESTED] = [6, 40, 29, 16, 15];

/**
 * Returns a function, so that the list is asked for when the row is checked and not while the
 * table is being built.
 */
const listed = (fits: (net: NetRecord) => unknown) => async () =>
  (await callAs<NetRecord[]>('manager', 'redes_getRedesDePersona')).filter(fits);
/**
 * Gives the net itself in a list, or an empty list when it is gone or does not fit. Rows that read
 * a field take the first item with `?.` for that reason.
 */
const lake = (fits: (net: NetRecord) => unknown) => listed((net) => net.idRed === idRed && fits(net));
const grouped = (fits: (group: GroupRecord) => unknown) => async () =>
  (await callAs<GroupRecord[]>('manager', 'grupos_getGruposDeRedYPersona', { idRed })).filter(fits);
/**
 * A missing matrix counts as an empty one. Number turns a yes or no into 1 or 0 and leaves a count
 * as it is, so both sorts of reader give a number.
 */
const inMatrix = (count: (matrix: NonNullable<NetMembersMatrixRecord['matrix']>) => unknown) => async () =>
  Number(count((await callAs<NetMembersMatrixRecord>('manager', 'redes_getMatrix', { idRed })).matrix ?? {}));
/**
 * 1 if the person has an entry under the group, else 0. A pending invitation is such an entry too,
 * which is why the invitation rows can use it.
 */
const seat = (idGrupo: number, idPersona: number) =>
  inMatrix(({ personasPorGrupo }) => !!personasPorGrupo?.[idGrupo]?.[idPersona]);
/**
 * Suggestions are filed by group and then by person. The manager's matrix holds a list for each
 * person and the suggesting one a single record; `flat` brings both to the same plain list.
 */
const idsIn = (matrix: NetMembersMatrixRecord<unknown>['matrix']) =>
  Object.values(matrix?.sugerencias ?? {})
    .flatMap((byPerson) => Object.values(byPerson ?? {}).flat())
    .map((suggestion) => (suggestion as SuggestionRecord).idSugerenciaInvitacion);
const ownSuggestions = async () =>
  idsIn((await callAs<NetMembersMatrixRecord>('regular', 'redes_getMatrixSugerir', { idRed })).matrix);

/**
 * Takes the suggestion from the store, so getMembersMatrix must have been dispatched before.
 * Without any suggestion the id is 0.
 */
const firstSuggestion = ({ nets }: RootState) => ({
  idRed,
  idsSugerenciasInvitaciones: idsIn(nets.members?.[idRed]?.matrix)[0] ?? 0,
});

const net = {
  idTipoRed: 2,
  nombre: 'Casa nueva',
  descripcion: '',
  favorita: false,
  color1: '#111111',
  color2: '#FFFFFF',
  imagen: null,
  imagenPublica: null,
  idEntorno: 1,
  idPersonaCreador: 1,
};
/**
 * Shared by the rows that add and edit a group; the editing row recognises its result by this
 * name.
 */
const settings = {
  idRed,
  nombre: 'Cubiertas',
  descripcion: 'De zinc',
  color: '#3b6ff4',
  conAcuseDeRecibo: true,
  conEnvioEmailConPublicacionActividades: false,
};

/**
 * `makes` marks the three rows that create a record. Rows that repeat a method carry a `name` to
 * tell them apart.
 */
const rows: LostAnswer[] = [
  { method: 'redes_addRed', makes: true, press: () => nets.addNet(net), held: listed(() => true) },
  { method: 'redes_clonarRed', makes: true, press: () => nets.cloneNet({ idRed }), held: listed(() => true) },
  { method: 'redes_deleteRed', press: () => nets.deleteNet({ idRed, idEntorno: 1 }), held: listed(() => true) },
  {
    method: 'redes_updateRed',
    press: () => nets.editNet({ idRed, nombre: 'Casa nueva' }),
    held: lake(({ nombre }) => nombre === 'Casa nueva'),
  },
  {
    method: 'redes_updateRed',
    name: 'a new identity',
    // An identity is packed as id, name and picture: id 0 asks for a new one, and a final 0 means
    // that no picture is sent.
    press: () => nets.editNet({ idRed, identidades: '0:Obra:0' }),
    held: async () => (await lake(() => true)())[0]?.identidadesRed,
  },
  {
    method: 'redes_updateRed',
    name: 'the picture of an identity',
    // Replaces the default `open`, so this row starts from the single net and not from the lists
    // of nets and groups.
    open: () => [getNetById({ idRed })],
    press: () =>
      nets.editNet({ idRed, identidades: '1:Equipo de proyecto:image/jpeg;base64@AAAA,2:Oficina técnica:0' }),
    // Counts just the identities with a picture, because their number and names stay the same in
    // this edit.
    held: async () => (await lake(() => true)())[0]?.identidadesRed?.filter(({ imagen }) => imagen),
  },
  {
    method: 'redes_setRedNoFavorita',
    press: () => nets.setFavoriteNet({ idRed, favorite: false }),
    held: lake(({ favorita }) => favorita),
  },
  {
    method: 'redes_setRedOculta',
    press: () => nets.setHiddenNet({ idRed, hidden: true }),
    held: lake(({ oculta }) => oculta),
  },
  {
    method: 'redes_silenciarRed',
    press: () => nets.setMuteNet({ idRed, mute: true }),
    held: lake(({ silenciada }) => silenciada),
  },
  {
    method: 'redes_silenciarRed',
    name: 'a group',
    press: () => nets.setMuteNet({ idRed, idGrupo: 3, mute: true }),
    held: grouped(({ notificaciones }) => notificaciones),
  },
  {
    method: 'redes_setEstadoRed',
    press: () => nets.updateNetStatus({ idRed, estadoRed: 2 }),
    held: lake(({ redObsoleta }) => redObsoleta),
  },
  {
    method: 'redes_hacerVIP',
    // Granting the role should raise this count by one, so the reader need not name the person.
    press: () => members.toggleVIPNet({ idRed, idsPersonasModificadas: IRENE, doVIP: true }),
    held: inMatrix(({ vips }) => Object.keys(vips ?? {}).length),
  },
  {
    method: 'redes_abandonarRed',
    name: 'somebody else',
    press: () => members.leaveNet({ idRed, idPersonaEliminada: IRENE, idEquipo: -1 }),
    held: seat(2, IRENE),
  },
  {
    method: 'redes_abandonarRed',
    // Person 1 is the manager, who is also the reader of the list, so leaving makes the net drop
    // out of it.
    press: () => members.leaveNet({ idRed: demoNets.market, idPersonaEliminada: 1 }),
    held: listed(() => true),
  },

  {
    method: 'grupos_addGrupo',
    makes: true,
    press: () => groups.addGroupToNet({ ...settings, idTipoGrupo: 1, idPersonaCreador: 1 }),
    held: grouped(() => true),
  },
  {
    method: 'grupos_updateGrupo',
    press: () => groups.editGroupToNet({ ...settings, idGrupo: 4 }),
    held: grouped(({ nombre }) => nombre === 'Cubiertas'),
  },
  {
    method: 'grupos_updateGrupo',
    name: 'only the ratings of a support group',
    // An edit sends all the settings of a group, so they are taken from the stored group, which
    // the default `open` has loaded. `datosSoporte` is spread last to replace the ratings that
    // came with the others.
    press: (state) => {
      const group = state.groups.groups?.[idRed]?.find(({ idGrupo }) => idGrupo === demoGroups.lakeSupport.idGrupo);
      const datosSoporte = { arrayPuntuaciones: [2], idRed, idGrupo: 2 };
      return groups.editGroupToNet({ ...settingsOf(groupFormOf(group)), ...demoGroups.lakeSupport, datosSoporte });
    },
    held: grouped(({ datosSoporte }) => String(datosSoporte?.arrayPuntuaciones) === '2'),
  },
  {
    method: 'grupos_deleteGrupo',
    press: () => groups.deleteGroupToNet({ idRed, idGrupo: 4 }),
    held: grouped(() => true),
  },
  {
    method: 'grupos_modificarOrdenGrupos',
    // Groups 1 and 2 change places, so group 1 is expected to have `orden` 2.
    press: () => groups.sortGroupsNet({ idRed, idsGrupos: '2,1,3,4,5,6,7,8,9,10,11,12' }),
    held: grouped(({ idGrupo, orden }) => idGrupo === 1 && orden === 2),
  },
  {
    method: 'grupos_abandonarGrupo',
    press: () => groups.leaveGroup({ idRed, idGrupo: 4, idPersonaEliminada: IRENE }),
    held: seat(4, IRENE),
  },
  {
    method: 'grupos_abandonarGrupo',
    name: 'somebody who came with a team',
    press: () => groups.leaveGroup({ idRed, idGrupo: 4, idPersonaEliminada: OF_TEAM }),
    held: seat(4, OF_TEAM),
  },
  {
    method: 'grupos_asignarIdentidadPersonaGrupo',
    press: () => groups.addIdentityToPersonGroup({ idRed, idGrupo: 6, idIdentidad: 1, idPersonaAsignada: IRENE }),
    held: inMatrix(({ personasPorGrupo }) => personasPorGrupo?.[6]?.[IRENE]?.idIdentidad === 1),
  },

  {
    method: 'invitaciones_invitarARed',
    // The pairs are person and team, with -1 for no team. No group is named, and the seat is
    // looked for in group 1.
    press: () => invitations.sendInvitationToNet({ idRed, personasInvitadas: `${NEWCOMER}:-1` }),
    held: seat(1, NEWCOMER),
  },
  {
    method: 'invitaciones_invitarAGrupo',
    // With a group the packing becomes person, group, team: "40:4:-1" invites person 40 to group 4
    // without a team.
    press: () => invitations.sendInvitationToGroupNet({ idRed, personasInvitadas: `${NEWCOMER}:4:-1` }),
    held: seat(4, NEWCOMER),
  },
  {
    method: 'invitaciones_eliminarInvitacionesARed',
    press: () => invitations.deleteInvitationToNet({ idRed, datosInvitaciones: `${PENDING}:-1` }),
    held: seat(1, PENDING),
  },
  {
    method: 'invitaciones_eliminarInvitacionesAGrupo',
    press: () => invitations.deleteInvitationToNetGroup({ idRed, datosInvitaciones: `${PENDING}:1:-1` }),
    held: seat(1, PENDING),
  },
  {
    method: 'invitaciones_eliminarInvitacionesAGrupo',
    name: 'of somebody invited with a team',
    // Invited through team 1 but withdrawn below with -1, so the two calls name different teams
    // for the same seat.
    open: () => [invitations.sendInvitationToGroupNet({ idRed, personasInvitadas: `${NEWCOMER}:4:1` })],
    press: () => invitations.deleteInvitationToNetGroup({ idRed, datosInvitaciones: `${NEWCOMER}:4:-1` }),
    held: seat(4, NEWCOMER),
  },
  {
    method: 'invitaciones_aceptarSugerenciaInvitacion',
    open: () => [members.getMembersMatrix({ idRed })],
    press: (state) => invitations.acceptSuggestInvitation(firstSuggestion(state)),
    held: seat(4, SUGGESTED),
  },
  {
    method: 'invitaciones_rechazarSugerenciaInvitacion',
    // The matrix has to be in the store before `press` can find a suggestion's id.
    open: () => [members.getMembersMatrix({ idRed })],
    press: (state) => invitations.rejectSuggestInvitation(firstSuggestion(state)),
    held: inMatrix((matrix) => idsIn(matrix).length),
  },
  {
    method: 'invitaciones_eliminarSugerenciaInvitaciones',
    who: 'regular',
    // The suggesting user's matrix is kept in `suggesMembers`, apart from the `members` that
    // firstSuggestion reads.
    open: () => [members.getSuggestMembersMatrix({ idRed })],
    press: (state) =>
      invitations.deleteSuggestNetGroupsInvitation({
        idRed,
        idsSugerenciasInvitaciones: idsIn(state.nets.suggesMembers?.[idRed]?.matrix)[0] ?? 0,
      }),
    held: ownSuggestions,
  },
  {
    method: 'invitaciones_sugerirInvitacion',
    who: 'regular',
    press: () => invitations.suggestNetGroupsInvitation({ idRed, idsPersonasSugeridas: `${NEWCOMER}:4` }),
    held: ownSuggestions,
  },
];

// The row is spread last, so its own `who` or `open` replaces the default entirely; nothing is
// merged.
testLostAnswers(
  app,
  rows.map((row) => ({
    who: 'manager',
    open: () => [getNets(), groups.getGroupsByNet({ idRed })],
    ...row,
  })),
);

test('a suggestion that a colleague has rejected never passes for accepted', async () => {
  const { dispatch, getState } = await app.signIn('manager');
  await dispatch(members.getMembersMatrix({ idRed }));
  const suggestion = firstSuggestion(getState());
  // Goes straight to the sandbox, so the store still shows the suggestion as open.
  await callAs('manager', 'invitaciones_rechazarSugerenciaInvitacion', suggestion);
  // The suggestion is missing from the matrix by now, which is also how an accepted one would
  // look. With the answer lost, that absence must not be taken for success.
  app.sandbox.fail('invitaciones_aceptarSugerenciaInvitacion', { http: 502, error: null, times: 1 });
  expect(await dispatch(invitations.acceptSuggestInvitation(suggestion))).toMatchObject({ ok: false });
});
