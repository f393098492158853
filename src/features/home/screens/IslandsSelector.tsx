/*
 * Shows one screen in two modes, chosen by whether the store holds a vote of the person. Without
 * one it is a radio list with a send button; with one it lists each island's share of the votes
 * and links to a page about it. Loading and voting run through actions, while the screen and its
 * rows read the outcome from the `voting` state, so a stored vote switches the mode without any
 * local flag. The picture can be opened in a zoomable modal from either mode.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ResumableZoom } from 'react-native-zoom-toolkit';
import { pictureDate, pictureUrl } from '@/components/ui/background/dailyPicture';
import { Button } from '@/components/ui/controls/Button';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { openOutside } from '@/components/ui/outside/openOutside';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { AppConfig } from '@/core/AppConfig';
import { useAppSelector } from '@/core/store/hooks';
import { getVotingResults, vote } from '@/features/quizzes/actions';
import { i18n, t } from '@/i18n';
import { ISLANDS, type IslandRecord, IslandThumbnail } from '../indicators/islands';

/**
 * The press that reaches this number already counts: seven presses in a row on Gran Canaria turn
 * its thumbnail sunny.
 */
const INSISTING_PRESSES = 7;

/**
 * The zoom needs a gesture root above it, so the modal brings its own. It is mounted only while
 * open, which makes each opening start without the zoom of the last one.
 */
function IslandImageModal({ onClose }: { onClose: () => void }) {
  // Taken from the window, so the picture follows a rotation. In a window 800 high it gets 680,
  // which leaves room for the header.
  const { width, height } = useWindowDimensions();
  const idPersona = useAppSelector(({ user }) => user.idPersona);
  const title = t('MVL_imagen_de_quelva');
  return (
    <AppModal onClose={onClose} label={title}>
      <HeaderModal title={title} onCloseModal={onClose} />
      <GestureHandlerRootView style={styles.viewer}>
        <ResumableZoom extendGestures>
          <ImageQuelva
            aria-label={title}
            source={{ uri: pictureUrl(pictureDate(), idPersona) }}
            resizeMode="contain"
            style={{ width, height: height * 0.85 }}
          />
        </ResumableZoom>
      </GestureHandlerRootView>
    </AppModal>
  );
}

function ResultRow({ island }: { island: IslandRecord }) {
  // An island without an entry in the results shows 0 % and 0 votes. The outer fallback is needed
  // because undefined can't be destructured.
  const { total = 0, porcentaje = 0 } = useAppSelector(({ voting }) => voting.resume?.[island.id]) ?? {};
  const isMine = useAppSelector(({ voting }) => voting.myVote?.idCandidato === island.id);
  // `Number` lets a total that arrives as the text "1" take the singular as well; 0 takes the
  // plural.
  const votes = `${total} ${t(Number(total) === 1 ? 'MSG_voto__WIDGETFONDO' : 'MSG_votos__WIDGETFONDO')}`;
  const site = AppConfig.islandsSite[i18n.locale === 'es' ? 'spanish' : 'other'];
  return (
    <Touchable
      role="link"
      label={`${island.name}, ${porcentaje} %, ${votes}`}
      onPress={() => openOutside(site + island.path)}
      style={[styles.row, isMine && styles.mine]}
    >
      <Text style={styles.share}>{porcentaje} %</Text>
      <IslandThumbnail island={island} />
      <View style={styles.texts}>
        <Text style={styles.name}>{island.name}</Text>
        <Text style={styles.votes}>{votes}</Text>
      </View>
      <Icon name="chevron-right" size={16} color={AppColors.link} />
    </Touchable>
  );
}

/** The poll about which island the day's picture shows. */
export function IslandsSelector() {
  const { idVotacion, myVote, resume } = useAppSelector(({ voting }) => voting);
  const load = useLoad(getVotingResults, { idVotacion });
  const { busy, submit } = useSubmit();
  // An empty id stands for no choice yet and keeps the send button disabled. The choice lives only
  // here until it is sent.
  const [chosen, setChosen] = useState({ id: '', presses: 0 });
  const [viewing, setViewing] = useState(false);
  // A vote record without a candidate counts as not having voted.
  const voted = !!myVote?.idCandidato;
  // Results already in the store stay visible while they are read again, or when that fails; the
  // loading or failure view is for when there are none. This return must stay below the hooks,
  // since React needs the same hooks in each render.
  if (!resume && (load.loading || load.failure)) {
    return <NotLoaded load={load} icon="location-question" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  }

  // A plain function called during the render, so it reads `chosen` directly; hooks don't belong
  // in it, as it runs only in the mode without a vote.
  const choiceRow = (island: IslandRecord) => {
    const checked = island.id === chosen.id;
    // Pressing the checked island again counts up, and another island starts over at 1. Pressing
    // A, A, B, A gives 1, 2, 1, 1, so only an unbroken run reaches `INSISTING_PRESSES`.
    const choose = () => setChosen({ id: island.id, presses: checked ? chosen.presses + 1 : 1 });
    return (
      <Touchable
        key={island.id}
        role="radio"
        label={island.name}
        aria-checked={checked}
        onPress={choose}
        style={styles.row}
      >
        <Icon
          name={checked ? 'square-check' : 'square'}
          solid={checked}
          size={24}
          color={checked ? AppColors.primary : AppColors.labelFormColor}
        />
        <IslandThumbnail
          island={island}
          sunny={checked && island.id === 'gran-canaria' && chosen.presses >= INSISTING_PRESSES}
        />
        <Text style={styles.name}>{island.name}</Text>
      </Touchable>
    );
  };

  return (
    <>
      <ScrollView>
        <InfoTextBox
          title={t(voted ? 'MSG_resultados__WIDGETFONDO' : 'MSG_pregunta__WIDGETFONDO')}
          component={<Button type="clear" icon="image" title={t('MSG_ver_imagen')} onPress={() => setViewing(true)} />}
        />
        {ISLANDS.map((island) => (voted ? <ResultRow key={island.id} island={island} /> : choiceRow(island)))}
        <ListFinalMark />
      </ScrollView>
      {!voted && (
        <FooterScreen
          confirmBtnText={t('MSG_enviar')}
          confirmBtnDisabled={!chosen.id}
          confirmBtnBusy={busy}
          confirmBtnAction={() => submit(vote({ idVotacion, idCandidato: chosen.id }))}
        />
      )}
      {viewing && <IslandImageModal onClose={() => setViewing(false)} />}
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 14,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.border,
  },
  mine: { backgroundColor: AppColors.lightGray },
  share: { width: 48, fontSize: 15, fontWeight: 'bold', textAlign: 'right', color: AppColors.closeIconColor },
  texts: { flex: 1 },
  name: { fontSize: 16, color: AppColors.textPrimary },
  votes: { fontSize: 13, color: AppColors.closeIconColor },
  viewer: { flex: 1, overflow: 'hidden', backgroundColor: AppColors.black },
});
