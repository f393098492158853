/*
 * Has the person type a new PIN twice and passes it to `onChosen` only when both entries agree.
 * Whether `first` is set decides the step and its subtitle. One keypad serves both steps, since it
 * empties itself after each complete entry. Storing the PIN is left to the parent.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { PinKeypad } from './PinKeypad';
import { PinPage } from './PinPage';
import { useBriefError } from './useBriefError';

type Props = { onChosen: (pin: string) => void; onCancel: () => void };

export function ChoosePin({ onChosen, onCancel }: Props) {
  const [first, setFirst] = useState<string>();
  const [error, showError] = useBriefError(t('MSG_tus_entradas_no_coincidieron'), 3000);

  function take(pin: string) {
    // The PIN is a string, so "0000" is truthy too and counts as a first entry.
    if (!first) return setFirst(pin);
    if (pin === first) return onChosen(pin);
    // Either entry may hold the slip, so both are dropped and the person starts again at step one.
    setFirst(undefined);
    showError();
  }

  return (
    <>
      <View style={styles.note}>
        <Icon name="circle-info" size={22} color={AppColors.white} />
        <Text style={styles.noteText}>
          {t('MSG_es_necesario_establecer_un_codigo_pin_de_seguridad_por_si_el_sensor_biometrico_falla')}
        </Text>
      </View>
      <PinPage
        title={t('MSG_codigo_pin_de_seguridad')}
        subtitle={t(first ? 'MSG_2_confirma_el_codigo_pin' : 'MSG_1__introduce_un_codigo_pin')}
        link={t('MSG_cancelar')}
        onLink={onCancel}
      >
        <PinKeypad error={error} onComplete={take} />
      </PinPage>
    </>
  );
}

const styles = StyleSheet.create({
  note: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: 12, padding: 20, paddingBottom: 0 },
  noteText: { flexShrink: 1, fontSize: 14, lineHeight: 19, fontWeight: 'bold', color: AppColors.white },
});
