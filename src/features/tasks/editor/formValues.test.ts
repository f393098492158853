/*
 * Checks the path from a record to form values, through the person's edits, to the fields sent to
 * the server. Most cases build on one sample task: an edit is recorded with edited, turned into
 * fields by taskChanges and reduced by changedParams, so that what remains is what a save would
 * send. The last case follows a template into a new task and out again.
 */
import { expect, test } from 'vitest';
import { changedParams } from '../actions/tasks';
import type { TaskRecord } from '../records';
import {
  type Edits,
  edited,
  newTaskFields,
  newValues,
  type TaskFormValues,
  taskChanges,
  templateValues,
  valuesOfTask,
} from './formValues';

const person = (idPersona: number) => ({ idPersona });
/**
 * With a fechaFin the assignment has ended, and the person no longer counts as assigned.
 */
const assigned = (idPersona: number, fechaFin?: string) => ({ idPersona, persona: person(idPersona), fechaFin });

/**
 * Person 2 has an ended assignment, so the form starts with person 1 alone. The cases about people
 * depend on this.
 */
const task: TaskRecord = {
  idTarea: '7',
  titulo: 'Comprar',
  textoHTML: '<p>x &lt; 3 y z &gt; 5</p><p>Falta:</p><ul><li>Leche</li><li>Pan</li></ul>',
  temaTarea: { idTemaTarea: 4, nombre: 'Compras' },
  prioridad: { idPrioridad: 2 },
  tiempoEstimado: { idUnidad: 3, unidades: 2 },
  fechaInicio: '2026-04-03T12:00:00',
  fechaFin: '2026-04-05T12:00:00',
  progreso: 50,
  personasAsignadas: [assigned(1), assigned(2, '2026-01-01')],
};

/**
 * Records one change against the untouched values of the sample task, as if it were the first
 * edit.
 */
const typed = (change: Partial<TaskFormValues>): Edits => edited(valuesOfTask(task), {}, change);

// Covers escaped signs, the blank line between two paragraphs and one line for each list item.
test('a description keeps its signs, paragraphs and list items', () => {
  expect(valuesOfTask(task).description).toBe('x < 3 y z > 5\n\nFalta:\nLeche\nPan');
});

// Each row holds a name, the change typed and the fields expected. Unit and amount travel
// together, as do both dates, even if one of the pair is unchanged: a later end sends the start
// 03/04/2026 again.
test.each<[string, Partial<TaskFormValues>, object]>([
  ['nothing', {}, {}],
  ['blanks around the title', { title: ' Comprar ' }, {}],
  ['the same progress', { progress: '050' }, {}],
  ['an emptied description', { description: '' }, { texto: '' }],
  ['the generic topic', { topicTask: { idTemaTarea: 0 } }, { idTemaTarea: 0 }],
  ['a new unit', { estimatedTime: 4 }, { idUnidadTiempoEstimado: 4, unidadesTiempoEstimado: 2 }],
  ['a later end', { finishDate: '2026-05-04' }, { fechaInicio: '03/04/2026', fechaFin: '04/05/2026' }],
  ['no dates', { hasDate: false }, { fechaInicio: -1, fechaFin: -1 }],
  ['somebody who was removed', { people: [person(2)] }, { addIdsPersonasAsignadas: '2', delIdsPersonasAsignadas: '1' }],
])('saving %s', (_, change, sent) => {
  expect(changedParams(taskChanges(task, typed(change)))).toEqual(sent);
});

test('a title put back after a save that was not read again is sent', () => {
  const saved = { ...valuesOfTask(task), title: 'Vender' };
  // The title equals the one in the old record but differs from what was saved. Comparing with the
  // saved values is what keeps the edit from being dropped as untouched.
  const edits = edited(saved, {}, { title: 'Comprar' });
  expect(changedParams(taskChanges(task, edits, saved))).toEqual({ titulo: 'Comprar' });
});

test('what a colleague changed meanwhile is not undone', () => {
  // Priority 2 is what the record already has, so it is no edit, and the newer 5 must not be
  // overwritten.
  const edits = typed({ title: 'Vender', priority: 2, people: [person(1), person(3)] });
  // Person 1 is gone and 4 has come. Only 3 was added by the person, so 3 is sent, 1 is not
  // brought back and 4 is not removed.
  const newer = { ...task, prioridad: { idPrioridad: 5 }, personasAsignadas: [assigned(4)] };
  expect(changedParams(taskChanges(newer, edits))).toEqual({ titulo: 'Vender', addIdsPersonasAsignadas: '3' });
});

test('a template brings its dates and the items without a filled form, until it is taken off', () => {
  // Only the first item may be copied: the second carries a filled form and the third is deleted.
  const checklist = [
    { idOpcion: 1, orden: 1, texto: 'Medir', color: '#0057e7', idFormularioPlantilla: 9 },
    { idOpcion: 2, orden: 2, texto: 'Rellenado', idActividadFormulario: '5' },
    { idOpcion: 3, orden: 3, texto: 'Borrado', eliminada: true },
  ];
  // Unit 4 is one of those that switch the dates on, hence the start date expected below.
  const template = { ...task, idPlantillaTarea: 8, tiempoEstimado: { idUnidad: 4 }, checklist };
  const values = { ...newValues(), ...templateValues(template) };
  expect(newTaskFields(values)).toMatchObject({
    opciones: '[{"texto":"Medir","color":"#0057e7","idFormularioPlantilla":9}]',
    idPlantillaTarea: 8,
    fechaInicio: '03/04/2026',
    unitaria: undefined,
    idsPersonasAsignadas: '1',
  });
  // Taking the template off empties the checklist, so neither items nor template id are sent,
  // while the title it brought remains.
  const plain = newTaskFields({ ...values, ...templateValues() });
  expect([plain.titulo, plain.opciones, plain.idPlantillaTarea]).toEqual(['Comprar', undefined, undefined]);
});
