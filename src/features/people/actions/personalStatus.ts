import { type Id, sameId } from '@/core/utils/sameId';
import { isPersonalStatusDigitalDisconnect } from '@/core/utils/UserUtils';
import { userSlice } from '@/features/session/userSlice';
import { saveOnServer } from '@/service/callServer';
import { usersSlice } from '../usersSlice';

type StatusChange = {
  idEstadoPersona: number;
  /** Whose state changes; the signed-in person's when left out. */
  idPersonaEstado?: Id;
  fechaFin?: string;
  /** A digital disconnection that holds until the state is changed by hand, whatever the schedule says. */
  forzarDesconexion?: boolean;
};

export function setPersonalStatus({ idEstadoPersona, idPersonaEstado, fechaFin, forzarDesconexion }: StatusChange) {
  const disconnects = isPersonalStatusDigitalDisconnect(idEstadoPersona);
  const forced = disconnects && forzarDesconexion;
  const params = {
    idEstadoPersona,
    ...(idPersonaEstado !== undefined && { idPersonaEstado }),
    ...(fechaFin && { fechaFin }),
    ...(forced && { forzarDesconexion: true }),
  };
  return saveOnServer('personas_setEstadoPersona', params, {
    analytics: true,
    // Sent again, a disconnection would become the state that it ends in.
    repeatable: !disconnects,
    meantAnew: true,
    store: (_, { user }) => {
      if (idPersonaEstado === undefined) return userSlice.actions.USER_SET_STATUS_SUCCESS({ idEstadoPersona });
      const inDirectory = usersSlice.actions.USERS_SET_STATUS_SUCCESS({ idPersonaEstado, idEstadoPersona });
      if (!sameId(idPersonaEstado, user.idPersona)) return inDirectory;
      // Within working hours the schedule would not disconnect, so the disconnection counts as forced.
      const holds = forced || (disconnects && user.user?.desconexionDigital?.estaEnHorarioLaboral);
      const idEstadoPrevio = holds ? idEstadoPersona : undefined;
      return [inDirectory, userSlice.actions.USER_SET_STATUS_SUCCESS({ idEstadoPersona, idEstadoPrevio })];
    },
  });
}
