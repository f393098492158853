/*
 * Lists the event reports received as a route parameter and opens them as spreadsheets. A tap on a
 * row downloads the file the first time and remembers its local path; later taps open that path
 * directly. The same record of paths decides how the row looks, turning the icon to the success
 * colour and showing a share button. It lives in component state, so a newly mounted screen starts
 * without it.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { serviceHost } from '@/core/hosts';
import type { ScreenProps } from '@/core/navigation/params';
import { getUserBasicCredentialFromStore } from '@/core/store/selectors';
import { formatDate } from '@/core/utils/dates';
import { downloadTo } from '@/features/files/download/downloads';
import { viewFileOrAlert } from '@/features/files/download/handleFileViewer';
import { getFileLocalPath } from '@/features/files/localFiles';
import { t } from '@/i18n';
import { shareFile } from '@/platform/share';
import { mimeTypeOf } from '@/service/uploads/mimeTypes';
import type { CalendarReportRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    calendarReports: { reports: CalendarReportRecord[] };
  }
}

/**
 * One name for whichever report is opened. It is what the viewer receives, and its extension gives
 * the MIME type used for sharing; the file on disk is named after the request id instead.
 */
const displayName = 'Informe_Eventos.xlsx';

function downloadReport({ idPeticionInforme, nextCall }: CalendarReportRecord) {
  // Credentials are read from the store at the moment of the download, so a session renewed while
  // the list was open is picked up. They travel in the body, with `token` renamed to the
  // upper-case field.
  const { SESSION_ID, token: TOKEN, idPersona } = getUserBasicCredentialFromStore();
  return downloadTo({
    url: `${serviceHost()}/${nextCall}`,
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    body: JSON.stringify({ SESSION_ID, TOKEN, idPersona, idPeticionInforme }),
    to: getFileLocalPath({ file: { nombre: idPeticionInforme, nombreServer: '.xlsx' } }),
  });
}

export function CalendarReports({ route }: ScreenProps<'calendarReports'>) {
  // Local paths by `idPeticionInforme`. `Partial` makes a lookup possibly undefined, which here
  // means not downloaded yet on this screen.
  const [paths, setPaths] = useState<Partial<Record<string, string>>>({});
  const { busy, whileBusy } = useSubmit();

  async function open(report: CalendarReportRecord) {
    let path = paths[report.idPeticionInforme];
    if (!path) {
      const downloaded = await downloadReport(report);
      if (!downloaded.ok) {
        // A cancelled download ends quietly; other failures show an alert. In both cases no path
        // is stored, so the next tap tries the download again.
        if (downloaded.failure.kind !== 'cancelled')
          void showAlert(t('MSG_atencion'), t('MSG_se_ha_producido_un_error'));
        return;
      }
      path = downloaded.data.path;
      // The local `path` is still needed below, because the new state is visible only from the
      // next render.
      setPaths({ ...paths, [report.idPeticionInforme]: path });
    }
    await viewFileOrAlert({ path, displayName });
  }

  // The sharing button needs a file on disk, so it appears only after a download. A rejection from
  // `shareFile` is dropped without a message. Opening goes through `whileBusy`, which drives the
  // cover over the list during download and viewing.
  function row({ item }: { item: CalendarReportRecord }) {
    const path = paths[item.idPeticionInforme];
    return (
      <ListRow
        title={item.idPeticionInforme}
        subtitle={formatDate(item.createdAt, 'DD/MM/YYYY HH:mm:ss')}
        numberOfLines={2}
        right={<Icon name="download" size={24} color={path ? AppColors.success : AppColors.primary} />}
        accessory={
          path && (
            <HeaderButton
              glyph="share-alt"
              label={t('MSG_compartir')}
              onPress={() => shareFile(path, mimeTypeOf(displayName)).catch(() => {})}
            />
          )
        }
        onPress={() => whileBusy(() => open(item))}
      />
    );
  }

  return (
    <>
      <List
        data={route.params.reports}
        keyExtractor={({ idPeticionInforme }) => idPeticionInforme}
        renderItem={row}
        ListHeaderComponent={
          <Text role="heading" style={styles.title}>
            {t('MVL_informes_de_eventos_generados')}
          </Text>
        }
        ItemSeparatorComponent={SeparatorItem}
        ListFooterComponent={ListFinalMark}
      />
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  title: { padding: 16, fontSize: 16, fontWeight: '500', color: AppColors.secondary },
});
