import { callServer } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { type ContactCardRecord, contactCardsSlice } from './contactCardsSlice';

/** The server may refuse in these words when the organisation has no active card. */
const meansNoContactCard = ({ text }: Failure) => text.includes('Error al procesar los datos');

export const getActiveContactCard = () =>
  callServer(
    'tarjetasContacto_getTarjetaContactoActiva',
    {},
    {
      pick: (answer?: { tarjetaContacto?: Partial<ContactCardRecord> | null }) =>
        answer?.tarjetaContacto?.idTarjetaContacto ? (answer.tarjetaContacto as ContactCardRecord) : null,
      store: contactCardsSlice.actions.CONTACT_CARDS_GET_ACTIVE,
      quiet: meansNoContactCard,
      analytics: true,
    },
  );
