import { useCallback } from 'react';
import { type ListRenderItem, StyleSheet } from 'react-native';
import { List, type ListProps } from '@/components/ui/screen/List';
import type { ChatMessageRecord } from '../records';
import { type MessageHost, MessageHostContext } from './host';
import { Message } from './Message';

type Props = Partial<ListProps<ChatMessageRecord>> & {
  /** Newest first. */
  messages: readonly ChatMessageRecord[];
  /** Every row draws again when this is another object. */
  host: MessageHost;
  highlighted?: string;
};

/** A message that arrives must not move what is being read, unless the newest one was in view. */
const KEEP_PLACE = { minIndexForVisible: 0, autoscrollToTopThreshold: 80 };

export const keyOfMessage = ({ localId, idMensajeChat }: ChatMessageRecord) => localId ?? String(idMensajeChat);

/** Messages with the newest at the bottom. */
export function MessageList({ messages, host, highlighted, ...list }: Props) {
  const renderItem = useCallback<ListRenderItem<ChatMessageRecord>>(
    ({ item, index }) => (
      <Message
        index={index}
        currentMessage={item}
        previousMessage={messages[index + 1]}
        nextMessage={messages[index - 1]}
        messageHighlight={item.idMensajeChat === highlighted}
      />
    ),
    [messages, highlighted],
  );
  return (
    <MessageHostContext value={host}>
      <List
        inverted
        data={messages}
        keyExtractor={keyOfMessage}
        renderItem={renderItem}
        initialNumToRender={16}
        windowSize={7}
        keyboardShouldPersistTaps="handled"
        maintainVisibleContentPosition={KEEP_PLACE}
        contentContainerStyle={styles.content}
        {...list}
      />
    </MessageHostContext>
  );
}

const styles = StyleSheet.create({ content: { paddingTop: 4 } });
