/*
 * Changes what a task contains: its checklist and its follow-ups. The checklist methods are made
 * by `onChecklist`, which finds the task, checks the right, runs the change and announces it, so a
 * change that refuses is not announced. Adding and editing a follow-up share `write`, which fills
 * in text, files and mentions; editing and deleting first go through `ownFollowUp`. Items and
 * follow-ups are altered in place.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { flag, int, ints, json, optional, type ParamsOf, type Shape, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { join } from '../../directory/memberships';
import { fileById, takeUpload } from '../files/storedFiles';
import { audienceOf, type FollowUp, type Item, involvedIn, myTasks, ORDER_STEP, type Task } from './model';
import { asHtml } from './records';
import { allowed, announce, NOTICES, tell, version } from './writing';

const id = optional(int);

/**
 * A deleted item stays in the list with its flag, so it has to be treated as missing here;
 * deleting it twice is refused for the same reason.
 */
const itemOf = (task: Task, idOpcion: number) =>
  task.checklist.find((item) => item.idOpcion === idOpcion && !item.eliminada) ?? refuse('No existe el elemento');

const onChecklist = <S extends Shape>(
  operacion: string,
  shape: S,
  change: (task: Task, params: ParamsOf<S>, call: Call) => void,
) =>
  method({ ...shape, version, idTarea: int }, (call, params) => {
    const task = allowed(call, Number(params.idTarea), 'puedeCrearChecklist');
    change(task, params as ParamsOf<S>, call);
    announce(call, task, 'checklistModificado', { operacion });
  });

/** Puts the items before another, or last, and numbers the list anew. */
function place(task: Task, items: Item[], indexIn: (others: Item[]) => number) {
  // Sorts by `orden` because `tareas_reordenarChecklist` changes that number and leaves the array
  // as it was. `indexIn` gets the list without the moved items, so its index counts the others
  // alone: moving D in A, B, C, D to index 1 gives A, D, B, C.
  const others = task.checklist.filter((item) => !items.includes(item)).sort((a, b) => a.orden - b.orden);
  task.checklist = others.toSpliced(indexIn(others), 0, ...items);
  for (const [index, item] of task.checklist.entries()) item.orden = (index + 1) * ORDER_STEP;
}

/**
 * Both ways are announced as 'check', so the operation name does not tell which one happened.
 */
const tick = (checked: boolean) =>
  onChecklist('check', { idOpcion: int }, (task, { idOpcion }) => {
    itemOf(task, idOpcion).checked = checked;
  });

const written = {
  idTarea: int,
  texto: text,
  idsPersonasMencionadas: optional(text),
  idSeguimientoResponde: id,
  ficheros: optional(json),
  seguimientoInterno: flag,
};

function write(call: Call, task: Task, followUp: FollowUp, params: ParamsOf<typeof written>) {
  const { idTarea } = task;
  // The capturing group makes `split` keep the separators, at odd indexes: a text, a mention and a
  // text land at 0, 1 and 2. Two mentions in a row have an empty piece between them, so the count
  // still holds. Mentions and line breaks pass unchanged, and the rest goes through `asHtml`.
  followUp.texto = params.texto
    .split(/(<mencion>\d+<\/mencion>|<br ?\/?>)/)
    .map((piece, index) => (index % 2 ? piece : asHtml(piece)))
    .join('');
  Object.assign(followUp, { interno: params.seguimientoInterno, answers: params.idSeguimientoResponde });
  // The files attached below get the audience `task:` plus the id, so the people of the task have
  // to be in it.
  for (const idPersona of audienceOf(call.world, task)) join(call.world, `task:${idTarea}`, idPersona);
  for (const descriptor of (params.ficheros ?? []) as unknown[]) {
    // Appends, so an edit keeps the files that the follow-up had.
    followUp.files.push(Object.assign(takeUpload(call, descriptor, { idTarea }), { audience: `task:${idTarea}` }));
  }
  tell(
    call,
    task,
    NOTICES.mention,
    params.idsPersonasMencionadas?.split(',').map((pair) => Number.parseInt(pair, 10)) ?? [],
  );
}

/**
 * Looks through the caller's own tasks alone. An unknown id and someone else's follow-up fail the
 * same demand.
 */
function ownFollowUp(call: Call, idSeguimiento: number) {
  const isIt = (followUp: FollowUp) => followUp.id === idSeguimiento;
  const task = myTasks(call).find(({ followUps }) => followUps.some(isIt));
  const followUp = task?.followUps.find(isIt);
  demand(task && followUp?.idPersona === call.me.idPersona);
  return { task, followUp };
}

