/*
 * Builds the menus of a conversation, of a single message and of the button beside a note or
 * timer. Each builder pairs a condition with an entry, so one that does not apply is a falsy value
 * in the list given to `offered`. The entries hold closures over the chat or message they were
 * built from, and run either through `dispatch` directly or through `submit` when the screen
 * should be covered meanwhile. Destructive entries ask for confirmation first.
 */
import { copyText } from '@/components/ui/outside/copyText';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import type { useSubmit } from '@/components/ui/screen/useSubmit';
import { offered, option } from '@/components/ui/sheet/menuEntries';
import { REACTIONS_ID } from '@/components/ui/sheet/SheetOption';
import { AppColors } from '@/components/ui/theme';
import { goBack, push } from '@/core/navigation/navigation';
import type { Dispatch } from '@/core/store/store';
import { sameId } from '@/core/utils/sameId';
import { copyCountdown, shareTimer } from '@/features/countdown/countdown';
import { parseTimer } from '@/features/countdown/records';
import { goToQuelvaMeeting } from '@/features/meetings/companionApps';
import { openNotebookPage } from '@/features/notebooks/NotebookUtils';
import { t } from '@/i18n';
import {
  activeMuteNotifications,
  deleteConversation,
  highlightConversation,
  leaveConversation,
} from '../actions/chats';
import { deleteChatMessage, reactionToMessage } from '../actions/messages';
import { saveMessage } from '../actions/outbox';
import {
  canCreateQuiz,
  canDelete,
  canDeleteMessage,
  canDoVideoCall,
  canGoOut,
  canQuoteMessage,
  canReactionMessage,
  canSaveMessage,
  canShareMessage,
  canShowFiles,
  canShowMembers,
  canWalkieTalkie,
  getEntornoChat,
} from '../ChatUtils';
import { chatType, messageType } from '../codes';
import { prepareTextMessageChat } from '../messages/messageTexts';
import { reactionsListIcons } from '../reactions';
import type { ChatMessageRecord, ChatRecord } from '../records';
import { goToAudioRoom, goToShare, pageFromNote, shortcutToNote } from './conversationActions';

/**
 * What the screen lends to its menus, so that the builders need no hooks and can be called from a
 * test with plain functions.
 */
export type MenuContext = {
  chat: ChatRecord;
  idPersona?: number;
  dispatch: Dispatch;
  /** Runs an action under the screen's busy cover. */
  submit: ReturnType<typeof useSubmit>['submit'];
  /**
   * Hands the quoted message back to the screen; nothing is sent by choosing the entry.
   */
  setMessageToReply: (message: ChatMessageRecord) => void;
};

/** Whichever entry was chosen, a group's creator can only end it for everybody, and is told so. */
async function leave({ chat, idPersona, submit }: MenuContext) {
  const { idChat } = chat;
  // A private chat is never destroyed here, even by its creator. For example, person 2 in a group
  // created by person 2 deletes it, while person 11 in the same group just leaves.
  const destroys = chat.idTipoChat !== chatType.private && sameId(chat.personaCreador?.idPersona, idPersona);
  const title = t(destroys ? 'MSG_eliminar_conversacion_para_todos' : 'MSG_abandonar_conversacion');
  // The title is the whole question, and it names the action that will really run, which may
  // differ from the label of the chosen entry.
  if (!(await confirm(title, '', { cancelable: false }))) return;
  // Leaving needs the chat's environment id beside its own, deleting only the latter. `goBack`
  // goes along as the follow-up, since the open screen would show a conversation the person no
  // longer has.
  await submit(
    destroys ? deleteConversation({ idChat }) : leaveConversation({ idChat, idEntornoChat: getEntornoChat(chat) }),
    goBack,
  );
}

/** Without `search` there is nothing to search. */
export function chatOptions(context: MenuContext, search?: () => void) {
  const { chat, dispatch, submit } = context;
  const { idChat } = chat;
  // Interchange chats get neither the mute nor the highlight entry.
  const isShared = chat.idTipoChat !== chatType.interchange;
  // Returns a handler rather than acting, so the entry can be built with its direction fixed: a
  // silenced chat offers 'active', any other offers 'mute'.
  const mute = (type: 'mute' | 'active') => () => dispatch(activeMuteNotifications({ type, idChat }));
  const highlight = (on: boolean) => () => dispatch(highlightConversation({ idChat, highlight: on }));
  // Both red entries lead to `leave`, which decides by itself between leaving and deleting. Their
  // ids differ by the trailing underscore, which keeps them apart as entries.
  return offered([
    canDoVideoCall(chat) &&
      option('chat-video_call', t('MVL_video_llamada'), 'video', () => dispatch(goToQuelvaMeeting({ chat }))),
    canWalkieTalkie(chat) &&
      option('chat-walkie_talkie', t('MSG_hablar_por_el_walkietalkie__CHAT'), 'walkie-talkie', () =>
        submit(goToAudioRoom(chat)),
      ),
    canCreateQuiz(chat) &&
      option('chat-create_quiz', t('MSG_crear_votacion__VOTACIONES'), 'clipboard-list-check', () =>
        push('newQuiz', { idChat }),
      ),
    isShared &&
      (chat.estaSilenciada
        ? option('chat-active_notifications', t('MSG_activar_notificaciones'), 'volume', mute('active'))
        : option('chat-mute_notifications', t('MSG_silenciar_notificaciones'), 'volume-xmark', mute('mute'))),
    isShared &&
      (chat.destacada
        ? option('chat-unhighlighted', t('MSG_deshacer_destacar_conversacion'), 'star-shooting', highlight(false))
        : option('chat-highlight', t('MSG_destacar_conversacion'), 'star-shooting', highlight(true))),
    canShowMembers(chat) &&
      option('chat-members', t('MSG_ver_integrantes'), 'users', () => push('membersChat', { idChat })),
    canShowFiles(chat) &&
      option('chat-files', t('MSG_ver_archivos'), 'paperclip', () =>
        push('files', { filesTo: 'chats', chat, hideButtonGoToRoot: true }),
      ),
    search && option('chat-search', t('MSG_buscar'), 'magnifying-glass', search),
    canGoOut(chat) &&
      option('chat-delete', t('MSG_abandonar_conversacion'), 'xmark', () => leave(context), { color: AppColors.error }),
    canDelete(chat) &&
      option('chat-delete_', t('MSG_eliminar_conversacion_para_todos'), 'trash-can', () => leave(context), {
        color: AppColors.error,
      }),
  ]);
}

