/*
 * Decides which screen, web page or alert a decoded link leads to. `routeLink` deals first with
 * plain addresses and expired links, then picks a table by operation and a row by `data.tipo`.
 * Many rows are built by `fetches`, which reads the record before the screen opens, so that
 * screens receive the record and a missing one is told in an alert. Rows share one signature,
 * which lets wrappers such as `unlessPublic` and fallbacks such as `isGone` be combined freely.
 */
import { linksTypes } from '@/components/ui/EntitiesUtils';
import { openInBrowser, openOutside } from '@/components/ui/outside/openOutside';
import { aboveModals } from '@/components/ui/overlays/aboveModals';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import type { Dispatch, Thunk } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { canCreateMessages, canCreateTask } from '@/core/utils/UserUtils';
import { getActividad } from '@/features/activities/actions/reads';
import { getEventByEventId } from '@/features/calendar/actions/events';
import { getEventsCalendar } from '@/features/calendar/mapEvents';
import { addChat, getChat, privateChatBetween } from '@/features/chats/actions/chats';
import { getContactById } from '@/features/contacts/actions';
import { openPhoneApp } from '@/features/contacts/openPhoneApp';
import { startCountdown } from '@/features/countdown/countdown';
import { getFilesById } from '@/features/files/getFilesById';
import { getMetaForm } from '@/features/forms/actions/metaforms';
import { openIncidence } from '@/features/incidences/routes';
import { isManageableURL } from '@/features/links/LinksUtils';
import type { DecodedLinkRecord, LinkTarget } from '@/features/links/records';
import { getAudioRoom, getMeetingFromId } from '@/features/meetings/actions';
import { getNetById } from '@/features/nets/actions/nets';
import { openNet } from '@/features/nets/routes';
import { getNotebook, getNotebookPagesByIds } from '@/features/notebooks/actions';
import { openNotebookPage } from '@/features/notebooks/NotebookUtils';
import { getUserById } from '@/features/people/actions/users';
import { deleteRecentContent } from '@/features/recent/actions';
import { getChatSupport } from '@/features/support/actions';
import { getTaskById } from '@/features/tasks/actions/tasks';
import { getWorkArea } from '@/features/workareas/actions';
import { type TextKey, t } from '@/i18n';
import { type ServerAction, toldIfFails } from '@/service/callServer';
import { showActivityPdf } from './showActivityPdf';

/**
 * The user is optional, so rows that need one have to cope with its absence.
 */
type Context = { link: DecodedLinkRecord; dispatch: Dispatch; user?: PersonRecord | null };
/**
 * The result is awaited by `routeLink` but its value is not used, so a row may return a promise,
 * false or nothing.
 */
type Target = (data: LinkTarget, context: Context) => unknown;
type Table = Record<string, Target>;

const NOT_AVAILABLE = 'MVL_esta_accion_todavia_no_esta_disponible_en_a_aplicacion';

const warn = (text: TextKey) => void showAlert(t('MSG_atencion'), t(text));
/**
 * Gives a function that shows the alert later; calling `showAlert` directly in a row would fire it
 * while the table is being built.
 */
const says = (title: TextKey) => () => void showAlert(t(title));

/** What no longer exists also leaves the list of recent items that led to it. */
const isGone =
  (text: TextKey): Target =>
  ({ idReciente }, { dispatch }) => {
    warn(text);
    // Just links that came from the recent items carry this id. The removal is not waited for.
    if (idReciente) void dispatch(deleteRecentContent({ idReciente }));
  };

/** Reads the record that the link's `field` names and opens it. A failed read opens nothing and is no absence. */
const fetches =
  <Found>(
    field: keyof LinkTarget & `id${string}`,
    read: (id: Id, data: LinkTarget) => ServerAction<Found>,
    open: (found: NonNullable<Found>, data: LinkTarget, context: Context) => unknown,
    missing: Target = () => warn('MSG_la_entidad_ya_no_existe_o_no_tiene_acceso_a_ella'),
  ): Target =>
  async (data, context) => {
    const id = data[field];
    // An id that is absent, empty or 0 ends here, without a request.
    if (!id) return warn('MSG_no_se_pudo_abrir_el_enlace');
    const outcome = await context.dispatch(toldIfFails(read(id, data)));
    // Three endings: a record is opened, an empty answer goes to `missing`, and a failure stops,
    // since `toldIfFails` has dealt with it.
    if (outcome.ok) await (outcome.data ? open(outcome.data, data, context) : missing(data, context));
  };

