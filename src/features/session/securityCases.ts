/*
 * Reducers for double factor and linked accounts, spread into the user slice. Each returns just
 * the fields it changes. In the double-factor fields null stands for not known, while false or an
 * empty list is a definite answer.
 */
import type { Cases } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { DoubleFactorDeviceRecord, UserState } from './records';

export const securityCases = {
  USER_DOUBLE_FACTOR_SUCCESS: (_, { doubleFactor }: { doubleFactor: boolean }) => ({ hasDoubleFactor: doubleFactor }),
  USER_ACTIVE_DOUBLE_FACTOR_SUCCESS: () => ({ hasDoubleFactor: true }),
  USER_DESACTIVE_DOUBLE_FACTOR_SUCCESS: () => ({ hasDoubleFactor: false, doubleFactorDevices: [] }),
  USER_DOUBLE_FACTOR_DEVICES_SUCCESS: (_, { devices }: { devices: DoubleFactorDeviceRecord[] }) => ({
    doubleFactorDevices: devices,
  }),
  // A device list that is still null stays null instead of turning into an empty one.
  USER_DOUBLE_FACTOR_UNLINK_DEVICE_SUCCESS: (state, { idDevice }: { idDevice: number }) => ({
    doubleFactorDevices: state.doubleFactorDevices?.filter((device) => device.idDobleFactorDevice !== idDevice) ?? null,
  }),
  USER_DISASSOCIATE_ACCOUNT_SUCCESS: ({ user }, { idOtraPersona }: { idOtraPersona: Id }) => {
    // Object keys are strings while the id may be a number, so `sameId` does the comparing.
    // Without a user the map counts as empty, and the null user is kept below.
    const kept = Object.entries(user?.personasVinculadas ?? {}).filter(([id]) => !sameId(id, idOtraPersona));
    return { user: user && { ...user, personasVinculadas: Object.fromEntries(kept) } };
  },
  /** The slice outlives a switch, but these belong to the person who was. */
  USER_ACCOUNT_SWITCHED: () => ({ userDefaults: null, hasDoubleFactor: null, doubleFactorDevices: null }),
} satisfies Cases<UserState>;
