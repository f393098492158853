import { useAppSelector } from '@/core/store/hooks';
import { findNet } from './netsSlice';
import type { GroupRecord, NetRecord } from './records';

const NO_GROUPS: GroupRecord[] = [];
const NO_NETS: NetRecord[] = [];

/** The stored copy of a net, which is fresher than one in a route's parameters; else the one given. */
export const useNet = <Given extends NetRecord | undefined>(net: Given): { net: NetRecord | Given } => ({
  net: useAppSelector(({ nets }) => net && findNet(nets, net.idRed)) ?? net,
});

export const useGroups = (net: Pick<NetRecord, 'idRed'> | undefined) => ({
  groups: useAppSelector(({ groups }) => (net ? (groups.groups?.[net.idRed] ?? NO_GROUPS) : null)),
});

export const useNetsByType = (type: number) => ({
  nets: useAppSelector(({ nets }) => (nets.netsByType ? nets.netsByType[type] : NO_NETS)),
});
