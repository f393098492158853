/*
 * Draws one skill as a checkbox row and keeps no state of its own. The parent owns the tick and
 * learns through `onTick` what the person wants.
 */
import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { SkillRecord } from '../../records';
import { skillColor } from './skillColor';

interface Props {
  skill: SkillRecord;
  ticked: boolean;
  disabled: boolean;
  /**
   * Receives the wanted state, not the present one: pressing a ticked row passes false.
   */
  onTick: (idEntornoHabilidad: number, ticked: boolean) => void;
}

/**
 * With `memo`, a row renders again only if a prop changes, so the saving depends on the parent
 * passing the same `onTick` each time.
 */
export const SkillRow = memo(function SkillRow({ skill, ticked, disabled, onTick }: Props) {
  // The name wears this colour ticked or not; the box takes it only when ticked.
  const color = skillColor(skill.habilidad);
  return (
    <Touchable
      role="checkbox"
      label={skill.habilidad}
      aria-checked={ticked}
      disabled={disabled}
      onPress={() => onTick(skill.idEntornoHabilidad, !ticked)}
      style={styles.row}
    >
      <Icon
        name={ticked ? 'square-check' : 'square'}
        solid={ticked}
        size={23}
        color={ticked ? color : AppColors.labelFormColor}
      />
      <Text numberOfLines={1} style={[styles.name, ticked && styles.ticked, { color }]}>
        {skill.habilidad}
      </Text>
    </Touchable>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 14,
    minHeight: 50,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.lightGray,
  },
  name: { flex: 1, fontSize: 16 },
  ticked: { fontWeight: '600' },
});
