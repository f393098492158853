/*
 * Splits the profile into parts, each with the fields that one server call stores, so that a save
 * sends just the parts that changed. useProfileForm compares the keys of a part to find changes,
 * dispatches the action that save returns, and runs reload afterwards where there is one.
 */
import { generateTransactionData, updateKeysValuesNet } from '@/features/nets/actions/keysValues';
import { getPersonalData, PERSONAL_DATA, personalDataKeys } from '@/features/nets/personalData';
import { updatePersonalData, updateTimeZone, updateUserOccupation } from '@/features/session/actions/profile';
import { getUserData } from '@/features/session/actions/userData';
import { type ServerAction, toldIfFails } from '@/service/callServer';
import { type FieldKey, NAMES, OCCUPATION, PERSONAL, type ProfileValues } from './profileFields';

/** Fields that one call stores together. */
export type ProfilePart = {
  /**
   * A field whose key is in no part neither counts as a change nor gets saved.
   */
  keys: readonly FieldKey[];
  /**
   * values holds the whole form, typed just what the person has entered and not yet saved.
   */
  save: (values: ProfileValues, idRed: number, typed: Partial<ProfileValues>) => ServerAction;
  /** For a call that leaves the store as it was. */
  reload?: (idRed: number) => ServerAction;
};

/**
 * Exported because useProfileForm recognises this part by identity when a required name is blank,
 * so profileParts must hold this very object.
 */
export const namesPart: ProfilePart = {
  keys: NAMES,
  save: (values) =>
    updatePersonalData({ nombre: values.name, apellido1: values.lastName1, apellido2: values.lastName2 }),
  reload: () => getUserData(),
};

export const profileParts: ProfilePart[] = [
  namesPart,
  {
    keys: PERSONAL,
    // The call stores them all, and no push tells what another device has stored since the screen opened.
    save: (values, idRed, typed) => async (dispatch) => {
      const read = await dispatch(toldIfFails(getPersonalData(idRed)));
      // Without a fresh read nothing is written, and the failed read counts as the outcome of the
      // save.
      if (!read.ok) return read;
      const stored = read.data?.[PERSONAL_DATA]?.keysValues;
      // Typed text wins, then the value just read, then the one on screen. If only the phone was
      // typed, a dni changed elsewhere goes back as the server has it. An emptied field is typed
      // as "" and stays empty, since ?? passes over just null and undefined.
      const entries = PERSONAL.map((datum) => {
        const key = personalDataKeys[datum];
        return [key, typed[datum] ?? String(stored?.[key] ?? values[datum])] as const;
      });
      return dispatch(updateKeysValuesNet({ idRed, transaccion: generateTransactionData(PERSONAL_DATA, entries) }));
    },
    reload: getPersonalData,
  },
  { keys: ['timeZone'], save: ({ timeZone }) => updateTimeZone({ timeZone }) },
  {
    keys: OCCUPATION,
    save: (values) =>
      updateUserOccupation({
        departamento: values.department,
        cargo: values.position,
        centroTrabajo: values.workplace,
      }),
  },
];
