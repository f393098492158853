/*
 * Times the opening of the nets screen for a person with 2000 nets against one with 50. Both
 * worlds are filled before their phones are used, and the same opening is then measured twice:
 * first with the fetch, then with the nets already held.
 */
import type { World } from '../../sandbox/core/world';
import { accounts } from '../../sandbox/directory/accounts';
import { personById } from '../../sandbox/directory/persons';
import { allNets, myNets } from '../../sandbox/features/nets/access';
import { NET_TYPES, newNet } from '../../sandbox/features/nets/model';
import { type Measure, ratio } from '../measure';
import { calm, goBack, has, phonesOfTwoSizes, push, time } from '../phones';

function growNets(world: World, size: number) {
  const me = personById(world, accounts.regular.idPersona);
  // Counts on from the nets the person already has, so that size is the total and not an addition.
  for (let count = myNets({ world, me }).length; count < size; count++) {
    const idRed = world.newId();
    const fields = { idEntorno: me.idEntorno, idCreador: me.idPersona, idTipoRed: NET_TYPES.conversacion };
    // 7919 shares no factor with 50 or 2000, so the names differ but come out of order: with 50,
    // counts 1, 2 and 3 give Obra 19, 38 and 7.
    allNets(world).set(
      idRed,
      newNet(world, { ...fields, idRed, nombre: `Obra ${(count * 7919) % size}`, imagen: 'red_1.png' }),
    );
  }
}

export const measure: Measure = async (bench) => {
  const phones = await phonesOfTwoSizes(bench, {
    who: 'regular',
    sizes: [50, 2000],
    grow: ({ world }, size) => growNets(world, size),
  });
  const open = () =>
    phones.inTurns(async (page) => {
      const ms = await time(page, push('nets'), has('[data-testid=tiles] [aria-label^="Mi Quelva"]'));
      await calm(page);
      await goBack(page);
      return ms;
    });
  // The order matters: this opening fetches the nets that the next one finds held.
  return [
    ratio('Nets with their fetch: first tiles, 2000 against 50', await open()),
    ratio('Nets held: first tiles, 2000 against 50', await open(), 1.5),
  ];
};
