/*
 * Works out what a person may do and which functionalities are offered to them, from the flags on
 * the person alone. In both functions the person's own exceptions are spread last and so beat the
 * general rule.
 */
import type { Person } from './person';

/** The record's `permisos`, which methods check too. */
export function permissionsOf(person: Person) {
  const writes = !person.soloLectura;
  // A guest, a person marked `nomina` or a read-only person is no member here and loses, for
  // instance, tasks and meetings.
  const member = writes && person.interno && !person.nomina;
  return {
    puedeModificarDatosPersonales: writes,
    puedeCambiarSuEstadoPersonal: writes,
    puedeCrearTareas: member,
    puedeCrearAmbitos: person.gestor,
    puedeCrearChats: writes,
    puedeCrearChatsDifusion: person.gestor,
    puedeCrearChatsConPersonasQueNoEstanEnQuelva: member,
    nuevosChatsNecesitanValidacion: !person.interno,
    puedeCrearMensajes: writes,
    puedeCrearReuniones: member,
    puedeCrearAudioRooms: member,
    tieneVideoChat: writes,
    puedeWalkieTalkieChat: writes,
    puedeVerWidgets: true,
    puedeCrearEventosEnCalendario: member,
    puedeCronometrar: member,
    puedeUsarPlantillasActividades: member,
    tieneQuirbo: member,
    ...person.permisos,
  };
}

/** The record's `dock`: the functionalities offered to the person. */
export function dockOf(person: Person) {
  // Unlike in `permissionsOf`, being read-only does not count: person 3 is offered tasks but may
  // not create them.
  const member = person.interno && !person.nomina;
  const offered = {
    perfil: true,
    buscador: true,
    avisos: true,
    timeline: true,
    redes: true,
    mensajes: true,
    chat: true,
    meeting: member,
    audioRooms: member,
    telefono: member,
    incidencias: person.interno,
    chatSoporte: false,
    tareas: member,
    calendario: person.interno,
    areasTrabajo: member,
    libretas: false,
    ficheros: true,
    metaformularios: person.gestor,
    organizacion: person.interno,
    botonMas: !person.soloLectura,
    ...person.dock,
  };
  // The exceptions are plain booleans, and wrapping comes after they are merged: `libretas: true`
  // on person 6 ends as `{ visible: true }`.
  return Object.fromEntries(Object.entries(offered).map(([key, visible]) => [key, { visible }]));
}
