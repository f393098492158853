/*
 * Lets a person rate a support group's answer on a row of faces, and shows the rating once one is
 * given. Both the rating and the scores on offer are read from the stored activity by its id, so
 * nothing is copied into the component. Tapping a face dispatches ratingActivity, and the
 * component goes back to showing a result when the store holds a rating with a score.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { QuelvaGlyphIcon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { ratingActivity } from '@/features/activities/actions/marks';
import { findActivity } from '@/features/activities/activitiesSlice';
import type { RatingRecord } from '@/features/activities/records';
import { supportGroupRating } from '@/features/nets/GroupUtils';
import { t } from '@/i18n';

function Face({ score, size }: { score: number; size: number }) {
  // A score without an entry falls back to entry 0, which is also the face drawn beside the
  // invitation, so an unknown score still gets an icon.
  const { iconName, color } = supportGroupRating[score] ?? supportGroupRating[0];
  return <QuelvaGlyphIcon name={iconName} size={size} color={color} />;
}

/** In a support group, who opened the thread says how content they are with the answer. */
export function SupportRating({ idActividad }: { idActividad: number }) {
  const dispatch = useAppDispatch();
  const rating = useAppSelector((state) => findActivity(state, idActividad)?.valoracion);
  const scores = useAppSelector((state) => findActivity(state, idActividad)?.grupo?.datosSoporte?.arrayPuntuaciones);
  // Holds the rating record being replaced rather than a flag. The faces stay while the store has
  // that same object; as soon as another one takes its place, the comparison below fails and the
  // result is shown again with nothing to reset.
  const [changing, setChanging] = useState<RatingRecord>();

  // A score of 0 counts as not rated yet and leads to the invitation.
  if (rating?.puntuacion && changing !== rating) {
    return (
      <View style={[styles.block, styles.row]}>
        <Face score={rating.puntuacion} size={28} />
        <Text style={styles.text}>{rating.texto || t('MSG_valoracion_agradecimiento')}</Text>
        {!!rating.esDeUsuarioActual && !!rating.modificable && (
          <Button type="clear" color={AppColors.link} title={t('MSG_cambiar')} onPress={() => setChanging(rating)} />
        )}
      </View>
    );
  }
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <Face score={0} size={30} />
        <Text style={styles.text}>{t('MSG_valoracion_invitacion')}</Text>
      </View>
      <View style={[styles.row, styles.faces]}>
        {scores?.map((puntuacion) => (
          <Touchable
            key={puntuacion}
            label={t('MVL_valorar_con', { puntuacion })}
            onPress={() => dispatch(ratingActivity({ idActividad, puntuacion }))}
            style={styles.face}
          >
            <Face score={puntuacion} size={30} />
          </Touchable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: {
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: AppColors.gray,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  faces: { justifyContent: 'center' },
  face: { alignItems: 'center' },
  text: { flex: 1, fontSize: 15, color: AppColors.textPrimary },
});
