/*
 * Fetches form templates, either by their ids or for the person, and hands them to the caller as
 * `{ templates }` without a `store` step.
 */
import type { Id } from '@/core/utils/sameId';
import { callServer } from '@/service/callServer';
import type { FormTemplateRecord } from '../records';

/**
 * The ids travel as one text, so [3, 8] is sent as "3,8". An answer without the list yields an
 * empty array.
 */
export const getTemplatesFormByIds = ({ idsPlantillasFormularios }: { idsPlantillasFormularios: readonly Id[] }) =>
  callServer(
    'plantillasFormularios_getDatosDeIdsPlantillasFormularios',
    { idsPlantillasFormularios: idsPlantillasFormularios.join(','), datosBasicos: 1 },
    {
      pick: (data?: { arrayPlantillasFormularios?: FormTemplateRecord[] }) => ({
        templates: data?.arrayPlantillasFormularios ?? [],
      }),
    },
  );

export const getTemplatesFormByUser = () =>
  callServer(
    'plantillasFormularios_getPlantillasFormulariosDeIdPersona',
    {},
    { pick: (templates: FormTemplateRecord[] = []) => ({ templates }) },
  );
