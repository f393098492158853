import type { ViewStyle } from 'react-native';
import { clamp } from '@/core/utils/numbers';

export const TRACK: ViewStyle = { height: 8, borderRadius: 4, overflow: 'hidden' };

/** A transfer of unknown size reports 0 ÷ 0, which counts as nothing done. */
export const clampProgress = (progress: number) => clamp(progress || 0, 0, 1);

export const spokenProgress = (progress: number) =>
  ({ 'aria-valuemin': 0, 'aria-valuemax': 100, 'aria-valuenow': Math.round(clampProgress(progress) * 100) }) as const;
