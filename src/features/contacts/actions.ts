/*
 * Builds the server calls behind the phone features. The missed-call count and the callable
 * contacts go on into the phone slice, while the single agenda contact is only picked out of the
 * answer and has no store step.
 */
import type { Id } from '@/core/utils/sameId';
import { callServer } from '@/service/callServer';
import { MISSED_CALL_CHANGES, phoneSlice } from './phoneSlice';
import type { CallSubject, PhoneContactRecord } from './records';

export const getMissedCalls = ({ eliminar = false } = {}) =>
  callServer<{ total?: number } | undefined>(
    'telefono_call_getLlamadaPerdidas',
    { eliminar },
    {
      // An answer without a total is stored as zero missed calls.
      store: (calls) => phoneSlice.actions.PHONE_GET_MISSED_CALLS({ numMissedCalls: calls?.total ?? 0 }),
      keepPushed: MISSED_CALL_CHANGES,
    },
  );

export const getContactsCanCall = ({ idActividad, idComentario }: CallSubject) =>
  callServer(
    'telefono_getContactosLlamablesDeActividad',
    { idActividad, idComentario: idComentario || undefined },
    {
      // An `idComentario` of 0 or '' is left out of the request, but the store action below still
      // gets it as the caller gave it.
      pick: (answer?: { arrayContactos?: PhoneContactRecord[] }) => answer?.arrayContactos ?? [],
      store: (contacts) =>
        phoneSlice.actions.PHONE_GET_CONTACTS_CAN_CALL_SUCCESS({ idActividad, idComentario, contacts }),
    },
  );

/** A contact of the person's phone agenda. */
export const getContactById = ({ idContacto }: { idContacto: Id }) =>
  callServer(
    'telefono_agenda_getContactoDeIdContacto',
    { idContacto },
    { pick: (answer?: { contacto?: { contactoPrincipal?: string } }) => answer?.contacto },
  );
