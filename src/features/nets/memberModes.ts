/*
 * Works out, for one person or team of a net, which rows can be ticked and which server calls lead
 * from the present ticks to the wanted ones. Each mode builds its rows from the members matrix,
 * and its `steps` compares them with the chosen ids and returns the calls in the order to make
 * them; nothing is sent from here. The rows are a snapshot, so after a change a mode must be built
 * again from freshly read members, or it would repeat or miss calls. Groups, identities, roles and
 * suggestions share the helpers for seats, rows and differences.
 */
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { addIdentityToPersonGroup, deleteIdentityToPersonGroup, leaveGroup, teamLeaveGroup } from './actions/groups';
import {
  deleteInvitationToNet,
  deleteInvitationToNetGroup,
  deleteSuggestNetGroupsInvitation,
  sendInvitationToGroupNet,
  suggestNetGroupsInvitation,
} from './actions/invitations';
import { leaveNet, toggleSupervisorNet, toggleSupervisorNoReadNet, toggleVIPNet } from './actions/members';
import { canInvite } from './GroupUtils';
import { joinItems, NO_TEAM, othersIn, type Role, rolesOf, valuesOf } from './InvitationsUtils';
import { isNetOwner } from './NetUtils';
import type { IdentityRecord, NetMembersMatrixRecord, NetRecord, SuggestionRecord } from './records';
import type { Member, MemberTeam } from './routes';

export type ModeRow = {
  /**
   * The group's id, except in supervisorsMode, where it is the role's position in ROLE_NAMES.
   */
  id: number;
  name: string;
  checked: boolean;
  identity?: IdentityRecord;
  /**
   * Ticked for a reason that this mode cannot undo; suggestMode keeps such rows out of its calls.
   */
  locked?: boolean;
  color?: string;
};

/** What can be ticked for one person or team, as the matrix has it now, and the calls that bring about other ticks. */
export interface Mode {
  rows: ModeRow[];
  /** Shown in place of the rows. */
  banner?: Role | 'owner';
  info?: string;
  /** At most one row is ticked. */
  single?: boolean;
  /** Why no row can be changed yet. */
  refusal?: string;
  /**
   * Takes the full set of ids that should end up ticked, not just those that changed.
   */
  steps: (checked: ReadonlySet<number>) => ServerAction[];
  /** The calls that take the person or team out of the net, with the question before and the word after. */
  removal?: { question: string; done: string; steps: ServerAction[] };
}

/**
 * `Suggested` is what the matrix holds per person and group: a list of suggestions by default, a
 * single one in suggestMode.
 */
type Scene<Who, Suggested = SuggestionRecord[]> = {
  net: NetRecord;
  members: NetMembersMatrixRecord<Suggested>;
  member: Who;
  me?: PersonRecord | null;
};

/**
 * A group that fails canInvite gets no row, so no tick can add or drop it.
 */
const openGroups = (members: NetMembersMatrixRecord<unknown>) =>
  valuesOf(members.diccionario?.grupos).filter(canInvite);

/**
 * A seat may be a pending invitation as well as a membership; callers that care look at its
 * `invitacion`.
 */
const seatOf = (members: NetMembersMatrixRecord<unknown>, idGrupo: number, idPersona = 0) =>
  members.matrix?.personasPorGrupo?.[idGrupo]?.[idPersona];

const groupRows = (members: NetMembersMatrixRecord<unknown>, isChecked: (idGrupo: number) => unknown) =>
  openGroups(members).map(
    ({ idGrupo, nombre = '' }): ModeRow => ({ id: idGrupo, name: nombre, checked: !!isChecked(idGrupo) }),
  );

/**
 * With row 3 ticked now, row 4 not, and 4 as the wanted set, `ticked` and `added` are row 4 and
 * `dropped` is row 3. Ids without a row are ignored.
 */
function compare(rows: ModeRow[], checked: ReadonlySet<number>) {
  const ticked = rows.filter(({ id }) => checked.has(id));
  return {
    ticked,
    added: ticked.filter((row) => !row.checked),
    dropped: rows.filter((row) => row.checked && !checked.has(row.id)),
  };
}

/** An empty list is never sent. */
const withItems = (items: Parameters<typeof joinItems>[0], send: (list: string) => ServerAction) =>
  items.length ? [send(joinItems(items))] : [];

/**
 * New groups go out together in one invitation. Dropped groups depend on the person's standing: a
 * pending invitation is withdrawn for all of them in one call, while a member leaves them one call
 * at a time.
 */