export const taskContents: Feature = {
  methods: {
    tareas_addOpcionAChecklist: onChecklist(
      'add',
      { texto: text, antesDe: id },
      (task, { texto, antesDe }, { world, me }) => {
        // `orden` is 0 just until `place` numbers the list.
        const item = {
          idOpcion: world.newId(),
          orden: 0,
          texto,
          color: '',
          checked: false,
          idPersona: me.idPersona,
          createdAt: world.clock.now(),
        };
        place(task, [item], (others) => (antesDe ? others.indexOf(itemOf(task, antesDe)) : others.length));
      },
    ),
    tareas_editOpcionAChecklist: onChecklist(
      'edit',
      { idOpcion: int, texto: optional(text), color: optional(text) },
      (task, { idOpcion, texto, color }) => {
        const item = itemOf(task, idOpcion);
        // A locked item keeps its text but may still change colour.
        demand(texto === undefined || !item.locked);
        Object.assign(item, { texto: texto ?? item.texto, color: color ?? item.color });
      },
    ),
    tareas_deleteOpcionAChecklist: onChecklist('delete', { idOpcion: int }, (task, { idOpcion }) => {
      itemOf(task, idOpcion).eliminada = true;
    }),
    tareas_checkOpcionAChecklist: tick(true),
    tareas_uncheckOpcionAChecklist: tick(false),
    tareas_reordenarChecklist: onChecklist(
      'sort',
      { idOpcion: int, nuevoOrden: text },
      (task, { idOpcion, nuevoOrden }) => {
        itemOf(task, idOpcion).orden = Number(nuevoOrden);
      },
    ),
    tareas_moverItemsChecklist: onChecklist(
      'sort',
      { idsOpciones: ints, alInicio: flag, antesDe: id, despuesDe: id },
      (task, { idsOpciones, alInicio, antesDe, despuesDe }) => {
        // `antesDe` wins over `despuesDe`, and either wins over `alInicio`. With the neighbour at
        // index 2 of the others, `antesDe` inserts at 2 and `despuesDe` at 3.
        const neighbour = antesDe ?? despuesDe;
        place(
          task,
          idsOpciones.map((idOpcion) => itemOf(task, idOpcion)),
          (others) =>
            neighbour ? others.indexOf(itemOf(task, neighbour)) + Number(!antesDe) : alInicio ? 0 : others.length,
        );
      },
    ),

    tareas_addSeguimientoTarea: method(
      { version, ...written, textoAutomatico: flag, idFicheroEliminado: id },
      (call, params) => {
        const { world, me } = call;
        const task = allowed(
          call,
          params.idTarea,
          params.seguimientoInterno ? 'puedeEscribirSeguimientosInternos' : 'puedeEscribirSeguimientos',
        );
        if (params.idFicheroEliminado) {
          const file = fileById(world, params.idFicheroEliminado);
          demand(file.idPersona === me.idPersona && file.place?.idTarea === task.idTarea);
          task.deletedFiles.push(file);
        }
        const unreadBy = new Set(involvedIn(task).filter((idPersona) => idPersona !== me.idPersona));
        const followUp = {
          id: world.newId(),
          idPersona: me.idPersona,
          texto: '',
          fecha: world.clock.now(),
          files: [],
          unreadBy,
          automatico: params.textoAutomatico,
        };
        write(call, task, followUp, params);
        // With no `idSeguimientoResponde` nothing matches, and the list of people is empty.
        tell(
          call,
          task,
          NOTICES.answer,
          task.followUps.filter(({ id }) => id === params.idSeguimientoResponde).map(({ idPersona }) => idPersona),
        );
        task.followUps.push(followUp);
        announce(call, task, 'nuevoSeguimiento');
      },
    ),
    tareas_editSeguimientoTarea: method({ version, ...written, idSeguimiento: int }, (call, params) => {
      const { task, followUp } = ownFollowUp(call, params.idSeguimiento);
      write(call, task, Object.assign(followUp, { editedAt: call.world.clock.now() }), params);
      announce(call, task, 'editSeguimiento');
    }),
    tareas_deleteSeguimientoTarea: method({ version, idSeguimiento: int }, (call, { idSeguimiento }) => {
      const { task, followUp } = ownFollowUp(call, idSeguimiento);
      task.followUps = task.followUps.filter((own) => own !== followUp);
      announce(call, task, 'seguimientoEliminado');
    }),
  },
};
