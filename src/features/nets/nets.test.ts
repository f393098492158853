/*
 * Runs the actions of nets, groups, teams and members against the sandbox server and looks at what
 * ends up in the store. The first tests deal with timing and failure: late lists, lost answers,
 * refused changes and sessions that end. The later ones drive the modes for members through
 * `managing`, which loads the matrix, builds a mode from the current store and sends its steps
 * followed by a new read. Because a mode is a snapshot, those tests build it again after each
 * save.
 */
import { appOnSandbox } from '@test/sandbox';
import { renderHook } from '@testing-library/react';
import { createElement, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import * as toast from '@/components/ui/overlays/showToast';
import type { AppStore, RootState } from '@/core/store/store';
import { getTeam, getTeams, removeMemberTeam } from '@/features/people/actions/teams';
import { t } from '@/i18n';
import { leaveSession } from '@/service/leaveSession';
import { DEMO_NET_KEY, demoNets } from '../../../sandbox/features/nets/demoNets';
import { deleteGroupToNet, getGroupsByNet, leaveGroup, sortGroupsNet } from './actions/groups';
import { getMembersMatrix, getSuggestMembersMatrix, leaveNet } from './actions/members';
import { checkNetEncryptedPassword, psd2GetMoves } from './actions/netServices';
import { getNetById, getNets } from './actions/nets';
import { editNet, setFavoriteNet } from './actions/netWrites';
import { useNet } from './hooks';
import { changeMembers, getEquiposDeLaRed, getPersonasDeLaRed, rolesOf } from './InvitationsUtils';
import { identityMode, type Mode, suggestMode, supervisorsMode, teamMode, userMode } from './memberModes';
import type { NetRecord } from './records';
import type { Member, MemberTeam } from './routes';
import { openWebMail } from './webMail';

const { sandbox, signIn } = await appOnSandbox();

const idRed = demoNets.lake;
/**
 * Just enough of a net for the members' helpers: its id, and person 1 as the owner.
 */
const net: NetRecord = { idRed, creador: { idPersona: 1 } };
const [IRENE, VIP, PENDING, SUGGESTED] = [6, 14, 29, 15];

/**
 * Undefined both when the net is not in the list and when no list has been read, so tests load the
 * list first.
 */
const listed = ({ getState }: AppStore, id = idRed) => getState().nets.nets?.find((one) => one.idRed === id);

test('a removal takes the net only from the list of who was removed', async () => {
  const store = await signIn('manager');
  await store.dispatch(getNets());
  // The manager removes somebody else here and themselves below, so the net must stay in the list
  // in the first case and go in the second.
  expect((await store.dispatch(leaveNet({ idRed, idPersonaEliminada: IRENE, idEquipo: -1 }))).ok).toBe(true);
  await store.dispatch(leaveNet({ idRed: demoNets.market, idPersonaEliminada: 1 }));
  expect([!!listed(store), !!listed(store, demoNets.market)]).toEqual([true, false]);
});

test('members that come without their table tell nothing about a removal', async () => {
  const { dispatch } = await signIn('manager');
  sandbox.fail('redes_abandonarRed', { http: 502, error: null });
  // The call fails without an error text, and the members read back to find out what happened are
  // empty too. With no proof that the person is gone, the result has to be a failure.
  sandbox.alter('redes_getMatrix', () => null);
  expect(await dispatch(leaveNet({ idRed, idPersonaEliminada: IRENE, idEquipo: -1 }))).toMatchObject({ ok: false });
});

test('a late list undoes no mark, and neither a calendar’s nets nor a missing net touch the list', async () => {
  const store = await signIn('manager');
  await store.dispatch(getNets());
  // Holds back the answer to the second read, so that the change of favourite is made while the
  // read is under way.
  const release = sandbox.holdAnswer('redes_getRedesDePersona');
  const late = store.dispatch(getNets({ simplificado: 1 }));
  // Waits until the second request has really gone out; otherwise the mark could be set first and
  // nothing would be late.
  await expect.poll(() => sandbox.calls('redes_getRedesDePersona')).toHaveLength(2);
  await store.dispatch(setFavoriteNet({ idRed, favorite: false }));
  release();
  await late;
  expect(listed(store)?.favorita).toBe(false);

  // Kept to compare by identity below: even an equal copy of the list would fail, since neither
  // call may touch it.
  const { nets } = store.getState().nets;
  await store.dispatch(getNets({ paraElegirCalendario: 1, idTipoRed: 11 }));
  // A net that cannot be found is a good answer with null data, not an error.
  expect(await store.dispatch(getNetById({ idRed: demoNets.foreign }))).toEqual({ ok: true, data: null });
  expect(store.getState().nets.nets).toBe(nets);
  expect(store.getState().nets.resourceNetsToCalendar).toMatchObject([{ idRed: demoNets.warehouse }]);
});

// Each case gives the list to read, a change that removes something from it, and a selector for
// the removed thing. `reread` is the fresh read after the change and is the list itself unless a
// case names another, as the teams do with a single team.
test.each([
  {
    what: 'the members of a net',
    method: 'redes_getMatrix',
    list: getMembersMatrix({ idRed }),
    change: leaveGroup({ idRed, idGrupo: 4, idPersonaEliminada: IRENE }),
    shown: ({ nets }: RootState) => nets.members?.[idRed]?.matrix?.personasPorGrupo?.[4]?.[IRENE],
  },
  {
    what: 'the groups of a net',
    method: 'grupos_getGruposDeRedYPersona',
    list: getGroupsByNet({ idRed }),
    change: deleteGroupToNet({ idRed, idGrupo: 4 }),
    shown: ({ groups }: RootState) => groups.groups?.[idRed]?.find(({ idGrupo }) => idGrupo === 4),
  },
  {
    what: 'the teams',
    method: 'equipos_getEquiposDePersona',
    list: getTeams(),
    change: removeMemberTeam({ idEquipo: 1, idPersonaIntegrante: 16 }),
    reread: getTeam({ idEquipo: 1 }),
    shown: ({ teams }: RootState) => teams.teams?.[0]?.integrantes?.find(({ idPersona }) => idPersona === 16),
  },
])('a late list of $what brings nothing back', async ({ method, list, change, reread = list, shown }) => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(list);
  // Shows that the thing is there to begin with; without this the last expectation could pass on
  // an empty store.
  expect(shown(getState())).toBeDefined();
  // Holds a single answer, so the late read waits while the reread with the same method gets
  // through.
  const release = sandbox.holdAnswer(method, { times: 1 });
  const late = dispatch(list);
  await expect.poll(() => sandbox.calls(method)).toHaveLength(2);
  await dispatch(change);
  // The newer read is finished before the older one is let go, so the older answer is the last to
  // arrive and must be dropped.
  await dispatch(reread);
  release();
  await late;
  expect(shown(getState())).toBeUndefined();
});

