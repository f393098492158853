/*
 * Builds the server calls that list, read, run and delete metaforms. The list, the read and the
 * run go through callServer with a pick that takes what is wanted from the answer, and the list is
 * also handed to a store action. The deletion goes through saveOnServer and uses the list call as
 * its look-up, so a change to the shape picked for the list also changes what the deletion reads.
 */
import { utf8ToBase64 } from '@/core/utils/base64';
import { onlyFilled } from '@/core/utils/onlyFilled';
import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { asItCame } from '@/service/withoutNulls';
import { METAFORM_CHANGES, metaFormsSlice } from '../metaFormsSlice';
import type { ConditionCatalogue, ConditionRecord, MetaformPageRecord, MetaformRecord } from '../records';

const { actions } = metaFormsSlice;

type OfMetaform = { idMetaformulario: Id };

export const getMetaForms = () =>
  callServer(
    'metaformularios_getMetaformulariosDeIdPersona',
    {},
    {
      // Missing parts become an empty list and null, so the deletion's look-up can search
      // metaForms without a guard.
      pick: (data?: { metaformularios?: MetaformRecord[]; filtros?: ConditionCatalogue }) => ({
        metaForms: data?.metaformularios ?? [],
        filters: data?.filtros ?? null,
      }),
      store: actions.METAFORMS_GET_METAFORMS,
      keepPushed: METAFORM_CHANGES,
    },
  );

export const getMetaForm = ({ idMetaformulario }: OfMetaform) =>
  callServer(
    'metaformularios_getMetaformularioDeIdMetaformulario',
    { idMetaformulario_: idMetaformulario },
    { pick: (data?: MetaformRecord) => data },
  );

export type MetaformRun = OfMetaform & {
  /** The same for all pages of one run. */
  idEjecucionMetaformulario: string;
  passwordDeCifrado?: string;
  /** "YYYY-MM-DD" */
  fechaInicio?: string;
  fechaFin?: string;
  kittyPride?: string;
  idActividadOffset?: Id;
  filtros?: ConditionRecord[][];
};

/**
 * Filters travel as JSON in base64, and undefined ones stay undefined. The id is sent outside
 * onlyFilled, unlike the rest of the run.
 */
export const executeMetaForm = ({ idMetaformulario, filtros, ...run }: MetaformRun) =>
  callServer(
    'metaformularios_ejecutarMetaformulario',
    {
      idMetaformulario_: idMetaformulario,
      ...onlyFilled({ ...run, filtros: filtros && utf8ToBase64(JSON.stringify(asItCame(filtros))) }),
    },
    { pick: (data?: MetaformPageRecord) => data },
  );

export const deleteMetaForm = ({ idMetaformulario }: OfMetaform) =>
  saveOnServer(
    'metaformularios_deleteMetaformulario',
    { idMetaformulario_: idMetaformulario },
    {
      // The action is built from the id that was asked for, not from the answer. The look-up's
      // test holds when no listed metaform has that id in either of its two id fields.
      store: () => actions.METAFORMS_DELETE_METAFORM({ idMetaformulario }),
      repeatable: true,
      lookUp: found(
        getMetaForms(),
        ({ metaForms }) =>
          !metaForms.some((one) => one.idMetaformulario === idMetaformulario || one._id === idMetaformulario),
      ),
    },
  );
