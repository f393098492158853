import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

/** Times are in seconds. A length that is not known yet is 0. */
export type SoundStatus = { position: number; duration: number; playing: boolean; ended?: boolean; failed?: boolean };

export type Sound = {
  /** `track` is what the system's media notice shows. */
  play(track: { title: string; artist: string }): void;
  pause(): void;
  seek(seconds: number): void;
  setRate(rate: number): void;
  close(): void;
};

export type OpenSound = (uri: string, onStatus: (status: SoundStatus) => void) => Sound;

export const openSound: OpenSound = (uri, onStatus) => {
  const player = createAudioPlayer({ uri }, { updateInterval: 250 });
  const listener = player.addListener('playbackStatusUpdate', (status) =>
    onStatus({
      position: status.currentTime,
      duration: status.isLoaded ? Math.max(0, status.duration) : 0,
      playing: status.playing || status.isBuffering,
      ended: status.didJustFinish,
      failed: !!status.error,
    }),
  );
  return {
    play(track) {
      setAudioModeAsync({ playsInSilentMode: true, shouldPlayInBackground: true, interruptionMode: 'doNotMix' }).catch(
        () => {},
      );
      // Without the notice Android stops the sound soon after the app is left.
      player.setActiveForLockScreen(true, track);
      player.play();
    },
    pause: () => player.pause(),
    seek: (seconds) => void player.seekTo(seconds).catch(() => {}),
    setRate: (rate) => player.setPlaybackRate(rate),
    close() {
      listener.remove();
      player.pause();
      player.remove();
      player.release();
    },
  };
};