/** A public file or folder is shown by the platform's web page, which asks for the link's password. */
const unlessPublic =
  (target: Target): Target =>
  (data, context) => {
    const { enlace } = context.link;
    // The type may come as text or as a number. Without an `enlace` this gives NaN, which equals
    // nothing, so the link counts as not public.
    const isPublic = Number(enlace?.idTipoEnlace) === linksTypes.public;
    return isPublic ? openInBrowser(enlace?.urlShortData?.urlShort) : target(data, context);
  };

const readNet = (idRed: Id) => getNetById({ idRed });

const activity = fetches(
  'idActividad',
  (idActividad) => getActividad({ idActividad }),
  ({ idActividad }) => push('activities', { idActivity: idActividad }),
  isGone('MSG_la_actividad_solicitada_ya_no_existe'),
);

/**
 * `callbackOK` runs both when the file is found and when it is gone, as either way the link has
 * been answered. It does not run after a failed request or for a link without an id.
 */
const file = fetches(
  'idFichero',
  (idFichero, { kittyPride }) => getFilesById({ idFichero, kittyPride }),
  (found, _, { link }) => {
    link.callbackOK?.();
    push('carouselFiles', { files: [found] });
  },
  (data, context) => {
    context.link.callbackOK?.();
    isGone('MSG_no_se_ha_podido_obtener_el_fichero')(data, context);
  },
);

const knownChat = fetches(
  'idChat',
  (idChat) => getChat({ idChat }),
  (chat) => push('conversation', { chat, idChat: chat.idChat }),
);

/**
 * Opens a chat by its own id or, failing that, the private chat with a person.
 */
const conversation: Target = async (data, context) => {
  // `idChat` wins when both ids are there. With neither, `knownChat` gives the warning about the
  // link.
  if (data.idChat || !data.idPersonaChat) return knownChat(data, context);
  const created = await context.dispatch(addChat(privateChatBetween(context.user?.idPersona, data.idPersonaChat)));
  // `addChat` yields just an id, so the chat is still read by `knownChat` before it is shown. If
  // the creation fails, nothing opens.
  return created.ok && knownChat({ ...data, idChat: created.data }, context);
};

const search: Target = ({ texto }) => push('search', { searchText: texto });

/**
 * Keyed by `data.seccion`. These screens need no record, so they open without a request.
 */
const SECTIONS: Table = {
  chat: () => push('chat'),
  redes: () => push('nets'),
  'mensajes-privados': () => push('timelineMessages'),
  tareas: () => push('tasksPanel'),
  libretas: () => push('notebooks'),
  scheduler: () => push('calendar'),
  calendar: () => push('calendar'),
  avisos: () => push('notifications'),
  'centro-actividades': () => push('timeline'),
  personas: () => push('organization'),
  filesystem: () => push('fileExplorer'),
  buscador: search,
  telefono: () => openPhoneApp(),
};

/** The names come from outside, so "constructor" must find nothing. */
const rowOf = (table: Table, name = '') => (Object.hasOwn(table, name) ? table[name] : undefined);

/**
 * Rows for the operation 'abrir', keyed by `data.tipo`. Those keys arrive inside links, so
 * renaming one breaks links that already exist.
 */
