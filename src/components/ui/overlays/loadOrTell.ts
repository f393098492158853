import { t } from '@/i18n';
import { showToast } from './showToast';

/** The code of an overlay. When it cannot be fetched the person is told, so that their tap does not just vanish. */
export const loadOrTell = <Module>(loading: Promise<Module>): Promise<Module | undefined> =>
  loading.catch(() => void showToast(t('MVL_error_de_red')));
