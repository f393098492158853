/*
 * Serves the organisations that a person has joined, their logos and their charts. Each world gets
 * its own flattened form of the demo charts, and `chartsOf` narrows it to the caller's
 * organisation before a chart or node is looked up. A client reads a chart first, then asks for
 * the persons of a node by the id found there.
 */
import { type Call, type Feature, INVALID_TOKEN, method, openMethod } from '../../core/feature';
import { optional, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { sessionByToken } from '../../core/sessions';
import { defineState } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { idsJoinedBy, join, organisationCircle } from '../../directory/memberships';
import { MAREA, organisationById } from '../../directory/organisations';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { logo } from '../../drawing/logo';
import { type DemoNode, demoCharts } from './demoCharts';

type Node = { idNodo: string; idPadre: string; nombre: string; persons: number[] };

/**
 * Puts each node ahead of its descendants and replaces the nesting by `idPadre`.
 */
const flatten = (nodes: DemoNode[], idPadre: string): Node[] =>
  nodes.flatMap(({ children, ...node }, index) => {
    // Ids come from the position, counted from 1: the second node under `departamentos` is
    // `departamentos_2`, and its first child is `departamentos_2_1`.
    const idNodo = `${idPadre}_${index + 1}`;
    return [{ ...node, idNodo, idPadre }, ...flatten(children, idNodo)];
  });

export const charts = defineState(() =>
  demoCharts.map(({ nodes, ...chart }) => {
    const { nombre } = organisationById(chart.idEntorno);
    // The root carries the name of the organisation, not that of the chart. Its parent `-1`
    // matches no node, which marks the top.
    const head: Node = { idNodo: chart.idOrganigrama, idPadre: '-1', nombre, persons: [] };
    return { ...chart, nodes: [head, ...flatten(nodes, head.idNodo)] };
  }),
);

function chartsOf({ world, me }: Call) {
  demand(me.interno);
  return charts(world).filter(({ idEntorno }) => idEntorno === me.idEntorno);
}

export const organisations: Feature = {
  // Somebody has to belong to two organisations, or there would be nothing to choose between.
  seed: (world) => join(world, organisationCircle(MAREA), accounts.manager.idPersona, 'guest'),

  methods: {
    entornos_getDatosEntornosDePersona: method({}, ({ world, me }) =>
      idsJoinedBy(world, 'organisation', me.idPersona).map((idEntorno) => ({
        idEntorno,
        nombre: organisationById(idEntorno).nombre,
      })),
    ),

    entornos_getImagen: openMethod({ TOKEN: text }, ({ world, path }, { TOKEN }) => {
      // Being an open method, it does its own check: the token in the parameters must lead to a
      // session before the picture is sent.
      if (!sessionByToken(world, TOKEN)) refuse(INVALID_TOKEN, { http: 401 });
      // A path other than the number of MAREA gives the blossom, even one that is no number, since
      // `NaN` equals nothing.
      const picture = logo(Number(path) === MAREA ? 'tide' : 'blossom');
      return new Reply('image/png', picture, { 'cache-control': 'private, max-age=3600' });
    }),

    organigramas_getOrganigramasDePersona: method({}, (call) => ({
      arrayOrganigramas: chartsOf(call).map(({ nodes: _, ...entry }) => entry),
    })),

    organigramas_getOrganigramaDePersona: method({ idOrganigrama: optional(text) }, (call, { idOrganigrama }) => {
      // Without an id the principal chart is chosen. A chart of another organisation is refused
      // like an unknown one, because `chartsOf` has already left it out.
      const { nodes, idEntorno } =
        chartsOf(call).find((chart) => (idOrganigrama ? chart.idOrganigrama === idOrganigrama : chart.principal)) ??
        refuse('No existe el organigrama');
      // Groups the nodes by parent: `-1` holds the root, and `departamentos` holds its five
      // children in their original order.
      const organigrama: Record<string, unknown[]> = {};
      for (const { idPadre, persons, ...node } of nodes) {
        // The count covers the node's own persons: Producción gives 1, although the nodes below it
        // hold more.
        organigrama[idPadre] = [...(organigrama[idPadre] ?? []), { ...node, totalIntegrantes: persons.length }];
      }
      // `__TOKEN__` goes out as literal text; `entornos_getImagen` needs the token of a session in
      // that place.
      const urlImagen = `${call.origin}/entornos_getImagen/${idEntorno}?TOKEN=__TOKEN__`;
      return {
        organigrama,
        organizacion: { nombre: organisationById(idEntorno).nombre, urlImagen },
        permisos: { puedeEditar: call.me.gestor },
      };
    }),

    organigramas_getPersonasNodo: method({ idNodo: text }, (call, { idNodo }) => {
      // Node ids start with the id of their chart, so the charts can be searched together without
      // confusing their nodes.
      const nodes = chartsOf(call).flatMap((chart) => chart.nodes);
      const { persons } = nodes.find((node) => node.idNodo === idNodo) ?? refuse('No existe el nodo');
      return { arrayPersonas: persons.map((id) => ({ persona: listedPerson(call, personById(call.world, id)) })) };
    }),
  },
};
