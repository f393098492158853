/*
 * Shows a round video note as a still picture and swaps in a player while its id is the one in the
 * store. A press makes sure there is a local copy, then sets or clears that id. The ref played
 * carries the position from one player to the next: pausing unmounts the player, a new still is
 * drawn for that second, and the next player starts there. Errors replace the whole note with a
 * retry.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { confirm } from '@/components/ui/overlays/confirm';
import { ProgressRing } from '@/components/ui/progress/ProgressRing';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import {
  createVideoThumbnail,
  createVideoThumbnailWhenPauseVideo,
  existsLocalFile,
  getThumbnailPath,
} from '@/features/files/localFiles';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { VideoSurface } from '@/platform/VideoSurface';
import { setPlayVideoMessage } from '../actions/messages';
import { resetVoicePlayer } from '../actions/voicePlayer';
import type { ChatFile, ChatMessageRecord } from '../records';
import { useMessageHost } from './host';
import { FileFailure, useLocalFile } from './useLocalFile';

/** The picture of a video that stands at that second. */
async function stillOf(file: ChatFile, path: string, time: number) {
  // At second 0 the thumbnail file is made once and then reused. Any later position gets its own
  // still, with seconds turned into milliseconds: 2.5 becomes 2500. If no address can be had for
  // it, the result is undefined and no picture is drawn.
  const first = getThumbnailPath(file);
  if (!time && !(await existsLocalFile(first))) await createVideoThumbnail({ path, file });
  const still = time ? await createVideoThumbnailWhenPauseVideo({ path, timeStamp: time * 1000 }) : first;
  return still ? files.showableUri(still).catch(() => undefined) : undefined;
}

/** A round video note. Only the one that plays has a player: a phone has few of those. */
export function MessageVideo({ message, file }: { message: ChatMessageRecord; file: ChatFile }) {
  const dispatch = useAppDispatch();
  const host = useMessageHost();
  const id = message.localId ?? message.idMensajeChat;
  const copy = useLocalFile(file);
  // The store holds a single id, so starting one video note ends the one that was playing.
  const playing = useAppSelector(({ chats }) => chats.idMessagePlayVideo === id);
  const [still, setStill] = useState<string>();
  const [progress, setProgress] = useState(0);
  const [broken, setBroken] = useState(false);
  // A ref, because the position changes all the time during playback and the error count is never
  // drawn.
  const played = useRef({ time: 0, errors: 0 }).current;
  const play = (on: boolean) => dispatch(setPlayVideoMessage({ idMensajeChat: on ? id : null }));

  // An effect event reads the path and position of the moment without making them dependencies, so
  // progress does not ask for new stills.
  const drawStill = useEffectEvent(() => stillOf(file, copy.path, played.time));
  // Runs when the local copy appears and again each time playback stops.
  useEffect(() => {
    if (copy.uri && !playing) void drawStill().then(setStill);
  }, [copy.uri, playing]);

  // Also the retry of FileFailure. After an error the file is fetched again even though a copy
  // exists, and a download that does not succeed ends the press here. The voice player is reset
  // before the video starts, so the two don't sound together.
  async function press() {
    setBroken(false);
    if ((broken || !copy.uri) && !(await copy.download())) return;
    dispatch(resetVoicePlayer());
    play(!playing);
  }

  // Playback is ended first, which unmounts the player. The count is read before it is raised: the
  // first error only shows the retry, and from the second on the user is offered the file's
  // details, provided it has an id.
  async function fail() {
    play(false);
    setBroken(true);
    const { idFichero } = file;
    if (played.errors++ === 0 || !idFichero) return;
    const acceptText = t('MSG_informacion_del_fichero');
    if (await confirm(t('MVL_error_al_cargar_el_fichero'), '', { acceptText }))
      push('carouselFiles', { files: [{ ...file, idFichero }] });
  }

  if (broken || copy.failed) return <FileFailure retry={press} />;
  return (
    <ProgressRing
      label={t('MSG_video_mensaje')}
      progress={progress}
      size={165}
      thickness={6}
      color={AppColors.primaryWithOpacity}
      trackColor="transparent"
    >
      <Touchable
        plain
        label={`${t(playing ? 'MVL_pausar' : 'MVL_reproducir')}: ${t('MSG_video_mensaje')}`}
        onPress={() => copy.busy || press()}
        onLongPress={() => host.onSelectedMessage?.(message)}
        style={[AppStyles.containerCentered, styles.disc]}
      >
        {still && <Image alt="" source={{ uri: still }} style={StyleSheet.absoluteFill} />}
        {playing && copy.uri ? (
          <VideoSurface
            uri={copy.uri}
            paused={false}
            startAt={played.time}
            onProgress={(time, duration) => {
              // Kept for the next start, while the state drives the ring: second 3 of 12 fills a
              // quarter. A duration of 0 gives 0 instead of a division by zero.
              played.time = time;
              setProgress(duration ? time / duration : 0);
            }}
            onEnd={() => {
              // Must be back at 0 before playing turns false, as the still is then drawn for this
              // position: the first picture, not the last.
              played.time = 0;
              setProgress(0);
              play(false);
            }}
            onError={fail}
          />
        ) : copy.busy ? (
          <View style={AppStyles.containerCentered}>
            <ActivityIndicator aria-label={t('MSG_descargando')} size="large" color={AppColors.primary} />
            {!!copy.share && <Text style={styles.share}>{`${Math.trunc(copy.share * 100)} %`}</Text>}
          </View>
        ) : (
          <CircleIcon
            name="play"
            solid
            size={48}
            color={AppColors.white}
            backgroundColor={AppColors.primaryWithOpacity}
          />
        )}
      </Touchable>
    </ProgressRing>
  );
}

/**
 * The radius is half the width, and overflow cuts the still and the player to that circle. The
 * ring of 165 leaves 7.5 around the disc for its thickness of 6.
 */
const styles = StyleSheet.create({
  disc: { width: 150, height: 150, borderRadius: 75, overflow: 'hidden', backgroundColor: AppColors.white },
  share: { marginTop: 4, color: AppColors.primary },
});
