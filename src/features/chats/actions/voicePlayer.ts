/*
 * Plays voice notes through a single module-wide sound and mirrors it into the audio player slice.
 * Toggling a note opens its sound, whose statuses run through `follow` into the store. Lengths and
 * positions are also written to the database, from which `measureVoiceNote` brings them back.
 */
import { onSessionEnd } from '@/core/sessionScope';
import { readNumber, write } from '@/core/storage/database';
import { getStore, type Thunk } from '@/core/store/store';
import { t } from '@/i18n';
import { openSound, type Sound, type SoundStatus } from '@/platform/sound';
import { audioPlayerSlice } from '../audioPlayerSlice';

// One sound for all voice notes, outside React: it goes on when its bubble is scrolled away.

const { actions } = audioPlayerSlice;

const TOP_RATE = 2.5;
const MEASURING_MS = 5000;

export type VoiceNote = { key: string; uri: string; title: string };

let loaded: { key: string; sound: Sound } | undefined;

/**
 * Closes the sound before letting go of it, as nothing else here would. Without `failed` it also
 * clears an earlier failure mark; positions and lengths stay.
 */
export const resetVoicePlayer =
  (failed?: string): Thunk =>
  (dispatch) => {
    loaded?.sound.close();
    loaded = undefined;
    dispatch(actions.AUDIO_PLAYER_STATE({ failed }));
  };

onSessionEnd(() => loaded && getStore().dispatch(resetVoicePlayer()));

const positionKey = (idFichero: string) => `audioPosition.${idFichero}`;
const durationKey = (idFichero: string) => `audioDuration.${idFichero}`;

const setAudioPlayerPosition =
  (idFichero: string, position: number): Thunk =>
  (dispatch) => {
    write(positionKey(idFichero), position);
    dispatch(actions.AUDIO_PLAYER_POSITION({ idFichero, position }));
  };

const setAudioPlayerDuration =
  (idFichero: string, duration: number): Thunk =>
  (dispatch, getState) => {
    // 0 stands for a length not known yet and must not replace a known one. Repeated statuses with
    // the same length cause no further write.
    if (!duration || getState().audioPlayer.duration[idFichero] === duration) return;
    write(durationKey(idFichero), duration);
    dispatch(actions.AUDIO_PLAYER_DURATION({ idFichero, duration }));
  };

/** Brings a note's length and last position into the store: from an earlier run, or by opening the file. */
export const measureVoiceNote =
  ({ key, uri }: Pick<VoiceNote, 'key' | 'uri'>): Thunk =>
  (dispatch, getState) => {
    if (getState().audioPlayer.duration[key]) return;
    const stored = readNumber(durationKey(key));
    if (stored) {
      dispatch(setAudioPlayerDuration(key, stored));
      return dispatch(setAudioPlayerPosition(key, readNumber(positionKey(key)) || 0));
    }
    // A file that reports neither length nor failure in this time is given up, so that its probe
    // doesn't stay open.
    const timer = setTimeout(() => probe.close(), MEASURING_MS);
    const probe = openSound(uri, ({ duration, failed }) => {
      if (!duration && !failed) return;
      clearTimeout(timer);
      probe.close();
      dispatch(setAudioPlayerDuration(key, duration));
    });
  };

const follow =
  (key: string, { position, duration, playing, ended, failed }: SoundStatus): Thunk =>
  (dispatch, getState) => {
    if (failed) return dispatch(resetVoicePlayer(key));
    // A sound that ends without having told its length has just shown it: ending at 12.4 with
    // duration 0 stores 12.4.
    dispatch(setAudioPlayerDuration(key, duration || (ended ? position : 0)));
    if (ended) {
      // With the position put at the full length, the next `toggleVoiceNote` starts from 0.
      dispatch(setAudioPlayerPosition(key, getState().audioPlayer.duration[key] ?? position));
      return dispatch(resetVoicePlayer());
    }
    // A sound that is still loading stands at 0, wherever it is going to start.
    if (position) dispatch(setAudioPlayerPosition(key, position));
    dispatch(actions.AUDIO_PLAYER_STATE({ playing: playing ? key : null }));
  };

export const toggleVoiceNote =
  ({ key, uri, title }: VoiceNote): Thunk =>
  (dispatch, getState) => {
    const { playing, rate, position, duration } = getState().audioPlayer;
    if (loaded?.key !== key) {
      dispatch(resetVoicePlayer());
      loaded = { key, sound: openSound(uri, (status) => dispatch(follow(key, status))) };
      // Position 8 of 20 resumes at 8, while 20 of 20 starts over at 0. An unknown length counts
      // as 0, so that also starts at 0.
      const start = (position[key] ?? 0) < (duration[key] ?? 0) ? (position[key] ?? 0) : 0;
      dispatch(setAudioPlayerPosition(key, start));
      if (start) loaded.sound.seek(start);
      loaded.sound.setRate(rate);
    }
    if (playing === key) loaded.sound.pause();
    else loaded.sound.play({ title, artist: t('MSG_audio_de_chat') });
    dispatch(actions.AUDIO_PLAYER_STATE({ playing: playing === key ? null : key }));
  };

export const seekVoiceNote =
  (key: string, position: number): Thunk =>
  (dispatch) => {
    // For a note that isn't loaded only the position is kept; `toggleVoiceNote` starts there
    // later.
    if (loaded?.key === key) loaded.sound.seek(position);
    dispatch(setAudioPlayerPosition(key, position));
  };

export const stepVoiceRate = (): Thunk => (dispatch, getState) => {
  const { rate: before } = getState().audioPlayer;
  // From 1 the steps are 1.5, 2 and 2.5, then 1 again.
  const rate = before < TOP_RATE ? before + 0.5 : 1;
  loaded?.sound.setRate(rate);
  dispatch(actions.AUDIO_PLAYER_RATE({ rate }));
};
