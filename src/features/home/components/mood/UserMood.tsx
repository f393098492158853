/*
 * Shows the user's mood, or asks for it, in a card that folds into a small tile. The mood comes
 * from the store, except during a save, when the phrase just chosen stands in front of it.
 * Pressing the question opens the phrase picker, and its answer is saved through a dispatched
 * action. Folding is written to storage as well as to local state, so it outlives the component.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { getMoodColor, getMoodFontAwesomeIcon, idFraseEstadoAnimoBirthday } from '@/components/ui/EntitiesUtils';
import { Icon } from '@/components/ui/icons/Icon';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { MoodPhraseRecord } from '@/core/records';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getUserMood } from '@/core/utils/UserUtils';
import { setUserMood } from '@/features/session/actions/profile';
import { t } from '@/i18n';
import { IconHome } from '../IconHome';
import { isMoodFolded, setMoodFolded } from './foldedMood';
import { ModalCelebrationMood } from './ModalCelebrationMood';
import { ModalUserMoodSentences } from './ModalUserMoodSentences';

const CELEBRATION_DELAY_MS = 500;

/**
 * Opens as an overlay of its own, so the confetti does not depend on this card staying mounted.
 */
const celebrate = () => openOverlay(({ dismiss }) => <ModalCelebrationMood onCloseModal={dismiss} />);

export function UserMood() {
  const dispatch = useAppDispatch();
  const saved = useAppSelector((state) => getUserMood(state.user.user));
  const { width } = useWindowDimensions();
  // The initialiser function makes storage be read on mount and not on each render. A change of
  // day is therefore noticed at the next mount.
  const [open, setOpen] = useState(() => !isMoodFolded());
  const [choosing, setChoosing] = useState(false);
  // Set while a save is under way, and undefined otherwise.
  const [saving, setSaving] = useState<MoodPhraseRecord>();

  // Storage keeps the folded state and the component the open one, hence the negation. Both must
  // change together, or the next mount would disagree with what the user last saw.
  function unfold(show: boolean) {
    setMoodFolded(!show);
    setOpen(show);
  }

  /** It shows at once, and goes again when the server has not taken it. */
  async function handleSelectedMood(mood: MoodPhraseRecord) {
    setChoosing(false);
    setSaving(mood);
    // Scheduled before the save is awaited, so the celebration does not wait for the server's
    // answer.
    if (mood.idFraseEstadoAnimo === idFraseEstadoAnimoBirthday) sessionTimeout(celebrate, CELEBRATION_DELAY_MS);
    await dispatch(setUserMood({ idFraseEstadoAnimo: mood.idFraseEstadoAnimo ?? 0, mood }));
    // From here the store decides again what the card shows.
    setSaving(undefined);
  }

  const mood = saving ?? saved;
  // Without a mood the tile is grey with a blank face, in the folded and the open form alike.
  const color = mood ? getMoodColor(mood.nivel) : AppColors.darkGray;
  const glyph = mood ? getMoodFontAwesomeIcon(mood.nivel) : 'face-meh-blank';
  const question = t('MSG_como_te_encuentras_hoy_ESTADO_ANIMO_PREGUNTA');
  const invitation = t('MSG_calltoaction_animo_ESTADO_ANIMO');

  // Folding also unmounts the picker below, and with it the phrase that was ticked there.
  if (!open) return <IconHome label={question} name={glyph} bgColor={color} onPress={() => unfold(true)} />;
  const heading = <Text style={styles.question}>{question}</Text>;
  // A width of 360 allows 360 * 0.9 - 60 = 264; from about 511 upwards the cap of 400 holds. Once
  // there is a mood the panel is plain text, so the picker opens from the question alone. The
  // picker stays outside that choice and keeps its tick when a mood appears or goes.
  return (
    <View style={[styles.card, { maxWidth: Math.min(400, width * 0.9 - 60) }]}>
      <View style={[styles.tile, { backgroundColor: color }]}>
        <Icon name={glyph} light size={30} color={AppColors.white} />
      </View>
      {mood ? (
        <View style={styles.panel}>
          {heading}
          <Text style={[styles.phrase, { color }]}>{mood.frase}</Text>
        </View>
      ) : (
        <Touchable label={`${question} ${invitation}`} onPress={() => setChoosing(true)} style={styles.panel}>
          {heading}
          <Text style={styles.invitation}>{invitation}</Text>
        </Touchable>
      )}
      <IconButton
        icon="xmark"
        color={AppColors.closeIconColor}
        label={t('MVL_ocultar_pregunta_de_animo')}
        onPress={() => unfold(false)}
        style={styles.close}
      />
      <ModalUserMoodSentences
        show={choosing}
        onCloseModal={() => setChoosing(false)}
        onSelectedData={handleSelectedMood}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    overflow: 'hidden',
    borderTopLeftRadius: 8,
    borderBottomLeftRadius: 8,
    backgroundColor: AppColors.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
  tile: { width: 54, alignItems: 'center', justifyContent: 'center' },
  panel: { flexShrink: 1, minHeight: 60, justifyContent: 'center', gap: 3, paddingHorizontal: 12, paddingVertical: 6 },
  // Only the question gives way to the close button, so that on a narrow phone the card stays clear of the tile below.
  question: { paddingRight: 28, fontSize: 14, fontWeight: 'bold', color: AppColors.secondary },
  phrase: { fontSize: 14, fontWeight: 'bold' },
  invitation: { fontSize: 13, color: AppColors.textSecondary },
  close: { position: 'absolute', top: 0, right: 0 },
});
