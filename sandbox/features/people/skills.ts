/*
 * Keeps the skills that each organisation offers and the claims by which persons say they have
 * them. The catalogue is fixed and shared between worlds, while the claims are state of each
 * world, keyed by claim id. A client picks an `idEntornoHabilidad` from the catalogue to add a
 * claim, and uses the `idPersonaHabilidad` it gets back to delete it.
 */
import { type Feature, method } from '../../core/feature';
import { int } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState } from '../../core/world';
import { acquaintancesOf } from '../../directory/memberships';
import { ALMENDRAL, MAREA } from '../../directory/organisations';

// biome-ignore format: a table
const DEMO: [idEntorno: number, name: string, claimedBy: number[]][] = [
  [ALMENDRAL, 'Accesibilidad', [16, 22, 32]],
  [ALMENDRAL, 'Acústica', [21, 39]],
  [ALMENDRAL, 'Alemán', [14, 38]],
  [ALMENDRAL, 'Análisis de datos', [4, 6, 30]],
  [ALMENDRAL, 'Atención al cliente', [18, 19, 34, 37]],
  [ALMENDRAL, 'Cálculo de estructuras', [15, 20]],
  [ALMENDRAL, 'Carpintería', [7, 33, 35]],
  [ALMENDRAL, 'Contabilidad', [3, 4, 28]],
  [ALMENDRAL, 'Dirección de obra', [11, 13, 15]],
  [ALMENDRAL, 'Diseño gráfico', [14, 23, 24]],
  [ALMENDRAL, 'Eficiencia energética', [2, 16, 21]],
  [ALMENDRAL, 'Fotografía', [2, 23, 40]],
  [ALMENDRAL, 'Francés', [1, 20, 26]],
  [ALMENDRAL, 'Gestión de equipos', [1, 11, 12, 13, 17]],
  [ALMENDRAL, 'Iluminación', [14, 22, 39]],
  [ALMENDRAL, 'Inglés', [1, 6, 11, 12, 18, 30, 33]],
  [ALMENDRAL, 'Maquetas', [29, 33, 36]],
  [ALMENDRAL, 'Modelado 3D', [2, 16, 29, 36]],
  [ALMENDRAL, 'Negociación', [1, 18, 31, 38]],
  [ALMENDRAL, 'Paisajismo', [27]],
  [ALMENDRAL, 'Portugués', [19, 27]],
  [ALMENDRAL, 'Prevención de riesgos', [13, 15, 32]],
  [ALMENDRAL, 'Primeros auxilios', [12, 15, 32, 34]],
  [ALMENDRAL, 'Programación', [6, 17, 25, 30]],
  [ALMENDRAL, 'Rehabilitación de edificios', [1, 11, 15, 16]],
  [MAREA, 'Biología marina', [106]],
  [MAREA, 'Gestión de cooperativas', [101, 103, 104]],
  [MAREA, 'Mecánica naval', [105, 109]],
  [MAREA, 'Navegación', [103, 105]],
  [MAREA, 'Venta en lonja', [107, 108]],
];

/**
 * The id is the row's place in the table, from 1 and across both organisations: Accesibilidad is 1
 * and Biología marina is 26. Inserting or moving a row therefore renumbers others.
 */
const catalogue = DEMO.map(([idEntorno, nombre, claimedBy], index) => ({
  idEntornoHabilidad: index + 1,
  idEntorno,
  nombre,
  claimedBy,
}));

type Claim = { idPersona: number; idEntornoHabilidad: number; nombre: string };

/** By `idPersonaHabilidad`. */
const claims = defineState(() => {
  // Makes one claim for each pair of skill and person. The name is copied in, so listing claims
  // needs no look at the catalogue.
  const demo = catalogue.flatMap(({ idEntornoHabilidad, nombre, claimedBy }) =>
    claimedBy.map((idPersona) => ({ idPersona, idEntornoHabilidad, nombre })),
  );
  // Demo claims are numbered from 1000 in table order: persons 16, 22 and 32 get 1000 to 1002 for
  // Accesibilidad, then person 21 gets 1003 for Acústica.
  return new Map<number, Claim>(demo.map((claim, index) => [1000 + index, claim]));
});

const offeredIn = (idEntorno: number) => catalogue.filter((skill) => skill.idEntorno === idEntorno);

export const skills: Feature = {
  methods: {
    habilidades_getHabilidadesDeEntorno: method({}, ({ me }) => ({
      habilidades: offeredIn(me.idEntorno).map(({ idEntornoHabilidad, nombre }) => ({
        idEntornoHabilidad,
        habilidad: nombre,
      })),
    })),

    habilidades_getHabilidadesDePersona: method(
      { idPersonaHabilidades: int },
      ({ world, me }, { idPersonaHabilidades }) => {
        // `idPersonaHabilidades` is the id of one person, despite the plural, and that person must
        // be among the caller's acquaintances.
        demand(acquaintancesOf(world, me.idPersona).has(idPersonaHabilidades));
        // The person's id is taken out of each claim and the map key is put in, which is the id
        // that deleting asks for.
        return {
          habilidades: [...claims(world)].flatMap(([idPersonaHabilidad, { idPersona, ...claim }]) =>
            idPersona === idPersonaHabilidades ? [{ idPersonaHabilidad, ...claim }] : [],
          ),
        };
      },
    ),

    habilidades_addHabilidadPersona: method({ idEntornoHabilidad: int }, ({ world, me }, { idEntornoHabilidad }) => {
      demand(!me.soloLectura);
      // Works on catalogue entries and on claims alike, as both carry `idEntornoHabilidad`.
      const isIt = (skill: { idEntornoHabilidad: number }) => skill.idEntornoHabilidad === idEntornoHabilidad;
      // Looks in the caller's own organisation, so somebody in ALMENDRAL who asks for skill 26 is
      // refused as if it did not exist.
      const { nombre } = offeredIn(me.idEntorno).find(isIt) ?? refuse('No existe la habilidad');
      const own = [...claims(world).values()].filter(({ idPersona }) => idPersona === me.idPersona);
      // A person holds a skill at most once. This has to come before the new claim is stored, or
      // it would find that very claim.
      if (own.some(isIt)) refuse('Ya tiene esta habilidad');
      const idPersonaHabilidad = world.newId();
      claims(world).set(idPersonaHabilidad, { idPersona: me.idPersona, idEntornoHabilidad, nombre });
      return { idPersonaHabilidad };
    }),

    habilidades_deleteHabilidadPersona: method({ idPersonaHabilidad: int }, ({ world, me }, { idPersonaHabilidad }) => {
      // An unknown id is refused first, since the owner can be compared only once the claim is
      // found.
      const claim = claims(world).get(idPersonaHabilidad) ?? refuse('No existe la habilidad');
      demand(claim.idPersona === me.idPersona && !me.soloLectura);
      claims(world).delete(idPersonaHabilidad);
    }),
  },
};
