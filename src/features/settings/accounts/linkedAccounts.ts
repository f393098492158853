import type { Id } from '@/core/utils/sameId';
import { getUserData } from '@/features/session/actions/userData';
import { userSlice } from '@/features/session/userSlice';
import { saveOnServer } from '@/service/callServer';
import { canShowError } from '@/service/errors/errorTexts';

/** The form shows the refusals that are meant for people. */
export const associateAccount = (account: { email: string; password: string }) =>
  saveOnServer('personas_asociarOtraPersona', account, {
    store: () => getUserData(),
    quiet: ({ text }) => canShowError(text),
  });

export const disassociateAccount = (params: { idOtraPersona: Id }) =>
  saveOnServer('personas_desasociarOtraPersona', params, {
    store: () => [userSlice.actions.USER_DISASSOCIATE_ACCOUNT_SUCCESS(params), getUserData()],
  });
