/*
 * Shows one form for filling in, saving and signing, either as part of an activity or as an
 * instance that has none yet. The shared form hook holds the draft and gets from here how to read,
 * save and register. Saving takes two steps, storing the changes and then publishing, and the
 * screen remembers when only the first has succeeded. Finished fields and changed tables send the
 * typed values to the server for recalculation. Signing saves first and then asks for the signer.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { placeOf } from '@/features/activities/actions/writes';
import type { ActivityRecord } from '@/features/activities/records';
import { cryptedPass } from '@/features/nets/passwords';
import type { NetRecord } from '@/features/nets/records';
import { getTaskById } from '@/features/tasks/actions/tasks';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { showSavedForm } from '../actions/activityForms';
import {
  getFormsFromActivities,
  registerForm,
  type Signer,
  saveFormData,
  signForm,
  updateValueComponentForm,
} from '../actions/forms';
import { FormBody } from '../components/FormBody';
import { ModalSignForm } from '../components/formModals';
import { tellAndLeave, useForm } from '../components/useForm';
import { filesOf, idOf, isKind } from '../FormsUtils';
import { headerOf } from '../formsSlice';
import { signerOf } from '../formValues';
import type { FormComponentRecord, FormPlace, FormValuesChange } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** The form of `activity`, or the instance `idsFormActivities`, which no activity carries yet. */
    form: { activity?: ActivityRecord; idsFormActivities?: Id; net?: NetRecord | null; idTask?: Id };
  }
}

