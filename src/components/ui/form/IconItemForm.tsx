import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { Touchable } from '@/components/ui/Touchable';
import { t } from '@/i18n';

export type FormIcon = IconDescriptor & {
  onPress?: () => void;
  /** What a screen reader calls the icon when it can be pressed. */
  label?: string;
};

export function IconItemForm({ icon, reserveIconSize }: { icon?: FormIcon; reserveIconSize?: boolean }) {
  if (reserveIconSize || !icon) return <View style={styles.box} />;
  const glyph = <Icon reader="formRow" icon={icon} />;
  if (!icon.onPress) return <View style={styles.box}>{glyph}</View>;
  return (
    <Touchable
      label={icon.label ?? t('MSG_opciones')}
      onPress={() => icon.onPress?.()}
      style={[styles.box, styles.target]}
    >
      {glyph}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  box: { width: 28, height: 28, marginRight: 15, alignItems: 'center', justifyContent: 'center' },
  // A full touch target that takes the room of the plain box.
  target: { marginVertical: -8, marginLeft: -8, marginRight: 7 },
});
