import { type Id, sameId } from '@/core/utils/sameId';
import { getActividad } from '@/features/activities/actions/reads';
import { addActivity, foundThread, thenReread } from '@/features/activities/actions/writes';
import { TIMELINE_VIEW } from '@/features/activities/activitiesSlice';
import type { UploadedFileRecord } from '@/features/files/records';
import { type ServerAction, saveOnServer } from '@/service/callServer';
import { formsSlice } from '../formsSlice';
import type { FormPlace } from '../records';
import type { Password } from './forms';

/**
 * Follows a save: reads the activity again or, when the form has none yet, publishes one. It gives the activity's id,
 * and fails only when the publishing does.
 */
export const showSavedForm =
  ({ idActividad = '', ...form }: FormPlace & Password & { idFormularioPlantilla?: number }): ServerAction<Id> =>
  async (dispatch) => {
    if (String(idActividad).includes('-')) {
      const carrier = foundThread(form, ({ formulario }) =>
        sameId(formulario?.idActividadFormulario, form.idActividadFormulario),
      );
      return dispatch(addActivity({ ...form, texto: 'Se ha cumplimentado un formulario' }, carrier));
    }
    await dispatch(getActividad({ idActividad, passwordDeCifrado: form.passwordDeCifrado, views: [TIMELINE_VIEW] }));
    return { ok: true, data: idActividad };
  };

/** `idActividadFormulario` is the public id. */
export const toggleLockForm = (form: { idActividadFormulario: Id; idActividad: Id; lock: boolean }) =>
  thenReread(
    form.idActividad,
    saveOnServer(
      form.lock ? 'formularios_bloquearFormularioDeActividad' : 'formularios_desbloquearFormularioDeActividad',
      { _idActividadFormulario: form.idActividadFormulario },
      { repeatable: true },
    ),
  );

/** Gives the new files, which also stay in the slice as `updatedFiles`. */
export const updateFormPDF = ({
  idActividad,
  ...params
}: Password & { idActividadFormulario: Id; idActividad: Id; lenguaje: string }) =>
  thenReread(
    idActividad,
    saveOnServer('formularios_formularioDeIdActividadFormularioToPdf', params, {
      pick: (data?: { arrayFileQuelvaFiles?: UploadedFileRecord[] }) => data?.arrayFileQuelvaFiles ?? [],
      store: (files) => formsSlice.actions.FORMS_UPDATE_FORM_SUCCESS({ files }),
      repeatable: true,
    }),
  );
