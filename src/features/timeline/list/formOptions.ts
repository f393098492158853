/*
 * Offers what can be done with an activity's form, or the adding of one where there is none, and
 * starts a new activity from a form. An existing form's entries each depend on a flag in its
 * `permisos`. Work that leads on to something else passes the next step to `submit` as its second
 * argument. Two ids of the form are in use and aren't interchangeable: `idActividadFormulario`
 * goes to the signature request and the PDF update, while `publicId` goes to locking, deleting,
 * the history and the PDF saved as a comment.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { Id } from '@/core/utils/sameId';
import { addFormToActivity, deleteFormToActivity, placeOf, thenReread } from '@/features/activities/actions/writes';
import { openFormPdf } from '@/features/activities/openFormPdf';
import type { ActivityFormRecord, ActivityRecord } from '@/features/activities/records';
import { getLangs } from '@/features/entities/actions';
import { toggleLockForm, updateFormPDF } from '@/features/forms/actions/activityForms';
import { addFormWitoutActivity, savePDFLikeComment } from '@/features/forms/actions/forms';
import { copyForm, pasteIntoForm } from '@/features/forms/copyValues';
import { getTemplatesFormByIds } from '@/features/nets/actions/formTemplates';
import { cryptedPass } from '@/features/nets/passwords';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { sendFormToSign } from '@/features/signatures/components/request/NetSignatureSelector';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import type { ListTools } from '../cards/ListTools';
import { chooseFolderIn } from '../compose/SharedPdfs';
import { ask } from './activityOptions';

/** The only template needs no choosing. */
async function chooseTemplate({ submit }: ListTools, listed: readonly (Id | null)[] = []) {
  // Drops null ids before counting, so `[null, 7]` is a single template and 7 is returned without
  // a request. An empty list gives undefined.
  const ids = listed.flatMap((id) => id || []);
  if (ids.length < 2) return ids[0];
  const found = await submit(toldIfFails(getTemplatesFormByIds({ idsPlantillasFormularios: ids })));
  const icon = { type: 'FontAwesome', name: 'list-alt' } as const;
  // After a failed request the choice has no options. Both callers take an undefined result as the
  // signal to stop.
  const options = found?.ok
    ? found.data.templates.map((one) => ({ id: one.idFormularioPlantilla, name: one.nombre, icon }))
    : [];
  return (await chooseOption(options))?.id;
}

type FormRequest = { ids?: readonly (Id | null)[]; net?: NetRecord; group?: GroupRecord };

/** The form is filled in first. Its activity is published when it is saved. */
export async function startFormActivity(tools: ListTools, { ids, net, group }: FormRequest) {
  const idFormularioPlantilla = await chooseTemplate(tools, ids);
  if (!idFormularioPlantilla || !net || !group) return;
  // No activity exists yet, so `idActividad` carries the person's id negated: person 12 gives -12.
  const state = tools.getState();
  const form = {
    idActividad: -(state.user.user?.idPersona ?? 0),
    ...placeOf({ red: net, grupo: group }),
    idFormularioPlantilla,
    passwordDeCifrado: cryptedPass(state, net),
  };
  // The form screen needs the ids that this action yields, so it is opened from the follow-up and
  // not straight after the call.
  await tools.submit(addFormWitoutActivity(form), (idsFormActivities) => push('form', { idsFormActivities, net }));
}

/**
 * A form without `permisos` gets an empty object, which turns every entry off. The handlers keep
 * the form as it was when the sheet was built.
 */
