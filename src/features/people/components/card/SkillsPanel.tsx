/*
 * Shows a person's skills as coloured chips, and loads them when they are not held yet. Exactly
 * one of four states is drawn below the title: loading, failed with a retry button, loaded but
 * empty, or the chips. A missing list means not loaded, while an empty array means loaded without
 * skills.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { LoadingMore } from '@/components/ui/screen/LoadingMore';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { getSkillsByUser } from '../../actions/skills';
import { useUserSkills } from '../../useUserSkills';
import { skillColor } from '../skills/skillColor';

export function SkillsPanel({ idPersona }: { idPersona: number }) {
  const skills = useUserSkills(idPersona);
  // Once there is a list, no action is passed. An empty array counts as a list too, so a person
  // without skills does not set off another load.
  const { failure, retry } = useLoad(skills ? undefined : getSkillsByUser, { idUser: idPersona });

  return (
    <View style={styles.panel}>
      <Text role="heading" style={styles.title}>{`- ${t('MSG_habilidades_ENTORNO')} -`}</Text>
      {!skills && !failure && <LoadingMore />}
      {!skills && failure && (
        <>
          <Text style={styles.note}>{t('MVL_no_se_han_podido_cargar_las_habilidades')}</Text>
          <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={retry} />
        </>
      )}
      {skills?.length === 0 && (
        <Text style={styles.note}>{t('MSG_el_usuario_no_ha_indicado_sus_habilidades_PERFIL')}</Text>
      )}
      {!!skills?.length && (
        <View style={styles.chips}>
          {skills.map(({ idPersonaHabilidad, nombre }) => (
            <Chip key={idPersonaHabilidad} name={nombre} />
          ))}
        </View>
      )}
    </View>
  );
}

function Chip({ name }: { name: string }) {
  // Two hex digits are appended as opacity: 55 is 85 of 255, about a third, for the border, and 0F
  // is 15 of 255, about 6%, for the fill. This needs skillColor to return a six-digit hex colour:
  // '#336699' becomes '#33669955'.
  const color = skillColor(name);
  return (
    <View style={[styles.chip, { borderColor: `${color}55`, backgroundColor: `${color}0F` }]}>
      <Text style={[styles.chipText, { color }]}>{name}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 12, padding: 16 },
  title: { fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
  note: { fontSize: 15, textAlign: 'center', color: AppColors.closeIconColor },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  chip: { maxWidth: '100%', paddingHorizontal: 12, paddingVertical: 6, borderRadius: 16, borderWidth: 1 },
  chipText: { fontSize: 14, fontWeight: '500' },
});
