import { maybeOpenURL } from '@/components/ui/outside/openApps';
import { AppConfig } from '@/core/AppConfig';
import { getUserFromStore } from '@/core/store/selectors';
import { sameId } from '@/core/utils/sameId';
import { i18n } from '@/i18n';
import { isIOS } from '@/platform/os';
import type { CallSubject, PhoneContactRecord } from './records';

/** Calls are made in the companion app. Without it, its store page opens. It reads `call` as plain JSON. */
export const openPhoneApp = (call?: { idPersona?: number; contacto: string }) =>
  maybeOpenURL({
    url: `${isIOS ? 'quelvaphone://' : 'quelvaphone://app'}${call ? `?data=${JSON.stringify(call)}` : ''}`,
    config: { appName: 'quelva-phone', appStoreLocale: i18n.locale, ...AppConfig.phoneApp },
  });

/** Hands a contact over, with the activity or comment into whose history the call goes. */
export function callAbout({ idActividad, idComentario }: CallSubject, contact: PhoneContactRecord) {
  const me = getUserFromStore();
  const { nombre, apellidos, contacto, prefijo } = contact;
  const isOutside = contacto && prefijo && !sameId(prefijo, me?.entorno?.idEntorno);
  const call = {
    idPersona: me?.idPersona,
    idActividad,
    contacto: `${isOutside ? prefijo : ''}${contacto ?? ''}`,
    nombreContacto: `${nombre ?? ''} ${apellidos ?? ''}`,
    ...(idComentario && { idComentario }),
  };
  return openPhoneApp(call);
}
