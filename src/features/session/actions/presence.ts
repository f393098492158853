/*
 * Tells the server the person's presence, with one method for each state and one shared `inTurn`
 * key for the calls.
 */
import type { Thunk } from '@/core/store/store';
import { canEmitChangeState } from '@/core/utils/UserUtils';
import { callServer } from '@/service/callServer';
import { inTurn } from '@/service/inTurn';

const METHODS = {
  enLinea: 'personas_cambiarEstadoPersona_EnLinea',
  conectado: 'personas_cambiarEstadoPersona_Conectado',
  inactivo: 'personas_cambiarEstadoPersona_Inactivo',
};

export const updateUserState =
  ({ newState }: { newState: keyof typeof METHODS }): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { user } = getState().user;
    // Without a record the call is still made; a loaded one can hold it back.
    if (!user || canEmitChangeState(user)) await dispatch(inTurn('presence', callServer(METHODS[newState])));
  };
