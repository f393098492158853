/*
 * Reads teams and changes them and their members. `getTeams` and `getTeam` put what they read into
 * the slice, a deletion takes the team out of it, and the calls for members store nothing
 * themselves. `saveTeam` joins the others: it adds or edits, takes the id from the outcome and
 * reads the team back, with the typed fields as a fallback.
 */
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { sameId } from '@/core/utils/sameId';
import { callServer, DONE, type ServerAction, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import { afterReading, soon } from '@/service/soon';
import type { TeamRecord } from '../records';
import { TEAM_CHANGES, teamsSlice } from '../teamsSlice';

const { actions } = teamsSlice;

type OfTeam = { idEquipo: number };
export type TeamFields = Record<'nombre' | 'descripcion' | 'color' | 'icono' | 'numeroTelefono', string>;

export const getTeams = () =>
  callServer(
    'equipos_getEquiposDePersona',
    {},
    {
      pick: listOrEmpty<TeamRecord>,
      store: (teams) => actions.TEAMS_GET_TEAMS_SUCCESS({ teams }),
      keepPushed: TEAM_CHANGES,
    },
  );

/**
 * Uses the same server method as `getTeams`, narrowed to one id. An empty answer gives undefined,
 * which the deletion below takes as proof that the team is gone.
 */
export const getTeam = ({ idEquipo }: OfTeam) =>
  callServer(
    'equipos_getEquiposDePersona',
    { idsEquipos: idEquipo },
    {
      pick: (teams?: TeamRecord[]) => teams?.[0],
      store: (team) => actions.TEAMS_GET_TEAM_SUCCESS({ team }),
      keepPushed: TEAM_CHANGES,
    },
  );

/**
 * The list from before the save is needed to tell the new team from an older one of the same name,
 * hence the reading first when the store has none. If teams 1 and 2 were held and 1, 2 and 3 are
 * read afterwards, team 3 is the one, provided that its name is the typed one.
 */
export const addTeam = (fields: TeamFields) =>
  afterReading(
    ({ teams }) => !!teams.teams,
    getTeams(),
    saveOnServer(
      'equipos_addEquipo',
      { ...fields, idsPersonasEnEquipo: '' },
      {
        // May be undefined, which `saveTeam` takes as the sign to read the whole list.
        pick: (added?: Partial<OfTeam>) => added?.idEquipo,
        lookUp: found(
          getTeams(),
          (teams, { before }) =>
            newSince(before.teams.teams, teams, 'idEquipo').find((one) => holds(one, { nombre: fields.nombre }))
              ?.idEquipo,
        ),
      },
    ),
  );

export const editTeam = (fields: OfTeam & TeamFields) =>
  saveOnServer('equipos_updateEquipo', fields, {
    // Gives back the id that was passed in, so that `saveTeam` can treat an edit and an addition
    // alike.
    pick: (): number | undefined => fields.idEquipo,
    repeatable: true,
  });

/** With `borrarEnCascada` the members also leave the nets that the team brought them into. */
export const deleteTeam = (params: OfTeam & { borrarEnCascada: boolean }) =>
  saveOnServer('equipos_delEquipo', params, {
    store: () => actions.TEAMS_DELETE_TEAM_SUCCESS(params),
    repeatable: true,
    lookUp: found(getTeam(params), (team) => !team),
  });

/** `idsPersonasEnEquipo` are the ids joined by commas. */
export const addMembersTeam = (params: OfTeam & { idsPersonasEnEquipo: string }) =>
  saveOnServer('equipos_addIntegrantesEnEquipo', params, { repeatable: true });

/**
 * A team that is still found must show its members without this person; one without `integrantes`
 * proves nothing. A team that is not found counts as done only when the person removed is oneself.
 */
export const removeMemberTeam = (params: OfTeam & { idPersonaIntegrante: number }) =>
  saveOnServer('equipos_delIntegranteDeEquipo', params, {
    repeatable: true,
    lookUp: found(getTeam(params), (team, { isMe }) =>
      team
        ? !!team.integrantes && !team.integrantes.some(({ idPersona }) => sameId(idPersona, params.idPersonaIntegrante))
        : isMe({ idPersona: params.idPersonaIntegrante }),
    ),
  });

/**
 * Creates or edits a team and reads it back. Once the server has taken it, a failed reading is no failure: saving
 * again would make a second team. The data is undefined when the server tells no id.
 */
export const saveTeam =
  (fields: TeamFields, edited?: TeamRecord): ServerAction<TeamRecord | undefined> =>
  async (dispatch) => {
    const saved = await dispatch(edited ? editTeam({ ...fields, idEquipo: edited.idEquipo }) : addTeam(fields));
    if (!saved.ok) return saved;
    if (saved.data === undefined) {
      // There is no id to read a single team by. The outcome of this reading is ignored, as the
      // save itself has succeeded.
      await dispatch(getTeams());
      return DONE;
    }
    const fresh = await dispatch(soon(getTeam({ idEquipo: saved.data })));
    // Ends here with a team that was read, or with a cancelled reading, after which nothing more
    // is written to the store. Any other failure, and a reading that finds no team, goes on to the
    // typed values.
    if (fresh.ok ? fresh.data : fresh.failure.kind === 'cancelled') return fresh;
    // The order matters: typed fields cover the old ones, while whatever was not typed, such as
    // `integrantes`, stays. Renaming 'First' to 'Typed' therefore keeps member 8. For a new team
    // `edited` is undefined and adds nothing.
    const team = { ...edited, ...fields, idEquipo: saved.data };
    dispatch(actions.TEAMS_GET_TEAM_SUCCESS({ team }));
    return { ok: true, data: team };
  };
