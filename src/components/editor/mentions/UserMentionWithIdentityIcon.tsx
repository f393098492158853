/*
 * Draws a round picture with a small badge over its lower right corner. Without an address, or
 * with an empty one, the picture is left out and the grey disc stands alone, while the badge is
 * drawn in both cases.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { AppColors, AppStyles } from '@/components/ui/theme';

/** The picture of an identity, with the badge that tells it from a person's. */
export function UserMentionWithIdentityIcon({ urlImage }: { urlImage?: string }) {
  return (
    <View style={styles.box}>
      <View style={styles.disc}>
        {!!urlImage && (
          <FastImageQuelva source={{ uri: urlImage }} resizeMode="cover" style={StyleSheet.absoluteFill} />
        )}
      </View>
      <View style={[AppStyles.containerCentered, styles.badge]}>
        <Icon font="glyphicons" name="old-man" size={10} color={AppColors.white} />
      </View>
    </View>
  );
}

/**
 * The disc clips its content to a circle, so the badge has to be its sibling: inside the disc, its
 * corner would be cut off.
 */
const styles = StyleSheet.create({
  box: { width: 40, height: 36, alignItems: 'center', justifyContent: 'center' },
  disc: { width: 34, height: 34, borderRadius: 17, overflow: 'hidden', backgroundColor: 'rgba(0, 0, 0, 0.2)' },
  badge: {
    position: 'absolute',
    right: -4,
    bottom: 0,
    width: 20,
    height: 20,
    borderRadius: 10,
    backgroundColor: AppColors.primary,
  },
});
