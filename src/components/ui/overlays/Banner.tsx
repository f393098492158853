/*
 * Draws one banner, which fades in and can be pressed, cancelled or dragged away. Each of these
 * ways out calls the notice's `end` with its own word, `press`, `cancel` or `swipe`, so whoever
 * raised it can tell them apart. The component does not remove itself; it is drawn for as long as
 * its parent passes the notice.
 */
import { Animated, Image, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppFonts } from '@/components/ui/theme';
import type { BannerNotice } from './noticeList';
import { useDragAway } from './useDragAway';
import { useEntrance } from './useEntrance';

/**
 * Distances in a drag's own units. Upward movement is negative, so this one is negated where it is
 * compared.
 */
const SWIPE_UP = 20;
const SWIPE_ASIDE = 80;

export function Banner({ banner }: { banner: BannerNotice }) {
  const { type, title, message, image, icon, cancelText, end } = banner;
  const entrance = useEntrance(200);
  const { offset, handlers, contentStyle } = useDragAway({
    // A banner with a cancel button cannot be dragged. For the others a small movement is left to
    // the press: a `dx` of 8 starts nothing, 12 starts a drag.
    starts: ({ dx, dy }) => !cancelText && (dy < -6 || Math.abs(dx) > 10),
    // Follows the finger sideways and up, but not down: a `dy` of 15 becomes 0.
    follow: ({ dx, dy }) => ({ x: dx, y: Math.min(dy, 0) }),
    // Asks for more than a start does, so a short drag does not dismiss: a `dy` of -10 begins one
    // but is not away, while -25 is, as is a `dx` of 90 or -90.
    isAway: ({ dx, dy }) => dy < -SWIPE_UP || Math.abs(dx) > SWIPE_ASIDE,
    onAway: () => end('swipe'),
  });

  return (
    <Animated.View
      role="alert"
      aria-live="assertive"
      style={[styles.frame, { opacity: entrance, transform: offset.getTranslateTransform() }]}
      {...handlers}
    >
      <View style={[styles.card, type === 'error' && styles.error, contentStyle]}>
        <Touchable label={message ? `${title}. ${message}` : title} onPress={() => end('press')} style={styles.content}>
          {image ? <Image source={typeof image === 'string' ? { uri: image } : image} style={styles.image} /> : null}
          {icon && <Icon name={icon} size={36} color={AppColors.white} />}
          <View style={styles.texts}>
            <Text style={styles.title} numberOfLines={2}>
              {title}
            </Text>
            {message ? (
              <Text style={styles.message} numberOfLines={4}>
                {message}
              </Text>
            ) : null}
          </View>
        </Touchable>
        {!!cancelText && (
          <Button
            type="clear"
            color={AppColors.white}
            title={cancelText}
            onPress={() => end('cancel')}
            style={styles.cancel}
          />
        )}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  frame: { width: '100%', maxWidth: 560, userSelect: 'none' },
  card: { borderRadius: 12, backgroundColor: AppColors.primary, boxShadow: '0 4px 14px rgba(0, 0, 0, 0.3)' },
  error: { backgroundColor: AppColors.buttonRed },
  content: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, padding: 12 },
  image: { width: 36, height: 36, borderRadius: 18 },
  cancel: { alignSelf: 'flex-end', marginTop: -12 },
  texts: { flex: 1, gap: 2 },
  title: { ...AppFonts.base, fontSize: 16, lineHeight: 21, fontWeight: '700', color: AppColors.white },
  message: { ...AppFonts.base, color: AppColors.white },
});
