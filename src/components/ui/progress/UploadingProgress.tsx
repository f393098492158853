/*
 * Shows one file operation as a line of text, a bar and, where it can be cancelled, a button. The
 * text is the kind of work or a percentage, but the bar's label is the kind either way. All values
 * come from the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { t } from '@/i18n';
import { Button } from '../controls/Button';
import { AppColors } from '../theme';
import { ProgressBar } from './ProgressBar';

interface Props {
  show?: boolean;
  /** "uploading" or "downloading"; anything else, null included, is the server's work on the file afterwards. */
  typeProcessFile?: string | null;
  /** From 0 to 1. */
  uploadProgress?: number;
  /**
   * Picks the endless bar, on which `uploadProgress` has no effect.
   */
  uploadProgressIndeterminate?: boolean;
  /**
   * Writes 0.426 as "43 %" in place of the kind; NaN reads "0 %".
   */
  showPercentageProgress?: boolean;
  cancelUpload?: (() => void) | null;
  width?: number;
}

/**
 * With a single colour the endless bar sweeps without changing it.
 */
const COLORS = [AppColors.highlight];

export function UploadingProgress({
  show = true,
  typeProcessFile = 'uploading',
  uploadProgress = 0,
  uploadProgressIndeterminate,
  showPercentageProgress,
  cancelUpload,
  width,
}: Props) {
  if (!show) return null;
  // Null for the server's work, which therefore shows its name even when a percentage is asked
  // for. The default 'uploading' replaces only undefined, so a null type ends up here as well.
  const transfer =
    typeProcessFile === 'uploading' ? 'MSG_subiendo' : typeProcessFile === 'downloading' ? 'MSG_descargando' : null;
  const kind = t(transfer ?? 'MSG_encriptando_fichero');
  return (
    <View style={styles.line}>
      <Text style={styles.status}>
        {transfer && showPercentageProgress ? `${Math.round((uploadProgress || 0) * 100)} %` : kind}
      </Text>
      <ProgressBar
        label={kind}
        color={AppColors.highlight}
        colors={COLORS}
        progress={uploadProgress}
        indeterminate={uploadProgressIndeterminate}
        width={width}
      />
      {cancelUpload && <Button type="clear" color={AppColors.link} title={t('MSG_cancelar')} onPress={cancelUpload} />}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { alignItems: 'center', paddingHorizontal: 20, paddingVertical: 6 },
  status: { marginBottom: 6, textAlign: 'center', color: AppColors.darkGray },
});
