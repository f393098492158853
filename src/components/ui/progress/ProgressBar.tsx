import { useWindowDimensions } from 'react-native';
import { clamp } from '@/core/utils/numbers';
import { DeterminateProgressBar } from './DeterminateProgressBar';
import { IndeterminateProgressBar } from './IndeterminateProgressBar';

interface Props {
  indeterminate?: boolean;
  /** Of the determinate bar; `colors` are those of the indeterminate one. */
  color?: string;
  /** For a light `color`, whose own lighter shade is white. */
  trackColor?: string;
  colors?: readonly string[];
  /** From 0 to 1. */
  progress?: number;
  /** The room that the bar has, with 20 on each side; the window's width when left out or 0. */
  width?: number;
  label?: string;
}

export function ProgressBar({ indeterminate, width, ...bar }: Props) {
  const windowWidth = useWindowDimensions().width;
  const Bar = indeterminate ? IndeterminateProgressBar : DeterminateProgressBar;
  return <Bar {...bar} width={clamp((width || windowWidth) - 40, 0, 600)} />;
}
