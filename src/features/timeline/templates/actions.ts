/*
 * Reads templates in two steps: the list for a place, then one of them prepared for use. Preparing
 * may take a second request, for the collections named in the first answer, and joins both answers
 * into the ReadyTemplate that the variable functions work on.
 */
import type { Id } from '@/core/utils/sameId';
import { callServer, type ServerAction, toldIfFails } from '@/service/callServer';
import type { PreparedTemplateRecord, ReadyTemplate, TemplateCollectionRecord, TemplateRecord } from './records';

/** Where the publication will go. */
export type TemplatesRequest = {
  idEntidad: number;
  idRed?: number;
  idGrupo?: number;
  idIdentidad: number;
  idActividad?: Id;
  idActividadFormulario?: Id;
  idFormularioPlantillaOrNot?: Id;
};

export const getTemplates = (place: TemplatesRequest) =>
  callServer(
    'plantillas_list',
    { version: 4, paginando: 0, paraPublicar: 1, ...place },
    {
      // Filters the answer as well, so unpublished templates are left out whatever the server
      // sends.
      pick: (data?: { arrayPlantillas?: TemplateRecord[] }) =>
        (data?.arrayPlantillas ?? []).filter(({ publicada }) => publicada),
    },
  );

const getTemplatesListCollections = (ids: Id[]) =>
  callServer(
    'plantillas_listColecciones',
    { version: 1, soloMias: 0, paraPublicar: 1, idsColecciones: ids.join(',') },
    { pick: (data?: { arrayColecciones?: TemplateCollectionRecord[] }) => data?.arrayColecciones ?? [] },
  );

/** Has the server prepare a template for its place, and reads the collections that it needs. */
export const prepareTemplate = (idPlantilla: number, idActividadFormulario?: Id): ServerAction<ReadyTemplate> =>
  toldIfFails(async (dispatch) => {
    const params = { version: 2, idPlantilla, idActividadFormulario };
    const pick = (data: PreparedTemplateRecord = {}) => data;
    const prepared = await dispatch(callServer('plantillas_prepararPlantilla', params, { pick }));
    // Without collection ids there is no second request, and listVariablesCollection stays absent.
    if (!prepared.ok || !prepared.data.idsColecciones?.length) return prepared;
    const collections = await dispatch(getTemplatesListCollections(prepared.data.idsColecciones));
    // If the collections fail, so does the whole preparation, rather than giving a template whose
    // variables lack definitions.
    return collections.ok
      ? { ok: true, data: { ...prepared.data, listVariablesCollection: collections.data } }
      : collections;
  });
