/*
 * Opens the contact card, call and visit routes. Cards and the visits net are asked of the server
 * as the person who walks, while the other parameters are put together from demo ids and the
 * default card configuration.
 */
import type { ContactCardRecord } from '@/features/contacts/cards/contactCardsSlice';
import type { NetRecord } from '@/features/nets/records';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import { DEFAULT_CONFIGURATION } from '../../../src/features/contacts/cards/cardDesign';
import type { Rows, Scene } from '../row';

/**
 * Gives a params function, so `card(3)` asks for card 3 when its row is opened, not when the rows
 * are loaded.
 */
const card = (idTarjetaContacto: number) => async (scene: Scene) => {
  const answer = await scene.ask<{ tarjetaContacto: ContactCardRecord }>('tarjetasContacto_getTarjetaContacto', {
    idTarjetaContacto,
  });
  return { contactCard: answer.tarjetaContacto };
};

export const contacts = {
  contactCard: [
    { params: card(1) },
    { variant: 'picture', params: card(3) },
    { variant: 'unreadable', params: card(5) },
  ],
  contactCardList: {},
  contactCardConfiguration: { params: card(2) },
  contactCardConfigureColors: { params: () => ({ configuration: DEFAULT_CONFIGURATION, handleSetData() {} }) },
  contactsCanCall: { params: () => ({ idActividad: demoActivities.two }) },
  listCallsActivity: {
    as: 'regular',
    over: 'activities-six',
    // The id is enough, as `activities-six` is opened before this and fills the store.
    params: () => ({ activity: { idActividad: demoActivities.six } }),
  },
  newVisit: {
    async params({ ask }) {
      const [net] = await ask<NetRecord[]>('redes_getRedesDeIdsRedes', { idsRedes: demoNets.visits });
      return { net };
    },
  },
} satisfies Rows;
