import { useState } from 'react';
import { Animated, Easing, StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';

type Props = {
  isReaded?: boolean;
  idNotification?: string | number | null;
  /** Called at the press. The caller shows the change at once, through `isReaded`, and takes it back if it fails. */
  handleRead: () => void;
  /** It can't be marked: a press only lets the caller explain why. */
  disabled?: boolean;
};

export const EASE = Easing.bezier(0.25, 0.1, 0.25, 1);

/** The tab that marks something as new or edited, and as read once it is pressed. */
export function NotificationIndicator({ isReaded, idNotification, handleRead, disabled }: Props) {
  const [translateX] = useState(() => new Animated.Value(0));
  const edited = String(idNotification).includes('editado');
  const text = t(edited ? 'MSG_editado' : 'MSG_nuevo');
  const backgroundColor = isReaded ? AppColors.success : edited ? AppColors.warning : AppColors.error;

  function press() {
    if (!disabled) {
      const slide = { duration: 250, ...animationDriver };
      Animated.sequence([
        Animated.timing(translateX, { ...slide, toValue: 100 }),
        Animated.timing(translateX, { ...slide, toValue: 0, easing: EASE }),
      ]).start();
    }
    handleRead();
  }

  return (
    <Touchable
      compact
      plain
      role="checkbox"
      aria-checked={!!isReaded}
      label={`${text}. ${t('MSG_leida')}`}
      onPress={press}
      style={styles.place}
    >
      <Animated.View style={[styles.tab, { backgroundColor, transform: [{ translateX }] }]}>
        {isReaded ? (
          <Icon name="check" solid size={16} color={AppColors.white} style={styles.check} />
        ) : (
          <Text allowFontScaling={false} style={styles.text}>
            {text}
          </Text>
        )}
      </Animated.View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  place: { alignSelf: 'flex-start', overflow: 'hidden' },
  tab: { justifyContent: 'center', width: 50, height: 20, borderTopLeftRadius: 5, borderBottomLeftRadius: 5 },
  check: { marginLeft: 5 },
  text: { fontSize: 12, textAlign: 'center', color: AppColors.white },
});
