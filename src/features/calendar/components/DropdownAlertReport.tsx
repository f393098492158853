import { useEffect } from 'react';
import { showBanner } from '@/components/ui/overlays/showBanner';
import { navigate } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { resetReport } from '../actions/calendars';

/** Keeps a banner up while spreadsheets of events wait to be fetched. */
export function DropdownAlertReport() {
  const dispatch = useAppDispatch();
  const reports = useAppSelector((state) => state.calendars.reports);

  useEffect(() => {
    if (reports.length === 0) return;
    const shown = new AbortController();
    void showBanner({
      type: 'info',
      icon: 'calendar-arrow-down',
      title: t('MVL_descargar_informe'),
      message:
        reports.length === 1
          ? t('MVL_hay_un_informe_de_listado')
          : t('MVL_hay_informes_de_listados_de_eventos', { num: reports.length }),
      cancelText: t('MSG_cancelar'),
      onPress: () => navigate('calendarReports', { reports }),
      signal: shown.signal,
    }).then((end) => end !== 'withdrawn' && dispatch(resetReport()));
    return () => shown.abort();
  }, [dispatch, reports]);

  return null;
}
