import { onSessionEnd, sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { formsSlice } from './formsSlice';
import type { PushedValues } from './records';

const { actions } = formsSlice;

/** One edit can recompute many components: they are drawn together, once the pushes pause. */
const PAUSE_MS = 250;

type Batch = { values: PushedValues; cancel: () => void };
type Target = 'FORMS_UPDATE_FORM_COMPONENT' | 'FORMS_UPDATE_TABLE_FORM_COMPONENT';

const batches = new Map<Target, Batch>();
onSessionEnd(() => batches.clear());

function forget(target: Target) {
  batches.get(target)?.cancel();
  batches.delete(target);
}

/** Results that come late must not land in the next record that is edited. */
export const clearFormTable = (): Thunk => (dispatch) => {
  forget('FORMS_UPDATE_TABLE_FORM_COMPONENT');
  dispatch(actions.FORMS_CLEAR_FORM_TABLE());
};

/** Nor in the next form of the same template. */
export const forgetPushedValues = () => forget('FORMS_UPDATE_FORM_COMPONENT');

type Recomputed = { idFormularioPlantillaComponente: string; nuevoValor?: string; origen?: string };

const handle = defineHandler('Formularios', {
  modificarValorComponenteDesdeSocket: ({ data }: SocketMessage<Recomputed>, _, dispatch) => {
    const target = data.origen === 'formulaTabla' ? 'FORMS_UPDATE_TABLE_FORM_COMPONENT' : 'FORMS_UPDATE_FORM_COMPONENT';
    const values = { ...batches.get(target)?.values, [data.idFormularioPlantillaComponente]: data };
    forget(target);
    const flush = () => {
      forget(target);
      dispatch(actions[target](values));
    };
    batches.set(target, { values, cancel: sessionTimeout(flush, PAUSE_MS) });
  },
});

export const manageFormMessages: SocketHandler = (message, state, dispatch) => {
  if (state.router.routeName?.toLowerCase().includes('form')) handle(message, state, dispatch);
};
