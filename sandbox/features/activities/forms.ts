/*
 * Connects threads with the forms they carry: attaching, deleting, copying to another group and
 * answering a poll. The methods first resolve the thread or net for the caller, then check what is
 * allowed, then change the form, and adding or deleting ends by announcing the thread. At most one
 * form is accepted per thread when adding. The seeding half expects the demo threads to be in the
 * world already.
 */
import { DAY, readTime } from '../../core/clock';
import { type Feature, method } from '../../core/feature';
import { int, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import type { World } from '../../core/world';
import {
  attachForm,
  deleteForm,
  formOfActivity,
  instanceById,
  instanceOfActivity,
  printForm,
} from '../forms/instances';
import { demandPassword, myNet } from '../nets/access';
import { GENERAL_GROUP } from '../nets/model';
import { demoActivities } from './demoActivities';
import { activityById, addActivity, allActivities, myPost } from './model';
import { announce } from './publish';
import { activityRecord, postRights } from './records';
import { publishWritten, written } from './writing';

const SITE_REPORT = 1;
const SURVEY = 3;

export function seedForms(world: World) {
  printForm(world, attachForm(world, activityById(world, demoActivities.formOnly), SITE_REPORT));
  printForm(world, attachForm(world, activityById(world, demoActivities.withForm), SITE_REPORT));
}

export const formMethods: Feature['methods'] = {
  actividades_addFormularioAActividad: method({ idActividad: int, idFormularioPlantilla: text }, (call, params) => {
    const { activity, net } = myPost(call, params);
    demandPassword(call, net);
    demand(postRights(call, activity).puedeComentarActividad);
    if (instanceOfActivity(call.world, activity.idActividad)) refuse('La actividad ya tiene un formulario');
    // The copy names the caller as the person behind the form, while the stored thread keeps its
    // own author.
    attachForm(call.world, { ...activity, idPersona: call.me.idPersona }, params.idFormularioPlantilla);
    announce(call, activity);
    return true;
  }),

  actividades_delFormularioAActividad: method({ idActividadFormulario: text }, (call, { idActividadFormulario }) => {
    // The form instance itself serves as the parameters, since it identifies the thread it hangs
    // from.
    const { activity } = myPost(call, instanceById(call.world, idActividadFormulario));
    // Without a form the optional chain gives undefined, which counts as not permitted.
    demand(formOfActivity(call, activity.idActividad)?.permisos.puedeEliminar);
    deleteForm(call.world, idActividadFormulario);
    announce(call, activity);
    return true;
  }),

  compartir_transferirFormulario: method(
    { idActividadFormularioOrigen: int, idRedDestino: int, idGrupoDestino: int, ...written },
    (call, params) => {
      const origin = instanceById(call.world, params.idActividadFormularioOrigen);
      // Called for its check alone: the caller must be able to reach the original thread before
      // anything is published elsewhere.
      myPost(call, origin);
      const activity = publishWritten(call, { idRed: params.idRedDestino, idGrupo: params.idGrupoDestino }, params);
      const copy = attachForm(call.world, activity, origin.template.id);
      // Cloned, so that later answers in one form do not change the other through shared objects.
      Object.assign(copy, structuredClone({ values: origin.values, rows: origin.rows, files: origin.files }));
      return activity.idActividad;
    },
  ),

  // Each member answers in a private thread of their own, made when they first open the poll.
  actividades_addEncuesta: method({ idRed: int }, (call, { idRed }) => {
    const { world, me } = call;
    const { idPersona } = me;
    // The net's description holds the poll's settings separated by semicolons; the third field is
    // skipped. "a;b;c;d;e" gives start a, end b and, joined again further down, the description
    // "d;e", which may thus contain semicolons.
    const [fechaInicio, fechaFin, , ...description] = myNet(call, idRed).descripcion.split(';');
    // Midnight at the start of the closing day, in the caller's time zone. Changes are accepted
    // until a day later, so the closing day is included. A date that cannot be read becomes 0,
    // long past, and the poll counts as closed.
    const endsAt = readTime(`${fechaFin} 00:00:00`, me.timeZone) ?? 0;
    let activity = [...allActivities(world).values()].find(
      (one) => one.idRed === idRed && one.privateWith === idPersona,
    );
    // Later calls find the thread made by the first, so a person has one set of answers per net.
    if (!activity) {
      const place = { idRed, idGrupo: GENERAL_GROUP, privateWith: idPersona };
      activity = addActivity(world, { ...place, idPersona, texto: '<p>Mi respuesta a la encuesta</p>' });
      const instance = attachForm(world, activity, SURVEY);
      if (world.clock.now() >= endsAt) printForm(world, instance);
    }
    return {
      fechaInicio,
      fechaFin,
      descripcionEncuesta: description.join(';'),
      sePuedeModificarElFormulario: !me.soloLectura && world.clock.now() < endsAt + DAY,
      actividad: [activityRecord(call, activity)],
    };
  }),
};