function formOptions(tools: ListTools, activity: ActivityRecord, form: ActivityFormRecord) {
  const { submit, dispatch } = tools;
  const { idActividad } = activity;
  const {
    idActividadFormulario = '',
    _idActividadFormulario: publicId = '',
    permisos: may = {},
    bloqueo,
    serverFileName,
  } = form;
  const passwordDeCifrado = cryptedPass(tools.getState(), { idActividad });

  // Asks for a language and updates the PDF in it, with `then` as the follow-up. If the languages
  // can't be read or none is chosen, there is no update and `then` doesn't run.
  async function updatePDF(then: () => unknown) {
    const languages = await submit(toldIfFails(getLangs()));
    const options = languages?.ok
      ? languages.data.map(({ idLenguaje, nombre, codigo }) => ({ id: idLenguaje, name: nombre, codigo }))
      : [];
    // The options carry `codigo` beside their id because the update wants the language's code, not
    // its id.
    const lenguaje = (await chooseOption(options))?.codigo;
    if (lenguaje)
      await submit(updateFormPDF({ lenguaje, idActividadFormulario, idActividad, passwordDeCifrado }), then);
  }

  async function savePDFAsComment() {
    const { red, grupo } = activity;
    // `folder` has three states: null when the group demands no folder, undefined when one was
    // demanded but not chosen, and otherwise the chosen folder. Only undefined stops the saving,
    // so null and undefined must stay apart.
    const folder = red && grupo?.carpetaObligatoria ? await chooseFolderIn(red, grupo) : null;
    if (folder === undefined) return;
    const comment = { idActividadFormulario: publicId, idCarpetaDestino: folder?.idCarpeta, passwordDeCifrado };
    await submit(thenReread(idActividad, savePDFLikeComment({ ...comment, idActividad })));
  }

  // Both ways update the PDF first and differ only in what follows, so neither shares it when no
  // language was chosen.
  const sharePDF = () =>
    offer([
      { id: 'publish-same-thread', name: t('MSG_publicar_en_este_mismo_hilo'), run: () => updatePDF(savePDFAsComment) },
      {
        id: 'publish-net-group',
        name: t('MVL_publicar_en_red_y_grupo'),
        // Only a mark travels with the route. The PDFs themselves are taken from the forms slice.
        run: () => updatePDF(() => push('newActivityConfiguration', { sharePdfForm: true })),
      },
    ]);

  // One text serves as the entry's label and as the question, so both name the same direction as
  // `lock: !bloqueo` below.
  const lockText = t(bloqueo ? 'MSG_desbloquear' : 'MSG_bloquear');
  async function toggleLock() {
    if (await ask(lockText, '', t('MSG_aceptar'))) {
      await submit(toggleLockForm({ idActividad, idActividadFormulario: publicId, lock: !bloqueo }));
    }
  }

  async function remove() {
    if (await ask(t('MSG_desea_eliminar_el_formulario_de_la_actividad'), '', t('MSG_eliminar'))) {
      await submit(deleteFormToActivity({ idActividad, idActividadFormulario: publicId }));
    }
  }

  // biome-ignore format: a table
  return [
    may.puedeRellenar && option('writeForm', t('MSG_rellenar_formulario'), 'pencil', () => push('form', { activity })),
    may.puedeVer && serverFileName && option('showForm', t('MSG_ver_formulario'), 'eye', () => submit(() => openFormPdf(activity))),
    may.puedeFirmarFormulario && option('sendToSignForm', t('MSG_solicitar_firma_FIRMA_DIGITAL'), 'file-signature', () => dispatch(sendFormToSign({ idActividad, idRed: activity.red?.idRed, idActividadFormulario }))),
    may.puedeCompartir && option('shareForm', t('MSG_compartir_formulario'), 'share-alt', () => push('newActivityConfiguration', { shareForm: { form, activity } })),
    may.puedeCopiarValores && option('copyValues', t('MVL_copiar_valores_del_formulario'), 'copy', () => dispatch(copyForm(activity))),
    may.puedePegarValores && option('pasteValues', t('MVL_pegar_valores_del_fomulario'), 'paste', () => submit(pasteIntoForm(activity))),
    may.puedeActualizarPDF && option('updatePDF', t('MSG_actualizar_pdf'), 'sync-alt', () => updatePDF(() => showAlert(t('MSG_pdf_actualizado_correctamente')))),
    may.puedeCompartirPDF && option('sharePDF', t('MSG_compartir_pdf'), 'file-pdf', sharePDF),
    may.puedeBloquear && option(bloqueo ? 'unlockForm' : 'lockForm', lockText, bloqueo ? 'lock-alt' : 'unlock-alt', toggleLock, { color: AppColors.favorite }),
    may.puedeEliminar && option('deleteForm', t('MSG_eliminar_formulario'), 'trash-alt', remove),
    may.puedeVerHistorialFormulario && option('historyForm', t('MSG_historial'), 'clock-rotate-left', () => push('formHistory', { _idActividadFormulario: publicId }), { color: AppColors.link }),
  ];
}

/**
 * A form that is present decides everything: adding is offered only without one, and only if the
 * group lists templates.
 */
export function openFormOptions(tools: ListTools, activity: ActivityRecord) {
  const { idActividad, formulario, grupo } = activity;
  if (formulario) return offer(formOptions(tools, activity, formulario));

  async function add() {
    // With one listed template the form is added at once. With more, the person chooses first, and
    // giving up adds nothing.
    const idFormularioPlantilla = await chooseTemplate(tools, grupo?.formulariosActividades);
    if (idFormularioPlantilla) await tools.submit(addFormToActivity({ idActividad, idFormularioPlantilla }));
  }
  return offer([
    grupo?.formulariosActividades?.length &&
      option('addForm', t('MSG_asignar_formulario_a_esta_actividad'), 'plus', add),
  ]);
}
