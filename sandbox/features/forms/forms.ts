/*
 * Serves the calls that read, fill in, lock, register, sign, copy and print forms, whether tied to
 * an activity or owned by a group. Calls on an instance usually start at formOf, which finds it,
 * and go on through unlocked or editable where a password or an open form is demanded. Saved and
 * copied values meet in write, which records history, prints the PDF and announces the change,
 * while row changes push fresh formula results to the session. Two shared maps link separate
 * calls: lastWord joins registering to the save after it, and signings joins the mailed link to
 * the page it opens.
 */
import { formatTime } from '../../core/clock';
import { type Call, type Feature, method, openMethod } from '../../core/feature';
import { sendMail } from '../../core/mail';
import { fixed, flag, int, ints, optional, type Reader, readParams, record, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { escapeHtml, htmlReply, Reply } from '../../core/reply';
import { defineState, newSecret } from '../../core/world';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { ellipse, everywhere, outline, paint } from '../../drawing/canvas';
import { activityById, myPost } from '../activities/model';
import { announce as announceActivity, publishComment } from '../activities/publish';
import { fileByServerName, mayRead, storeFile } from '../files/storedFiles';
import { demandPassword, myGroup, myNet, netById } from '../nets/access';
import { groupCircle, NET_TYPES } from '../nets/model';
import {
  allInstances,
  attachForm,
  componentId,
  componentIn,
  componentRecords,
  computed,
  headerRecord,
  type Instance,
  instanceById,
  isOpenTo,
  named,
  OF_GROUP,
  printForm,
  type Values,
  valuesOf,
} from './instances';
import { allTemplates, type Component, publicIdOf, templateById, templateRecord } from './templates';

type Sent = { id?: unknown; valor?: string };
/**
 * The cast gives the entries a type without reading them, so code that uses an entry still has to
 * allow for a missing nuevo or valor, as write does.
 */
const mapOf = <Entry>() => record as Reader<Record<string, Entry>>;

/** The form that a call names: by the instance's id, or else by its group. */
function formOf(call: Call, id: unknown = call.raw.idActividadFormulario): Instance {
  // An id of null, undefined or -1 means that no instance is named, and the group decides instead.
  // A named instance goes through myPost only when its activity id is positive; drafts (negative)
  // and group forms (0) have no post to look up, so they go through myGroup.
  const { world, me, raw } = call;
  if (id != null && Number(id) !== -1) {
    const instance = instanceById(world, text(id, 'idActividadFormulario'));
    if (instance.idActividad > 0) myPost(call, instance);
    else myGroup(call, instance.idRed, instance.idGrupo);
    return instance;
  }
  // A group's form is made on first use, so even a call that only reads may add an instance. The
  // group is looked up before the search because it supplies the template for that new form. The
  // new form belongs to whoever made this first call.
  const { idRed, idGrupo } = readParams({ idRed: int, idGrupo: int }, raw);
  const { idFormularioPlantilla } = myGroup(call, idRed, idGrupo).group;
  const held = [...allInstances(world).values()].find(
    (one) => one.idActividad === OF_GROUP && one.idRed === idRed && one.idGrupo === idGrupo,
  );
  return (
    held ?? attachForm(world, { idActividad: OF_GROUP, idRed, idGrupo, idPersona: me.idPersona }, idFormularioPlantilla)
  );
}

/**
 * Drafts count as activity forms here, since their negative id also differs from OF_GROUP; only a
 * group's own form goes without the password. Returns the instance so that the check can wrap
 * formOf.
 */
function unlocked(call: Call, instance: Instance) {
  if (instance.idActividad !== OF_GROUP) demandPassword(call, netById(call.world, instance.idRed));
  return instance;
}

/**
 * The default argument runs formOf only when no instance is passed, so a caller that has already
 * found one avoids a second lookup. Refuses when isOpenTo says no: a read-only person, a locked
 * form or a registered one.
 */
function editable(call: Call, instance = formOf(call)) {
  if (!isOpenTo(call, instance)) refuse('El formulario no se puede modificar');
  return instance;
}

/** Who has registered a form and may still save what they had filled in. */
const lastWord = defineState(() => new Map<Instance, number>());
/**
 * Keyed by the secret that ends the mailed link. Entries stay after signing, because the same link
 * then serves the picture that the signed value points to.
 */
const signings = defineState(() => new Map<string, { instance: Instance; component: Component }>());

/**
 * Group forms and drafts are passed over: with an id of 0 or below there is no activity to look
 * up.
 */
function announce(call: Pick<Call, 'world' | 'push'>, { idActividad }: Instance) {
  if (idActividad > 0) announceActivity(call, activityById(call.world, idActividad));
}

/**
 * The keys of changes are ids within this instance, as componentId makes them, while values are
 * stored under the template component's id; componentIn translates and refuses an unknown key with
 * 404. A missing nuevo or valor is saved as an empty string.
 */
function write(call: Call, instance: Instance, changes: Record<string, { nuevo?: Sent }>) {
  const { world, me } = call;
  for (const [id, { nuevo }] of Object.entries(changes)) {
    const component = componentIn(instance, id);
    const [before, after] = [instance.values[component.id] ?? '', String(nuevo?.valor ?? '')];
    // Formula components are skipped because computed works their results out again at each
    // reading. Equal values are skipped so that the history holds real changes only: an absent
    // value sent back as '' compares '' with '' and leaves no entry.
    if (component.formula || before === after) continue;
    instance.values[component.id] = after;
    instance.history.push({ idPersona: me.idPersona, component, before, after, fecha: world.clock.now() });
  }
  // Printing reads the values, so it has to follow the loop, and it comes before the announcement
  // so that the instance already points to the new PDF.
  printForm(world, instance);
  announce(call, instance);
  return {};
}

const save = method(
  { componentesValores: mapOf<{ nuevo?: Sent }>(), generarPDF: fixed(1), idFormularioPlantilla: int },
  (call, sent) => {
    const instance = unlocked(call, formOf(call));
    // Registering closes the form, which would also shut out the person who did it before their
    // other fields are saved. The person held in lastWord therefore skips the open check, and
    // deleting the entry makes that good for one save only.
    if (lastWord(call.world).get(instance) !== call.me.idPersona) editable(call, instance);
    lastWord(call.world).delete(instance);
    return write(call, instance, sent.componentesValores);
  },
);

/**
 * Sends one message for each formula component and none for plain ones. Components are named by
 * their public id, and origen tells a result of the form itself ('formula') from one inside a
 * table row ('formulaTabla').
 */
function pushResults({ push, session }: Call, components: Component[] = [], values: Values, origen: string) {
  for (const component of components.filter(({ formula }) => formula)) {
    const data = { idFormularioPlantillaComponente: publicIdOf(component), nuevoValor: values[component.id], origen };
    push.toSession(session, { tipo: 'formularios', subtipo: 'modificarValorComponenteDesdeSocket', data });
  }
}

/** `typed` isn't saved yet. */
function pushTotals(call: Call, instance: Instance, typed: Values = {}) {
  // Typed values lie over the stored ones for this calculation only. With '2' stored and '5' typed
  // in the same field, the formulas see 5 while the instance keeps '2'. Passing the instance lets
  // formulas sum its table rows.
  const { components } = instance.template;
  pushResults(call, components, computed(components, { ...instance.values, ...typed }, instance), 'formula');
}

/**
 * Any change of rows can alter a formula that sums the table, so the totals are pushed before the
 * full component records are returned.
 */
function rowsChanged(call: Call, instance: Instance) {
  pushTotals(call, instance);
  return { idActividadFormulario: instance.id, componentes: componentRecords(call, instance) };
}

/**
 * Cells are keyed by the column's own id, not by an id within the instance. No instance is passed
 * to computed, so a column's formula works from the cells of its own row, and its result is stored
 * with the row.
 */
function rowValues(instance: Instance, idTable: number, sent: Record<string, Sent>) {
  const { columns } = instance.template.components.find(({ id }) => id === idTable) ?? refuse('No existe la tabla');
  return computed(
    columns,
    Object.fromEntries(Object.entries(sent).map(([id, { valor }]) => [id, String(valor ?? '')])),
  );
}

/**
 * A removed row is still in the array but counts as missing here, so it can be neither changed nor
 * removed again.
 */
const rowIn = (instance: Instance, id: number) =>
  instance.rows.find((row) => row.id === id && row.live) ?? refuse('No existe el registro', { http: 404 });

const addRow = method(
  { idTablaFormulario: int, nuevoRegistro: mapOf<Sent>() },
  (call, { idTablaFormulario: table, nuevoRegistro }) => {
    const instance = editable(call);
    instance.rows.push({
      id: call.world.newId(),
      table,
      live: true,
      values: rowValues(instance, table, nuevoRegistro),
    });
    return rowsChanged(call, instance);
  },
);

const updateRow = method(
  { idTablaFormularioRegistro: int, idFormularioPlantillaComponente_: text, nuevoRegistro: mapOf<Sent>() },
  (call, sent) => {
    const instance = editable(call);
    const row = rowIn(instance, sent.idTablaFormularioRegistro);
    // The cells are replaced as a whole, not merged: a column that isn't sent loses its value. The
    // table comes from the stored row, so an update can't move a row to another table.
    row.values = rowValues(instance, row.table, sent.nuevoRegistro);
    return rowsChanged(call, instance);
  },
);

const removeRows = method({ idTablaFormulario: int, idsTablaFormularioRegistros: ints }, (call, sent) => {
  const instance = editable(call);
  // Rows are only marked. Sums and prints pass over them through liveRows, while tableRecord still
  // lists them with estado 2. An id given twice, as in 5,5, is refused the second time because the
  // first pass has already cleared live.
  for (const id of sent.idsTablaFormularioRegistros) rowIn(instance, id).live = false;
  return rowsChanged(call, instance);
});

/**
 * The component's id arrives under one of two names, for an activity's form or a group's, and
 * leaves as the template component's id, under which instance.files is kept.
 */
const filesField = ({ raw }: Call, instance: Instance) =>
  componentIn(instance, int(raw.idActividadFormularioComponente ?? raw.idGrupoFormularioComponente, 'idComponente')).id;

const addFile = method({ fichero: record }, (call, { fichero }) => {
  const instance = editable(call);
  const file = fileByServerName(call.world, text(fichero.nombreFicheroServer, 'fichero'));
  // The caller's right to read is tested on the file as it stands, before it may be given the
  // group as its audience. A file that already has an audience keeps it.
  demand(mayRead(call.world, file, call.me.idPersona));
  file.audience ??= groupCircle(instance);
  instance.files.push({ component: filesField(call, instance), idFichero: file.idFichero });
  return { idFichero: file.idFichero };
});

const removeFile = method({ idFichero: int }, (call, { idFichero }) => {
  const instance = editable(call);
  const component = filesField(call, instance);
  // Both conditions are needed: the same file may also hang on another component of this form, and
  // that link must stay. Only the link goes; the stored file isn't touched, and an unknown id
  // changes nothing.
  instance.files = instance.files.filter((file) => file.idFichero !== idFichero || file.component !== component);
  return { idFichero };
});

const setLocked = (locked: boolean) =>
  method({ _idActividadFormulario: text }, (call, sent) => {
    // Found with formOf and not editable, since a locked form isn't open and could then never be
    // unlocked. Only the person the instance belongs to may do either.
    const instance = formOf(call, sent._idActividadFormulario);
    demand(instance.idPersona === call.me.idPersona);
    instance.locked = locked;
    announce(call, instance);
    return {};
  });

/**
 * Kinds that prepararCopiaValores offers for copying. Files, tables, images and signatures stay
 * out, as their content isn't a plain value that can be carried over.
 */
const COPIED_KINDS = ['text', 'area', 'date', 'hour', 'choice', 'check'];

/**
 * Takes no input, so each signature shows the same picture: the outlines of three ellipses on
 * white.
 */
const scrawl = () =>
  paint(300, 150, [
    [everywhere, 0xffffff],
    ...[ellipse(110, 72, 34, 44), ellipse(160, 86, 20, 14), ellipse(150, 108, 104, 7)].map(
      (loop): [typeof loop, number] => [outline(loop, 2), 0x1a237e],
    ),
  ]);

/**
 * Names with either prefix share one method where the work is the same, because formOf settles
 * from the raw parameters whether an activity's form or a group's is meant.
 */
export const forms: Feature = {
  methods: {
    formularios_getFormulariosDeIdsActividadesFormularios: method(
      { idEntornoFormularios: int, idsActividadesFormularios: ints },
      (call, sent) => {
        // Each id passes both checks before a record is built, so one refusal fails the whole
        // request and no partial list is returned.
        const instances = sent.idsActividadesFormularios.map((id) => unlocked(call, formOf(call, id)));
        return {
          actividadesFormularios: Object.fromEntries(instances.map((one) => [one.id, headerRecord(call, one)])),
          componentesFormulariosActividades: Object.fromEntries(
            instances.map((one) => [one.id, componentRecords(call, one)]),
          ),
        };
      },
    ),

    gruposFormularios_getFormularioDeRedGrupo: method({}, (call) => {
      const instance = formOf(call);
      return {
        grupoFormulario: headerRecord(call, instance),
        componentesFormularioGrupo: componentRecords(call, instance),
      };
    }),

    formularios_guardarDatosFormularioActividad: save,
    gruposFormularios_guardarDatosFormularioDeRedGrupo: save,
    formularios_addRegistroDeTablaFormularioActividad: addRow,
    gruposFormularios_addRegistroDeTablaFormularioDeRedGrupo: addRow,
    formularios_updateRegistroDeTablaFormularioActividad: updateRow,
    gruposFormularios_updateRegistroDeTablaFormularioDeRedGrupo: updateRow,
    formularios_delRegistrosDeTablaFormularioActividad: removeRows,
    gruposFormularios_delRegistrosDeTablaFormularioDeRedGrupo: removeRows,
    formularios_addArchivoAFormulario: addFile,
    gruposFormularios_addArchivoAFormulario: addFile,
    formularios_delArchivoAFormulario: removeFile,
    gruposFormularios_delArchivoAFormulario: removeFile,
    formularios_bloquearFormularioDeActividad: setLocked(true),
    formularios_desbloquearFormularioDeActividad: setLocked(false),

    formularios_updateValorComponente: method(
      {
        idActividadFormularioComponente: int,
        idTablaFormularioComponente: optional(int),
        cambiosValoresIdsComponentes: record,
      },
      (call, sent) => {
        const instance = formOf(call);
        // Two shapes of request meet here, and neither stores anything. For a table, the component
        // id names the table and columnas holds the cells of the row being typed, by column id
        // with a capital Valor. Otherwise the keys are component ids within the instance and the
        // text is in valor.
        if (sent.idTablaFormularioComponente) {
          const { columns } = componentIn(instance, sent.idActividadFormularioComponente);
          const cells = Object.entries(
            mapOf<{ Valor: string }>()(sent.cambiosValoresIdsComponentes.columnas, 'columnas'),
          );
          pushResults(
            call,
            columns,
            computed(columns, Object.fromEntries(cells.map(([id, { Valor }]) => [id, Valor]))),
            'formulaTabla',
          );
          return {};
        }
        const values = Object.entries(sent.cambiosValoresIdsComponentes).map(([id, one]) => [
          componentIn(instance, id).id,
          (one as Sent).valor,
        ]);
        pushTotals(call, unlocked(call, instance), Object.fromEntries(values));
        return {};
      },
    ),

    registros_registrar: method({ idRedRegistro: int, idFormularioPlantillaComponente: int }, (call, sent) => {
      const instance = editable(call);
      const net = myNet(call, sent.idRedRegistro);
      if (net.idTipoRed !== NET_TYPES.registro) refuse('La red no es de registro');
      const year = new Date(call.world.clock.now()).getFullYear();
      // The number is taken only after the form and the net have passed their checks, so a refused
      // call uses none up. With incrementalSiguiente at 7 in 2025, the value ends in '2025-7' and
      // the net's counter moves to 8.
      instance.values[sent.idFormularioPlantillaComponente] = `${net.nombre}: ${year}-${net.incrementalSiguiente++}`;
      instance.registered = true;
      // Setting registered has just closed the form; this entry lets the same person save what
      // else they had filled in, and save removes it.
      lastWord(call.world).set(instance, call.me.idPersona);
      return {};
    }),

    firma_firmarFirmaGrafometricaFormulario: method(
      { idActividadFormularioComponente: int, nombre: text, email: text, telefono: text },
      (call, sent) => {
        const instance = editable(call);
        const secret = newSecret();
        // The component is looked up while the entry is being built, so an unknown id is refused
        // before anything is stored or mailed.
        signings(call.world).set(secret, {
          instance,
          component: componentIn(instance, sent.idActividadFormularioComponente),
        });
        const letter = {
          subject: `Firma: ${instance.template.nombre}`,
          text: `${sent.nombre}, tienes un formulario pendiente de firma.`,
        };
        sendMail(call.world, { to: sent.email, ...letter, link: `${call.origin}/firmarFormulario/${secret}` });
        return {};
      },
    ),

    // The mailed address is the key, also to the picture of the signature.
    firmarFormulario: openMethod({ firmar: flag, imagen: flag }, (call, { firmar, imagen }) => {
      const { instance, component } =
        signings(call.world).get(call.path) ?? refuse('El enlace no es válido', { http: 404 });
      // The picture is tested for first, so a request with both flags signs nothing.
      if (imagen) return new Reply('image/png', scrawl());
      if (firmar) {
        // What is stored is the address of the picture, not the picture itself. Being non-empty,
        // it also serves below as the mark that the form is signed.
        instance.values[component.id] = `${call.origin}/firmarFormulario/${call.path}?imagen=1`;
        announce(call, instance);
      }
      // The links hold only a query, so the browser resolves them against the current address and
      // the secret in the path is kept.
      const next = instance.values[component.id]
        ? '<p>Signed.</p><img alt="" src="?imagen=1">'
        : '<a href="?firmar=1">Sign</a>';
      return htmlReply(`<!doctype html><meta charset="utf-8"><h1>${escapeHtml(instance.template.nombre)}</h1>${next}`);
    }),

    formularios_addFormularioAActividad: method(
      { idActividad: int, idRed: int, idGrupo: int, idFormularioPlantilla: text },
      (call, sent) => {
        demandPassword(call, myGroup(call, sent.idRed, sent.idGrupo).net);
        // A draft must carry the caller's own id negated: person 12 has to send -12. It keeps that
        // id until adoptForm replaces it with a real activity's.
        demand(sent.idActividad === -call.me.idPersona && !call.me.soloLectura);
        return attachForm(call.world, { ...sent, idPersona: call.me.idPersona }, sent.idFormularioPlantilla).id;
      },
    ),

    formularios_prepararCopiaValores: method(
      { idActividadFormularioOrigen: text, idActividadFormularioDestino: text },
      (call, sent) => {
        const from = formOf(call, sent.idActividadFormularioOrigen);
        const to = editable(call, formOf(call, sent.idActividadFormularioDestino));
        // Describes one side of a pair with its computed value. The id is that of the option with
        // the same Valor, or -1 for a component without options or a value that matches none.
        const side = (instance: Instance, one: Component) => {
          const valor = valuesOf(instance)[one.id] ?? '';
          return {
            idActividadFormularioComponente: componentId(instance, one),
            valor,
            id: one.options?.find(({ Valor }) => Valor === valor)?.Id ?? -1,
          };
        };
        return {
          arrayCamposCoincidentes: to.template.components.flatMap((one) => {
            const twin = named(from.template.components, one.name);
            // A pair needs the same name and the same kind; without a twin the kinds can't be
            // equal. Only the target is barred from having a formula, because write would skip it,
            // while a formula in the source offers its result as a plain value.
            const matches = twin?.kind === one.kind && COPIED_KINDS.includes(one.kind) && !one.formula;
            return matches ? { nombre: one.name, actual: side(to, one), nuevo: side(from, twin) } : [];
          }),
        };
      },
    ),

    formularios_copiarValores: method({ valoresACopiar: mapOf<{ nuevo?: Sent }>() }, (call, sent) =>
      write(call, editable(call), sent.valoresACopiar),
    ),

    formularios_getHistoricoCambios: method({ _idActividadFormulario: text, porFecha: fixed(1) }, (call, sent) => {
      const instance = formOf(call, sent._idActividadFormulario);
      // History is appended in order of time, so reversing gives the newest first; toReversed
      // copies and leaves the stored order alone. The values are escaped because descripcion is
      // markup.
      return {
        arrayCambios: instance.history.toReversed().map(({ idPersona, component, before, after, fecha }) => ({
          persona: listedPerson(call, personById(call.world, idPersona)),
          descripcion: `Ha cambiado <strong>${escapeHtml(component.title ?? component.name)}</strong> de <b>${escapeHtml(before || '(vacío)')}</b> a <b>${escapeHtml(after || '(vacío)')}</b>`,
          fecha,
          fechaStr: formatTime(fecha, call.me.timeZone),
          idActividadFormularioComponente: componentId(instance, component),
        })),
      };
    }),

    formularios_formularioDeIdActividadFormularioToPdf: method({ lenguaje: text }, (call) => {
      // Printed anew because row changes don't print by themselves, so the PDF on the instance may
      // be behind its rows.
      const { name, bytes, tipoFichero } = printForm(call.world, unlocked(call, formOf(call)));
      // The caller gets a copy of their own, which can be published like any upload.
      const copy = { idPersona: call.me.idPersona, name, bytes, tipoFichero };
      const { extension, serverFileName } = storeFile(call.world, copy);
      const urlFileTMP = `${call.origin}/ficheros_tmp/${serverFileName}`;
      const file = {
        originalFileName: name,
        extension,
        serverFileName,
        size: bytes.length,
        preview: '__generic.png',
        urlFileTMP,
      };
      return {
        arrayFileQuelvaFiles: [
          { ...file, serverFileNameSinExtension: serverFileName.split('.')[0], esPDFDeFormulario: true },
        ],
      };
    }),

    formularios_guardarPDFComoComentario: method({ idActividadFormulario_: text, idIdentidad: int }, (call, sent) => {
      const { world, me } = call;
      const instance = unlocked(call, formOf(call, sent.idActividadFormulario_));
      demand(!me.soloLectura);
      // The comment gets a document of its own, which stays as it is when the form changes.
      const files = [printForm(world, { ...instance })];
      const texto = `<p>${escapeHtml(instance.template.nombre)}</p>`;
      const post = { idPersona: me.idPersona, idIdentidad: sent.idIdentidad || undefined, texto, files };
      publishComment(call, activityById(world, instance.idActividad), post);
      return {};
    }),

    plantillasFormularios_getDatosDeIdsPlantillasFormularios: method(
      { idsPlantillasFormularios: text, datosBasicos: fixed(1) },
      ({ world }, sent) => ({
        arrayPlantillasFormularios: sent.idsPlantillasFormularios
          .split(',')
          .filter(Boolean)
          .map((id) => templateRecord(templateById(world, id))),
      }),
    ),

    plantillasFormularios_getPlantillasFormulariosDeIdPersona: method({}, ({ world, me }) =>
      me.interno ? [...allTemplates(world).values()].map(templateRecord) : [],
    ),
  },
};
