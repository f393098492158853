/*
 * Offers a fixed table of demo templates for activities and comments, and prepares one for filling
 * in. Nothing is stored: a template's id is its place in the table plus one, and listing and
 * preparing both depend on that. The text marks its variables with elements that `v` writes and
 * that preparing finds again by pattern, so the two must keep the same form.
 */
import { DAY } from '../../core/clock';
import { type Feature, method } from '../../core/feature';
import { fixed, int, ints, optional } from '../../core/params';
import { refuse } from '../../core/refusal';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { myGroup } from '../nets/access';

/**
 * The element's content is the variable's id. An empty style leaves the attribute out altogether.
 */
const v = (id: string, style = '') => `<variable-quelva${style && ` style="${style}"`}>${id}</variable-quelva>`;
const free = (nombreVisible: string) => ({ nombreVisible, tipo: 'string' });
/**
 * Values are numbered from 1 in the order given, so `Sala Almendro` is 1 and `Videollamada` is 3.
 */
const choice = (nombreVisible: string, ...texts: string[]) => ({
  nombreVisible,
  tipo: 'enum',
  valores: texts.map((texto, index) => ({ idValor: index + 1, texto })),
});

/**
 * A template names one of these variables with the collection's id after a colon, as in `sala:1`,
 * and lists that id in `idsColecciones`.
 */
const collections = [
  {
    idColeccion: 1,
    variables: { sala: choice('Sala', 'Sala Almendro', 'Sala Olivo', 'Videollamada'), cliente: free('Cliente') },
  },
];

/**
 * Has no id of its own, so new templates belong at the end of the table: inserting or moving one
 * changes the ids and dates of those after it.
 */
type Template = {
  nombre: string;
  descripcion?: string;
  propiedad: 'entorno' | 'red' | 'persona';
  doc: { titulo: string; texto: string; soloUsarEnComentarios?: boolean };
  variables?: Record<string, object>;
  idsColecciones?: number[];
  /**
   * Left out, it counts as true in the list.
   */
  publicada?: boolean;
  soloGestores?: boolean;
  colaborativa?: boolean;
  numAsignaciones?: number;
};

// biome-ignore format: a table
const demoTemplates: Template[] = [
  { nombre: 'Acta de visita de obra', descripcion: 'Estado de los trabajos y órdenes dadas en la visita.', propiedad: 'entorno', colaborativa: true, numAsignaciones: 2,
    doc: { titulo: 'Acta de visita', texto: `<p>Visita del ${v('hoy')}, hecha por ${v('personaYo')}.</p><p>Avance: ${v('avance', 'font-weight: bold;')}</p><p>Observaciones: ${v('observaciones')}</p>` },
    variables: { avance: choice('Avance', 'Según lo previsto', 'Con retraso', 'Adelantado'), observaciones: free('Observaciones') } },
  { nombre: 'Convocatoria de reunión', descripcion: 'Con el cliente y la sala.', propiedad: 'entorno', numAsignaciones: 1, idsColecciones: [1],
    doc: { titulo: 'Reunión con el cliente', texto: `<p>Nos vemos con ${v('cliente:1')} en ${v('sala:1')}.</p><p>Un saludo, ${v('personaYoNombre')}</p>` } },
  { nombre: 'Resumen semanal', propiedad: 'red', doc: { titulo: 'Resumen de la semana', texto: '<p><b>Hecho</b></p><ul><li>…</li></ul><p><b>Pendiente</b></p><ul><li>…</li></ul>' } },
  { nombre: 'Acuse de petición', descripcion: 'Para responder que ya estamos en ello.', propiedad: 'persona',
    doc: { titulo: '', soloUsarEnComentarios: true, texto: `<p>Hola, ${v('personaActividad')}: me pongo hoy con «${v('titulo')}».</p>` } },
  { nombre: 'Conformidad del parte', descripcion: 'Toma la obra del formulario de la actividad.', propiedad: 'red',
    doc: { titulo: '', soloUsarEnComentarios: true, texto: `<p>Conforme con el parte de ${v('obra:@form@')}.</p>` } },
  { nombre: 'Comunicado de dirección', propiedad: 'entorno', soloGestores: true, doc: { titulo: 'Comunicado', texto: `<p>A todo el equipo, a ${v('hoy')}:</p>` } },
  { nombre: 'Entrega de llaves', propiedad: 'persona', publicada: false, doc: { titulo: 'Entrega de llaves', texto: '<p>En preparación.</p>' } },
];

export const templateMethods: Feature['methods'] = {
  plantillas_list: method(
    {
      version: fixed(4),
      paginando: fixed(0),
      paraPublicar: fixed(1),
      idEntidad: fixed(3),
      idRed: int,
      idGrupo: int,
      idIdentidad: int,
    },
    (call, { idRed, idGrupo }) => {
      const { world, me } = call;
      // Called for its refusal alone; the group it finds is not used.
      myGroup(call, idRed, idGrupo, 'puedeUsarPlantillasActividades');
      // Counts back from the creation of the world, not from now, so the dates stay the same from
      // call to call.
      const daysAgo = (days: number) => new Date(world.createdAt - days * DAY).toISOString();
      // Ids are given before the filter below, so hiding a template shifts none: `Comunicado de
      // dirección` is 6, and whoever is not a manager gets 1 to 5 and 7. The template is spread
      // after `publicada: true`, so its own false wins. `Entrega de llaves`, at index 6, is
      // created 254 days back and updated 69 days back.
      const all = demoTemplates.map(({ variables: _, ...template }, index) => ({
        idPlantilla: index + 1,
        publicada: true,
        ...template,
        asignada: !!template.numAsignaciones,
        persona: listedPerson(call, template.propiedad === 'persona' ? me : personById(world, 11)),
        createdAt: daysAgo(200 + index * 9),
        updatedAt: daysAgo(3 + index * 11),
      }));
      return { arrayPlantillas: all.filter(({ soloGestores }) => !soloGestores || me.gestor), paginacion: {} };
    },
  ),

  plantillas_listColecciones: method(
    { version: fixed(1), soloMias: fixed(0), paraPublicar: fixed(1), idsColecciones: ints },
    (_, { idsColecciones }) => ({
      arrayColecciones: collections.filter(({ idColeccion }) => idsColecciones.includes(idColeccion)),
    }),
  ),

  plantillas_prepararPlantilla: method(
    { version: fixed(2), idPlantilla: int, idActividadFormulario: optional(int) },
    (_, { idPlantilla, idActividadFormulario }) => {
      // Undoes the numbering of the list. An id such as 0 or 8 finds no row and is refused.
      const { doc, variables, idsColecciones } = demoTemplates[idPlantilla - 1] ?? refuse('No existe la plantilla');
      // Collects the ids in the order of the text, repeats included; the `Acta de visita de obra`
      // gives `hoy`, `personaYo`, `avance` and `observaciones`.
      const used = [...doc.texto.matchAll(/>([^<]+)<\/variable-quelva>/g)].map(([, id]) => id);
      // The variable is described for every template, but gets its fixed demo value only when the
      // call names a form's activity.
      const fromForm = {
        nombreVisible: 'Obra',
        ...(idActividadFormulario && { valorTipo: 'string', valor: 'Mercado de abastos' }),
      };
      // `idsColecciones` stays undefined for a template that uses no collection. The definitions
      // of collection variables are not included here; `plantillas_listColecciones` gives them by
      // these ids.
      return {
        idsColecciones,
        doc: { ...doc, textoConVariables: used },
        variables: { ...variables, 'obra:@form@': fromForm },
        variablesNecesarias: used,
      };
    },
  ),
};
