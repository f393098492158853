/*
 * Manages teams: listing, creating, editing and deleting them, and changing who belongs. The data
 * of a team is in `allTeams`, while its members are in a circle named after its id, so the two
 * have to be kept in step. Changes to an existing team start with `teamToChange`, which finds the
 * team and checks the right to change it; further checks follow, and writing comes last.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { flag, int, ints, optional, type ParamsOf, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState } from '../../core/world';
import { acquaintancesOf, type Circle, join, leave, membersOf, roleIn } from '../../directory/memberships';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { dissolveTeam } from '../nets/access';

/**
 * Shared by creating and updating, and the source of the type `Team`, so a field added here
 * becomes part of both requests and needs a value in `allTeams` too.
 */
const FIELDS = { nombre: text, descripcion: text, color: text, icono: text, numeroTelefono: text };

type Team = ParamsOf<typeof FIELDS> & { idEquipo: number; idCreador: number };
/**
 * `members` goes into the circles through `seed`; the other columns become the `Team`.
 */
type Row = [
  id: number,
  name: string,
  description: string,
  color: string,
  icon: string,
  creator: number,
  members: number[],
];

// biome-ignore format: a table
const DEMO: Row[] = [
  [1, 'Casa del Lago', 'Vivienda unifamiliar en Sanabria', '#25B174', 'leaf', 2, [1, 2, 3, 16, 20, 27, 39]],
  [2, 'Obra Mercado', 'Rehabilitación del mercado de abastos', '#E77E22', 'wrench', 13, [1, 2, 7, 8, 13, 15, 31, 32, 35]],
  [3, 'Concursos', 'Ideas y propuestas para concursos públicos', '#7A00B3', 'star', 1, [1, 2, 11, 14, 23, 33]],
  [4, 'Dirección', 'Comité de dirección', '#1E5F8E', 'tower', 1, [1, 3, 4, 11, 12, 13, 14, 17, 18]],
  [5, 'Feria 2027', 'El equipo está por decidir', '#E84C3D', 'flag', 1, []],
];

/**
 * Turns a team id into the name of its circle: team 3 is `team:3`. Members are found under this
 * name alone.
 */
const circleOf = (idEquipo: number): Circle => `team:${idEquipo}`;

/**
 * Icon and phone number are completed from short values: `leaf` becomes `glyphicons-leaf`, and
 * team 1 gets 910555011.
 */
export const allTeams = defineState(
  () =>
    new Map<number, Team>(
      DEMO.map(([idEquipo, nombre, descripcion, color, icon, idCreador]) => [
        idEquipo,
        {
          idEquipo,
          idCreador,
          nombre,
          descripcion,
          color,
          icono: `glyphicons-${icon}`,
          numeroTelefono: `91055501${idEquipo}`,
        },
      ]),
    ),
);

/**
 * The creator sees a team even without being a member. That is how team 5, which starts empty, is
 * visible to person 1.
 */
const teamsOf = ({ world, me }: Call) =>
  [...allTeams(world).values()].filter(
    ({ idEquipo, idCreador }) => idCreador === me.idPersona || roleIn(world, circleOf(idEquipo), me.idPersona),
  );

/**
 * Returns the object held in `allTeams`, not a copy. A team outside `teamsOf` is refused as
 * nonexistent, and this holds for a gestor too.
 */
function teamToChange(call: Call, idEquipo: number) {
  demand(call.me.interno && !call.me.soloLectura);
  return teamsOf(call).find((team) => team.idEquipo === idEquipo) ?? refuse('No existe el equipo');
}

/**
 * A caller who is not a gestor must send the phone number unchanged, apart from outer spaces. For
 * a new team there is no `before`, so the number has to be blank.
 */
function checkFields({ me }: Call, { nombre, numeroTelefono }: ParamsOf<typeof FIELDS>, before?: Team) {
  if (!nombre.trim()) refuse('El equipo necesita un nombre');
  demand(me.gestor || numeroTelefono.trim() === (before?.numeroTelefono.trim() ?? ''));
}

