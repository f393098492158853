/*
 * Draws the coloured band at the top of an activity's card, with the names of its net and group.
 * The band takes its colour from the activity's flag and can be pressed only when it leads to
 * another net than the one whose timeline is on show.
 */
import { StyleSheet, Text, View } from 'react-native';
import { GlyphiconsIcon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { sameId } from '@/core/utils/sameId';
import type { ActivityRecord } from '@/features/activities/records';
import { openEntity } from '@/features/links/decodeLink';
import { esRedEncuesta } from '@/features/nets/NetUtils';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { openNet } from '@/features/nets/routes';
import { useListTools } from './ListTools';

/**
 * The position is the value of idBandera. Zero and values past the end give undefined, so each
 * user of the table picks its own fallback: the band takes the primary colour.
 */
export const FLAG_COLORS: readonly (string | undefined)[] = [
  undefined,
  AppColors.success,
  AppColors.warning,
  AppColors.error,
];

/**
 * Returns two views without a wrapper, so the parent must lay them out in a row. A missing name
 * leaves its icon beside an empty text.
 */
export function PlaceNames({ net, group, color }: { net?: NetRecord; group?: GroupRecord; color: string }) {
  const halves = [
    ['cluster', net?.nombre],
    ['record', group?.nombre],
  ] as const;
  return halves.map(([icon, name]) => (
    <View key={icon} style={styles.half}>
      <GlyphiconsIcon name={icon} size={25} color={color} />
      <Text numberOfLines={1} style={[styles.name, { color }]}>
        {name}
      </Text>
    </View>
  ));
}

/** The band with the activity's net and group, in the colour of its flag. */
export function Header({ activity: { red, grupo, idBandera } }: { activity: ActivityRecord }) {
  // This idRed belongs to the timeline, not to the activity.
  const { idRed, submit } = useListTools();
  const leadsOut = !!red && !sameId(red.idRed, idRed);
  return (
    <Touchable
      label={`${red?.nombre ?? ''} › ${grupo?.nombre ?? ''}`}
      plain={!leadsOut}
      disabled={!leadsOut}
      // The card's short record lacks a poll's dates.
      onPress={() => red && (esRedEncuesta(red) ? submit(openEntity({ tipo: 'red', idRed: red.idRed })) : openNet(red))}
      style={[styles.band, { backgroundColor: FLAG_COLORS[idBandera ?? 0] ?? AppColors.primary }]}
    >
      <PlaceNames net={red} group={grupo} color={AppColors.white} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  band: { flexDirection: 'row', height: 45 },
  half: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 12, paddingRight: 4 },
  name: { flex: 1, fontSize: 16 },
});
