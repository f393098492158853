import type { TextStyle } from 'react-native';

/** Makes a multi-line input as high as its text, as Android's is by itself. */
export const growsWithText: TextStyle = {};