test('a screen that was opened with a net shows its new name, although the list of nets was never read', async () => {
  const store = await signIn('manager');
  // The net comes from a read by id, as for a screen opened directly; the list stays null up to
  // the end of the test.
  const { data: opened } = (await store.dispatch(getNetById({ idRed }))) as { data: NetRecord };
  await store.dispatch(editNet({ idRed, nombre: 'Casa de la Orilla' }));
  const { result } = renderHook(() => useNet(opened), {
    wrapper: ({ children }: { children: ReactNode }) => createElement(Provider, { store, children }),
  });
  // Just the name differs from the opened net, so the fresher copy has to be complete and not
  // merely the edited fields.
  expect(result.current.net).toEqual({ ...opened, nombre: 'Casa de la Orilla' });
  expect(store.getState().nets.nets).toBeNull();
});

test('a synchronisation that ends before its call is answered stays ended', async () => {
  const { dispatch, getState } = await signIn();
  const progress = () => Object.values(getState().unattendedProcess.progress);
  // The synchronisation can report its progress while the answer to the call that started it is
  // still held.
  const release = sandbox.holdAnswer('psd2_movimientos2Actividades');
  const started = dispatch(psd2GetMoves({ idRed: demoNets.financial, passwordDeCifrado: DEMO_NET_KEY }));
  await expect.poll(progress, { timeout: 10_000 }).toEqual([100]);
  release();
  expect((await started).ok).toBe(true);
  // The late answer must not start the progress again or take it back.
  expect(progress()).toEqual([100]);
});

test('a call whose failures the screen tells still lets the app notice an expired session', async () => {
  const { dispatch, getState } = await signIn();
  const check = checkNetEncryptedPassword({ idRed: demoNets.encrypted, passwordDeCifrado: DEMO_NET_KEY });
  // An ordinary error stays with the screen that made the call, so the global error remains empty.
  sandbox.fail('redes_testPasswordDeCifrado', { times: 1, error: 'Ahora no' });
  await dispatch(check);
  expect(getState().errors.globalError).toBeFalsy();
  // An error about the token concerns the whole session and must reach the global error, even
  // though this call keeps its other failures to itself.
  sandbox.fail('redes_testPasswordDeCifrado', { times: 1, error: 'TOKEN inválido' });
  await dispatch(check);
  expect(getState().errors.globalError).toBe('TOKEN inválido');
});

