/*
 * Brings notebook changes pushed over the socket into the store. Additions and updates fetch the
 * notebook again, while a deletion is applied from the pushed id alone. Changes whose transaction
 * id belongs to this device are passed over.
 */
import { getStackRoutes } from '@/core/navigation/navigation';
import type { Id } from '@/core/utils/sameId';
import { existTransactionID, isTransactionIDGeneratedByDevice } from '@/service/pendingRequests';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { getNotebook } from './actions';
import { notebooksSlice } from './notebooksSlice';

type Change = { idLibreta: Id; transactionID?: string };

const isOwn = ({ transactionID }: Change) =>
  existTransactionID(transactionID) || isTransactionIDGeneratedByDevice(transactionID);

const reload: SocketHandler<Change> = ({ data }, _, dispatch) => {
  if (!isOwn(data)) void dispatch(getNotebook(data));
};

const delLibreta: SocketHandler<Change> = ({ data }, _, dispatch) => {
  if (!isOwn(data)) dispatch(notebooksSlice.actions.NOTEBOOKS_DELETE_SUCCESS({ idNotebook: data.idLibreta }));
};

const handle = defineHandler('Libretas', { addLibreta: reload, updateLibreta: reload, delLibreta });

/**
 * A push that comes while no `notebooks` route is in the stack is dropped, not queued for later.
 */
export const manageNotebooksMessages: SocketHandler = (...pushed) => {
  if (getStackRoutes().some(({ name }) => name === 'notebooks')) handle(...pushed);
};
