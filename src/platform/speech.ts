import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import { startActivityAsync } from 'expo-intent-launcher';
import { getAvailableVoicesAsync, speak, stop } from 'expo-speech';
import { ExpoSpeechRecognitionModule as recognizer } from 'expo-speech-recognition';
import { isIOS } from './os';

/** Neither side ever fails: a phone without an engine stays silent and deaf. */
export type Speech = {
  /** Chooses the voice, and asks the system for an engine when there is none. */
  prepareVoice(): Promise<void>;
  speak(text: string): void;
  stopSpeaking(): void;
  /** Tells each phrase once it is complete. Gives the function that ends all listening, with nothing more told. */
  onPhrase(listener: (phrase: string) => void): () => void;
  startListening(language: string): void;
  /** What was said until now is still told. */
  stopListening(): void;
};

/** An engine that is missing never answers. */
const ENGINE_WAIT_MS = 8000;

let language: string | undefined;

function quietly(work: () => unknown) {
  void (async () => work())().catch(() => {});
}

/** One second of it, as a WAV file. */
const SILENCE = `data:audio/wav;base64,UklGRmYfAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YUIfAACA${'gICA'.repeat(2667)}`;

/** The speech engine cannot ask other apps to lower their sound, but a player can: one plays silence meanwhile. */
async function lowerOthersUntil(spoken: Promise<unknown>) {
  await setAudioModeAsync({ playsInSilentMode: true, shouldPlayInBackground: true, interruptionMode: 'duckOthers' });
  const player = createAudioPlayer({ uri: SILENCE });
  player.loop = true;
  player.play();
  await spoken;
  player.pause();
  player.remove();
  player.release();
}

function say(text: string) {
  const spoken: Promise<unknown> = new Promise((end) =>
    speak(text, {
      language,
      ...(isIOS && { pitch: 1.2 }),
      // Not sooner: an engine that never starts would keep the others low for good.
      onStart: () => quietly(() => lowerOthersUntil(spoken)),
      onDone: () => end(undefined),
      onStopped: () => end(undefined),
      onError: end,
    }),
  );
  return spoken;
}

export const speech: Speech = {
  async prepareVoice() {
    const voices = await Promise.race([
      getAvailableVoicesAsync().catch(() => []),
      new Promise<undefined>((giveUp) => setTimeout(() => giveUp(undefined), ENGINE_WAIT_MS)),
    ]);
    if (!voices) return quietly(() => startActivityAsync('android.speech.tts.engine.INSTALL_TTS_DATA'));
    const offline = voices.filter(({ identifier }) => !identifier.includes('network'));
    if (offline.length) language = offline.some((voice) => voice.language === 'es-ES') ? 'es-ES' : 'en-GB';
  },
  speak: (text) => quietly(() => say(text)),
  stopSpeaking: () => quietly(stop),
  onPhrase(listener) {
    const subscription = recognizer.addListener('result', ({ isFinal, results }) => {
      if (isFinal && results[0]?.transcript) listener(results[0].transcript);
    });
    return () => {
      subscription.remove();
      quietly(recognizer.abort);
    };
  },
  startListening: (lang) => quietly(() => recognizer.start({ lang, interimResults: false })),
  stopListening: () => quietly(recognizer.stop),
};
