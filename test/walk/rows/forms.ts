/*
 * Opens the form and metaform routes. Screens inside a form find their component by name in the
 * sandbox's world and are opened over `form`, which fills the store for them. Two rows do more
 * than read: `notice` calls a method that adds a form, and `formHistory` writes an entry into the
 * world.
 */
import type { MetaformRecord } from '@/features/forms/records';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { allInstances, componentId, instanceOfActivity, named } from '../../../sandbox/features/forms/instances';
import { demoMetaforms } from '../../../sandbox/features/forms/metaforms';
import { demoGroups } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';
import { activityOf } from './activities';

/**
 * Builds a whole row for one component of the demo activity's form. A name that the template lacks
 * throws here, which tells more than a screen that opens empty.
 */
const inForm = (name: string) => ({
  over: 'form',
  params({ sandbox }: Scene) {
    const instance = instanceOfActivity(sandbox.world, demoActivities.withForm);
    const component = named(instance?.template.components, name);
    if (!instance || !component) throw new Error(`The demo form has no ${name}`);
    const { id, idActividad, idRed, idGrupo } = instance;
    return {
      place: { idActividadFormulario: id, idActividad, idRed, idGrupo },
      idComponent: componentId(instance, component),
    };
  },
});

const { idRed, idGrupo } = demoGroups.withForms;

export const forms = {
  form: [
    { params: async (scene) => ({ activity: await activityOf(scene, 'withForm') }) },
    {
      variant: 'notice',
      // The method's answer is itself the id that the route takes, so the call has to finish
      // before the screen opens.
      params: async ({ ask }) => ({
        idsFormActivities: await ask<number>('formularios_addFormularioAActividad', {
          idActividad: -1,
          idRed,
          idGrupo,
          idFormularioPlantilla: 2,
        }),
      }),
    },
  ],
  formGroup: { params: () => ({ net: { idRed }, group: { idGrupo } }) },
  formTable: inForm('Materiales'),
  newFormTableRecord: inForm('Materiales'),
  formFiles: inForm('Albaranes'),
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
      // The entry goes straight into the world, without a server method, so that the history has
      // something to show. Each opening adds one more.
      if (component)
        form?.history.push({ idPersona: 2, component, before: '', after: 'Diego Navarro', fecha: Date.now() });
      // The route takes the id with a prefix: form 12 is `af-12`.
      return { _idActividadFormulario: `af-${form?.id}` };
    },
  },
} satisfies Rows;
