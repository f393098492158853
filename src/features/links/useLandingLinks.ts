import { useEffect } from 'react';
import { confirm } from '@/components/ui/overlays/confirm';
import { setNeedDestroyDatabase } from '@/core/LocalStore';
import { getStackRoutes, navigatePopTo, resetTo } from '@/core/navigation/navigation';
import { setShareUrl, setVerifyUrlParams } from '@/core/navigation/routerSlice';
import { hasUnsavedWork } from '@/core/navigation/useLeaveGuard';
import { useAppDispatch } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { whenState } from '@/core/store/whenState';
import { isGateDue, isOnSplash } from '@/features/session/gates/gateState';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { isVerifiedQuelvaURLWithSpecialRoute, type LandingLink, withoutEntities } from './landingLink';

const SIGNED_IN = t('MVL_ya_se_encuentra_logueado_en_la_aplicacion');

const isSignedIn = () => getStackRoutes()[0]?.name !== 'login';

const isOpen = ({ route, params }: LandingLink) => {
  const top = getStackRoutes().at(-1);
  return top?.name === route && Object.entries(params).every(([name, value]) => Object(top.params)[name] === value);
};

/** Leaves the link for the login screen, which opens it. Nothing is decided behind the splash or the gate. */
const handleVerifiedQuelvaURL =
  (link: LandingLink): Thunk<Promise<void>> =>
  async (dispatch) => {
    // A link that wakes the app comes just before the app learns that it is back, and whether the gate is due.
    await whenState((state) => state.app.currentStateApp === 'active' && !isOnSplash(state) && !isGateDue(state));
    if (isSignedIn()) {
      const question = hasUnsavedWork() ? `${SIGNED_IN}. ${t('MSG_hay_cambios_sin_guardar')}` : SIGNED_IN;
      const agreed = await confirm(t('MSG_atencion'), question, { acceptText: t('MSG_cerrar_sesion') });
      // The session may have expired while the question was open: then there is nothing to lose by going on.
      if (isSignedIn()) {
        if (!agreed) return;
        setNeedDestroyDatabase();
        resetTo('login', { noAnimation: true });
      }
    } else {
      // Whoever goes back to the e-mail and presses its link again has filled in the form already.
      if (isOpen(link)) return;
      navigatePopTo('login');
    }
    dispatch(setVerifyUrlParams(link));
  };

/** Follows the link that started the app, and every later one. Those that need a session wait in the store. */
export function useLandingLinks() {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const follow = (url: string | null) => {
      if (!url) return;
      const link = isVerifiedQuelvaURLWithSpecialRoute(url);
      if (link) void dispatch(handleVerifiedQuelvaURL(link));
      else dispatch(setShareUrl(withoutEntities(url)));
    };
    linking.initialURL().then(follow, () => {});
    return linking.subscribe(follow);
  }, [dispatch]);
}
