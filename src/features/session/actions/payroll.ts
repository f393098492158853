import type { PersonRecord } from '@/core/records';
import { type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { getUserData } from './userData';

/** The answers carry nothing: the flags change in the store when the record has been read again. */
const payrollAnswer =
  (method: string, isDone: (user: PersonRecord) => boolean) => (): ServerAction => async (dispatch) => {
    const outcome = await dispatch(saveOnServer(method, {}, { lookUp: found(getUserData(), isDone) }));
    if (outcome.ok) await dispatch(getUserData());
    return outcome;
  };

export const setSubirNomina = payrollAnswer('personas_setSubirNomina', ({ subirNomina }) => !!subirNomina);
export const unsetSubirNomina = payrollAnswer('personas_unsetSubirNomina', ({ subirNomina }) => !subirNomina);
export const setNoVolverAPreguntarSubirNomina = payrollAnswer(
  'personas_setNoVolverAPreguntarSubirNomina',
  ({ preguntarSubirNomina }) => !preguntarSubirNomina,
);
