/*
 * Opens the work area screens, with one loader for the rows that need an existing area.
 */
import type { WorkAreaRecord } from '@/features/workareas/records';
import { demoWorkAreas } from '../../../sandbox/features/workareas/model';
import type { Rows, Scene } from '../row';

/**
 * Asks for the lake area by id and takes the first of the list, wrapped as workArea so that rows
 * can use the function directly as their params.
 */
async function lake({ ask }: Scene) {
  const { arrayAreasTrabajo } = await ask<{ arrayAreasTrabajo: [WorkAreaRecord] }>(
    'areasTrabajo_getAreasTrabajoDeIdPersona',
    {
      idAreaTrabajo: demoWorkAreas.lake,
    },
  );
  return { workArea: arrayAreasTrabajo[0] };
}

export const workareas = {
  workAreas: {},
  newWorkArea: [{ params: () => ({ typeWorkArea: { idEntidad: 11 } }) }, { variant: 'edit', params: lake }],
  workAreaBoard: { params: lake },
  workAreaUsers: { params: lake },
  workAreaSelector: { params: () => ({ item: { idTarea: 1 } }) },
} satisfies Rows;