export function messageOptions(
  { chat, idPersona, dispatch, setMessageToReply }: MenuContext,
  message: ChatMessageRecord,
) {
  // The defaults let a message without text or reactions pass through the checks below, where
  // `Object.keys` would throw on undefined.
  const { idMensajeChat, tipo, texto = '', fichero, reacciones = {} } = message;
  // The pair of ids by which deleting and reacting find the message.
  const which = { idChat: chat.idChat, idMensajeChat };
  // A file that is still on its way has no record to share or show.
  const stored = !!fichero?.idFichero && { ...fichero, idFichero: fichero.idFichero };

  // Tells success and a missing answer apart, the latter as a message still waiting to be saved.
  // Any other failure shows nothing from here.
  async function save() {
    const outcome = await dispatch(saveMessage({ texto }));
    if (outcome.ok) await showAlert(t('MSG_mensaje_guardado_correctamente'));
    else if (outcome.failure.kind === 'noAnswer') await showAlert(t('MVL_mensaje_pendiente_de_guardar'));
  }
  async function remove() {
    // Refusing the question leaves the message untouched, as nothing is dispatched before the
    // answer.
    if (await confirm(t('MSG_eliminar_mensaje'), '', { cancelable: false })) await dispatch(deleteChatMessage(which));
  }
  const reactions = reactionsListIcons.map((entry) => ({
    ...entry,
    // The id of the menu entry is itself the reaction's name for the server.
    run: () => dispatch(reactionToMessage({ ...which, reaccion: entry.idMenu })),
  }));

  // The reactions form one entry without a `run` of its own, because each icon in it carries one.
  // Saving also requires that `leidoPor` marks the message as read by this very person. File
  // information is limited to videos and files, and like sharing it needs a stored file.
  return offered([
    canReactionMessage(message) && { id: REACTIONS_ID, reacciones: reactions, run: undefined },
    Object.keys(reacciones).length > 0 &&
      option('message-show_reactions', t('MSG_ver_reacciones'), 'eye', () =>
        push('listPersonReactions', { reactions: reacciones, chatMembers: chat.integrantes }),
      ),
    tipo === messageType.text &&
      option('message-copy', t('MSG_copiar'), 'copy', () =>
        copyText(prepareTextMessageChat(message).parsedText, t('MVL_mensaje_copiado')),
      ),
    stored && canShareMessage(message) && option('message-share', t('MSG_compartir'), 'share', () => goToShare(stored)),
    canQuoteMessage(message) && option('message-quote', t('MSG_responder'), 'reply', () => setMessageToReply(message)),
    canSaveMessage(message) &&
      !!message.leidoPor?.[String(idPersona)] &&
      option('message-save_message', t('MSG_guardar_mensaje'), 'bookmark', save),
    canDeleteMessage(message) && option('message-delete', t('MSG_eliminar'), 'trash-can', remove),
    stored &&
      (tipo === messageType.video || tipo === messageType.file) &&
      option('message-file_info', t('MSG_ver_informacion'), 'circle-info', () =>
        push('carouselFiles', { files: [stored] }),
      ),
  ]);
}

/** The menu of the button beside a note or a timer. */
export function objectOptions({ dispatch, submit }: MenuContext, message: ChatMessageRecord) {
  // Every message that is not a text note is treated as a timer from here on, so the caller must
  // offer this menu for those two kinds alone.
  if (message.tipo === messageType.textNote) {
    return [
      option('message-share_note', t('MSG_crear_iconoEscritorio_accion'), 'share', () =>
        submit(shortcutToNote(message)),
      ),
      option('message-new_note', t('MSG_crear_una_paina_a_partir_de_esta'), 'note-sticky', () =>
        submit(pageFromNote(message), openNotebookPage),
      ),
    ];
  }
  // Parsed once, when the menu is built. A text that yields no timer still shows both entries, but
  // pressing them does nothing.
  const timer = parseTimer(message.texto);
  return [
    option('message-share_timer', t('MSG_compartir'), 'share', () => timer && shareTimer(timer)),
    option('message-copy_timer', t('MSG_copiar_temporizador'), 'plus', () => timer && dispatch(copyCountdown(timer))),
  ];
}
