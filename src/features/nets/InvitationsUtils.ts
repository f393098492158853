import { showSaved } from '@/components/ui/overlays/showSaved';
import type { PersonRecord } from '@/core/records';
import { type Id, sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { DONE, type Outcome, type ServerAction } from '@/service/callServer';
import { sendInvitationToGroupNet, sendInvitationToNet } from './actions/invitations';
import { GENERAL_GROUP } from './GroupUtils';
import { isNetOwner } from './NetUtils';
import type { ById, MembershipRecord, NetMembersMatrixRecord, NetRecord } from './records';
import type { Member, MemberTeam } from './routes';

type Matrix = NetMembersMatrixRecord<unknown> | undefined;

/** In place of a team's id: on the person's own account. */
export const NO_TEAM = -1;

/** Maps keyed by whole numbers give their values by ascending id. */
export const valuesOf = <Value>(map: ById<Value> = {}) =>
  Object.values(map).filter((value): value is Value => value !== undefined);

const teamIds = (equipos: MembershipRecord['equipos']) =>
  Object.keys(equipos ?? {}).filter((id) => !sameId(id, NO_TEAM));

const hasTeams = (equipos: MembershipRecord['equipos']) => teamIds(equipos).length > 0;

/** A person's marks are those of their entry in the highest group that lists them. */
export function getPersonasDeLaRed({ currentMembers, net }: { currentMembers: Matrix; net: NetRecord }) {
  const view: ById<Member> = {};
  let unplaced = Object.keys(currentMembers?.diccionario?.personas ?? {}).length;
  for (const table of valuesOf(currentMembers?.matrix?.personasPorGrupo).reverse()) {
    if (unplaced === 0) break;
    for (const id in table) {
      const person = !view[id] && currentMembers?.diccionario?.personas?.[id];
      if (!person) continue;
      const member: Member = { ...person };
      if (table[id]?.invitacion) member.hasInvitation = true;
      if (hasTeams(table[id]?.equipos)) member.fromTeam = true;
      if (isNetOwner({ net, user: person })) member.isNetOwner = true;
      view[id] = member;
      unplaced--;
    }
  }
  return view;
}

/** A team's mark is that of the last entry that names it. */
export function getEquiposDeLaRed(currentMembers: Matrix) {
  const view: ById<MemberTeam> = {};
  for (const entry of valuesOf(currentMembers?.matrix?.personasPorGrupo).flatMap(valuesOf).reverse()) {
    for (const id of teamIds(entry.equipos)) {
      const team = !view[id] && currentMembers?.diccionario?.equipos?.[id];
      if (team) view[id] = entry.invitacion ? { ...team, hasInvitation: true } : team;
    }
  }
  return view;
}

export function getSegurenciasDeLaRed(currentMembers: Matrix) {
  const view: ById<PersonRecord> = {};
  for (const id of valuesOf(currentMembers?.matrix?.sugerencias).flatMap(Object.keys)) {
    view[id] = currentMembers?.diccionario?.personas?.[id];
  }
  return view;
}

export const byFullName = <Person extends PersonRecord>(view: ById<Person> | undefined) =>
  sortByKeys(valuesOf(view), (person) => person.nombreCompleto);

export type Role = 'supervisor' | 'supervisar-sin-leer' | 'vip';

/** The roles that a person holds, the weightiest first. */
export function rolesOf(currentMembers: Matrix, { idPersona = 0 }: PersonRecord): Role[] {
  const { supervisores, supervisoresCiegos, vips } = currentMembers?.matrix ?? {};
  const holders = { supervisor: supervisores, 'supervisar-sin-leer': supervisoresCiegos, vip: vips };
  return (Object.keys(holders) as Role[]).filter((role) => holders[role]?.[idPersona]);
}

export const personsOf = ({ integrantes }: MemberTeam) => Object.values(integrantes ?? {}).filter((person) => !!person);

export const othersIn = (team: MemberTeam, me?: PersonRecord | null) =>
  personsOf(team).flatMap(({ idPersona }) => (idPersona && !sameId(idPersona, me?.idPersona) ? [idPersona] : []));

type Item = readonly (Id | undefined)[];

/** The form in which lists of invitations and suggestions travel: "12:-1,15:3". None is named twice. */
export const joinItems = (items: readonly Item[]) => [...new Set(items.map((item) => item.join(':')))].join(',');

/** Who is invited to a net is invited to its general group in the same step. */
export const invitationSteps = (idRed: Id, invited: readonly [idPersona: Id | undefined, idEquipo: Id][]) => [
  sendInvitationToNet({ idRed, personasInvitadas: joinItems(invited) }),
  sendInvitationToGroupNet({
    idRed,
    personasInvitadas: joinItems(invited.map(([idPersona, idEquipo]) => [idPersona, GENERAL_GROUP, idEquipo])),
  }),
];

/**
 * Sends the steps of one change in order, up to the first that fails. Either way the members are read again, since
 * after a failure only the server knows how far it got.
 */
export const changeMembers =
  (steps: readonly ServerAction[], reread: ServerAction): ServerAction =>
  async (dispatch) => {
    let outcome: Outcome = DONE;
    for (const step of steps) if (outcome.ok) outcome = await dispatch(step);
    if (outcome.ok || outcome.failure.kind !== 'cancelled') await dispatch(outcome.ok ? showSaved(reread) : reread);
    return outcome;
  };
