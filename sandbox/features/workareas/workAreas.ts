/*
 * Serves the work areas themselves: listing, creating, editing, leaving or deleting them, and
 * changing their lists. Handlers that name one area to change start with `myWorkArea`, which
 * refuses callers who are outside it or lack the right, and then alter the stored object. Changes
 * to lists share `changeColumns`, which adds the check before and the push message after. The
 * listing keeps hidden and archived areas in and only flags them, so leaving them out is up to the
 * reader.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { decimal, flag, int, ints, optional, type Reader, text, title, wrongParam } from '../../core/params';
import { demand } from '../../core/refusal';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import {
  allWorkAreas,
  columnOf,
  EVENTS,
  myWorkArea,
  newWorkArea,
  orderAfter,
  personsOf,
  rightsIn,
  TASKS,
  type WorkArea,
} from './model';

/** "12:1,15:0" */
const roleKeys: Reader<[number, boolean][]> = (value, name) =>
  text(value, name)
    .split(',')
    .map((key) => (/^\d+:[01]$/.test(key) ? [Number.parseInt(key, 10), key.endsWith(':1')] : wrongParam(name)));

/**
 * The record is made for one caller: `favorita`, `oculta` and `permisos` differ between members of
 * the same area, so it must not be sent to others as it is.
 */
function record(call: Call, area: WorkArea) {
  const { idAreaTrabajo, nombre, color, archivada, idEntidad, columns } = area;
  const person = (id: number) => listedPerson(call, personById(call.world, id));
  return {
    idAreaTrabajo,
    nombre,
    color,
    archivada,
    favorita: area.favouriteOf.has(call.me.idPersona),
    oculta: area.hiddenBy.has(call.me.idPersona),
    entidad: { idEntidad },
    persona: person(area.owner),
    personasAsociadas: [...area.members].map(([id, supervisor]) => ({ ...person(id), supervisor })),
    columnas: [...columns].sort((a, b) => a.orden - b.orden),
    idsColumnas: Object.fromEntries(columns.map(({ idColumna }) => [idColumna, true])),
    permisos: rightsIn(area, call.me),
  };
}

/**
 * Repeating the same mark changes nothing, because a set holds an id once and ignores the removal
 * of one it lacks.
 */
function mark(persons: Set<number>, { me }: Call, on: boolean) {
  if (on) persons.add(me.idPersona);
  else persons.delete(me.idPersona);
}

/**
 * Unless `to` is given, the message goes to the owner and all members, the caller among them.
 */
function announce({ push }: Call, area: WorkArea, subtipo: string, data = {}, to = personsOf(area)) {
  push.toPersons(to, { tipo: 'areasTrabajo', subtipo, data: { idAreaTrabajo: area.idAreaTrabajo, ...data } });
}

function changeColumns<Result>(call: Call, idAreaTrabajo: number, change: (area: WorkArea) => Result) {
  const area = myWorkArea(call, idAreaTrabajo, 'puedeEditar');
  // `change` works on the stored area and may refuse; then the message below is not sent. It
  // should check its input before it alters anything, since nothing is rolled back.
  const result = change(area);
  announce(call, area, 'updateColumna');
  return result;
}

const AREA = { idAreaTrabajo: int };
const COLUMN = { ...AREA, idColumna: int };