const OPEN: Table = {
  persona: fetches(
    'idPersona',
    (idPersona) => getUserById({ idPersona }),
    (currentUser) => push('userInfo', { currentUser }),
    says('MSG_no_se_pudo_abrir_el_enlace'),
  ),
  // A link with a PDF address shows the printed form and doesn't read the activity at all.
  actividad: (data, context) =>
    data.urlPDFActividad ? showActivityPdf(data.urlPDFActividad, data.kittyPride) : activity(data, context),
  mensaje: ({ idMensaje }) => (idMensaje ? push('messages', { idsMessages: [idMensaje] }) : warn(NOT_AVAILABLE)),
  fichero: unlessPublic((data, context) =>
    data.result?.fichero ? push('carouselFiles', { files: [data.result.fichero] }) : file(data, context),
  ),
  red: fetches('idRed', readNet, openNet),
  carpeta: unlessPublic(fetches('idRed', readNet, (net) => push('groups', { net, goBackIcon: true }))),
  libreta: fetches(
    'idLibreta',
    (idLibreta) => getNotebook({ idLibreta }),
    ({ nombre }, { idLibreta }) => push('notebookPages', { idNotebook: idLibreta, notebookName: nombre ?? '' }),
  ),
  pagina: fetches('idPagina', (idPagina) => getNotebookPagesByIds({ idPagina }), openNotebookPage),
  tarea: fetches(
    'idTarea',
    (idTarea) => getTaskById({ idTarea }),
    (task) => push('taskInfo', { task }),
  ),
  eventoCalendario: fetches(
    'idEvento',
    (idEvento) => getEventByEventId({ idEvento }),
    (found) => {
      // The mapping takes and returns lists, so the one event is wrapped and unwrapped. If the
      // mapping leaves nothing, no screen opens.
      const [event] = getEventsCalendar({ events: [found] });
      if (event) push('calendarEvent', { event });
    },
  ),
  conversacion: conversation,
  telefono: fetches(
    'idContacto',
    (idContacto) => getContactById({ idContacto }),
    ({ contactoPrincipal = '' }, _, { user }) =>
      openPhoneApp({ idPersona: user?.idPersona, contacto: contactoPrincipal }),
    () => openPhoneApp(),
  ),
  busqueda: search,
  // The arguments are passed on because `buscador` needs `texto`. A section with no row gets the
  // alert instead.
  seccion: (data, context) =>
    (rowOf(SECTIONS, data.seccion) ?? (() => void showAlert('', t(NOT_AVAILABLE))))(data, context),
  ChatsSoporte: fetches(
    'idChat',
    (idChat) => getChatSupport({ idChat }),
    (chat) => push('chatsSupportConversation', { chat }),
    says('MSG_chat_de_soporte_no_encontrado__CHAT_SOPORTE'),
  ),
  audioRoom: fetches(
    'idRoom',
    (idRoom) => getAudioRoom({ idRoom }),
    (audioRoom) => push('audioRoom', { audioRoom }),
    says('MSG_sala_de_audio_no_encontrada__AUDIOROOMS'),
  ),
  // Without `idVotacion` it ends silently, the same as a pressed quiz notice.
  quiz: ({ idChat, idVotacion }) => idVotacion && push('quizzes', { idChat, idVotacion }),
  areaTrabajo: fetches(
    'idAreaTrabajo',
    (idAreaTrabajo) => getWorkArea({ idAreaTrabajo }),
    (workArea) => push('workAreaBoard', { workArea }),
  ),
  metaformulario: fetches(
    'idMetaformulario',
    (idMetaformulario) => getMetaForm({ idMetaformulario }),
    (metaForm, { idMetaformulario, kittyPride }) =>
      push('metaForm', { idMetaformulario: idMetaformulario ?? '', kittyPride, metaForm }),
  ),
  ticketIncidencia: ({ idTicket }, { dispatch }) => dispatch(openIncidence(idTicket ?? '')),
  reunion: fetches(
    'idReunion',
    (idReunion) => getMeetingFromId({ idReunion }),
    (meeting) => push('newMeeting', { meeting }),
    () => warn('MSG_la_reunion_ya_no_existe'),
  ),
};

/**
 * Rows for 'nuevo'. Where a right is lacking the row gives false, and nothing opens or is said.
 */
const CREATE: Table = {
  actividad: () => push('newActivityConfiguration', {}),
  mensaje: (_, { user }) => canCreateMessages(user) && push('newMessage'),
  tarea: (_, { user }) => canCreateTask(user) && push('newTask'),
  temporizador: ({ tiempo }, { dispatch }) => dispatch(startCountdown(tiempo)),
};

/**
 * A link to print a net opens the mail screen with it. Other kinds have no row, and `routeLink`
 * stays silent about them.
 */
const PRINT: Table = { red: fetches('idRed', readNet, (net) => push('emailClient', { net })) };

/** The one place where a link becomes a screen. */
export const routeLink =
  (link: DecodedLinkRecord): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // A link without data gets an empty `tipo`, which matches no row.
    const { urlNewTab, enlace, operacion, data = { tipo: '' } } = link;
    // An address wins over everything else in the link. It is lowercased for the test alone; the
    // original is opened, since paths can be case-sensitive.
    if (urlNewTab) return (isManageableURL(urlNewTab.toLowerCase()) ? openInBrowser : openOutside)(urlNewTab);
    if (enlace?.caducado) {
      return void showAlert(t('MSG_atencion'), `${t('MSG_enlace_caducado')}: "${enlace.urlShortData?.urlShort ?? ''}"`);
    }
    // An unknown operation gives false, so neither a target nor a warning follows.
    const table = operacion === 'abrir' ? OPEN : operacion === 'nuevo' ? CREATE : operacion === 'imprimir' && PRINT;
    const target = table && rowOf(table, data.tipo);
    // The user is read when the target runs, not when the link was decoded.
    if (target) await aboveModals(() => target(data, { link, dispatch, user: getState().user.user }));
    else if (table && table !== PRINT) warn(NOT_AVAILABLE);
  };
