/*
 * Plays a sound through an audio element and turns its events into statuses. The length starts at
 * 0 and is filled in once `lengthOf` has settled, which may take a fetch and decoding of the whole
 * sound.
 */
import type { OpenSound } from './sound';

/** A browser's own recordings do not tell their length until they have been read to the end. */
export const lengthOf = async (media: HTMLMediaElement) =>
  Number.isFinite(media.duration)
    ? media.duration
    : fetch(media.src)
        .then((answer) => answer.arrayBuffer())
        .then((bytes) => new OfflineAudioContext(1, 1, 8000).decodeAudioData(bytes))
        .then(
          ({ duration }) => duration,
          () => 0,
        );

export const openSound: OpenSound = (uri, onStatus) => {
  const audio = new Audio(uri);
  const listening = new AbortController();
  const { signal } = listening;
  let duration = 0;
  // `lengthOf` may settle after `close`, and `onloadedmetadata` is not bound to the signal, so the
  // check here keeps a closed sound from reporting.
  const tell = ({ type }: Event) =>
    signal.aborted ||
    onStatus({
      position: audio.currentTime,
      duration,
      playing: !audio.paused,
      ended: type === 'ended',
      failed: !!audio.error,
    });
  for (const type of ['timeupdate', 'play', 'pause', 'ended', 'error']) audio.addEventListener(type, tell, { signal });
  audio.onloadedmetadata = async (event) => {
    duration = await lengthOf(audio);
    tell(event);
  };
  return {
    play: () => void audio.play().catch(() => {}),
    pause: () => audio.pause(),
    seek(seconds) {
      audio.currentTime = seconds;
    },
    setRate(rate) {
      audio.playbackRate = rate;
    },
    close() {
      // Aborted before the pause, so that the `pause` event is no longer told.
      listening.abort();
      audio.pause();
    },
  };
};
