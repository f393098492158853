/*
 * Holds the server actions for contact cards. Fetching, deleting and activating write to the cards
 * slice, whereas adding and editing only give back an id, so the card must be fetched afterwards
 * for the store to show the change. Adding and deleting also carry a `lookUp` that searches the
 * full list for the outcome.
 */
import { sameId } from '@/core/utils/sameId';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found, holds } from '@/service/found';
import type { Failure } from '@/service/ServiceFailure';
import { CARD_CHANGES, type ContactCardRecord, contactCardsSlice, type OfCard } from './contactCardsSlice';

const { actions } = contactCardsSlice;

/** The server may refuse in these words when the organisation has no active card. */
const meansNoContactCard = ({ text }: Failure) => text.includes('Error al procesar los datos');

/** An empty record stands for no card. */
const cardIn = (answer?: { tarjetaContacto?: Partial<ContactCardRecord> }) =>
  answer?.tarjetaContacto?.idTarjetaContacto ? (answer.tarjetaContacto as ContactCardRecord) : undefined;

export const getContactCards = () =>
  callServer(
    'tarjetasContacto_getTarjetasContacto',
    {},
    {
      // A missing list becomes an empty one, because the lookups further down call `find` and
      // `some` on it.
      pick: (answer?: { tarjetasContacto?: ContactCardRecord[] }) => answer?.tarjetasContacto ?? [],
      store: actions.CONTACT_CARDS_GET_CONTACT_CARDS,
      keepPushed: CARD_CHANGES,
    },
  );

/** It follows a save, whose result shows only through it: so its failure is told like the save's. */
export const getContactCard = ({ idTarjetaContacto }: OfCard) =>
  callServer(
    'tarjetasContacto_getTarjetaContacto',
    { idTarjetaContacto },
    {
      pick: cardIn,
      // `cardIn` gives undefined for an empty record, and then nothing is stored.
      store: (card) => card && actions.CONTACT_CARDS_GET_CONTACT_CARD(card),
      keepPushed: CARD_CHANGES,
      tellsEveryFailure: true,
    },
  );

/**
 * Having no active card can show in two ways: as an answer whose record has no id, which is picked
 * as undefined, or as a refusal that `meansNoContactCard` recognises.
 */
export const getActiveContactCard = () =>
  callServer(
    'tarjetasContacto_getTarjetaContactoActiva',
    {},
    { pick: cardIn, quiet: meansNoContactCard, analytics: true },
  );

/**
 * The two `Elementos` fields are JSON texts, as `writeDesign` makes them.
 */
type Fields = { nombre: string; posicionesElementos: string; configuracionElementos: string; activa: boolean };

/**
 * The one save here that is not marked repeatable, since sending it twice could add two cards. Its
 * lookup instead seeks a fresh card of the same name and gives that card's id.
 */
export const addContactCard = (card: Fields) =>
  saveOnServer('tarjetasContacto_addTarjetaContacto', card, {
    pick: (added?: Partial<OfCard>) => added?.idTarjetaContacto,
    analytics: true,
    lookUp: found(
      getContactCards(),
      (cards, { isFresh }) =>
        cards.find(
          ({ persona, fecha, nombre }) => isFresh(persona, fecha) && holds({ nombre }, { nombre: card.nombre }),
        )?.idTarjetaContacto,
    ),
  });

/**
 * Only the fields in `change` are sent, so a caller can alter the name alone. The store is left as
 * it was.
 */
export const editContactCard = (change: OfCard & Partial<Fields>) =>
  saveOnServer('tarjetasContacto_editTarjetaContacto', change, {
    // The answer is not used: the id is already known from the request.
    pick: () => change.idTarjetaContacto,
    repeatable: true,
  });

export const renameContactCard =
  ({ idTarjetaContacto }: OfCard, nombre: string): ServerAction =>
  async (dispatch) => {
    // The card is fetched only after a successful edit. A failed one is returned as it is, and the
    // stored card keeps its old name.
    const outcome = await dispatch(editContactCard({ idTarjetaContacto, nombre }));
    return outcome.ok ? dispatch(getContactCard({ idTarjetaContacto })) : outcome;
  };

export const deleteContactCard = ({ idTarjetaContacto }: OfCard) =>
  saveOnServer(
    'tarjetasContacto_deleteTarjetaContacto',
    { idTarjetaContacto },
    {
      // Takes the card out of the store without another fetch. For the lookup, a list that no
      // longer holds the id means the deletion went through.
      store: () => actions.CONTACT_CARDS_DELETE_CONTACT_CARD({ idTarjetaContacto }),
      repeatable: true,
      lookUp: found(
        getContactCards(),
        (cards) => !cards.some((card) => sameId(card.idTarjetaContacto, idTarjetaContacto)),
      ),
    },
  );

/** The server may decline without refusing: then `res` is not true. */
export const activeContactCard = ({ idTarjetaContacto }: OfCard) =>
  saveOnServer<{ res?: unknown } | undefined>(
    'tarjetasContacto_activarTarjetaContacto',
    { idTarjetaContacto },
    {
      // Without a true `res` the store gets a failure with no text instead of the activation, so
      // the card that was active stays so.
      store: (answer) =>
        answer?.res
          ? actions.CONTACT_CARDS_ACTIVE_CONTACT_CARD({ idTarjetaContacto })
          : { type: 'SAVE_FAILED', data: { kind: 'refused', text: '' } satisfies Failure },
      repeatable: true,
    },
  );

/** Gives the address of a QR code that verifies the signed-in person. */
export const verifyContact = () =>
  saveOnServer(
    'tarjetasContacto_generarVerificacionContacto',
    {},
    { pick: (answer: { qrB64?: string }) => answer.qrB64, repeatable: true },
  );
