/*
 * Shows the PIN modal in one of two modes, choosing or entering, and reports how it ended through
 * `onCloseModal`. ChoosePin and EnterPin handle the typing. Writing and removing the stored PIN
 * happens here, before the outcome is reported.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { ModalLayer } from '@/components/ui/overlays/ModalLayer';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { removePinCode, setPinCode } from '@/core/storage/secure';
import { t } from '@/i18n';
import { ChoosePin } from './ChoosePin';
import { EnterPin } from './EnterPin';
import { forgetWrongPins } from './pinAttempts';

export type PinMode = 'set' | 'enter';

/** `done`: the PIN was stored, or entered rightly. `removed`: the person has forgotten it and gives up the session. */
export type PinResult = 'done' | 'left' | 'removed';

type Props = { mode: PinMode; onCloseModal: (result: PinResult) => void };

export function PINCodeModal({ mode, onCloseModal }: Props) {
  const { bottom } = useInsets();
  const title = t('MSG_codigo_pin_de_seguridad');
  const leave = () => onCloseModal('left');

  // Earlier failures belong to the old PIN, so a new one starts with no count and no lock.
  // Anything but an exact true from `setPinCode` is reported as 'left', so the caller does not
  // count on a PIN that was not stored.
  async function store(pin: string) {
    forgetWrongPins();
    onCloseModal((await setPinCode(pin)) === true ? 'done' : 'left');
  }

  // Waits for the removal, so 'removed' is reported only after it has finished.
  async function remove() {
    await removePinCode();
    onCloseModal('removed');
  }

  // The gate asks for the PIN while it holds the overlays locked, so entering has to show above
  // that lock.
  return (
    <ModalLayer aboveLock={mode === 'enter'} label={title} onClose={leave}>
      <View style={styles.modal}>
        <HeaderModal title={title} onCloseModal={leave} />
        <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom }]}>
          {mode === 'set' ? (
            <ChoosePin onChosen={store} onCancel={leave} />
          ) : (
            <EnterPin onValid={() => onCloseModal('done')} onReset={remove} />
          )}
        </ScrollView>
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({ modal: { flex: 1, backgroundColor: AppColors.primary }, content: { flexGrow: 1 } });
