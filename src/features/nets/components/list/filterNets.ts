/*
 * Holds the filter state of the nets list and applies it: filterNets keeps the nets that pass all
 * conditions, in their incoming order. Sorting by classify isn't done here.
 */
import type { PersonRecord } from '@/core/records';
import { sameId } from '@/core/utils/sameId';
import { esRedPersonal, type NetOrder } from '../../NetUtils';
import type { ById, NetRecord } from '../../records';

export interface NetFilters {
  favorites: boolean;
  withNotifications: boolean;
  /** Includes the hidden nets. */
  hidden: boolean;
  classify: NetOrder;
  /** Without one of these two, all pass. A personal and a shared tag of the same text are two tags. */
  tag?: { tag: string; compartido: boolean };
  typeNet?: number;
}

export const NO_FILTERS: NetFilters = { favorites: false, withNotifications: false, hidden: false, classify: 'magic' };

/**
 * Neither typeNet nor classify counts, so choosing only a type or an order still yields false.
 */
export const hasFilters = ({ favorites, withNotifications, hidden, tag }: NetFilters) =>
  favorites || withNotifications || hidden || !!tag;

type Query = {
  nets: NetRecord[];
  filters: NetFilters;
  notifications?: ById<number>;
  user?: PersonRecord | null;
};

export function filterNets({ nets, filters, notifications, user }: Query) {
  const { favorites, withNotifications, hidden, tag, typeNet } = filters;
  // True for a personal net whose person isn't the current user.
  const isOfAnother = (net: NetRecord) =>
    esRedPersonal(net) && !sameId(net.personaRedPersonal?.idPersona, user?.idPersona);
  // Other people's personal nets are dropped only while no type is chosen; with a type set, the
  // type alone decides. A net missing from the counters has 0 notifications.
  return nets.filter(
    (net) =>
      (typeNet ? sameId(net.tipoRed?.idTipoRed, typeNet) : !isOfAnother(net)) &&
      (!favorites || net.favorita) &&
      (!withNotifications || (notifications?.[net.idRed] ?? 0) > 0) &&
      (hidden || !net.oculta) &&
      (!tag || net.tagsObj?.some((own) => own.tag === tag.tag && !!own.compartido === tag.compartido)),
  );
}
