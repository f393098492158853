/*
 * Draws one personal status as a radio choice with its picture and text. The row holds no state:
 * `chosen` comes from the parent, and a press only reports the status's id. For a digital
 * disconnection it adds a button that opens the schedules.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { isPersonalStatusDigitalDisconnect, type PersonalStatusRecord } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

interface Props {
  status: PersonalStatusRecord;
  chosen: boolean;
  disabled: boolean;
  /**
   * Called on a press even if the row is already chosen, so the parent must cope with the same id
   * coming again.
   */
  onChoose: (idEstadoPersona: number) => void;
}

/**
 * The cog stands beside the `Touchable`, not inside it, so that opening the schedules does not
 * also choose the status. `disabled` blocks both controls together.
 */
export function StatusRow({ status: { idEstadoPersona, img, text }, chosen, disabled, onChoose }: Props) {
  return (
    <View style={[styles.row, chosen && styles.chosenRow]}>
      <Touchable
        role="radio"
        label={text}
        aria-checked={chosen}
        disabled={disabled}
        onPress={() => onChoose(idEstadoPersona)}
        style={styles.choice}
      >
        <Icon
          name={chosen ? 'square-check' : 'square'}
          solid={chosen}
          size={23}
          color={chosen ? AppColors.primary : AppColors.labelFormColor}
        />
        <Image aria-hidden source={img} style={styles.picture} />
        <Text style={[styles.text, chosen && styles.chosenText]}>{text}</Text>
      </Touchable>
      {isPersonalStatusDigitalDisconnect(idEstadoPersona) && (
        <IconButton
          icon="cog"
          label={t('MSG_mis_horarios')}
          disabled={disabled}
          onPress={() => push('schedules')}
          style={styles.cog}
        />
      )}
    </View>
  );
}

/**
 * `choice` stretches with `flex: 1`, so it fills the whole row when there is no cog and leaves 56
 * for it when there is.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  chosenRow: { backgroundColor: '#dbefff' },
  choice: { flex: 1, flexDirection: 'row', gap: 14, minHeight: 56, paddingHorizontal: 16 },
  picture: { width: 22, height: 22 },
  text: { flex: 1, fontSize: 16, color: AppColors.textPrimary },
  chosenText: { fontWeight: 'bold' },
  cog: { width: 56 },
});
