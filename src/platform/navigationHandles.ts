export type NavigationHandles = {
  push(...destination: never): void;
  resetTo(...destination: never): void;
  closeAllBut(names: readonly never[]): void;
  goBack(): void;
  getStackRoutes(): readonly { name: string }[];
};

/** Lets a browser test open any route, and Escape stand in for the phone's back button. The phone needs neither. */
export const offerNavigation = (_handles: NavigationHandles) => {};
