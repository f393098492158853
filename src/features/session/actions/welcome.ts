import { callServer, saveOnServer } from '@/service/callServer';
import { userSlice } from '../userSlice';
import type { PersonalNames } from './profile';
import { getUserData } from './userData';

/** `texto` is HTML; `check` labels the acceptance box. */
type PrivacyPolicyRecord = { titulo?: string; texto?: string; check?: string };

type FieldToFill = { campo: string; etiqueta?: string; tipo?: string; obligatorio?: boolean };

/** `nombre` is "basico" for the texts and "foto" for the picture. */
export type SectionToFill = { nombre?: string; campos?: FieldToFill[] };

export const getTextPrivacyPolicy = () =>
  callServer<PrivacyPolicyRecord>('personas_getTextosPoliticaPrivacidad', { paraLogin: 1 });

/** The record is read again, or its cached copy would ask for the policy once more at the next start. */
export const acceptPrivacyPolicy = () =>
  saveOnServer(
    'personas_aceptarPoliticaPrivacidad',
    {},
    {
      store: () => [userSlice.actions.USER_ACCEPT_PRIVACY_POLICY(), getUserData()],
      repeatable: true,
    },
  );

const sectionsDue = (answer?: { mostrarAsistente?: boolean; infoRellenar?: { secciones?: SectionToFill[] } }) =>
  (answer?.mostrarAsistente && answer.infoRellenar?.secciones) || [];

/** The sections of the required-data form; none when it is not due. */
export const getFieldsToInitialAssistan = () =>
  callServer('personas_getListadoCamposARellenar', {}, { pick: sectionsDue });

export const savePersonalData = (names: PersonalNames) =>
  saveOnServer('personas_guardarCamposPersonales', { datos: JSON.stringify(names) }, { repeatable: true });
