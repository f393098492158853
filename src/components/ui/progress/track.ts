import type { ViewStyle } from 'react-native';

export const TRACK: ViewStyle = { height: 8, borderRadius: 4, overflow: 'hidden' };

/** A transfer of unknown size reports 0 ÷ 0, which counts as nothing done. */
export const clampProgress = (progress: number) => Math.max(0, Math.min(1, progress || 0));

export const spokenProgress = (progress: number) =>
  ({ 'aria-valuemin': 0, 'aria-valuemax': 100, 'aria-valuenow': Math.round(clampProgress(progress) * 100) }) as const;
