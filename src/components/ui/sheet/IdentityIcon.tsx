/*
 * Draws a round picture of an identity, or of a person with the identity as a small badge in the
 * lower right corner. One helper draws the identity at either size and falls back to a glyph when
 * it has no picture.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { AppColors } from '@/components/ui/theme';

type Props = {
  /** Shows the person's picture, with the identity as a badge on it. */
  userHasIdentity?: boolean;
  /**
   * The person's picture, used only with `userHasIdentity`.
   */
  urlImage?: string | null;
  urlImageIdentity?: string | null;
  size?: number;
};

export function IdentityIcon({ userHasIdentity, urlImage, urlImageIdentity, size = 50 }: Props) {
  // The badge's diameter, and the glyph's size when the identity fills the disc: about 27.8 for a
  // size of 50.
  const small = size / 1.8;
  // The badge passes `small - 2` for the picture, which leaves room for its border of 1 on both
  // sides, and a glyph of three quarters: about 25.8 and 20.8 at the default size.
  const identity = (side: number, glyphSize: number) =>
    urlImageIdentity ? (
      <RoundPicture uri={urlImageIdentity} size={side} />
    ) : (
      <Icon font="glyphicons" name="old-man" size={glyphSize} color={AppColors.white} />
    );

  return (
    <View style={[styles.centre, { width: size + 4, height: size + 4 }]}>
      <View style={[styles.centre, styles.disc, round(size)]}>
        {userHasIdentity ? <RoundPicture uri={urlImage} size={size} /> : identity(size, small)}
      </View>
      {userHasIdentity && (
        <View style={[styles.centre, styles.badge, round(small)]}>{identity(small - 2, small * 0.75)}</View>
      )}
    </View>
  );
}

export function RoundPicture({ uri, size }: { uri?: string | null; size: number }) {
  // Without an address nothing is drawn, and the coloured disc behind shows instead.
  return uri ? <FastImageQuelva aria-hidden source={{ uri }} resizeMode="cover" style={round(size)} /> : null;
}

const round = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });
const BADGE_COLOR = '#095688';

const styles = StyleSheet.create({
  centre: { alignItems: 'center', justifyContent: 'center' },
  disc: { backgroundColor: AppColors.primary },
  badge: {
    position: 'absolute',
    right: -3,
    bottom: 0,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: BADGE_COLOR,
    backgroundColor: BADGE_COLOR,
  },
});
