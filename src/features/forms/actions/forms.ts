/*
 * Builds the actions that read, save, register, sign and copy forms. An activity's form and a net
 * group's form have separate server calls, with GROUP_FORM filling the ids that a group lacks. The
 * two form reads store their answer in the slice and leave the telling of some failures to the
 * screen. Writes go through saveOnServer, and their options say whether they may be repeated or
 * how to look up if they arrived.
 */
import type { Id } from '@/core/utils/sameId';
import { foundCommentFiles } from '@/features/activities/actions/foundComment';
import { cryptedHeader } from '@/features/nets/passwords';
import { callServer, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { hasReason } from '@/service/errors/errorTexts';
import { inTurn } from '@/service/inTurn';
import { asItCame } from '@/service/withoutNulls';
import { GROUP_FORM } from '../FormsUtils';
import { formsSlice } from '../formsSlice';
import type {
  FormChangeRecord,
  FormInstanceRecord,
  FormPlace,
  FormValuesChange,
  GroupFormRecord,
  MatchingFieldRecord,
} from '../records';
import { foundRegistered } from './foundInForm';

const { actions } = formsSlice;

/** The screen tells these failures in words of its own. */
const toldByScreen = { quiet: hasReason, tellsEveryFailure: false };

export type Password = { passwordDeCifrado?: string };
/**
 * Goes to callServer as an option; each read takes it out of what it sends.
 */
type Wanted = { stillWanted?: () => boolean };

type FormRead = { idEntornoFormularios?: number; idsActividadesFormularios: number; idActivity?: Id; idNet?: Id };

/**
 * `idActivity` and `idNet` only choose the header that opens an encrypted form. Taking them out
 * here keeps them from the params.
 */
export const getFormsFromActivities = ({ idActivity, idNet, stillWanted, ...params }: FormRead & Wanted) =>
  callServer('formularios_getFormulariosDeIdsActividadesFormularios', params, {
    header: cryptedHeader({ idActividad: idActivity, idRed: idNet }),
    // An undefined answer becomes an empty record, so the reducer has an object to read.
    pick: (data: FormInstanceRecord = {}) => data,
    store: actions.FORMS_GET_FORMS_SUCCESS,
    stillWanted,
    ...toldByScreen,
  });

/**
 * The group's three ids are all the server gets, with no password header, unlike the read above.
 */
export const getGroupForm = ({
  stillWanted,
  ...group
}: Pick<FormPlace, 'idRed' | 'idEntornoRed' | 'idGrupo'> & Wanted) =>
  callServer('gruposFormularios_getFormularioDeRedGrupo', group, {
    pick: (data: GroupFormRecord = {}) => data,
    store: actions.FORMS_GROUP_GET_FORM,
    stillWanted,
    ...toldByScreen,
  });

export const getFormHistory = (form: { _idActividadFormulario: Id }) =>
  callServer(
    'formularios_getHistoricoCambios',
    { ...form, porFecha: 1 },
    {
      // A form without changes gives an empty list, so callers can go through it without a check.
      pick: (data?: { arrayCambios?: FormChangeRecord[] }) => ({ arrayCambios: data?.arrayCambios ?? [] }),
    },
  );

/** Who has just registered a form may save it only once more. */
const savesOnce = { repeatable: true, lookUp: heard() };

/**
 * `changes` is named apart from the rest of the form because it is sent as text, under another
 * name.
 */
type Values = { idFormularioPlantilla?: number; changes: FormValuesChange };

/**
 * The changes travel as JSON text in `componentesValores`. Everything else in the form, the
 * password included, is sent as it stands.
 */
export const saveFormData = ({ changes, ...form }: FormPlace & Values & Password) =>
  saveOnServer(
    'formularios_guardarDatosFormularioActividad',
    { ...form, componentesValores: JSON.stringify(changes), generarPDF: 1 },
    { analytics: true, ...savesOnce },
  );

/**
 * The two GROUP_FORM ids come after the spread, so they replace any activity or template that the
 * form brings. Placed before it, they would be overwritten.
 */
export const saveGroupFormData = ({ changes, ...form }: FormPlace & Values) =>
  saveOnServer(
    'gruposFormularios_guardarDatosFormularioDeRedGrupo',
    {
      ...form,
      idActividad: GROUP_FORM,
      idFormularioPlantilla: GROUP_FORM,
      componentesValores: JSON.stringify(changes),
      generarPDF: 1,
    },
    savesOnce,
  );

type LiveUpdate = Password & {
  /** The public id. */
  idActividadFormulario?: string;
  idActividadFormularioComponente?: number;
  /** The column, in a table's record. */
  idTablaFormularioComponente?: number;
  nuevoValor: unknown;
  nuevoId: Id;
  /**
   * Already text when it arrives: this call sends it as it is, while the saves above turn their
   * changes into JSON themselves.
   */
  cambiosValoresIdsComponentes: string;
};

/** Lets the server recompute the formulas. In turn, or the totals of an earlier edit could be pushed last. */
export const updateValueComponentForm = (update: LiveUpdate) =>
  inTurn('formValues', callServer('formularios_updateValorComponente', update));

export type Registration = {
  idRedRegistro: number;
  /**
   * The look-up recognises the component by either this id or the next.
   */
  idFormularioPlantillaComponente?: number;
  idActividadFormularioComponente?: number;
};

/**
 * Not marked as repeatable, since a second call could take another number; the look-up reads the
 * form instead. The GROUP_FORM default is for that look-up only, and the request goes out with the
 * ids as given.
 */
export const registerForm = (form: Partial<FormPlace> & Registration & { idFormularioPlantilla?: number }) =>
  saveOnServer('registros_registrar', form, {
    lookUp: foundRegistered({ ...form, idActividadFormulario: form.idActividadFormulario ?? GROUP_FORM }, form),
  });

export type Signer = { nombre: string; email: string; telefono: string };

/** The server mails the signer a link to the page where they draw their signature. */
export const signForm = (
  request: Signer & { idActividadFormulario: number; idActividadFormularioComponente: number },
) => saveOnServer('firma_firmarFirmaGrafometricaFormulario', request, toldByScreen);

/** Gives the new instance's id. `idActividad` is the person's id, negated, while there is no activity. */
export const addFormWitoutActivity = (
  form: Omit<FormPlace, 'idActividadFormulario'> & Password & { idFormularioPlantilla: Id },
) => saveOnServer<number>('formularios_addFormularioAActividad', form, { repeatable: true });

type PdfComment = Password & {
  idActividad: Id;
  /** The public id. */
  idActividadFormulario: Id;
  /**
   * Null or missing is sent as 0.
   */
  idIdentidad?: Id | null;
  idRed?: Id;
  idGrupo?: Id;
  idCarpetaDestino?: Id;
};

/**
 * `idActividad` is not sent; it tells the look-up where to search for the comment's files.
 * `idGrupo` goes only together with a net, so a group given without `idRed` is dropped. The
 * password and the destination folder pass through in `rest`.
 */
export const savePDFLikeComment = ({
  idActividad,
  idActividadFormulario,
  idIdentidad,
  idRed,
  idGrupo,
  ...rest
}: PdfComment) =>
  saveOnServer(
    'formularios_guardarPDFComoComentario',
    {
      idActividadFormulario_: idActividadFormulario,
      idIdentidad: idIdentidad ?? 0,
      ...(idRed && { idRed, idGrupo }),
      ...rest,
    },
    {
      lookUp: heard(undefined, foundCommentFiles(idActividad)),
    },
  );

/**
 * First step of a copy: it changes nothing in the slice and gives the matching pairs that
 * pasteValuesForm takes as `fields`.
 */
export const prepareCopyValuesForm = (forms: { idActividadFormularioOrigen: Id; idActividadFormularioDestino: Id }) =>
  saveOnServer('formularios_prepararCopiaValores', forms, {
    pick: (data?: { arrayCamposCoincidentes?: MatchingFieldRecord[] }) => data?.arrayCamposCoincidentes ?? [],
    repeatable: true,
  });

export function pasteValuesForm({
  idActividadFormulario,
  fields,
}: {
  idActividadFormulario: Id;
  fields: MatchingFieldRecord[];
}) {
  // One entry for each field, under the id of the component that receives the value. If `actual`
  // is component 7 with 'A' and `nuevo` holds 'B', entry 7 has 'A' as `anterior` and 'B' as
  // `nuevo`. Two fields with the same `actual` component would leave only the last, because the
  // entries become the keys of an object.
  const values = fields.map(({ actual, nuevo }) => [
    actual.idActividadFormularioComponente,
    {
      anterior: { id: actual.id, valor: actual.valor },
      nuevo: {
        id: nuevo.id,
        valor: nuevo.valor,
        idOrigen: `${idActividadFormulario}:${nuevo.idActividadFormularioComponente}`,
      },
    },
  ]);
  const valoresACopiar = JSON.stringify(asItCame(Object.fromEntries(values)));
  return saveOnServer('formularios_copiarValores', { idActividadFormulario, valoresACopiar }, { repeatable: true });
}

/**
 * Null says that there is no update to show, which differs from the empty list stored when an
 * update brings no files.
 */
export const resetUpdatedFormPDF = () => actions.FORMS_UPDATE_FORM_SUCCESS({ files: null });

/**
 * Plain actions of the slice under shorter names; they call no server.
 */
export const { FORMS_COPY_VALUES_FORM: copyValuesForm, FORMS_CLEAR_STATES: clearState } = actions;
