import type { AnimationDriver } from './animationDriver';

// While an animation that counts as an interaction runs, no list on any screen draws further rows.
export const animationDriver: AnimationDriver = { useNativeDriver: false, isInteraction: false };
