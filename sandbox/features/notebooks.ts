/*
 * Keeps the pages of personal notebooks and answers the calls that add and read them. Pages are
 * stored in one list for everybody, each with its owner, so whoever reads the list must filter by
 * `idPersona`. The notebook itself is not stored: `notebookOf` computes it from the person's id,
 * and `pageRecord` joins it to a page on the way out.
 */
import { type Feature, method } from '../core/feature';
import { fixed, int, text } from '../core/params';
import { demand } from '../core/refusal';
import { defineState } from '../core/world';
import { accounts } from '../directory/accounts';
import { markRecent } from './home/recents';

export type Page = { idPagina: number; idPersona: number; titulo: string; texto: string; color: string };

/**
 * The position of a note decides its page id: for person 12 they run from 1201 to 1206. Inserting
 * a note before others therefore shifts the ids of those after it, and more than 99 notes would
 * run past the person's own hundred.
 */
const NOTES: [titulo: string, texto: string, color: string][] = [
  ['Visita a la Casa del Lago', '<p>Llevar el <b>medidor láser</b> y las muestras de piedra.</p>', 'lightyellow'],
  ['Ideas para el mercado', '<ul><li>Lucernario corrido</li><li>Puestos móviles</li></ul>', 'green'],
  ['Proveedores', '<p>Cerámicas Lorca entrega los jueves. Preguntar por Inés.</p>', 'lightblue'],
  ['Lecturas pendientes', '<p>La nueva guía de accesibilidad y el informe del suelo.</p>', 'pink'],
  ['Reunión del lunes', '<ol><li>Plazos</li><li>Presupuesto</li><li>Vacaciones</li></ol>', 'orange'],
  ['Medidas del despacho', '<p>4,20 × 3,15 m; ventana de 1,60 m al este.</p>', 'purple'],
];

/** The demo pages of a person are numbered from 100 times their id, plus one. */
export const notebookPages = defineState((): Page[] =>
  [accounts.manager, accounts.regular, accounts.developer].flatMap(({ idPersona }) =>
    NOTES.map(([titulo, texto, color], index) => ({
      idPagina: idPersona * 100 + index + 1,
      idPersona,
      titulo,
      texto,
      color,
    })),
  ),
);

/** Everybody has one notebook, with one marker. */
export function notebookOf(idPersona: number) {
  // The id is an offset plus the person, so person 12 has notebook 8000012 and gets the same one
  // at every call.
  const marcador = { idMarcador: 1, nombre: 'General' };
  return { libreta: { idLibreta: 8_000_000 + idPersona, nombre: 'Mis notas', marcadores: [marcador] }, marcador };
}

/**
 * Swaps the owner's id for the notebook and marker derived from it.
 */
const pageRecord = ({ idPersona, ...page }: Page) => ({ ...page, ...notebookOf(idPersona) });

export const notebooks: Feature = {
  methods: {
    libretas_addPaginaALibretaPorDefecto: method(
      { titulo: text, texto: text, color: text, marcarReciente: fixed(true) },
      (call, { marcarReciente: _, ...note }) => {
        // `marcarReciente` has been split off from the note, so it doesn't end up in the stored
        // page. The owner is taken from `me`, not from the parameters.
        const { world, me } = call;
        demand(!me.soloLectura);
        const page = { ...note, idPagina: world.newId(), idPersona: me.idPersona };
        notebookPages(world).push(page);
        markRecent(call, {
          idEntidad: 19,
          idPagina: page.idPagina,
          titulo: note.titulo,
          texto: note.texto,
          colorPagina: note.color,
        });
        return pageRecord(page);
      },
    ),

    libretas_getPaginasDeIdPagina: method({ idPagina: int }, ({ world, me }, { idPagina }) => {
      // Somebody else's page is treated like one that doesn't exist: `pagina` is undefined in both
      // cases.
      const page = notebookPages(world).find((page) => page.idPagina === idPagina && page.idPersona === me.idPersona);
      return { pagina: page && pageRecord(page) };
    }),

    libretas_getLibreta: method({ idLibreta: int }, ({ me }, { idLibreta }) => {
      const { libreta } = notebookOf(me.idPersona);
      // Only the caller's own notebook passes, because the id is compared with the one computed
      // for `me`.
      demand(libreta.idLibreta === idLibreta);
      return { libreta };
    }),
  },
};
