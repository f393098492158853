export type StoreHandles = {
  getState(): object;
  returnTo(state: never): void;
};

/** Lets a browser test read the store, and take the running app back to where it was. The phone needs neither. */
export const offerStore = (_handles: StoreHandles) => {};
