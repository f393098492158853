/*
 * Counts missed calls by person: `missCall` adds one and pushes the new total, and the method
 * reads the count and can clear it.
 */
import { type Feature, method } from '../core/feature';
import { flag } from '../core/params';
import { pusher } from '../core/push';
import { defineState, type World } from '../core/world';

/** By person. */
const missedCalls = defineState(() => new Map([[18, 2]]));

export function missCall(world: World, idPersona: number) {
  const total = (missedCalls(world).get(idPersona) ?? 0) + 1;
  missedCalls(world).set(idPersona, total);
  pusher(world).toPersons([idPersona], { tipo: 'telefono', subtipo: 'nuevaLlamadaPerdida', data: { total } });
}

export const phone: Feature = {
  methods: {
    telefono_call_getLlamadaPerdidas: method({ eliminar: flag }, ({ world, me }, { eliminar }) => {
      // Read before the clearing, so the reply still gives the total that was there.
      const total = missedCalls(world).get(me.idPersona) ?? 0;
      if (eliminar) missedCalls(world).delete(me.idPersona);
      return { total };
    }),
  },
};
