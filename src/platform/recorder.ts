import { AudioModule, AudioQuality, IOSOutputFormat, setAudioModeAsync } from 'expo-audio';
import { files } from './files';
import { isIOS } from './os';

/** Resolves once the microphone is being recorded, with the function that stops it and leaves the sound at `path`. */
export type StartRecording = (path: string) => Promise<() => Promise<void>>;

// AAC in an MPEG-4 container, which, unlike the bare stream, tells its length and can be sought.
const SETTINGS = {
  extension: '.m4a',
  sampleRate: 44_100,
  bitRate: 128_000,
  numberOfChannels: 1,
  android: { outputFormat: 'mpeg4', audioEncoder: 'aac', audioSource: 'mic' },
  ios: { outputFormat: IOSOutputFormat.MPEG4AAC, audioQuality: AudioQuality.HIGH },
  web: {},
} as const;

export const startRecording: StartRecording = async (path) => {
  if (isIOS) await setAudioModeAsync({ allowsRecording: true, playsInSilentMode: true });
  const recorder = new AudioModule.AudioRecorder(SETTINGS);
  try {
    await recorder.prepareToRecordAsync(SETTINGS);
    recorder.record();
  } catch (failure) {
    recorder.release();
    throw failure;
  }
  return async () => {
    try {
      const { url } = Object(await recorder.stop());
      // Stopped before it has heard anything, Android leaves a broken file, and only says so by not naming it.
      if (!isIOS && !url) throw new Error('Nothing was recorded');
      await files.rename(recorder.uri ?? '', path);
    } finally {
      recorder.release();
    }
  };
};
