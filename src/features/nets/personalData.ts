import { getKeysValuesNet } from './actions/keysValues';

/** The collection of the person's own net that holds their personal data. */
export const PERSONAL_DATA = 3;

/** The key of each datum in that collection, in the order in which they are sent. */
export const personalDataKeys = {
  birthdate: 'Fecha de Nacimiento',
  direction: 'Domicilio',
  dni: 'Nº identificación personal',
  nss: 'Nº S/S',
  phone: 'Teléfono de contacto',
  emergencyPhone: 'Teléfono A/A',
  alias: 'Alias',
  extensionPhone: 'Extensión telefónica',
  workPhone: 'Teléfono de trabajo',
} as const;

export type PersonalDatum = keyof typeof personalDataKeys;

export const getPersonalData = (idRed: number) => getKeysValuesNet({ idRed, idColeccionKV: PERSONAL_DATA });