export function userMode({ net: { idRed }, members, member }: Scene<Member>): Mode {
  const { idPersona, hasInvitation } = member;
  const rows = groupRows(members, (idGrupo) => seatOf(members, idGrupo, idPersona));
  // Person, group and team: person 6 added to group 12 on their own account is sent as "6:12:-1".
  const items = (groups: ModeRow[]) => groups.map(({ id }) => [idPersona, id, NO_TEAM]);
  const removal = {
    question: t('MSG_esta_persona_sera_eliminada_de_la_red'),
    done: t(hasInvitation ? 'MSG_invitacion_eliminada' : 'MSG_usuario_eliminado_de_la_red'),
    steps: [
      hasInvitation
        ? deleteInvitationToNet({ idRed, datosInvitaciones: joinItems([[idPersona, NO_TEAM]]) })
        : leaveNet({ idRed, idPersonaEliminada: idPersona, idEquipo: NO_TEAM }),
    ],
  };
  // No removal is offered for the owner, nor for somebody who is in the net through a team; those
  // go out with teamMode's removal.
  return {
    rows,
    banner: member.isNetOwner ? 'owner' : rolesOf(members, member)[0],
    info: t('MVL_seleccione_los_grupos_del_usuario'),
    removal: member.fromTeam || member.isNetOwner ? undefined : removal,
    steps(checked) {
      const { added, dropped } = compare(rows, checked);
      return [
        ...withItems(items(added), (personasInvitadas) => sendInvitationToGroupNet({ idRed, personasInvitadas })),
        ...(hasInvitation
          ? withItems(items(dropped), (datosInvitaciones) => deleteInvitationToNetGroup({ idRed, datosInvitaciones }))
          : dropped.map(({ id }) => leaveGroup({ idRed, idGrupo: id, idPersonaEliminada: idPersona }))),
      ];
    },
  };
}

/**
 * Treats the team as one: a group is ticked when all the people from othersIn sit in it through
 * this team. Seats they hold on their own account do not count, so the removal leaves those alone.
 */
export function teamMode({ net: { idRed }, members, member, me }: Scene<MemberTeam>): Mode {
  const { idEquipo } = member;
  const others = othersIn(member, me);
  const tables = members.matrix?.personasPorGrupo;
  // `equipos` is keyed by team id and the key alone decides, whatever its value.
  const isThroughTeam = (seat?: { equipos?: object }) => !!seat?.equipos && idEquipo in seat.equipos;
  // One pending seat through this team, in whichever group, makes the person pending for the whole
  // net.
  const isPending = (id: number) => valuesOf(tables).some((table) => isThroughTeam(table[id]) && table[id]?.invitacion);
  // The removal stops at a refusal, so it must not ask again for those who are out already.
  const seated = others.filter((id) => valuesOf(tables).some((table) => isThroughTeam(table[id])));
  // The table is asked for first because `every` is true of an empty list and would tick a group
  // that has no members at all.
  const rows = groupRows(
    members,
    (idGrupo) => tables?.[idGrupo] && others.every((id) => isThroughTeam(seatOf(members, idGrupo, id))),
  );
  // Each seated person gets exactly one call: the pending have their invitation withdrawn, and the
  // others leave the net afterwards.
  return {
    rows,
    info: t('MVL_seleccione_los_grupos_del_equipo'),
    removal: {
      question: t('MSG_este_equipo_sera_eliminado_de_la_red'),
      done: t('MSG_equipo_eliminado_de_la_red'),
      steps: [
        ...seated
          .filter(isPending)
          .map((id) => deleteInvitationToNet({ idRed, datosInvitaciones: joinItems([[id, idEquipo]]) })),
        ...seated.filter((id) => !isPending(id)).map((id) => leaveNet({ idRed, idPersonaEliminada: id, idEquipo })),
      ],
    },
    // Sends `ticked` and not `added`, since an unticked group may already hold part of the team.
    // Two people and groups 2 and 5 give four items in one invitation. A dropped group takes one
    // call for the whole team.
    steps(checked) {
      const { ticked, dropped } = compare(rows, checked);
      const items = ticked.flatMap(({ id }) => others.map((idPersona) => [idPersona, id, idEquipo]));
      return [
        ...withItems(items, (personasInvitadas) => sendInvitationToGroupNet({ idRed, personasInvitadas })),
        ...dropped.map(({ id }) => teamLeaveGroup({ idEquipo, idRed, idGrupo: id })),
      ];
    },
  };
}

/**
 * Offers the first identity of each group, provided that the dictionary still knows it and the
 * person is in the group. A group without a table in the matrix is not ruled out, as there is
 * nothing to tell who is in it.
 */
