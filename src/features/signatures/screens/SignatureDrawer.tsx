/*
 * Lets the user draw a signature on a pad in landscape and stores it as the signature image.
 * useDrawingPage supplies both the pad and ask, through which the buttons send it their
 * operations: undo, redo, clear and read. Accepting submits store, which reads the drawing and
 * dispatches addSignatureImage; goBack is handed to submit as the step after success.
 */
import { StyleSheet, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useOrientationLock } from '@/components/ui/screen/useOrientationLock';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { addSignatureImage } from '../actions';
import { useDrawingPage } from '../components/image/useDrawingPage';

/**
 * The const assertion keeps each op and label a literal type rather than a plain string, so a
 * misspelt one fails to compile where ask or t accepts only known names.
 */
const STEPS = [
  { op: 'undo', icon: 'rotate-left', label: 'MSG_deshacer' },
  { op: 'redo', icon: 'rotate-right', label: 'MVL_rehacer' },
] as const;

export function SignatureDrawer() {
  useOrientationLock('landscape');
  const { pad, ask } = useDrawingPage();
  const { busy, submit } = useSubmit();

  // Read at the press, so that the last stroke is in it.
  const store: ServerAction = async (dispatch) => {
    const drawing = await ask({ op: 'read' });
    // When the read brings no drawing, the action ends as CANCELLED and no image is sent.
    return drawing ? dispatch(addSignatureImage(drawing)) : CANCELLED;
  };

  return (
    <View style={styles.screen}>
      <View style={styles.pad}>{pad}</View>
      <FooterScreen
        leftComponent={STEPS.map(({ op, icon, label }) => (
          <IconButton icon={icon} size={26} key={op} label={t(label)} onPress={() => ask({ op })} />
        ))}
        cancelBtnText={t('MSG_borrar')}
        cancelBtnAction={() => ask({ op: 'clear' })}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnBusy={busy}
        confirmBtnAction={() => submit(store, goBack)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: AppColors.lightGray },
  pad: {
    flex: 1,
    margin: 10,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: AppColors.gray,
    backgroundColor: AppColors.white,
  },
});
