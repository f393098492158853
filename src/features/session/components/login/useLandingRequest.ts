import { useEffect, useEffectEvent } from 'react';
import { getUserCredentialsToRequest } from '@/core/LocalStore';
import { push } from '@/core/navigation/navigation';
import type { Destination } from '@/core/navigation/params';
import { setVerifyUrlParams } from '@/core/navigation/routerSlice';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { logout, signOutFinished } from '../../actions/signOut';
import type { EmailAndPassword } from './useLoginForm';

/** What the login screen adds to the parameters of a landing screen, which calls it when its work is done. */
export type LandingParams = { handleDoLoginAfterActiveAccount: (account: EmailAndPassword) => void };

/** A landing's calls must carry nobody's credentials, not even those of a sign-in that got only half way. */
const nobodySignedIn = (): Thunk<Promise<void>> => async (dispatch) => {
  await signOutFinished();
  if (await getUserCredentialsToRequest()) await dispatch(logout('expired'));
};

/** Opens the screen that a link asks for, once no session is left. True while it waits for that. */
export function useLandingRequest(signIn: LandingParams['handleDoLoginAfterActiveAccount']): boolean {
  const dispatch = useAppDispatch();
  const request = useAppSelector((state) => state.router.verifyUrlParams);
  const handleDoLoginAfterActiveAccount = useEffectEvent(signIn);

  useEffect(() => {
    if (!request) return;
    let wanted = true;
    void dispatch(nobodySignedIn()).then(() => {
      if (!wanted) return;
      dispatch(setVerifyUrlParams(null));
      push(...([request.route, { ...request.params, handleDoLoginAfterActiveAccount }] as Destination));
    });
    return () => {
      wanted = false;
    };
  }, [request, dispatch]);

  return !!request;
}