export function Form({ route }: ScreenProps<'form'>) {
  const { activity, idsFormActivities, net, idTask } = route.params;
  const dispatch = useAppDispatch();
  const idActividadFormulario = Number(activity ? activity.formulario?.idActividadFormulario : idsFormActivities);
  const idNet = net?.idRed ?? activity?.red?.idRed;
  const header = useAppSelector(({ forms }) => headerOf(forms, idActividadFormulario));
  const ownEnvironment = useAppSelector(({ user }) => user.user?.entorno?.idEntorno);
  const passwordDeCifrado = useAppSelector((state) =>
    cryptedPass(state, { idActividad: activity?.idActividad, idRed: idNet }),
  );
  // The id that publishing gave. It takes precedence over the activity id in the header when the
  // place is worked out.
  const [published, setPublished] = useState<Id>();
  /** The changes that the server has, of a form whose activity could not be published. */
  const awaitingPublication = useRef<string>(undefined);
  // Kept for the save that comes before a signature, whose busy state shows the progress text.
  const signing = useSubmit();

  const { idRed, idGrupo, idEntorno, idFormularioPlantilla } = header ?? {};
  // An activity supplies the whole place by itself. Without one, the place comes from the loaded
  // header, so apart from the form's own id its parts can be undefined until the header is there.
  const place: FormPlace = activity
    ? { idActividadFormulario, idActividad: activity.idActividad, ...placeOf(activity) }
    : { idActividadFormulario, idActividad: published ?? header?.idActividad, idRed, idGrupo, idEntornoRed: idEntorno };

  // The returned outcome is that of the step that failed, or of the publishing step if both
  // succeed. Publishing is not tried when the changes could not be stored.
  const save =
    (changes: FormValuesChange): ServerAction =>
    async () => {
      const saved = { ...place, idFormularioPlantilla, passwordDeCifrado };
      const sent = JSON.stringify(changes);
      // If storing worked but publishing failed, a second attempt with the same changes goes
      // straight to publishing. Changes edited in between give a different text and are stored
      // again.
      if (awaitingPublication.current !== sent) {
        const outcome = await dispatch(saveFormData({ ...saved, changes }));
        if (!outcome.ok) return outcome;
      }
      const shown = await dispatch(showSavedForm(saved));
      awaitingPublication.current = shown.ok ? undefined : sent;
      if (shown.ok) setPublished(shown.data);
      return shown;
    };

  const form = useForm({
    place,
    save,
    read: (stillWanted) =>
      getFormsFromActivities({
        idEntornoFormularios: activity?.entorno?.idEntorno ?? ownEnvironment,
        idsActividadesFormularios: idActividadFormulario,
        idActivity: activity?.idActividad,
        idNet,
        stillWanted,
      }),
    register: (request) => registerForm({ ...place, idFormularioPlantilla, ...request }),
    onSaved: () => idTask && dispatch(getTaskById({ idTarea: idTask })),
  });

  // Until its activity is published, a form's records and files are reachable from this screen alone.
  const changedTables = useAppSelector(({ forms }) => forms.changedTables);
  // Holds for a form without an activity, not yet published from here, once a table has changed or
  // a component has a file. Such content is not among the typed changes, so the draft has to be
  // marked as unsaved separately.
  const isLoose =
    !activity && !published && (changedTables.length > 0 || form.components.some((one) => filesOf(one).length > 0));
  useEffect(() => {
    if (isLoose) form.draft.setUnsaved(true);
  }, [isLoose, form.draft]);

  // Sends the finished component's new value along with the new values of all changed components,
  // so that the server can calculate with what is not saved yet. Previous values are left out: a
  // change of component 12 to "5" travels as {"12":{"id":-1,"valor":"5"}}. A component without a
  // change sends nothing.
  function updateValues(component: FormComponentRecord) {
    const changes = form.changes();
    const changed = changes[idOf(component)]?.nuevo;
    if (!changed) return;
    void dispatch(
      updateValueComponentForm({
        idActividadFormulario: header?._id,
        idActividadFormularioComponente: idOf(component),
        nuevoValor: changed.valor,
        nuevoId: changed.id,
        cambiosValoresIdsComponentes: JSON.stringify(
          Object.fromEntries(Object.entries(changes).map(([id, { nuevo }]) => [id, nuevo])),
        ),
        passwordDeCifrado,
      }),
    );
  }

  // The totals that the server makes of a changed table know what is typed here only if they are told.
  const recompute = useEffectEvent(() => {
    // One typed component is enough to start from, because the request carries the other changes
    // too. Tables are passed over as the starting point, and nothing is sent before the header has
    // loaded.
    const changes = form.changes();
    const typed = header && form.components.find((one) => changes[idOf(one)] && !isKind(one, 'TABLA'));
    if (typed) updateValues(typed);
  });
  // Depends on the changed tables alone. The effect event reads the latest form when it runs, so
  // typing does not start a request from here.
  useEffect(() => {
    if (changedTables.length > 0) recompute();
  }, [changedTables]);

  // The signer's details are first filled in from the draft laid over the loaded components, so
  // they include what was just typed. The accept callback reports whether signing worked; a
  // failure shows an alert unless it was a cancellation. The closing message and the departure
  // from the screen follow only when the overlay gives back a signer.
  async function askForSignature(signature: FormComponentRecord) {
    const given = signerOf(form.draft.over(form.components));
    const sent = await openOverlay<Signer>((controls) => <ModalSignForm given={given} {...controls} />, {
      async accept(signer) {
        const outcome = await dispatch(
          signForm({ idActividadFormulario, idActividadFormularioComponente: idOf(signature), ...signer }),
        );
        if (!outcome.ok && outcome.failure.kind !== 'cancelled') void showAlert(t('MSG_error_firmando_el_formulario'));
        return outcome.ok;
      },
    });
    if (sent)
      tellAndLeave(
        t('MSG_documento_enviado_para_su_firma'),
        t('MSG_se_ha_enviado_por_email_el_enlace_para_la_firma_del_documento'),
      );
  }

  // The check may yield no save to run, and then nothing is submitted. The signature is requested
  // from the callback of the submission, not alongside it, since it concerns the saved form.
  function sign(signature: FormComponentRecord) {
    const saving = form.checkedSave({ toSign: true });
    if (saving) void signing.submit(saving, () => askForSignature(signature));
  }

  return (
    <FormBody
      form={form}
      sign={sign}
      onFinished={updateValues}
      progress={signing.busy && t('MSG_preparando_para_la_firma')}
    />
  );
}
