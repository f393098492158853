import { shallowEqual } from 'react-redux';
import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import type { Measured } from './records';
import { runningTimeOf, runningTimes } from './timesSlice';

/** The person's own running chronometers. */
export const useActiveTimes = () => useAppSelector(runningTimes, shallowEqual);

/** The person's own running chronometer of one task, activity or comment. Others starting or stopping redraw nothing. */
export const useRunningTime = (measured: Measured) => useAppSelector((state) => runningTimeOf(state, measured));

export const useTimeById = (idCronometro: Id) => useAppSelector(({ times }) => times.timesObj[idCronometro]);
