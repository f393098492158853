/*
 * Asks the server about the running version and keeps the answer in the app slice, then prompts
 * for an update if that record calls for one. An outdated version only gets an invitation to the
 * store page, whereas a deprecated one is also closed and asked again on return.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { AppConfig } from '@/core/AppConfig';
import { appSlice, type VersionRecord } from '@/core/appSlice';
import { getAppStoreUrl } from '@/core/utils/appStoreUrl';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { os } from '@/platform/os';
import { callServer, type ServerAction } from '@/service/callServer';
import { closeAppUntilReturn } from '../gates/closeAppUntilReturn';

export const checkAppVersion = (): ServerAction<VersionRecord> => async (dispatch) => {
  const params = { appVersion: AppConfig.version, appId: `${AppConfig.appName}.${os}` };
  const outcome = await dispatch(
    callServer('apps_checkVersion', params, {
      // An answer without data becomes an empty record: `outdated` is then undefined, so
      // handleNeedUpdateApp returns at once.
      pick: (version: VersionRecord = {}) => version,
      store: appSlice.actions.APP_CHECK_VERSION,
    }),
  );
  // The splash waits for a verdict, so every kind of failure must give one.
  if (!outcome.ok) dispatch(appSlice.actions.APP_CHECK_VERSION_ERROR());
  return outcome;
};

export async function handleNeedUpdateApp({ outdated, deprecated }: VersionRecord) {
  if (!outdated) return;
  const message = deprecated ? t('MSG_no_podra_continuar_hasta_que_actualice_la_aplicacion') : '';
  await showAlert(t('MVL_nueva_actualizacion_disponible'), message, undefined, { cancelable: false });
  // The store page comes first: an app that has closed opens nothing.
  await linking.openURL(getAppStoreUrl()).catch(() => {});
  // The same record is used again without a new server check, so the prompt repeats for as long as
  // this deprecated version keeps running.
  if (deprecated) void closeAppUntilReturn().then(() => handleNeedUpdateApp({ outdated, deprecated }));
}
