/*
 * Speaks through the browser's speech synthesis and passes on heard phrases, while the twin
 * records what was spoken and which language is listened for. Phrases from the recognizer and from
 * the twin's `hear` go through the same `phrases` listeners, so a listener added with `onPhrase`
 * cannot tell them apart.
 */
import { createListeners } from './listeners';
import type { Speech } from './speech';
import { expose } from './twins';

export type SpeechTwin = {
  spoken: string[];
  timesSilenced: number;
  /** The language listened for. */
  listening: string | null;
  /** Says a phrase into the microphone. */
  hear(phrase: string): void;
};

type Recognizer = {
  lang: string;
  onresult: (event: { results: { transcript: string }[][] }) => void;
  start(): void;
  stop(): void;
  abort(): void;
};

const phrases = createListeners<string>();
const twin = expose('speech', { spoken: [], timesSilenced: 0, listening: null, hear: phrases.emit });
let recognizer: Recognizer | undefined;

export const speech: Speech = {
  async prepareVoice() {},
  speak(text) {
    twin.spoken.push(text);
    window.speechSynthesis?.speak(Object.assign(new SpeechSynthesisUtterance(text), { lang: 'es-ES' }));
  },
  stopSpeaking() {
    twin.timesSilenced += 1;
    window.speechSynthesis?.cancel();
  },
  onPhrase(listener) {
    const unsubscribe = phrases.add(listener);
    return () => {
      // Unsubscribed first, so that nothing the recognizer still yields reaches this listener.
      unsubscribe();
      twin.listening = null;
      recognizer?.abort();
    };
  },
  startListening(lang) {
    twin.listening = lang;
    // Only some browsers have a recognizer, and a steered one has no microphone for it.
    const { webkitSpeechRecognition: Recognition } = window as { webkitSpeechRecognition?: new () => Recognizer };
    // The twin has the language by now, so `listening` is set even where no recognizer starts.
    if (!Recognition || navigator.webdriver) return;
    recognizer = Object.assign(new Recognition(), { lang });
    recognizer.onresult = ({ results }) => results[0]?.[0]?.transcript && phrases.emit(results[0][0].transcript);
    recognizer.start();
  },
  stopListening() {
    twin.listening = null;
    // Unlike `abort`, `stop` still lets the recognizer return a result for what it has captured.
    recognizer?.stop();
  },
};
