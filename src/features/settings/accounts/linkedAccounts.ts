/*
 * Links and unlinks another account on the server. After either save the person's record is loaded
 * again, since `personasVinculadas` in it is the list that the app shows. Each save also has a
 * look-up that judges from a fresh record whether the change was made.
 */
import type { Id } from '@/core/utils/sameId';
import { getUserData } from '@/features/session/actions/userData';
import { userSlice } from '@/features/session/userSlice';
import { saveOnServer } from '@/service/callServer';
import { canShowError } from '@/service/errors/errorTexts';
import { found } from '@/service/found';

/** The form shows the refusals that are meant for people. */
export const associateAccount = (account: { email: string; password: string }) =>
  saveOnServer('personas_asociarOtraPersona', account, {
    store: () => getUserData(),
    quiet: ({ text }) => canShowError(text),
    repeatable: true,
    lookUp: found(getUserData(), ({ personasVinculadas }, { before }) => {
      // Any id that wasn't held before proves the link: with 9 held, a record listing 9 and 13
      // gives true. The same ids as before give false.
      const held = before.user.user?.personasVinculadas ?? {};
      return Object.keys(personasVinculadas ?? {}).some((id) => !(id in held));
    }),
  });

export const disassociateAccount = (params: { idOtraPersona: Id }) =>
  saveOnServer('personas_desasociarOtraPersona', params, {
    // The account leaves the local list at once, and the reloaded record then replaces that list.
    store: () => [userSlice.actions.USER_DISASSOCIATE_ACCOUNT_SUCCESS(params), getUserData()],
    repeatable: true,
    lookUp: found(getUserData(), ({ personasVinculadas }) => !personasVinculadas?.[params.idOtraPersona]),
  });
