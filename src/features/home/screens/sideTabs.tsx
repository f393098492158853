/*
 * Gives each of the side tabs a `ComingTab` with its icon and translated title.
 */
import { t } from '@/i18n';
import { ComingTab } from '../components/ComingTab';

export const LastActionsTab = () => <ComingTab icon="table-columns" title={t('MVL_ultimas_acciones')} />;
export const DesktopTab = () => <ComingTab icon="grid-2" title={t('MVL_escritorio')} />;
