/*
 * Defines the dock's elements, picks those a person may see and computes their badges. The table's
 * order is the order on screen, whatever order the server's permissions come in. Its entries also
 * give the types: the ids known to the rest of the dock are derived from the table, so a new
 * element starts there.
 */
import type { GlyphProps } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { AppConfig } from '@/core/AppConfig';
import type { TableRouteName } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import type { RootState } from '@/core/store/store';
import { sameId } from '@/core/utils/sameId';
import { canAccessFuncionality } from '@/core/utils/UserUtils';
import type { TextKey } from '@/i18n';

type Glyph = Pick<GlyphProps, 'name' | 'font' | 'solid'>;

const solid = (name: Glyph['name']): Glyph => ({ name, solid: true });
const glyphicon = (name: Glyph['name']): Glyph => ({ name, font: 'glyphicons' });
const own = (name: Glyph['name']): Glyph => ({ name, font: 'quelva' });

/**
 * The type parameters keep each id and route as a literal; with plain strings, `DockId` would
 * accept any text.
 */
const element = <Id extends string, Route extends TableRouteName | null>(
  id: Id,
  label: TextKey,
  glyph: Glyph | null,
  route: Route,
) => ({ id, label, glyph, route });

/** From the top. The one without a glyph is the person's picture; the one without a route opens the phone app. */
const dockElements = [
  element('perfil', 'MSG_perfil', null, 'configuration'),
  element('buscador', 'MSG_buscar', solid('search'), 'search'),
  element('avisos', 'MSG_notificaciones', solid('bell'), 'notifications'),
  element('timeline', 'MSG_timeline', glyphicon('wifi-alt'), 'timeline'),
  element('redes', 'MSG_redes', glyphicon('cluster'), 'nets'),
  element('mensajes', 'MSG_mensajes', solid('envelope'), 'timelineMessages'),
  element('chat', 'MSG_chat', solid('comments'), 'chat'),
  element('telefono', 'MSG_telefono', solid('phone'), null),
  element('incidencias', 'MVL_incidencias', own('glyph-quelva-incidencias'), 'incidencesWrapper'),
  element(
    'chatSoporte',
    'MSG_chat_de_atencion_telematica',
    own('glyph-quelva-chat-soporte-generico_small'),
    'chatsSupport',
  ),
  element('tareas', 'MSG_tareas', solid('check'), 'tasksPanel'),
  element('calendario', 'MSG_calendario', { name: 'calendar-alt' }, 'calendar'),
  element('areasTrabajo', 'MSG_areas_de_trabajo', solid('chalkboard'), 'workAreas'),
  element('libretas', 'MSG_libretas', solid('book'), 'notebooks'),
  element('ficheros', 'MSG_ficheros', own('glyph-quelva-hdd'), 'fileExplorer'),
  element('metaformularios', 'MSG_meta_formularios', own('glyph-quelva-metaformularios'), 'metaForms'),
  element('organizacion', 'MSG_organizacion', solid('users'), 'organization'),
  element('console', 'MVL_registro_de_llamadas_al_servidor', { name: 'terminal' }, 'log'),
];

/**
 * A union over the table's entries, so a mistyped id in a comparison or a counter does not
 * compile.
 */
export type DockElement = (typeof dockElements)[number];
export type DockId = DockElement['id'];

function isListed(person: PersonRecord, id: DockId) {
  // Decided by the app's configuration alone: the function returns before the person's permissions
  // are looked at, so these can neither grant nor deny it.
  if (id === 'console') {
    return [...AppConfig.idsUsersDevelopers, ...AppConfig.idsUsersBoss].some((each) => sameId(each, person.idPersona));
  }
  // One element serves three permissions: someone with `meeting` but without `chat` still gets the
  // chat.
  const entries = id === 'chat' ? ['chat', 'meeting', 'audioRooms'] : [id];
  return entries.some((entry) => canAccessFuncionality(person, entry));
}

/**
 * Filtering keeps the table's own objects, so an element is the same reference at each call. No
 * person gives an empty list.
 */
export const listedElements = (person: PersonRecord | null) =>
  person ? dockElements.filter(({ id }) => isListed(person, id)) : [];

/**
 * Gives the number and, in one case, a colour for it; an undefined colour leaves the choice to the
 * badge.
 */
export function badgeOf(state: RootState, id: DockId): { count: number; color?: string } {
  // May be missing until the notifications have been loaded, hence the optional reads below.
  const totals = state.notifications.numNotificationsByNotifications;
  if (id === 'chatSoporte') {
    const { mios = 0, esperando = 0 } = state.chatsSupport.counterBySections;
    // With `mios` 0 and `esperando` 3 the badge says 3 in the special colour; with 2 and 3 it says
    // 5 and has none.
    return { count: mios + esperando, color: mios ? undefined : AppColors.badgeNotificationsChatsSupport };
  }
  const counts: Partial<Record<DockId, number>> = {
    avisos: totals?.notifications,
    timeline: totals?.activities,
    mensajes: totals?.messages,
    chat: state.chats.numChatNotifications,
    telefono: state.phone.numMissedCalls,
  };
  // Elements without a counter, and counters not loaded yet, both end as 0, which shows no badge.
  return { count: counts[id] ?? 0 };
}
