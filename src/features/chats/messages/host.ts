import { createContext, useContext } from 'react';
import type { ChatFile, ChatMember, ChatMessageRecord } from '../records';

/** What a screen tells the messages that it lists. A feature is on when its function is given. */
export interface MessageHost {
  /** The signed-in person, whose messages stand on the right. */
  idPersona?: number;
  idTypeChat?: number;
  usersChat?: readonly ChatMember[];
  /** Texts are HTML. */
  canShowHtml?: boolean;
  /** A long press. */
  onSelectedMessage?: (message: ChatMessageRecord) => void;
  /** The button beside a note or a timer. */
  showOptions?: (message: ChatMessageRecord) => void;
  goToShare?: (file: ChatFile) => void;
  /** The button beside a message that has an `enrutador`. */
  onRerun?: (message: ChatMessageRecord) => void;
  goToMessage?: (idMensajeChat: string) => void;
  setMessageToReply?: (message: ChatMessageRecord) => void;
  setReadedMessage?: (idMensajeChat: string) => void;
  handleRefreshMessageFile?: (message: ChatMessageRecord) => void;
}

export const MessageHostContext = createContext<MessageHost>({});

export const useMessageHost = () => useContext(MessageHostContext);
