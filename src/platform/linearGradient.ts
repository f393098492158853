import type { ViewStyle } from 'react-native';

/** A background that the view paints itself. `course` is written as in CSS: "to right, red, blue". */
export const linearGradient = (course: string): ViewStyle => ({
  experimental_backgroundImage: `linear-gradient(${course})`,
});
