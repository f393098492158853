/*
 * Defines which fields the profile has, how they are labelled, and how their stored values become
 * the strings that the form edits. The key lists NAMES, OCCUPATION and PERSONAL also decide which
 * fields are saved together in profileParts. storedValues flattens the user record and the
 * personal data collection into one ProfileValues, the base over which useProfileForm lays what
 * was typed.
 */
import type { KeyboardTypeOptions } from 'react-native';
import type { PersonRecord } from '@/core/records';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { cleanName } from '@/core/utils/UserUtils';
import type { KeyValueCollectionRecord } from '@/features/nets/keysValuesNetsSlice';
import { type PersonalDatum, personalDataKeys } from '@/features/nets/personalData';
import { t } from '@/i18n';

/**
 * Without "as const" the entries would widen to string, and FieldKey would then accept any text.
 */
export const NAMES = ['name', 'lastName1', 'lastName2'] as const;
export const OCCUPATION = ['workplace', 'department', 'position'] as const;
/**
 * Object.keys is typed as string[], hence the cast. A datum added to personalDataKeys joins the
 * reading and the saving by itself, but is shown as a field only once personalFields lists it.
 */
export const PERSONAL = Object.keys(personalDataKeys) as PersonalDatum[];

export type FieldKey = (typeof NAMES | typeof OCCUPATION)[number] | PersonalDatum | 'email' | 'timeZone';
export type ProfileValues = Record<FieldKey, string>;

export type Field = { key: FieldKey; label: string; keyboardType?: KeyboardTypeOptions; required?: boolean };

/**
 * A function rather than a constant, so that t runs at each call and not once when the module
 * loads.
 */
export const nameFields = (): Field[] => [
  { key: 'name', label: t('MSG_nombre'), required: true },
  { key: 'lastName1', label: t('MSG_primer_apellido'), required: true },
  { key: 'lastName2', label: t('MSG_segundo_apellido') },
];

export const emailField = (): Field => ({
  key: 'email',
  label: t('MSG_email'),
  keyboardType: 'email-address',
  required: true,
});

export const personalFields = (): Field[] => [
  { key: 'dni', label: t('MSG_n_identificacion_personal') },
  { key: 'birthdate', label: t('MSG_fecha_de_nacimiento') },
  { key: 'phone', label: t('MSG_telefono_de_contacto'), keyboardType: 'phone-pad' },
  { key: 'emergencyPhone', label: t('MSG_telefono_para_avisar_a'), keyboardType: 'phone-pad' },
  { key: 'direction', label: t('MSG_domicilio') },
  { key: 'nss', label: t('MSG_n_s_s') },
  { key: 'alias', label: t('MSG_alias') },
  { key: 'extensionPhone', label: t('MSG_extension_telefonica'), keyboardType: 'phone-pad' },
  { key: 'workPhone', label: t('MVL_telefono_de_trabajo'), keyboardType: 'phone-pad' },
];

export const occupationFields = (): Field[] => [
  { key: 'workplace', label: t('MSG_centro_trabajo') },
  { key: 'department', label: t('MSG_departamento') },
  { key: 'position', label: t('MSG_cargo') },
];

/**
 * Personal data is keyed by PersonalDatum here but by the values of personalDataKeys in the
 * collection. String turns a stored number such as 112 into "112", and a datum that is absent, or
 * a collection not loaded yet, gives an empty string.
 */
export function storedValues(user: PersonRecord | null, collection?: KeyValueCollectionRecord): ProfileValues {
  const personal = PERSONAL.map((datum) => [datum, String(collection?.keysValues?.[personalDataKeys[datum]] ?? '')]);
  return {
    ...(Object.fromEntries(personal) as Record<PersonalDatum, string>),
    name: cleanName(user?.nombre),
    lastName1: cleanName(user?.apellido1),
    lastName2: cleanName(user?.apellido2),
    email: getTextWithoutHTML(user?.email),
    workplace: user?.ocupacion?.centroTrabajo ?? '',
    department: user?.ocupacion?.departamento ?? '',
    position: user?.ocupacion?.cargo ?? '',
    timeZone: user?.timeZone ?? '',
  };
}
