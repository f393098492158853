import { t } from '@/i18n';
import type { PersonPermissions, PersonRecord } from '../../records';

type Person = PersonRecord | null | undefined;

/** Whether the dock offers the person the functionality with this key. */
export function canAccessFuncionality(person: Person, funcionality: string): boolean {
  return Boolean(person?.dock?.[funcionality]?.visible);
}

const permitted = (flag: keyof PersonPermissions) => (person: Person) => Boolean(person?.permisos?.[flag]);
const offered = (funcionality: string) => (person: Person) => canAccessFuncionality(person, funcionality);

export const canModifyPersonalData = permitted('puedeModificarDatosPersonales');
export const canUpdatePersonalStatus = permitted('puedeCambiarSuEstadoPersonal');
export const canCreateTask = permitted('puedeCrearTareas');
export const canCreateMessages = permitted('puedeCrearMensajes');
export const canCreateCalendarEvents = permitted('puedeCrearEventosEnCalendario');
export const canSeeWidgets = permitted('puedeVerWidgets');
export const canUseQuirbo = permitted('tieneQuirbo');
export const canCreateChats = permitted('puedeCrearChats');
export const canCreateDifussionChats = permitted('puedeCrearChatsDifusion');
export const canCreateChatsWithPeopleNotOnQuelva = permitted('puedeCrearChatsConPersonasQueNoEstanEnQuelva');
export const newChatNeedValidation = permitted('nuevosChatsNecesitanValidacion');
export const canMeasureTime = permitted('puedeCronometrar');
export const canUseActivityTemplates = permitted('puedeUsarPlantillasActividades');

export const canCreateNotebookPages = offered('libretas');
export const canSeePlusButton = offered('botonMas');
export const hasChat = offered('chat');
export const hasMeeting = offered('meeting');
export const hasAudioRooms = offered('audioRooms');

export const canSeeMyPayrollOption = (person: Person) => Boolean(person?.entorno?.subirNomina);
export const isOnlyReadUser = (person: Person) => Boolean(person?.soloLectura);
export const canCreateWorkArea = (person: Person) => !isOnlyReadUser(person);

/** Whether the person is still to be asked about the payroll upload. */
export function showInfoNomina(person: Person): boolean {
  return canSeeMyPayrollOption(person) && !person?.subirNomina && Boolean(person?.preguntarSubirNomina);
}

export function showInitialAssistant(person: Person): boolean {
  if (!person) return false;
  return !person.aceptaPoliticaPrivacidad || !person.nombre || !person.apellido1 || showInfoNomina(person);
}

/** Only another manager is told that a person is a manager. */
export function getUserTypeString(person: Person, viewer: Person): string {
  if (!person?.interno) return t('MSG_externo');
  const type = person.gestor && viewer?.gestor ? 'MSG_gestor' : person.nomina ? 'MSG_basico' : 'MSG_regular';
  return `${t(type)} (${t('MSG_interno')})`;
}