test('a refused order of groups goes back', async () => {
  const { dispatch, getState } = await signIn('regular');
  const contests = demoNets.contests;
  const order = () => getState().groups.groups?.[contests]?.map(({ idGrupo }) => idGrupo);
  await dispatch(getGroupsByNet({ idRed: contests }));
  // Sets a known order that the server accepts, so that going back can be told from falling back
  // to the order first read.
  await dispatch(sortGroupsNet({ idRed: contests, idsGrupos: '1,4,2,3' }));
  sandbox.fail('grupos_modificarOrdenGrupos');
  const refused = dispatch(sortGroupsNet({ idRed: contests, idsGrupos: '1,3,4,2' }));
  // Looked at before the answer is awaited: the new order shows at once and is taken back only on
  // refusal.
  expect(order()).toEqual([1, 3, 4, 2]);
  await refused;
  expect(order()).toEqual([1, 4, 2, 3]);
});

test('the mail client’s cookies are set whole, and end with the session', async () => {
  const { dispatch } = await signIn('manager');
  await dispatch(openWebMail({ idRed: demoNets.mail }));
  // The value ends in "==", which would be lost if the cookie were cut at an equals sign.
  expect(document.cookie).toMatch(/correo_clave=\w+==/);
  // After the session ends the cookie may linger with an empty value, so the pattern looks for a
  // first character.
  leaveSession('switch');
  expect(document.cookie).not.toMatch(/correo_clave=\w/);
});

/**
 * Signs in as manager, reads the lake's members and gives helpers that look at the store anew on
 * each call. A value from `person` or `team` does not follow later changes, so it has to be asked
 * for again.
 */
async function managing() {
  const { dispatch, getState } = await signIn('manager');
  const reread = getMembersMatrix({ idRed });
  await dispatch(reread);
  const members = () => getState().nets.members?.[idRed] ?? {};
  const me = getState().user.user;
  return {
    members,
    // The cast hides that `member` is undefined once the person is out of the net, which is how
    // the tests recognise a removal.
    person: (id: number) => ({
      net,
      me,
      members: members(),
      member: getPersonasDeLaRed({ currentMembers: members(), net })[id] as Member,
    }),
    team: () => ({ net, me, members: members(), member: getEquiposDeLaRed(members())[1] as MemberTeam }),
    // The ids are all the ticks wanted, not the changes: saving 3 and 12 also drops whatever else
    // was ticked.
    save: (mode: Mode, ...ids: number[]) => dispatch(changeMembers(mode.steps(new Set(ids)), reread)),
    // A mode that offers no removal gives no steps, so nothing but the new read can follow.
    remove: (mode: Mode) => dispatch(changeMembers(mode.removal?.steps ?? [], reread)),
  };
}

const ticked = ({ rows }: Mode) => rows.filter(({ checked }) => checked).map(({ id }) => id);

test('a change whose members cannot be read again is a success, and says that the list is old', async () => {
  const { person, save } = await managing();
  const told = vi.spyOn(toast, 'showToast').mockReturnValue();
  // Set after the members were loaded, so it hits the read that follows the change and not the
  // first one.
  sandbox.fail('redes_getMatrix', { http: 502, error: null });
  expect((await save(userMode(person(IRENE)), 3, 12)).ok).toBe(true);
  // The change itself went through, so the user gets this one message instead of an error.
  expect(told.mock.calls.map(([text]) => text)).toEqual([t('MVL_guardado_sin_actualizar')]);
});

// The same ticks lead to different calls: a member leaves groups and net, while somebody invited
// has invitations withdrawn.
test.each([
  ['a member', IRENE, 'grupos_abandonarGrupo', 'redes_abandonarRed'],
  ['somebody invited', PENDING, 'invitaciones_eliminarInvitacionesAGrupo', 'invitaciones_eliminarInvitacionesARed'],
])('%s changes groups and is removed', async (_, id, leavesGroup, leavesNet) => {
  const { person, save, remove } = await managing();
  expect((await save(userMode(person(id)), 3, 12)).ok).toBe(true);
  expect(ticked(userMode(person(id)))).toEqual([3, 12]);
  // Group 12 alone is in the invitation, as the person was in group 3 already.
  expect(sandbox.calls('invitaciones_invitarAGrupo')).toMatchObject([{ params: { personasInvitadas: `${id}:12:-1` } }]);
  expect(sandbox.calls(leavesGroup)).not.toEqual([]);

  // The mode is built from the new members, so the removal matches the seats as the save has left
  // them.
  await remove(userMode(person(id)));
  expect(sandbox.calls(leavesNet)).toHaveLength(1);
  expect(person(id).member).toBeUndefined();
});

