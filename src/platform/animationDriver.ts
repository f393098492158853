export type AnimationDriver = { useNativeDriver: boolean; isInteraction: false };

/** Goes into the settings of every `Animated` animation. On the phone they run on the interface thread. */
export const animationDriver: AnimationDriver = { useNativeDriver: true, isInteraction: false };
