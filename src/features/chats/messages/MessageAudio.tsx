/*
 * Plays a voice note inside a bubble, or offers its download while there is no local copy.
 * MessageAudio gets the uri from useLocalFile and mounts AudioPlayer only once that uri exists and
 * the note has not failed. Playback state lives in the audioPlayer slice: position and duration
 * are stored per note key, playing and failed name a single key, and the rate is shared by all
 * notes. Dragging the slider stays local until it rests, and then becomes one seek.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Slider } from '@/components/ui/controls/Slider';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { clamp } from '@/core/utils/numbers';
import { t } from '@/i18n';
import {
  measureVoiceNote,
  resetVoicePlayer,
  seekVoiceNote,
  stepVoiceRate,
  toggleVoiceNote,
  type VoiceNote,
} from '../actions/voicePlayer';
import { minutesAndSeconds } from '../chatTimes';
import type { ChatFile } from '../records';
import { FileFailure, useLocalFile } from './useLocalFile';

/**
 * How long the slider must stay still before the seek is sent. Changes at 0, 100 and 200 ms give a
 * single seek at 450 ms, to the last value.
 */
const SEEK_REST_MS = 250;

function AudioPlayer({ note, duration }: { note: VoiceNote; duration: number }) {
  const dispatch = useAppDispatch();
  // The parent builds a new note object on each render. The effects depend on these two strings
  // instead, so they don't run again without need.
  const { key, uri } = note;
  const position = useAppSelector(({ audioPlayer }) => audioPlayer.position[key] ?? 0);
  const playing = useAppSelector(({ audioPlayer }) => audioPlayer.playing === key);
  const rate = useAppSelector(({ audioPlayer }) => audioPlayer.rate);
  // Undefined means that no drag is waiting; 0 is a real target, the start of the note.
  const [dragged, setDragged] = useState<number>();

  // The arrow hands back the result of dispatch, which React takes as the cleanup, so the action
  // must yield a function or nothing.
  useEffect(() => dispatch(measureVoiceNote({ key, uri })), [dispatch, key, uri]);
  // Every new value clears the timer of the one before. Unmounting clears it too, so a seek still
  // waiting is then dropped. The seek is dispatched before dragged is emptied, because from then
  // on the slider reads the store's position again.
  useEffect(() => {
    if (dragged === undefined) return;
    const timer = setTimeout(() => {
      dispatch(seekVoiceNote(key, dragged));
      setDragged(undefined);
    }, SEEK_REST_MS);
    return () => clearTimeout(timer);
  }, [dispatch, key, dragged]);

  return (
    <>
      <IconButton
        icon={playing ? 'circle-pause' : 'circle-play'}
        size={32}
        label={t(playing ? 'MVL_pausar' : 'MVL_reproducir')}
        onPress={() => dispatch(toggleVoiceNote(note))}
        style={styles.button}
      />
      <Slider label={note.title} value={dragged ?? position} max={duration} onChange={setDragged} style={styles.rest} />
      <Touchable
        label={`${t('MVL_velocidad_de_reproduccion')}: ${rate}X`}
        onPress={() => dispatch(stepVoiceRate())}
        style={styles.button}
      >
        <Text style={styles.rate}>{`${rate}X`}</Text>
      </Touchable>
    </>
  );
}

export function MessageAudio({ file }: { file: ChatFile }) {
  const dispatch = useAppDispatch();
  // A string in both cases, as it is compared by identity with the key in the store and also
  // indexes its records.
  const key = String(file.idFichero ?? file.nombreServer);
  const { uri, busy, download } = useLocalFile(file);
  const duration = useAppSelector(({ audioPlayer }) => audioPlayer.duration[key] ?? 0);
  const failed = useAppSelector(({ audioPlayer }) => audioPlayer.failed === key);
  // 70 % of the window, held between 250 and 280: a window of 390 gives 273, one of 320 gives 250
  // instead of 224.
  const width = clamp(useWindowDimensions().width * 0.7, 250, 280);

  // The failure mark is in the store, not here, so the player is reset before the file is fetched
  // again.
  function reload() {
    dispatch(resetVoicePlayer());
    void download();
  }

  return (
    <View style={[styles.row, { width }]}>
      <View style={styles.kind}>
        <Icon name="file-audio" size={24} color={AppColors.fileAudio} />
        <Text style={styles.length}>{minutesAndSeconds(uri ? duration : 0)}</Text>
      </View>
      {uri ? (
        failed ? (
          <FileFailure retry={reload} />
        ) : (
          <AudioPlayer note={{ key, uri, title: file.nombre ?? '' }} duration={duration} />
        )
      ) : (
        <>
          <Text numberOfLines={1} style={[styles.rest, styles.name]}>
            {t('MSG_audio')}
          </Text>
          {busy ? (
            <ActivityIndicator aria-label={t('MSG_descargando')} color={AppColors.primary} style={styles.button} />
          ) : (
            <IconButton icon="download" size={24} label={t('MSG_descargar')} onPress={download} style={styles.button} />
          )}
        </>
      )}
    </View>
  );
}

/**
 * Play, rate, download and spinner share the 44 wide button style, so the row keeps its shape when
 * one replaces another.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%', height: 50 },
  kind: { alignItems: 'center', gap: 2, marginRight: 4 },
  length: { fontSize: 11, color: AppColors.messageHour },
  button: { width: 44, alignItems: 'center' },
  rest: { flex: 1 },
  name: { marginLeft: 8, color: AppColors.textSecondary },
  rate: {
    paddingHorizontal: 4,
    paddingVertical: 2,
    borderWidth: 1,
    borderRadius: 5,
    borderColor: AppColors.darkGray,
    fontSize: 12,
    color: AppColors.messageSelfText,
  },
});
