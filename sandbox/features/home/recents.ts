/*
 * Keeps two lists for each person in one array: recent items, and pinned ones marked wip.
 * addRecent is the way in for both, and replaces an earlier item about the same thing. Recent
 * items are read in stored order, newest first, while pinned ones are sorted by orden. The methods
 * act on the caller's own items.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, flag, int, optional, text, wrongParam } from '../../core/params';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { mentionsAsWords } from '../../directory/mentions';

/**
 * Together with idEntidad these decide whether two items are about the same thing.
 */
const ID_NAMES = [
  'idActividad',
  'idComentario',
  'idMensaje',
  'idFichero',
  'idTarea',
  'idPagina',
  'idEvento',
  'idReunion',
  'urlShort',
] as const;

export type RecentFields = Partial<Record<(typeof ID_NAMES)[number], number | string>> & {
  idEntidad: number;
  titulo?: string;
  texto?: string;
  /**
   * Lets extras such as color or permisos pass through to the stored item.
   */
  [more: string]: unknown;
};

type Recent = RecentFields & { idReciente: number; wip: boolean; orden: number; color?: string };

const FIRST_ORDER = 65536;

/** By person, newest first. */
const recents = defineState(() => new Map<number, Recent[]>());

const recentsOf = (world: World, idPersona: number) => recents(world).get(idPersona) ?? [];

/**
 * Entity 3 with idActividad 7 gives "3,7" and eight more commas. Titles don't count, so two phone
 * calls without ids share a key and the newer replaces the older.
 */
const keyOf = (item: RecentFields) => [item.idEntidad, ...ID_NAMES.map((name) => item[name] ?? '')].join();

/** Puts an item first in one of a person's two lists, in place of an earlier one about the same thing. */
export function addRecent(world: World, idPersona: number, fields: RecentFields, wip = false, at = world.clock.now()) {
  const all = recentsOf(world, idPersona);
  const key = keyOf(fields);
  // The wip check lets one thing be in both lists. Comparing idActividad first spares building
  // keys for other activities.
  const earlier = all.find(
    (item) => item.wip === wip && item.idActividad === fields.idActividad && keyOf(item) === key,
  );
  const orders = all.flatMap((item) => (item.wip ? [item.orden] : []));
  // A replaced item keeps its id, and its color unless the fields bring one. The first pinned item
  // gets orden 65536, the next 32768, so a new one sorts ahead. Whatever follows the spread can't
  // be overridden by the fields.
  const item: Recent = {
    idReciente: earlier?.idReciente ?? world.newId(),
    color: earlier?.color,
    permisos: { puedeOlvidar: true },
    ...fields,
    texto: fields.texto && mentionsAsWords(world, fields.texto),
    wip,
    orden: Math.min(2 * FIRST_ORDER, ...orders) / 2,
    fechaModificacion: new Date(at).toISOString(),
  };
  recents(world).set(idPersona, [item, ...all.filter((other) => other !== earlier)]);
  return item;
}

/**
 * Pushes the same record that it returns to the caller.
 */
function announce({ world, me, push }: Call, fields: RecentFields, wip: boolean) {
  const reciente = addRecent(world, me.idPersona, fields, wip);
  push.toPerson(me.idPersona, { tipo: 'recientes', subtipo: 'marcarReciente', data: { reciente } });
  return { reciente };
}

/** For a method that takes `marcarReciente`: it does nothing unless the call asks for it. */
export function markRecent(call: Call, fields: RecentFields) {
  if (flag(call.raw.marcarReciente, 'marcarReciente')) announce(call, fields, false);
}

const own = ({ world, me }: Call, idReciente: number) =>
  recentsOf(world, me.idPersona).find((item) => item.idReciente === idReciente) ?? refuse('No existe el reciente');

const [id, words] = [optional(int), optional(text)];

/**
 * recientes_marcar adds to the pinned list, with nombre as the title when titulo is missing.
 */
export const recentContent: Feature = {
  methods: {
    recientes_getRecientes: method({ getWIP: flag }, ({ world, me }, { getWIP }) => {
      const recientes = recentsOf(world, me.idPersona).filter(({ wip }) => wip === getWIP);
      // Sorting in place leaves the stored array alone, because filter has made a new one.
      return { recientes: getWIP ? recientes.sort((a, b) => a.orden - b.orden) : recientes };
    }),

    recientes_marcar: method(
      {
        version: fixed(1),
        marcarWIP: fixed(1),
        idEntidad: int,
        idActividad: id,
        idComentario: id,
        idMensaje: id,
        idFichero: id,
        idTarea: id,
        idPagina: id,
        titulo: words,
        texto: words,
        nombre: words,
      },
      (call, { version: _, marcarWIP: __, nombre, ...fields }) =>
        announce(call, { ...fields, titulo: fields.titulo ?? nombre }, true),
    ),

    recientes_olvidar: method({ idReciente: int }, (call, { idReciente }) => {
      const { world, me, push } = call;
      // Refuses an unknown id before anything is removed or pushed.
      const item = own(call, idReciente);
      recents(world).set(
        me.idPersona,
        recentsOf(world, me.idPersona).filter((other) => other !== item),
      );
      push.toPerson(me.idPersona, {
        tipo: 'recientes',
        subtipo: 'olvidarRecientes',
        data: { idsRecientes: [idReciente] },
      });
    }),

    recientes_setColor: method({ version: fixed(1), idReciente: int, color: words, unset: flag }, (call, params) => {
      const { idReciente, unset } = params;
      // unset wins over a color sent along with it; with neither, the call is refused.
      const color = unset ? undefined : (params.color ?? wrongParam('color'));
      own(call, idReciente).color = color;
      call.push.toPerson(call.me.idPersona, { tipo: 'recientes', subtipo: 'setColor', data: { idReciente, color } });
      return { idReciente, color };
    }),

    recientes_setOrden: method({ idReciente: int, orden: text }, (call, params) => {
      // The position arrives as text and may be a fraction; NaN and infinities are refused. Moving
      // an item between 32768 and 65536 could use 49152 without renumbering the others.
      const orden = Number.isFinite(Number(params.orden)) ? Number(params.orden) : wrongParam('orden');
      own(call, params.idReciente).orden = orden;
      return { idReciente: params.idReciente, orden };
    }),
  },
};
