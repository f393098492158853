import type { SpeechOptions } from 'expo-speech';
import { expect, test, vi } from 'vitest';
import type * as Android from './speech';

const phone = vi.hoisted(() => ({ utterance: {} as SpeechOptions, mode: '', focus: '' }));
vi.mock('expo-intent-launcher', () => ({}));
vi.mock('expo-speech-recognition', () => ({}));
vi.mock('expo-speech', () => ({ speak: (_: string, utterance: SpeechOptions) => Object.assign(phone, { utterance }) }));
// As the library does it: a player takes the focus that the mode names, and gives it back when it stops.
vi.mock('expo-audio', () => ({
  setAudioModeAsync: async (mode: { interruptionMode: string }) =>
    Object.assign(phone, { mode: mode.interruptionMode }),
  createAudioPlayer: () => ({
    play: () => Object.assign(phone, { focus: phone.mode }),
    pause: () => Object.assign(phone, { focus: '' }),
    remove() {},
    release() {},
  }),
}));

// With its extension, or the browser's twin would be found.
const { speech } = await vi.importActual<typeof Android>('./speech.ts');

test.each(['onDone', 'onStopped', 'onError'] as const)(
  'other apps are lowered from the first word to %s',
  async (end) => {
    speech.speak('Hola');
    phone.utterance.onStart?.();
    await expect.poll(() => phone.focus).toBe('duckOthers');
    phone.utterance[end]?.(new Error('No voice'));
    await expect.poll(() => phone.focus).toBe('');
  },
);
