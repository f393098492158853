/*
 * Reads the groups of a net and their members into the groups slice, and builds the writes that
 * add, edit, sort, delete or leave groups. Reads shape the answer with `pick` and pass it on with
 * `store`. Writes go through `saveOnServer`; where one has a `lookUp`, that judges from a newly
 * read list whether the change is there. Adding a group depends on the list already in the store,
 * and sorting changes that list before the server has answered.
 */
import type { PersonRecord } from '@/core/records';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { onlyFilled } from '@/core/utils/onlyFilled';
import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import { optimistically } from '@/service/optimistically';
import { afterReading } from '@/service/soon';
import { GROUP_CHANGES, groupsSlice } from '../groupsSlice';
import type { GroupRecord } from '../records';

const { actions } = groupsSlice;

type OfGroup = { idRed: Id; idGrupo: Id };

export const getGroupsByNet = ({
  idRed,
  paraElegirCalendario = 0,
}: {
  idRed: Id;
  paraElegirCalendario?: number | boolean;
}) =>
  callServer(
    'grupos_getGruposDeRedYPersona',
    { idRed, paraElegirCalendario },
    {
      pick: listOrEmpty<GroupRecord>,
      // The flag is sent to the server and also picks the action that stores the answer: 0 or
      // false gives the ordinary list, anything truthy the one for choosing a calendar.
      store: (groups) =>
        actions[paraElegirCalendario ? 'GROUPS_GET_GROUPS_TO_CALENDAR_SUCCESS' : 'GROUPS_GET_SUCCESS']({
          idNet: idRed,
          groups,
        }),
      keepPushed: GROUP_CHANGES,
    },
  );

export type GroupSettings = {
  nombre: string;
  descripcion: string;
  color: string;
  idsIdentidades?: number;
  /** Only a support group has them. */
  datosSoporte?: { arrayPuntuaciones: number[]; idRed: number; idGrupo: number };
  conAcuseDeRecibo: boolean;
  conEnvioEmailConPublicacionActividades: boolean;
};

/**
 * The groups of the net must be in the store before the save, since the `lookUp` compares the
 * later list with them. Only a group whose `idGrupo` was not there before and whose name is the
 * one sent counts as the new one, so an older group of the same name proves nothing. Unlike the
 * edits below, this write is not marked `repeatable`: sent twice, it could add two groups.
 */
export const addGroupToNet = ({
  idsIdentidades,
  datosSoporte,
  conAcuseDeRecibo,
  conEnvioEmailConPublicacionActividades,
  ...group
}: GroupSettings & { idRed: Id; idTipoGrupo: number; idPersonaCreador?: number }) =>
  afterReading(
    ({ groups }) => !!groups.groups?.[group.idRed],
    getGroupsByNet(group),
    saveOnServer(
      'grupos_addGrupo',
      {
        ...group,
        idPrivacidad: 1,
        idsPlantillasFormularios: '',
        tareasPublicasPorDefecto: 1,
        datosSoporte: JSON.stringify(datosSoporte ?? {}),
        ...onlyFilled({
          idsIdentidades,
          esDeSoporte: !!datosSoporte,
          conAcuseDeRecibo,
          conEnvioEmailConPublicacionActividades,
        }),
      },
      {
        lookUp: found(getGroupsByNet(group), (groups, { before }) =>
          newSince(before.groups.groups?.[group.idRed], groups, 'idGrupo').some((one) =>
            holds(one, { nombre: group.nombre }),
          ),
        ),
      },
    ),
  );

/** Every edit sends all settings, each switch as one of its pair of flags. */
export const editGroupToNet = ({
  idsIdentidades,
  idsIdentidadesEliminadas,
  datosSoporte,
  conAcuseDeRecibo,
  conEnvioEmailConPublicacionActividades: sendsEmail,
  ...group
}: GroupSettings & OfGroup & { idsIdentidadesEliminadas?: number }) =>
  saveOnServer(
    'grupos_updateGrupo',
    {
      ...group,
      ...onlyFilled({ idsIdentidades, idsIdentidadesEliminadas }),
      ...(datosSoporte ? { setEsDeSoporte: 1, datosSoporte: JSON.stringify(datosSoporte) } : { unsetEsDeSoporte: 1 }),
      [conAcuseDeRecibo ? 'setConAcuseDeRecibo' : 'unsetConAcuseDeRecibo']: 1,
      [sendsEmail ? 'setConEnvioEmailConPublicacionActividades' : 'unsetConEnvioEmailConPublicacionActividades']: 1,
    },
    { repeatable: true },
  );