/**
 * Acquaintance is checked first, so `personById` is called just for ids that the caller knows. One
 * bad id rejects the whole request.
 */
function checkNewMembers({ world, me }: Call, ids: number[]) {
  const known = acquaintancesOf(world, me.idPersona);
  demand(ids.every((id) => known.has(id)));
  if (ids.some((id) => !personById(world, id).activo)) refuse('No se puede añadir a una persona dada de baja');
}

export const teams: Feature = {
  seed(world) {
    for (const [idEquipo, , , , , , members] of DEMO) for (const id of members) join(world, circleOf(idEquipo), id);
  },

  methods: {
    equipos_getEquiposDePersona: method({ idsEquipos: optional(ints) }, (call, { idsEquipos }) =>
      teamsOf(call)
        .filter(({ idEquipo }) => idsEquipos?.includes(idEquipo) ?? true)
        .map((team) => ({
          ...team,
          integrantes: membersOf(call.world, circleOf(team.idEquipo)).map((id) =>
            listedPerson(call, personById(call.world, id)),
          ),
        })),
    ),

    equipos_addEquipo: method({ ...FIELDS, idsPersonasEnEquipo: ints }, (call, { idsPersonasEnEquipo, ...fields }) => {
      const { world, me } = call;
      demand(me.interno && !me.soloLectura);
      // Both checks run before an id is taken and the team is stored, so a refused request leaves
      // no team behind.
      checkFields(call, fields);
      checkNewMembers(call, idsPersonasEnEquipo);
      const idEquipo = world.newId();
      allTeams(world).set(idEquipo, { ...fields, idEquipo, idCreador: me.idPersona });
      // The creator becomes a member without having to be in the list that was sent.
      for (const id of [me.idPersona, ...idsPersonasEnEquipo]) join(world, circleOf(idEquipo), id);
      return { idEquipo };
    }),

    equipos_updateEquipo: method({ ...FIELDS, idEquipo: int }, (call, fields) => {
      const team = teamToChange(call, fields.idEquipo);
      checkFields(call, fields, team);
      // Writes straight into the stored team, so no `set` follows. `idEquipo` is among the fields
      // too, with the value by which the team was found.
      Object.assign(team, fields);
    }),

    equipos_delEquipo: method({ idEquipo: int, borrarEnCascada: flag }, (call, { idEquipo, borrarEnCascada }) => {
      const { world, me } = call;
      const { idCreador } = teamToChange(call, idEquipo);
      // Deleting asks for more than editing: a member who is neither creator nor gestor can pass
      // `teamToChange` but is stopped here.
      if (idCreador !== me.idPersona && !me.gestor) refuse('Solo quien creó el equipo o un gestor puede eliminarlo');
      // Removing the entry from `allTeams` does not empty the circle, so the members leave it one
      // by one.
      for (const id of membersOf(world, circleOf(idEquipo))) leave(world, circleOf(idEquipo), id);
      dissolveTeam(world, idEquipo, borrarEnCascada);
      allTeams(world).delete(idEquipo);
    }),

    equipos_addIntegrantesEnEquipo: method(
      { idEquipo: int, idsPersonasEnEquipo: ints },
      (call, { idEquipo, idsPersonasEnEquipo }) => {
        // Called for its checks; the team it returns is not needed.
        teamToChange(call, idEquipo);
        checkNewMembers(call, idsPersonasEnEquipo);
        for (const id of idsPersonasEnEquipo) join(call.world, circleOf(idEquipo), id);
      },
    ),

    equipos_delIntegranteDeEquipo: method(
      { idEquipo: int, idPersonaIntegrante: int },
      (call, { idEquipo, idPersonaIntegrante }) => {
        teamToChange(call, idEquipo);
        // The role in the circle counts here, not who created the team. A creator who is removed
        // still finds the team through `idCreador`.
        if (!roleIn(call.world, circleOf(idEquipo), idPersonaIntegrante)) refuse('La persona no está en el equipo');
        leave(call.world, circleOf(idEquipo), idPersonaIntegrante);
      },
    ),
  },
};
