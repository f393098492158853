/*
 * Opens the metaform routes and a form's history.
 */
import type { MetaformRecord } from '@/features/forms/records';
import { allInstances } from '../../../sandbox/features/forms/instances';
import { demoMetaforms } from '../../../sandbox/features/forms/metaforms';
import type { Rows } from '../row';

/**
 * Annotated rather than checked with `satisfies`, so readers see optional routes, not these exact
 * keys.
 */
export const metaforms: Rows = {
  metaForms: {},
  metaForm: { params: () => ({ idMetaformulario: demoMetaforms.threeGroups }) },
  infoMetaForm: {
    params: async ({ ask }) => ({
      metaForm: await ask<MetaformRecord>('metaformularios_getMetaformularioDeIdMetaformulario', {
        idMetaformulario_: demoMetaforms.many,
      }),
    }),
  },
  formHistory: {
    params({ sandbox }) {
      const [form] = allInstances(sandbox.world).values();
      const [component] = form?.template.components.filter(({ kind }) => kind === 'text') ?? [];
      // Without a text component nothing is written. Otherwise each opening adds an entry to the
      // world itself, not through a method.
      if (component)
        form?.history.push({ idPersona: 2, component, before: '', after: 'Diego Navarro', fecha: Date.now() });
      return { _idActividadFormulario: `af-${form?.id}` };
    },
  },
};
