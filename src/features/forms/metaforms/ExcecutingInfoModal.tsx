/*
 * Shows how a metaform search is going and offers what can be done next. The parent owns the
 * search: `results` comes in as a prop, and the buttons merely call back. While the search runs
 * there is a spinner and a pause button; once it has stopped, the found forms can be opened or a
 * new search begun. The total is shown in every status, the size in bytes in all but the paused
 * one.
 */
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { AppColors } from '@/components/ui/theme';
import { fileSizeForHumans } from '@/core/utils/fileSize';
import { t } from '@/i18n';
import type { MetaformResults } from './runMetaform';

type Props = { results: MetaformResults; onPause: () => void; onOpen: () => void; onNewSearch: () => void };

export function ExcecutingInfoModal({ results, onPause, onOpen, onNewSearch }: Props) {
  const { status, metaFormTotal, metaFormBytes } = results;
  // Any status but 'running' brings the open and new search buttons. A request to close then does
  // nothing, so the user leaves through one of those two, whereas during the search it pauses.
  const running = status === 'running';
  return (
    <AppModal
      variant="dialog"
      label={t('MSG_meta_formulario')}
      closeOnBackdrop={false}
      // Back must not throw away what a long search has found.
      onClose={() => running && onPause()}
      style={styles.card}
    >
      {running && <ActivityIndicator size="large" color={AppColors.primary} aria-label={t('MVL_cargando')} />}
      {running && <Text style={styles.text}>{t('MSG_buscando_formularios_TRESPUNTOS')}</Text>}
      {status === 'paused' ? (
        <>
          <Text style={[styles.text, styles.stopped]}>{t('MVL_se_ha_detenido_la_busqueda')}</Text>
          <Text style={styles.count}>{`${metaFormTotal} ${t('MSG_formularios_encontrados_hasta_el_momento')}`}</Text>
        </>
      ) : (
        <>
          <Text style={styles.count}>{t('TEMPLATE_X_formularios_encontrados', { numero: metaFormTotal })}</Text>
          <Text style={styles.text}>{`(${fileSizeForHumans(metaFormBytes)})`}</Text>
        </>
      )}
      {running ? (
        <Button type="outline" title={t('MSG_pausar')} onPress={onPause} />
      ) : (
        <>
          <Button
            title={`${t('MSG_abrir')} ${metaFormTotal} ${t('MSG_formularios_encontrados__formularios')}`}
            onPress={onOpen}
          />
          <Button type="outline" title={t('MSG_realizar_nueva_busqueda')} onPress={onNewSearch} />
        </>
      )}
    </AppModal>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 24 },
  text: { fontSize: 15, textAlign: 'center', color: AppColors.closeIconColor },
  stopped: { color: AppColors.error },
  count: { fontSize: 18, fontWeight: '500', textAlign: 'center', color: AppColors.secondary },
});
