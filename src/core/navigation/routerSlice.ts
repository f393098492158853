import { defineSlice } from '../store/defineSlice';

type Params = Record<string, unknown>;

/** A link for activation, password recovery or an invitation that waits for the login screen. */
export type VerifyUrlParams = { route: string; params: Params };

type RouterState = {
  /** The innermost route: on the home screen, its selected tab. */
  routeName: string | null;
  params: Params | null;
  shareUrl: string | null;
  verifyUrlParams?: VerifyUrlParams | null;
};

const initial: RouterState = { routeName: null, params: null, shareUrl: null };

export const routerSlice = defineSlice(initial, 'ROUTER_RESET', {
  ROUTER_SET_ROUTE: (_, { route, params }: { route: string; params?: object }) => ({
    routeName: route,
    params: (params as Params | undefined) ?? null,
  }),
  ROUTER_SET_URL: (_, shareUrl: string | null) => ({ shareUrl }),
  ROUTER_SET_VERIFY_URL_PARAMS: (_, verifyUrlParams: VerifyUrlParams | null) => ({ verifyUrlParams }),
});

export const {
  ROUTER_RESET: clearState,
  ROUTER_SET_ROUTE: setRoute,
  ROUTER_SET_URL: setShareUrl,
  ROUTER_SET_VERIFY_URL_PARAMS: setVerifyUrlParams,
} = routerSlice.actions;