export const workAreas: Feature = {
  methods: {
    areasTrabajo_getAreasTrabajoDeIdPersona: method({ idAreaTrabajo: optional(int) }, (call, { idAreaTrabajo }) => ({
      arrayAreasTrabajo: [...allWorkAreas(call.world).values()]
        .filter(
          (area) =>
            personsOf(area).includes(call.me.idPersona) && (idAreaTrabajo ?? area.idAreaTrabajo) === area.idAreaTrabajo,
        )
        .map((area) => record(call, area)),
    })),

    areasTrabajo_getEntidades: method({}, () => ({
      arrayEntidades: [
        { idEntidad: EVENTS, nombre: 'Eventos' },
        { idEntidad: TASKS, nombre: 'Tareas' },
      ],
    })),

    areasTrabajo_addAreaTrabajo: method(
      { nombre: title, idEntidad: int, color: optional(text), idsPersonasAsociadas: optional(roleKeys) },
      ({ world, me }, { idsPersonasAsociadas, color, ...fields }) => {
        // There is no area yet to take rights from, so the read-only flag is checked directly.
        demand(!me.soloLectura);
        const idAreaTrabajo = world.newId();
        // An id given twice keeps its last role: "12:1,12:0" makes person 12 a plain member.
        // Without the parameter the map is empty.
        const members = new Map(idsPersonasAsociadas);
        // `color` is spread in only when it was sent; an undefined one would overwrite the default
        // colour in `newWorkArea`.
        allWorkAreas(world).set(
          idAreaTrabajo,
          newWorkArea({ ...fields, idAreaTrabajo, owner: me.idPersona, members, ...(color && { color }) }),
        );
        return { idAreaTrabajo };
      },
    ),

    areasTrabajo_updateAreaTrabajo: method(
      {
        ...AREA,
        nombre: optional(text),
        color: optional(text),
        idsPersonasAsociadasAdd: optional(roleKeys),
        idsPersonasAsociadasDel: optional(ints),
        oculta: optional(flag),
        archivada: optional(flag),
      },
      (call, { idAreaTrabajo, oculta, archivada, nombre, color, ...people }) => {
        // The first of these that was sent decides both the right and the branch taken. Hiding is
        // personal, so being in the area suffices; archiving needs the owner, and other edits the
        // owner or a supervisor. With `oculta` sent, the other fields are not applied.
        const right = oculta !== undefined ? undefined : archivada !== undefined ? 'puedeArchivar' : 'puedeEditar';
        const area = myWorkArea(call, idAreaTrabajo, right);
        if (oculta !== undefined) {
          mark(area.hiddenBy, call, oculta);
          // Only the caller's own view has changed, so only the caller is told.
          return announce(call, area, 'areaTrabajoOculta', { oculta }, [call.me.idPersona]);
        }
        if (archivada !== undefined) {
          area.archivada = archivada;
          return announce(call, area, 'areaTrabajoArchivada', { archivada });
        }
        // A missing or empty name or colour leaves the old one, because `Object.assign` ignores
        // undefined and takes nothing from an empty string.
        Object.assign(area, nombre && { nombre }, color && { color });
        // Adding a person who is already a member changes the role. Removals run after additions,
        // so an id in both lists ends up outside.
        for (const [id, supervisor] of people.idsPersonasAsociadasAdd ?? []) area.members.set(id, supervisor);
        for (const id of people.idsPersonasAsociadasDel ?? []) area.members.delete(id);
      },
    ),

    areasTrabajo_delAreaTrabajo: method(AREA, (call, { idAreaTrabajo }) => {
      // `delete` gives true when the caller was among the members, and then the caller has merely
      // left. Otherwise it was the owner, as `myWorkArea` lets in no one else, and the area goes
      // for everybody, cards included.
      if (!myWorkArea(call, idAreaTrabajo).members.delete(call.me.idPersona))
        allWorkAreas(call.world).delete(idAreaTrabajo);
      return { idAreaTrabajo };
    }),

    areasTrabajo_setAreaTrabajoFavorita: method({ ...AREA, favorita: flag }, (call, { idAreaTrabajo, favorita }) =>
      mark(myWorkArea(call, idAreaTrabajo).favouriteOf, call, favorita),
    ),

    areasTrabajo_addColumna: method({ ...AREA, nombre: title }, (call, { idAreaTrabajo, nombre }) =>
      changeColumns(call, idAreaTrabajo, ({ columns }) => {
        const idColumna = call.world.newId();
        // The order is worked out before the push, from the lists already there, so the new one
        // comes last.
        columns.push({ idColumna, nombre, orden: orderAfter(columns) });
        return { idColumna };
      }),
    ),

    areasTrabajo_updateColumna: method(
      { ...COLUMN, nombre: optional(text), orden: optional(decimal), ordenAnterior: optional(decimal) },
      (call, { idAreaTrabajo, idColumna, nombre, orden, ordenAnterior }) =>
        changeColumns(call, idAreaTrabajo, (area) => {
          // A new order is refused unless the previous one comes with it, before the name or the
          // order is touched.
          if (orden && ordenAnterior === undefined) wrongParam('ordenAnterior');
          Object.assign(columnOf(area, idColumna), nombre && { nombre }, orden && { orden });
          return { idColumna };
        }),
    ),

    areasTrabajo_delColumna: method(COLUMN, (call, { idAreaTrabajo, idColumna }) =>
      changeColumns(call, idAreaTrabajo, (area) => {
        // `columnOf` refuses an unknown list first. Otherwise `indexOf` would give -1, and
        // `splice` would take out the last list.
        area.columns.splice(area.columns.indexOf(columnOf(area, idColumna)), 1);
        // The list's cards go with it, but their tasks remain. A map allows deleting the current
        // entry while it is being walked.
        for (const [id, card] of area.cards) if (card.idColumna === idColumna) area.cards.delete(id);
        return { idColumna };
      }),
    ),
  },
};
