/*
 * Lets a person type a new width and height for a box and gives back the size once it is accepted.
 * The fields start from the current size and stay text while they are edited; `confirm` has
 * `readBoxSize` turn them into a size. If that refuses, the reason is shown and the dialog stays
 * open with the text as typed.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { InputForm } from '@/components/ui/form/InputForm';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { t } from '@/i18n';
import { readBoxSize, type Size } from '../../SignaturesUtils';

/** Asks for the size of a signature's box, in points. */
export const askBoxSize = (current: Size) =>
  openOverlay<Size>((controls) => <SignatureSizeModal current={current} {...controls} />);

function SignatureSizeModal({ current, resolve, dismiss }: OverlayControls<Size> & { current: Size }) {
  // Kept as text so that a field can be empty or half typed on the way to a new number.
  const [typed, setTyped] = useState({ width: String(current.width), height: String(current.height) });
  // The ids of the fields must be the keys of `Size`, since the id says which of the two texts to
  // replace.
  const type = (id: keyof Size, text: string) => setTyped({ ...typed, [id]: text });

  function confirm() {
    const size = readBoxSize(typed);
    // A string is the translation key of what is wrong; anything else is the size itself.
    if (typeof size === 'string') void showAlert(t(size));
    else resolve(size);
  }

  return (
    <AppModal variant="dialog" label={t('MSG_ajustar_tamano')} onClose={dismiss}>
      <HeaderModal title={t('MSG_ajustar_tamano')} defaultHeight={false} onCloseModal={dismiss} />
      <View style={{ paddingVertical: 16, paddingHorizontal: 6 }}>
        <InputForm
          id="width"
          label={t('MSG_ancho')}
          placeholder={t('MSG_ancho')}
          inputMode="numeric"
          value={typed.width}
          onChangeText={type}
        />
        <InputForm
          id="height"
          label={t('MSG_alto')}
          placeholder={t('MSG_alto')}
          inputMode="numeric"
          value={typed.height}
          onChangeText={type}
        />
      </View>
      <FooterScreen
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnDisabled={!typed.width || !typed.height}
        confirmBtnAction={confirm}
      />
    </AppModal>
  );
}
