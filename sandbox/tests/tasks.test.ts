/*
 * Drives the task and ticket methods through a sandbox server of its own, by calls in the name of
 * a manager or a regular user. What a call changed is checked by reading the task back with
 * another call. The reset after each test lets the next one start from the same demo data.
 */
import { afterAll, afterEach, expect, test } from 'vitest';
import { demoTickets } from '../features/incidences/demoTickets';
import { demoTasks } from '../features/tasks/demoTasks';
import { startSandbox } from '../server';

const sandbox = await startSandbox();
afterEach(() => {
  expect(sandbox.crashes()).toEqual([]);
  sandbox.reset();
});
afterAll(() => sandbox.close());

type Panel = { totalPorEstados: Record<number, number>; idOffsetNextPorEstado: Record<number, string | null> };

/**
 * The params are spread last, so a test could override the version.
 */
const ask = <Answer>(who: 'manager' | 'regular', method: string, params: object) =>
  sandbox.callAs<Answer>(who, method, { version: 4, ...params });
const panel = (filtros: object) =>
  ask<Panel>('manager', 'tareas_getTareasDeIdPersona', {
    idsEstados: '1,2,4,3,5',
    filtros: JSON.stringify(filtros),
    orden: '-fecha,-fecha,-fecha,-fecha,-fecha',
    soloTotales: 0,
    numTareas: 20,
  });
const read = async (idsTareas: unknown) =>
  (await ask<{ arrayTareas: object[] }>('manager', 'tareas_getTareas', { idsTareas })).arrayTareas[0];

test('the manager’s panel has every state, and more than two pages of pending tasks', async () => {
  const { totalPorEstados } = await panel({ idPersonaAsignada: 1 });
  // A page holds 20 tasks (numTareas), so more than 40 need a third page.
  expect(totalPorEstados[1]).toBeGreaterThan(40);
  expect(Math.min(...Object.values(totalPorEstados))).toBeGreaterThan(0);
  // A date with the month first is refused, and the error names the field.
  await expect(panel({ fechaFinDesde: '12/31/2026' })).rejects.toThrow('fechaFin');
});

test('a task for all is resolved when the last of them finishes', async () => {
  const finish = (who: 'manager' | 'regular') =>
    ask(who, 'tareas_changeEstadoTarea', { idTarea: demoTasks.rich, idNuevoEstadoPersona: 4 });
  // One of the two has finished, so the task stands at state 2; the second finish takes it to 4.
  await finish('regular');
  expect(await read(demoTasks.rich)).toMatchObject({ estado: { idEstado: 2 } });
  await finish('manager');
  expect(await read(demoTasks.rich)).toMatchObject({ estado: { idEstado: 4 } });
});

test('a ticket’s automatic task carries the ticket', async () => {
  const { idTarea } = await ask<{ idTarea: string }>('manager', 'incidencias_addTarea', {
    idTicket: demoTickets.printer,
    automatica: true,
  });
  expect(await read(idTarea)).toMatchObject({
    esIncidencia: true,
    idActividad: String(demoTickets.printer),
    red: { nombre: 'Informática' },
  });
});
