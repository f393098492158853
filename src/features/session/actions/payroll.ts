import { type ServerAction, saveOnServer } from '@/service/callServer';
import { getUserData } from './userData';

/** The answers carry nothing: the flags change in the store when the record has been read again. */
const payrollAnswer = (method: string) => (): ServerAction => async (dispatch) => {
  const outcome = await dispatch(saveOnServer(method));
  if (outcome.ok) await dispatch(getUserData());
  return outcome;
};

export const setSubirNomina = payrollAnswer('personas_setSubirNomina');
export const unsetSubirNomina = payrollAnswer('personas_unsetSubirNomina');
export const setNoVolverAPreguntarSubirNomina = payrollAnswer('personas_setNoVolverAPreguntarSubirNomina');
