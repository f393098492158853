/**
 * Holds the table of notification types and makes it available by number. Each row gives the
 * type's number, name and intention, and then the usual kind of entity it is about. `notify` takes
 * the title of a push from here, and `notificationRecord` the type and the entity. `isListed`
 * separates the types that the general list leaves out.
 */
type Row = [id: number, name: string, intention: string, idEntidad: number];

// biome-ignore format: a table
const rows: Row[] = [
  [1, 'Invitación a red', 'invitacion', 1],
  [3, 'Nueva actividad', '', 3],
  [4, 'Nuevo comentario', '', 4],
  [5, 'Nuevo mensaje', '', 8],
  [6, 'Invitación a red aceptada', 'aceptacion', 1],
  [8, 'Mención en actividad', 'mencion', 3],
  [9, 'Mención en comentario', 'mencion', 4],
  [10, 'Nueva tarea', '', 11],
  [12, 'Cambio de estado de tarea', '', 11],
  [15, 'Traspaso de red', 'solicitud', 1],
  [16, 'Respuesta a traspaso de red', 'aceptacion', 1],
  [20, 'Mención en tarea', 'mencion', 11],
  [24, 'Sugerencia de red', 'sugerencia', 1],
  [25, 'Sugerencia de red aceptada', 'aceptacion', 1],
  [26, 'Follower en tarea', '', 11],
  [27, 'Respuesta en tarea', '', 11],
  [29, 'Invitación a evento', 'invitacion', 22],
  [30, 'Invitación a evento aceptada', 'aceptacion', 22],
  [31, 'Reserva supervisada', 'solicitud', 1000001],
  [32, 'Nuevo almacén', 'invitacion', 21],
  [33, 'Recurso asignado', '', 21],
  [34, 'Recurso desasignado', '', 21],
  [35, 'Asignación de recurso editada', '', 21],
  [36, 'Eliminación de evento', 'rechazo', 22],
  [37, 'Invitación a reunión', 'invitacion', 30],
  [38, 'Invitación a reunión aceptada', 'aceptacion', 30],
  [39, 'Novedad en incidencia', '', 36],
  [40, 'Nueva incidencia', '', 36],
  [41, 'Actividad con acuse de recibo', 'solicitud', 3],
  [44, 'Solicitud de baja', 'solicitud', 1000005],
  [45, 'Baja de usuario invitado', '', 2],
  [46, 'Documento para firmar', 'solicitud', 5],
  [47, 'Invitación a evento rechazada', 'rechazo', 22],
  [49, 'Invitación a bóveda', 'invitacion', 37],
  [50, 'Secreto recibido', '', 38],
  [51, 'Validación de nuevo chat', 'solicitud', 14],
];

/**
 * `idEntidad` stays beside `record` because it isn't part of the type as clients get it:
 * `notificationRecord` sends it as `entidad`, unless the entry has its own. A Map keeps the order
 * of insertion, so the call that lists the types follows the table. Numbers must be unique, as a
 * second row with the same one would replace the first.
 */
export const notificationTypes = new Map(
  rows.map(([idTipoNotificaciones, nombre, intencion, idEntidad]) => [
    idTipoNotificaciones,
    { record: { idTipoNotificaciones, nombre, intencion }, idEntidad },
  ]),
);

/** Activities, comments and messages are counted and pushed, but have lists of their own. */
export const isListed = (type: number) => ![3, 4, 5].includes(type);
