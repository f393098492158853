export type NavigationHandles = {
  push(...destination: never): void;
  resetTo(...destination: never): void;
  getStackRoutes(): readonly { name: string }[];
};

/** Lets a browser test open any route. The phone offers nothing. */
export const offerNavigation = (_handles: NavigationHandles) => {};
