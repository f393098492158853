/*
 * Draws the top of a view about one person: a band with a picture, the avatar lifted over its
 * lower edge, then the name and the lines given as children, in a centred column. `HeaderLine` is
 * a ready-made line for those children.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { BackgroundImageQuelva } from '@/components/ui/background/BackgroundImageQuelva';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';

/**
 * Serves both as the size of the avatar and in the styles that lift and round its frame, so they
 * change together.
 */
const AVATAR = 100;

interface Props {
  person: PersonRecord;
  name: string;
  /**
   * The avatar covers the lowest 60 units of the band, whatever the height.
   */
  bandHeight: number;
  /** The lines under the name. */
  children: ReactNode;
}

/** The picture of the day, with a person's avatar over its lower edge and their name below. */
export function PersonHeader({ person, name, bandHeight, children }: Props) {
  return (
    <View style={styles.header}>
      <View style={[styles.band, { height: bandHeight }]}>
        <BackgroundImageQuelva />
      </View>
      <View style={styles.avatar}>
        <PersonAvatar person={person} size={AVATAR} statusSize={20} />
      </View>
      <View style={styles.lines}>
        <Text role="heading" style={styles.name}>
          {name}
        </Text>
        {children}
      </View>
    </View>
  );
}

/**
 * Missing or empty text draws nothing at all, so an absent value leaves no blank line or extra gap
 * between its neighbours.
 */
export function HeaderLine({ text }: { text?: string }) {
  return text ? <Text style={styles.line}>{text}</Text> : null;
}

/**
 * The avatar's top margin is -100 * 0.6 = -60. With 3 units of padding on each side its frame is
 * 106 high, so 60 units lie over the band and 46 below it. The radius of 100 is more than half of
 * 106, which makes the white frame a circle.
 */
const styles = StyleSheet.create({
  header: { alignItems: 'center', paddingBottom: 18, backgroundColor: AppColors.white },
  band: { alignSelf: 'stretch' },
  avatar: { marginTop: -AVATAR * 0.6, padding: 3, borderRadius: AVATAR, backgroundColor: AppColors.white },
  lines: { alignItems: 'center', gap: 4, maxWidth: '100%', marginTop: 8, paddingHorizontal: 20 },
  name: { fontSize: 21, fontWeight: '600', textAlign: 'center', color: AppColors.secondary },
  line: { fontSize: 15, textAlign: 'center', color: AppColors.closeIconColor },
});
