/*
 * Wraps the course in the standard CSS `backgroundImage`, cast to the native style type.
 */
import type { ViewStyle } from 'react-native';

export const linearGradient = (course: string) => ({ backgroundImage: `linear-gradient(${course})` }) as ViewStyle;
