import { getCurrentPositionAsync, getForegroundPermissionsAsync } from 'expo-location';

export type Position = { coords: { latitude: number; longitude: number } };

export type Geolocation = {
  /** Never asks. */
  hasPermission(): Promise<boolean>;
  currentPosition(): Promise<Position>;
};

export const geolocation: Geolocation = {
  hasPermission: async () => (await getForegroundPermissionsAsync()).granted,
  // The position is an extra of a call: it is no reason for a dialog about the phone's location settings.
  currentPosition: () => getCurrentPositionAsync({ mayShowUserSettingsDialog: false }),
};
