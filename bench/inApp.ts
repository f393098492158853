/// <reference types="expo/types/metro-require" />
// Installs the loader of the code that is fetched on first use.
import 'expo';
import { startUp } from '@/app/startUp';
import type { InAppMeasure } from './measure';

declare global {
  var runMeasure: (file: string) => ReturnType<InAppMeasure>;
  /** From outside the page, which can't tell its own. */
  var processorTime: () => Promise<number>;
}

const measures = require.context('./measures', false, /\.inApp\.tsx?$/);

startUp();
globalThis.runMeasure = (file) => measures<{ measure: InAppMeasure }>(`./${file}`).measure();
