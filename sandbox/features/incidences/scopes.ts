/*
 * Lets people list the scopes they may use, and lets managers create, edit and archive them and
 * choose their sections and supervisors. Changes to an existing scope go through managed, which
 * finds it and checks the right in one step; only muting differs, as it belongs to supervisors.
 * Scopes are changed in place, because tickets hold references to them and to their sections and
 * must show the new data. Archiving sets a mark that the lookups in model.ts respect, and leaves
 * the tickets stored.
 */
import { type Call, type Feature, method, openMethod } from '../../core/feature';
import { fixed, int, ints, json, optional, type ParamsOf, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { listedPerson } from '../../directory/personRecord';
import { persons } from '../../directory/persons';
import { ellipse, everywhere, outline, paint } from '../../drawing/canvas';
import { allScopes, allTickets, manages, mayUse, type Scope, type Section, scopeById } from './model';
import { environmentRecord, PUBLIC_BY_DEFAULT, scopeRecord } from './records';

/**
 * Shared by creating and updating. Privacy is not among them: it is asked for on creation alone,
 * so an update leaves isPublic as it was.
 */
const fields = {
  nombre: text,
  descripcion: text,
  resumen: text,
  bgColor: text,
  fgColor: text,
  visibilidadPorDefecto: int,
  gravedades: text,
  returnObject: fixed(true),
};

/**
 * Turns the form's fields into those of a Scope. The classes arrive as one text of name and weight
 * pairs: "Urgente:3,Leve:1,Otra:0" gives Urgente with 3 and Leve with 1, and drops Otra because
 * its weight is not above zero. returnObject is taken out so that it doesn't end up in the stored
 * scope.
 */
function described({ visibilidadPorDefecto, gravedades, returnObject: _, ...words }: ParamsOf<typeof fields>) {
  const weighted = gravedades
    .split(',')
    .map((pair) => ({ nombre: pair.split(':')[0] ?? '', valor: int(pair.split(':')[1], 'gravedades') }));
  return {
    ...words,
    ticketsArePublic: visibilidadPorDefecto === PUBLIC_BY_DEFAULT,
    gravedades: weighted.filter(({ valor }) => valor > 0),
  };
}

/**
 * An archived scope is refused by scopeById before the right is checked, so it can't be edited or
 * archived again.
 */
function managed({ world, me }: Call, idAmbito: number) {
  const scope = scopeById(world, idAmbito);
  demand(manages(scope, me));
  return scope;
}

/**
 * The scope stores who has opted out, so subscribing deletes from muted and unsubscribing adds to
 * it. Repeating either changes nothing.
 */
const subscribe = (listens: boolean) =>
  method({ idAmbito: int }, (call, { idAmbito }) => {
    const scope = scopeById(call.world, idAmbito);
    demand(scope.supervisors.has(call.me.idPersona));
    scope.muted[listens ? 'delete' : 'add'](call.me.idPersona);
    return { ambito: scopeRecord(call, scope) };
  });

/**
 * Those who can be offered as supervisors: internal, active people with a name, from the scope's
 * own organisation even if the scope is open to others.
 */
const staffOf = ({ world }: Call, scope: Scope) =>
  [...persons(world).values()].filter(
    (person) => person.idEntorno === scope.idEntorno && person.interno && person.activo && person.nombre,
  );

const setSupervisors = (change: 'add' | 'delete') =>
  method({ idAmbito: int, idsPersonas: ints }, (call, { idAmbito, idsPersonas }) => {
    const scope = managed(call, idAmbito);
    // Supervisors are a set, so adding one twice or removing one who isn't there has no effect.
    for (const idPersona of idsPersonas) scope.supervisors[change](idPersona);
    // Those removed are told as well as those added, and so is the manager who made the change.
    call.push.toPersons([...idsPersonas, call.me.idPersona], {
      tipo: 'incidencias',
      subtipo: 'changeSupervisores',
      data: { idAmbito },
    });
  });

/**
 * Looks at every ticket whatever its state, since closed ones still show their section.
 */
const isInUse = ({ world }: Call, idSeccion: number) =>
  [...allTickets(world).values()].some(({ section }) => section.idSeccion === idSeccion);

export const scopes: Feature = {
  methods: {
    incidencias_getAmbitos: method({ idAmbito: optional(int) }, (call, { idAmbito }) => {
      // Scopes the person may not use drop out here, so the rest of the method needs no further
      // check.
      const usable = allScopes(call.world).filter((scope) => mayUse(scope, call.me));
      const recordsOf = (which: (scope: Scope) => boolean) =>
        usable.filter(which).map((scope) => scopeRecord(call, scope));
      // Asking for an unknown or unusable scope gives an empty list, not a refusal.
      if (idAmbito) return { arrayAmbitos: recordsOf((scope) => scope.idAmbito === idAmbito) };
      // Other organisations appear only if one of their scopes is open to the person. The set
      // lists an organisation once, however many scopes it shares.
      const others = [...new Set(usable.map(({ idEntorno }) => idEntorno))].filter((id) => id !== call.me.idEntorno);
      return {
        arrayAmbitos: recordsOf(({ idEntorno }) => idEntorno === call.me.idEntorno),
        arrayEntornos: others.map(environmentRecord),
        ambitosPorEntorno: Object.fromEntries(others.map((id) => [id, recordsOf(({ idEntorno }) => idEntorno === id)])),
      };
    }),

    incidencias_addAmbito: method({ ...fields, idPrivacidad: int }, (call, { idPrivacidad, ...params }) => {
      const { world, me } = call;
      demand(me.gestor);
      // The creator starts as the sole supervisor. There are no sections yet, and
      // incidencias_addTicket needs one, so the scope takes tickets only after sections are added.
      // idPrivacidad 1 means public, the same value that scopeRecord sends back.
      const scope: Scope = {
        ...described(params),
        idAmbito: world.newId(),
        idEntorno: me.idEntorno,
        isPublic: idPrivacidad === 1,
        sections: [],
        supervisors: new Set([me.idPersona]),
        muted: new Set(),
      };
      allScopes(world).push(scope);
      return { ambito: scopeRecord(call, scope) };
    }),
    incidencias_updateAmbito: method({ ...fields, idAmbito: int }, (call, { idAmbito, ...params }) => ({
      ambito: scopeRecord(call, Object.assign(managed(call, idAmbito), described(params))),
    })),
    incidencias_archivarAmbito: method({ idAmbito: int }, (call, { idAmbito }) => {
      managed(call, idAmbito).archived = true;
    }),
    incidencias_suscribirAmbito: subscribe(true),
    incidencias_desuscribirAmbito: subscribe(false),

    incidencias_getSecciones: method({ idAmbito: int }, (call, { idAmbito }) => {
      // Anyone who may use the scope can read its sections, since filing a ticket requires
      // choosing one; the permissions tell managers apart.
      const scope = scopeById(call.world, idAmbito);
      demand(mayUse(scope, call.me));
      const isManager = manages(scope, call.me);
      return {
        arraySecciones: scope.sections.map((section) => ({
          ...section,
          permisos: { puedeEditar: isManager, puedeEliminar: isManager },
        })),
      };
    }),
    incidencias_editarSeccionesDeAmbito: method(
      { idAmbito: int, seccionesParaAnadir: json, seccionesParaEditar: json, seccionesParaEliminar: json },
      (call, params) => {
        const scope = managed(call, params.idAmbito);
        const removed = params.seccionesParaEliminar as number[];
        // Checked before the first change, so that asking to remove a section in use leaves the
        // whole scope as it was. Tickets keep their section object and would otherwise show one
        // that the scope no longer offers.
        if (removed.some((idSeccion) => isInUse(call, idSeccion)))
          refuse('No se puede eliminar una sección que tiene tickets');
        // Edits are written into the existing object, so the tickets that point to it show the new
        // name at once. Replacing the object would leave them with the old one.
        for (const edit of params.seccionesParaEditar as Section[])
          Object.assign(
            scope.sections.find(({ idSeccion }) => idSeccion === edit.idSeccion) ?? refuse('No existe la sección'),
            edit,
          );
        // The new id comes after the spread and so replaces one sent by the client.
        const added = (params.seccionesParaAnadir as Section[]).map((section) => ({
          ...section,
          idSeccion: call.world.newId(),
        }));
        // Sections that stay keep their order and identity, and the new ones go at the end.
        scope.sections = [...scope.sections.filter(({ idSeccion }) => !removed.includes(idSeccion)), ...added];
      },
    ),

    incidencias_getPersonas: method({ idAmbito: int }, (call, { idAmbito }) => {
      const scope = managed(call, idAmbito);
      // Lists the whole staff, not just supervisors, and marks who is one already. A person with
      // soloLectura can't be made a supervisor.
      return {
        arrayPersonas: staffOf(call, scope).map((person) => ({
          ...listedPerson(call, person),
          supervisor: scope.supervisors.has(person.idPersona),
          permisos: { puedeSerSupervisor: !person.soloLectura, puedeDejarSupervisor: true },
        })),
      };
    }),
    incidencias_setSupervisores: setSupervisors('add'),
    incidencias_unsetSupervisores: setSupervisors('delete'),

    /** A scope's picture: a lifebuoy in its two colours. */
    ambito: openMethod({}, ({ path }) => {
      // The path holds the two colours as scopeRecord wrote them: 1479BB-ffffff gives 0x1479BB for
      // the ground and 0xffffff for the ring. Without a second part the ring is white.
      const [ground = 0, ink = 0xffffff] = path.split('-').map((hex) => Number.parseInt(hex, 16));
      return new Reply(
        'image/png',
        paint(80, 80, [
          [everywhere, ground],
          [outline(ellipse(50, 50, 24), 14), ink],
        ]),
      );
    }),
  },
};
