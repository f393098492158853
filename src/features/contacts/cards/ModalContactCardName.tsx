/*
 * Asks for a contact card's name in a dialog. The text lives in the dialog's own state until the
 * accept button resolves the overlay with it; closing the dialog dismisses the overlay instead.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InputForm } from '@/components/ui/form/InputForm';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { DialogButtons } from '@/components/ui/overlays/DialogButtons';
import { type OverlayControls, type OverlayOptions, openOverlay } from '@/components/ui/overlays/openOverlay';
import { t } from '@/i18n';

/**
 * Translated once, when the module loads. It names both the dialog and its field.
 */
const LABEL = t('MVL_nombre_de_la_tarjeta_de_contacto');

type Request = { currentName?: string; canShowCancelBtn?: boolean };

function ModalContactCardName({
  currentName,
  canShowCancelBtn,
  resolve,
  dismiss,
  busy,
}: Request & OverlayControls<string>) {
  // A missing or empty current name gives way to a suggested one holding the date and time. The
  // function runs on the first render only, so typing does not bring the suggestion back.
  const [name, setName] = useState(
    () => currentName || t('MVL_tarjeta_contacto', { nombre: dayjs().format('DD/MM/YYYY HH:mm') }),
  );
  // An empty name cannot be accepted, nor can one be sent twice while the overlay is busy.
  const disabled = !name || busy;
  const cancel = { text: t('MSG_cancelar'), style: 'cancel', disabled, onPress: dismiss } as const;
  return (
    <AppModal variant="dialog" label={LABEL} closeOnBackdrop={false} onClose={dismiss}>
      <View style={styles.field}>
        <InputForm
          id="name"
          label={LABEL}
          placeholder={t('MSG_nombre')}
          value={name}
          onChangeText={(_, text) => setName(text)}
          autoFocus
          selectTextOnFocus
        />
      </View>
      <DialogButtons
        buttons={[
          { text: t('MSG_aceptar'), disabled, onPress: () => resolve(name) },
          ...(canShowCancelBtn ? [cancel] : []),
        ]}
      />
    </AppModal>
  );
}

/**
 * `accept` is for the overlay and is kept out of the dialog's props. The controls are spread last,
 * so that a request cannot replace them.
 */
export const askCardName = ({ accept, ...request }: Request & Pick<OverlayOptions<string>, 'accept'> = {}) =>
  openOverlay<string>((controls) => <ModalContactCardName {...request} {...controls} />, { accept });

const styles = StyleSheet.create({ field: { paddingHorizontal: 12, paddingTop: 22, marginBottom: -14 } });