test('a team changes groups, and its removal leaves those who are in the net on their own account', async () => {
  const { person, team, save, remove } = await managing();
  expect(ticked(teamMode(team()))).toEqual([2, 3, 4]);
  // Keeps group 2, adds 5, and leaves 3 and 4.
  await save(teamMode(team()), 2, 5);
  expect(ticked(teamMode(team()))).toEqual([2, 5]);

  expect((await remove(teamMode(team()))).ok).toBe(true);
  // Person 16 was in the net through the team and goes with it. Person 2 has a seat of their own
  // and stays.
  expect([team().member, person(16).member, person(2).member.idPersona]).toEqual([undefined, undefined, 2]);
});

test('a team’s removal that fails half way goes on with those who are left', async () => {
  const { team, remove } = await managing();
  // Kept from before the failure, so that the second try has the same team even though some of its
  // people are already out.
  const { member } = team();
  const removed = () => sandbox.calls('redes_abandonarRed').map(({ params }) => params.idPersonaEliminada);
  let calls = 0;
  // Refuses the second removal only: the first person is out by then and the rest have not been
  // asked.
  sandbox.fail('redes_abandonarRed', { when: () => ++calls === 2 });
  expect((await remove(teamMode(team()))).ok).toBe(false);
  expect((await remove(teamMode({ ...team(), member }))).ok).toBe(true);
  // The second try begins with the person who was refused and skips the first, because the mode
  // filters out those without a seat through the team.
  const [first, refused, ...rest] = removed();
  expect(rest[0]).toBe(refused);
  expect(rest).not.toContain(first);
  expect(team().member).toBeUndefined();
});

test('an identity is offered in the groups that have one', async () => {
  const { person, save } = await managing();
  expect(identityMode(person(IRENE)).rows.map(({ id }) => id)).toEqual([6, 7]);
  await save(identityMode(person(IRENE)), 6, 7);
  // Unticks group 6, whose identity is taken away, while that of group 7 is assigned again.
  await save(identityMode(person(IRENE)), 7);
  expect(ticked(identityMode(person(IRENE)))).toEqual([7]);
  // Somebody who has not accepted the invitation yet cannot be given an identity, and the mode
  // says why.
  expect(identityMode(person(PENDING)).refusal).toBeTruthy();
});

test('a change of role that fails half way is a failure, and the next try sends only the rest', async () => {
  const { members, person, save } = await managing();
  // The row's id in supervisorsMode, which is the role's place in ROLE_NAMES.
  const SUPERVISOR = 1;
  sandbox.fail('redes_hacerNoVIP', { times: 1 });
  expect((await save(supervisorsMode(person(VIP)), SUPERVISOR)).ok).toBe(false);
  // The withdrawal of VIP comes first and failed, so the new role was never asked for.
  expect(sandbox.calls('redes_hacerSupervisor')).toEqual([]);

  sandbox.fail('redes_hacerSupervisor', { times: 1 });
  expect((await save(supervisorsMode(person(VIP)), SUPERVISOR)).ok).toBe(false);
  expect((await save(supervisorsMode(person(VIP)), SUPERVISOR)).ok).toBe(true);
  // One failed and one successful withdrawal. The third try finds the person without a role and
  // sends the grant alone, so there is no third.
  expect(sandbox.calls('redes_hacerNoVIP')).toHaveLength(2);
  expect(rolesOf(members(), { idPersona: VIP })).toEqual(['supervisor']);
});

test('suggestions are added and withdrawn, and none goes out for a group that the person is in', async () => {
  const { dispatch, getState } = await signIn('regular');
  const reread = getSuggestMembersMatrix({ idRed });
  await dispatch(reread);
  // Reads the store on each call, so the same helper shows the state before and after the change.
  const modeOf = (idPersona: number) =>
    suggestMode({ net, members: getState().nets.suggesMembers?.[idRed] ?? {}, member: { idPersona } });

  expect(ticked(modeOf(SUGGESTED))).toEqual([4, 5]);
  // Group 5 is in both sets and needs no call; 4 is withdrawn and 9 suggested.
  await dispatch(changeMembers(modeOf(SUGGESTED).steps(new Set([5, 9])), reread));
  expect(ticked(modeOf(SUGGESTED))).toEqual([5, 9]);
  // Irene's ticks include groups that she is in. Handing them back unchanged must yield no calls,
  // so those locked rows cannot turn into suggestions.
  expect(modeOf(IRENE).steps(new Set(ticked(modeOf(IRENE))))).toEqual([]);
});
