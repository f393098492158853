/*
 * Lets the user pick a colour by typing it or by turning a wheel, and hands it over only when it
 * is accepted. `useColorChoice` holds the state that both sides share: the field shows `text`,
 * while the wheel and the sample beside the field show `wheel`. Either side can therefore be ahead
 * of the other for a moment, which `check` settles at the confirmation.
 */
import { StyleSheet, View } from 'react-native';
import { Input } from '@/components/ui/controls/Input';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { ColorWheel } from './color/ColorWheel';
import { useColorChoice } from './color/useColorChoice';

type Props = {
  modalVisible: boolean;
  color: string | undefined;
  /** Gets "#" and six hexadecimal digits, never anything else. */
  onSelectItem: (color: string) => void;
  onCloseModal: () => void;
};

export function ColorPickerModal({ modalVisible, color, onSelectItem, onCloseModal }: Props) {
  // Passing the visibility makes the choice start again from a valid `color` at each opening, so a
  // colour that was tried and then cancelled does not come back.
  const choice = useColorChoice(color, modalVisible);
  const title = t('MSG_seleccionar_color');
  const confirm = () => {
    const chosen = choice.check();
    // With "#12" in the field `check` returns nothing and sets the error, so the modal stays open
    // for a correction.
    if (!chosen) return;
    onSelectItem(chosen);
    onCloseModal();
  };

  return (
    <AppModal visible={modalVisible} label={title} onClose={onCloseModal}>
      <HeaderModal title={title} onCloseModal={onCloseModal} />
      <View style={styles.body}>
        <Input
          label={t('MVL_color_seleccionado')}
          value={choice.text}
          error={choice.wrong && t('MVL_formato_de_color_incorrecto')}
          onChangeText={choice.type}
          autoCapitalize="none"
          autoCorrect={false}
          right={<View style={[styles.sample, { backgroundColor: choice.wheel }]} />}
          containerStyle={styles.field}
        />
        <ColorWheel color={choice.wheel} onChangeComplete={choice.turnWheel} />
      </View>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={onCloseModal}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={confirm}
      />
    </AppModal>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, alignSelf: 'center', width: '100%', maxWidth: 640 },
  // With room for the error, so that the wheel stays in place when it shows.
  field: { minHeight: 94, marginHorizontal: 20, marginTop: 16 },
  sample: { width: 56, height: 28, borderRadius: 6, borderWidth: 1, borderColor: AppColors.gray },
});
