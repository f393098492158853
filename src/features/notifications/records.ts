type CountById = Partial<Record<string, number>>;

/** The signed-in person's pending notifications, counted. An id that is absent counts as 0. */
export type NotificationCountersRecord = {
  numNotificacionesPorTipo?: CountById;
  numNotificacionesPorPersona?: CountById;
  numNotificacionesPorRed?: CountById;
  /** By `idRed:idGrupo`. */
  numNotificacionesPorRedGrupo?: CountById;
  numNotificacionesPorBandera?: CountById;
};
