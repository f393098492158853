import { maybeOpenURL } from '@/components/ui/outside/openApps';
import { AppConfig } from '@/core/AppConfig';
import { i18n } from '@/i18n';
import { isIOS } from '@/platform/os';

/** Calls are made in the companion app. Without it, its store page opens. It reads `call` as plain JSON. */
export const openPhoneApp = (call?: { idPersona?: number; contacto: string }) =>
  maybeOpenURL({
    url: `${isIOS ? 'quelvaphone://' : 'quelvaphone://app'}${call ? `?data=${JSON.stringify(call)}` : ''}`,
    config: { appName: 'quelva-phone', appStoreLocale: i18n.locale, ...AppConfig.phoneApp },
  });
