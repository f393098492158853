/** Whether `Animated` can run on the interface thread. */
export const nativeDriver: boolean = true;
