import type { Thunk } from '@/core/store/store';

/** Forgets every password that was typed for an encrypted net or activity. */
export const resetDesencryptNetPassword = (): Thunk => (dispatch) => {
  dispatch({ type: 'NETS_RESET_DESENCRYPT_PASSWORD' });
  dispatch({ type: 'ACTIVITIES_RESET_DESENCRYPT_PASSWORD' });
};