export function identityMode({ net: { idRed }, members, member }: Scene<Member>): Mode {
  const rows = openGroups(members).flatMap(({ idGrupo, nombre = '', identidadesGrupo }): ModeRow[] => {
    const identity = identidadesGrupo?.[0];
    const seat = seatOf(members, idGrupo, member.idPersona);
    const isInGroup = seat || !members.matrix?.personasPorGrupo?.[idGrupo];
    const exists = identity && members.diccionario?.identidades?.[identity.idIdentidad];
    return exists && isInGroup ? [{ id: idGrupo, name: nombre, identity, checked: !!seat?.idIdentidad }] : [];
  });
  const holder = ({ id, identity }: ModeRow) => ({
    idRed,
    idGrupo: id,
    idIdentidad: identity?.idIdentidad,
    idPersonaAsignada: member.idPersona,
  });
  return {
    rows,
    info: t(rows.length ? 'MVL_seleccione_las_identidades_del_usuario' : 'MVL_no_hay_grupos_con_identidad'),
    refusal: member.hasInvitation && t('MSG_el_usuario_debe_aceptar_la_invitacion_para_poder_asignarle_identidades'),
    // All ticked rows are assigned again, not just the new ones, so a seat that held another
    // identity gets the one shown.
    steps(checked) {
      const { ticked, dropped } = compare(rows, checked);
      return [
        ...ticked.map((row) => addIdentityToPersonGroup(holder(row))),
        ...dropped.map((row) => deleteIdentityToPersonGroup(holder(row))),
      ];
    },
  };
}

/**
 * The order of the keys is the order of the rows and gives them their ids: 0, 1 and 2. Moving a
 * key changes what a ticked id means.
 */
export const ROLE_NAMES = {
  vip: 'MSG_vip',
  supervisor: 'MSG_supervisor',
  'supervisar-sin-leer': 'MSG_supervision_ofuscada',
} as const;

export function supervisorsMode({ net: { idRed }, members, member }: Scene<Member>): Mode {
  const roles = Object.keys(ROLE_NAMES) as Role[];
  // Only the first role counts as held, which keeps to the single tick.
  const held = rolesOf(members, member)[0];
  const rows = roles.map((role, id) => ({
    id,
    name: t(ROLE_NAMES[role]),
    checked: role === held,
    color: role === 'vip' ? AppColors.vip : undefined,
  }));
  const who = { idRed, idsPersonasModificadas: member.idPersona };
  // Called first with whether to grant or withdraw, then mapped over the rows; the row's id leads
  // back to the role and so to the right action.
  const set = (grants: boolean) => (row: ModeRow) =>
    roles[row.id] === 'vip'
      ? toggleVIPNet({ ...who, doVIP: grants })
      : (roles[row.id] === 'supervisor' ? toggleSupervisorNet : toggleSupervisorNoReadNet)({
          ...who,
          doSupervisor: grants,
        });
  return {
    rows,
    single: true,
    banner: member.isNetOwner && 'owner',
    refusal:
      member.hasInvitation && t('MSG_el_usuario_debe_aceptar_la_invitacion_para_poder_ser_nombrado_vip_o_supervisor'),
    // The old role is withdrawn before the new one is granted. If the withdrawal fails and the run
    // stops there, the person keeps the old role and never has both.
    steps(checked) {
      const { added, dropped } = compare(rows, checked);
      return [...dropped.map(set(false)), ...added.map(set(true))];
    },
  };
}

export function suggestMode({ net, members, member }: Scene<PersonRecord, SuggestionRecord>): Mode {
  const { idPersona = 0 } = member;
  const suggestionFor = (idGrupo: number) => members.matrix?.sugerencias?.[idGrupo]?.[idPersona];
  // Somebody who already sits in the group is shown ticked and locked, whether or not there is a
  // suggestion for them.
  const rows = groupRows(members, suggestionFor).map((row) =>
    seatOf(members, row.id, idPersona) ? { ...row, checked: true, locked: true } : row,
  );
  return {
    rows,
    banner: isNetOwner({ net, user: member }) ? 'owner' : undefined,
    info: t('MVL_selecciona_los_grupos_sugeridos'),
    // Locked rows are left out before comparing; otherwise unticking one would ask to withdraw a
    // suggestion that may not exist. Suggesting sends person and group, withdrawing sends the
    // suggestion's own id.
    steps(checked) {
      const { added, dropped } = compare(
        rows.filter(({ locked }) => !locked),
        checked,
      );
      return [
        ...withItems(
          added.map(({ id }) => [idPersona, id]),
          (idsPersonasSugeridas) => suggestNetGroupsInvitation({ idRed: net.idRed, idsPersonasSugeridas }),
        ),
        ...withItems(
          dropped.map(({ id }) => [suggestionFor(id)?.idSugerenciaInvitacion]),
          (idsSugerenciasInvitaciones) =>
            deleteSuggestNetGroupsInvitation({ idRed: net.idRed, idsSugerenciasInvitaciones }),
        ),
      ];
    },
  };
}
