/*
 * Turns pushed messages about work areas into store changes. A changed column makes the whole area
 * be read again, provided the store holds it, while the hidden and archived marks are written
 * straight from the message unless a call with the same transaction id is still pending.
 */
import { createRereads } from '@/core/utils/rereads';
import { existTransactionID } from '@/service/pendingRequests';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { getWorkArea } from './actions';
import { findWorkArea, type Marks, type OfArea, workAreasSlice } from './workAreasSlice';

const reread = createRereads();

const setMark =
  (mark: keyof Marks): SocketHandler<OfArea & Marks & { transactionID?: string }> =>
  ({ data }, _, dispatch) => {
    // The answer of this device's own call is still to come, and brings the change.
    if (existTransactionID(data.transactionID)) return;
    // Only the handler's own mark is copied, so other marks in the data leave the held ones alone.
    dispatch(workAreasSlice.actions.WORK_AREAS_SET_MARKS({ idAreaTrabajo: data.idAreaTrabajo, [mark]: data[mark] }));
  };

export const manageWorkAreaMessages = defineHandler('areasTrabajo', {
  updateColumna: ({ data: { idAreaTrabajo } }: SocketMessage<OfArea>, { workAreas }, dispatch) => {
    if (findWorkArea(workAreas, idAreaTrabajo))
      void reread(idAreaTrabajo, () => dispatch(getWorkArea({ idAreaTrabajo })));
  },
  areaTrabajoOculta: setMark('oculta'),
  areaTrabajoArchivada: setMark('archivada'),
});
