/*
 * Draws one value in a row with an icon and a button that copies it. A password starts masked as
 * six asterisks, and a second button unmasks it: the state `revealed` decides the text, the eye
 * icon and whether the timer runs that masks it again. Copying takes `text` itself, so it gives
 * the real value while the mask is on.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { copyText } from '@/components/ui/outside/copyText';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

const REVEALED_MS = 5000;

/** A short link, or its password, to read and to copy. */
export function CopyField({ text, isPassword }: { text?: string; isPassword?: boolean }) {
  const [revealed, setRevealed] = useState(false);
  // Each reveal starts its own timer of 5000 ms. The cleanup drops it when `revealed` changes or
  // the field unmounts, so hiding by hand and revealing again gives a full five seconds, not the
  // rest of the earlier ones.
  useEffect(() => {
    if (!revealed) return;
    const timer = setTimeout(() => setRevealed(false), REVEALED_MS);
    return () => clearTimeout(timer);
  }, [revealed]);

  async function copy() {
    const told = t(isPassword ? 'MSG_password_copiado_en_el_portapapeles' : 'MSG_enlace_copiado_en_el_portapapeles');
    // The notice depends on the result of `copyText`: a falsy one shows nothing here.
    if (await copyText(text)) void showAlert(told, '', undefined, { cancelable: false });
  }

  return (
    <View style={styles.field}>
      <Icon name={isPassword ? 'key' : 'link'} size={16} color={AppColors.closeIconColor} />
      <Text numberOfLines={2} style={styles.text}>
        {isPassword && !revealed ? '******' : text}
      </Text>
      {isPassword && (
        <IconButton
          icon={revealed ? 'eye' : 'eye-slash'}
          size={20}
          label={t('MVL_mostrar_contrasena')}
          onPress={() => setRevealed(!revealed)}
          style={styles.button}
        />
      )}
      <IconButton
        icon="copy"
        size={20}
        label={t(isPassword ? 'MSG_copiar_contrasena' : 'MSG_copiar_enlace')}
        onPress={copy}
        style={styles.button}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: 10,
    marginBottom: 14,
    paddingLeft: 12,
    borderRadius: 8,
    backgroundColor: AppColors.lightGray,
  },
  text: { flex: 1, minWidth: 0, marginLeft: 10, fontSize: 15, color: AppColors.primary },
  button: { height: 48, alignItems: 'center' },
});
