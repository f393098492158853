/*
 * Runs the changes to teams, skills and personal status through a shared test of lost answers,
 * against a sandbox instead of a real server. Each case names the server method, the action that
 * calls it and a `held` function that reads back what the server has kept. A separate test covers
 * a removal whose outcome the team's record cannot settle.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import type { PersonRecord } from '@/core/records';
import { setPersonalStatus } from './actions/personalStatus';
import { getSkillsByUser, updateOwnSkills } from './actions/skills';
import * as teams from './actions/teams';
import type { TeamRecord } from './records';

const app = await appOnSandbox();
/**
 * `held` asks the sandbox directly as a given person, so it sees the server's data and not the
 * app's store.
 */
const { callAs } = app.sandbox;

const ME = 2;
const look = { nombre: 'Cubiertas', descripcion: '', color: '#25B174', icono: 'glyphicons-leaf', numeroTelefono: '' };
const open = () => [teams.getTeams()];
/**
 * Returns a function and not a result, so that the list is read afresh each time `held` is called.
 */
const listed = (fits: (team: TeamRecord) => unknown) => async () =>
  (await callAs<TeamRecord[]>(ME, 'equipos_getEquiposDePersona')).filter(fits);
/**
 * Looks for team 1 alone. If it is gone, the result is undefined instead of an error.
 */
const members = async () => (await listed(({ idEquipo }) => idEquipo === 1)())[0]?.integrantes;
const skills = async () =>
  (await callAs<{ habilidades: unknown[] }>(ME, 'habilidades_getHabilidadesDePersona', { idPersonaHabilidades: ME }))
    .habilidades;

testLostAnswers(app, [
  { method: 'equipos_addEquipo', makes: true, open, press: () => teams.saveTeam(look), held: listed(() => true) },
  {
    method: 'equipos_updateEquipo',
    open,
    // Renames team 1 to 'Cubiertas', which is the name that `held` filters by, so the team is
    // listed only once the edit has been kept.
    press: () => teams.editTeam({ ...look, idEquipo: 1, numeroTelefono: '910555011' }),
    held: listed(({ nombre }) => nombre === 'Cubiertas'),
  },
  {
    method: 'equipos_delEquipo',
    open,
    press: () => teams.deleteTeam({ idEquipo: 1, borrarEnCascada: true }),
    held: listed(() => true),
  },
  {
    method: 'equipos_addIntegrantesEnEquipo',
    press: () => teams.addMembersTeam({ idEquipo: 1, idsPersonasEnEquipo: '14' }),
    held: members,
  },
  {
    method: 'equipos_delIntegranteDeEquipo',
    press: () => teams.removeMemberTeam({ idEquipo: 1, idPersonaIntegrante: 16 }),
    held: members,
  },
  {
    method: 'equipos_delIntegranteDeEquipo',
    name: 'oneself',
    who: 16,
    // Person 16 removes themselves: `who` matches `idPersonaIntegrante`, unlike the case above,
    // where no `who` is given.
    press: () => teams.removeMemberTeam({ idEquipo: 1, idPersonaIntegrante: 16 }),
    held: members,
  },
  {
    method: 'habilidades_addHabilidadPersona',
    open: () => [getSkillsByUser({ idUser: ME })],
    press: () => updateOwnSkills(ME, { 1: true }),
    held: skills,
  },
  {
    method: 'habilidades_deleteHabilidadPersona',
    open: () => [getSkillsByUser({ idUser: ME })],
    // The map pairs a skill's id with its wanted state: false asks for skill 11 to be taken away,
    // as true above asks for skill 1 to be added.
    press: () => updateOwnSkills(ME, { 11: false }),
    held: skills,
  },
  {
    method: 'personas_setEstadoPersona',
    press: () => setPersonalStatus({ idEstadoPersona: 2 }),
    // Gives the person while their state is 2 and an empty list otherwise, so the stored state can
    // be told from the old one.
    held: async () =>
      (await callAs<PersonRecord[]>(ME, 'personas_getPersonasDeIdsPersonas', { idsPersonas: ME })).filter(
        ({ estado }) => estado?.idEstadoPersona === 2,
      ),
  },
]);

test('a member is not taken for removed because the team’s record tells of none', async () => {
  const { sandbox, signIn } = app;
  const { dispatch } = await signIn();
  sandbox.fail('equipos_delIntegranteDeEquipo');
  sandbox.fail('equipos_delIntegranteDeEquipo', { http: 502, error: null, times: 1 });
  // The record comes back without `integrantes`. A missing list says nothing about person 16, so
  // it must not count as proof that they were removed.
  sandbox.alter('equipos_getEquiposDePersona', () => [{ idEquipo: 1 }]);
  const removal = teams.removeMemberTeam({ idEquipo: 1, idPersonaIntegrante: 16 });
  expect(await dispatch(removal)).toMatchObject({ ok: false });
});