/**
 * The deletion counts as done when the newly read list holds no group with this id; the other
 * groups of the net do not matter.
 */
export const deleteGroupToNet = (params: OfGroup) =>
  saveOnServer('grupos_deleteGrupo', params, {
    repeatable: true,
    lookUp: found(getGroupsByNet(params), (groups) => !groups.some(({ idGrupo }) => sameId(idGrupo, params.idGrupo))),
  });

/** `idsGrupos` names all groups of the net, joined by ",". The new order shows at once. */
export const sortGroupsNet = (params: { idRed: Id; idsGrupos: string }) =>
  optimistically(
    {
      key: `groupsOrder:${params.idRed}`,
      show: actions.GROUPS_SORT_GROUPS_SUCCESS(params),
      // Undoing is the same action with the old order: groups stored as 4, 9, 7 give "4,9,7". It
      // has to be built from the state before `show` is applied, or it would only repeat the new
      // order.
      undo: ({ groups }) => {
        const before = groups.groups?.[params.idRed]?.map(({ idGrupo }) => idGrupo) ?? [];
        return actions.GROUPS_SORT_GROUPS_SUCCESS({ idRed: params.idRed, idsGrupos: before.join(',') });
      },
      keepPushed: ['GROUPS_GET_SUCCESS'],
    },
    saveOnServer('grupos_modificarOrdenGrupos', params, { repeatable: true }),
  );

/**
 * The -1 equals `NO_TEAM` of `InvitationsUtils`: the person leaves on their own account. It stands
 * after the spread, so nothing in `params` can replace it. A whole team leaves through
 * `teamLeaveGroup`.
 */
export const leaveGroup = (params: OfGroup & { idPersonaEliminada?: Id }) =>
  saveOnServer('grupos_abandonarGrupo', { ...params, idEquipo: -1 }, { repeatable: true });

export const teamLeaveGroup = (params: OfGroup & { idEquipo: number }) =>
  saveOnServer('grupos_equipoAbandonarGrupo', params, { repeatable: true });

/** Group 0 is the whole net. */
export const getMemberNetGroup = ({ idRed, idGrupo, conNotificaciones }: OfGroup & { conNotificaciones?: 0 | 1 }) =>
  callServer(
    'grupos_getIntegrantesDeRedGrupo',
    { idRed, idGrupo, conNotificaciones: conNotificaciones || 0 },
    {
      pick: listOrEmpty<PersonRecord>,
      // The action carries the group id beside the net's, so that the members of the whole net,
      // asked for as group 0, can be told from those of a single group.
      store: (members) => actions.GROUPS_GET_MEMBERS_SUCCESS({ members, idRed, idGrupo }),
    },
  );

export const getNetGroupsByUser = (params: { idRed: Id; idPersonaOtra?: Id; idEntornoPersonaOtra?: number }) =>
  callServer(
    'grupos_getGruposDeRedYOtraPersona',
    { ...params, conNotificaciones: 1 },
    {
      pick: listOrEmpty<GroupRecord>,
      // These are the groups as another person has them, so they go to an action of their own with
      // that person's id, and not to the one that `getGroupsByNet` uses for the net's ordinary
      // list.
      store: (groups) =>
        actions.GROUPS_GET_GROUPS_BY_USER_SUCCESS({ groups, idRed: params.idRed, idUser: params.idPersonaOtra }),
    },
  );

type IdentityHolder = OfGroup & { idIdentidad?: number; idPersonaAsignada?: Id };

export const addIdentityToPersonGroup = (params: IdentityHolder) =>
  saveOnServer('grupos_asignarIdentidadPersonaGrupo', params, { repeatable: true });

export const deleteIdentityToPersonGroup = (params: IdentityHolder) =>
  saveOnServer('grupos_eliminarIdentidadPersonaGrupo', params, { repeatable: true });
