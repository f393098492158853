/*
 * Shows the messages of a chat newest first, from the store and the outbox, and lets a parent
 * scroll to one of them through the ref. The merged rows pass through the settling and in-place
 * hooks before they reach the list. A jump is kept as highlight state: an effect does the
 * scrolling, a failed scroll raises its tries, and that runs the effect again. Apart from this,
 * the ids on view are reported to the store once scrolling rests.
 */
import { type Ref, useEffect, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { StyleSheet, View, type ViewToken } from 'react-native';
import { shallowEqual } from 'react-redux';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import type { ListHandle } from '@/components/ui/screen/List';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import type { Load } from '@/components/ui/screen/useLoad';
import { useOnShow } from '@/components/ui/screen/useOnShow';
import { useRowsInPlace } from '@/components/ui/screen/useRowsInPlace';
import { useSettled } from '@/components/ui/screen/useSettled';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { loadMessagesChatFromMemory, setVisibleMessageInChatScroll } from '../actions/messages';
import { entriesOf } from '../actions/outboxEntries';
import type { MessageHost } from '../messages/host';
import { keyOfMessage, MessageList } from '../messages/MessageList';
import type { ChatMessageRecord } from '../records';

const HIGHLIGHT_MS = 2000;
const VISIBLE_REST_MS = 1000;
const JUMP_RETRY_MS = 80;
const AWAY_FROM_NEWEST = 10;
/**
 * A row counts as visible when it covers half of the view or is shown whole, so short messages
 * count too. React Native's lists don't accept a new config while mounted, hence a constant.
 */
const VIEWABILITY = { viewAreaCoveragePercentThreshold: 50 };

export type ConversationListHandle = { goToMessage: (idMensajeChat: string) => void; goToNewest: () => void };

/** A chat's messages, with those that wait in the outbox in front. */
export function ConversationList({
  idChat,
  host,
  load,
  ref,
}: {
  idChat: string;
  host: MessageHost;
  load: Load;
  ref: Ref<ConversationListHandle>;
}) {
  const dispatch = useAppDispatch();
  const held = useAppSelector(({ chats }) => chats.messages[idChat]);
  // The selector builds a new array at each run; shallowEqual keeps the old one while its messages
  // are the same.
  const unsent = useAppSelector(
    (state) =>
      entriesOf(state, idChat)
        .flatMap(({ message, discarded }) => (discarded ? [] : message))
        .reverse(),
    shallowEqual,
  );
  // Stays undefined while nothing is loaded and nothing waits, which shows the NotLoaded screen;
  // an empty array shows the empty chat instead.
  const newest = useMemo(() => (unsent.length ? unsent.concat(held ?? []) : held), [unsent, held]);
  const [isAway, setIsAway] = useState(false);
  const messages = useRowsInPlace(useSettled(newest, useOnShow()), keyOfMessage, isAway);
  const list = useRef<ListHandle<ChatMessageRecord>>(null);
  const [highlight, setHighlight] = useState<{ id: string; index: number; tries: number }>();

  const goToNewest = () => list.current?.scrollToOffset({ offset: 0, animated: false });
  useImperativeHandle(ref, () => ({
    goToNewest,
    goToMessage(id) {
      // Searches the rows as they are shown, since the index must fit the list. An id that isn't
      // among them does nothing.
      const index = messages?.findIndex(({ idMensajeChat }) => sameId(idMensajeChat, id)) ?? -1;
      if (index >= 0) setHighlight({ id, index, tries: 0 });
    },
  }));

  // Created once and kept in state, because a mounted React Native list refuses a different
  // onViewableItemsChanged.
  const [visible] = useState(() => {
    const seen: { ids: string[]; timer?: ReturnType<typeof setTimeout> } = { ids: [] };
    const onChange = ({ viewableItems }: { viewableItems: ViewToken<ChatMessageRecord>[] }) => {
      seen.ids = viewableItems.map(({ item }) => String(item.idMensajeChat));
      clearTimeout(seen.timer);
      // Each change restarts the wait: changes at 0, 400 and 900 ms end in one dispatch at 1900
      // ms, with the last ids.
      seen.timer = setTimeout(
        () => dispatch(setVisibleMessageInChatScroll({ idChat, idsMensajes: seen.ids })),
        VISIBLE_REST_MS,
      );
    };
    return { seen, onChange };
  });
  useEffect(() => () => clearTimeout(visible.seen.timer), [visible]);

  useEffect(() => {
    if (!highlight) return;
    const { id, index, tries } = highlight;
    const jump = () => {
      // An index beyond the list's data would make scrollToIndex throw.
      const isThere = index < (list.current?.props.data?.length ?? 0);
      // The first try leaves a message that is already on view where it is, and otherwise glides
      // to it. Later tries jump without animation, even if the message has come into view, to put
      // it in the middle.
      if (isThere && (tries || !visible.seen.ids.includes(id)))
        list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: !tries });
    };
    // With tries at 0 the jump comes straight after the render, and later ones wait 80 ms for rows
    // to be drawn. Each try also restarts the 2 seconds of highlight.
    const timers = [setTimeout(jump, tries && JUMP_RETRY_MS), setTimeout(() => setHighlight(undefined), HIGHLIGHT_MS)];
    return () => timers.forEach(clearTimeout);
  }, [highlight, visible]);

  // With messages on show the person can go on reading and writing, also without a network.
  if (!messages)
    return <NotLoaded load={load} icon="comments" failureText={t('MSG_no_se_ha_podido_conectar_al_chat')} />;
  if (!messages.length) return <EmptyState icon="comments" title={t('MVL_sin_mensajes_CHAT')} />;
  return (
    <View style={styles.frame}>
      <MessageList
        ref={list}
        messages={messages}
        host={host}
        highlighted={highlight?.id}
        onEndReachedThreshold={1}
        onEndReached={() => dispatch(loadMessagesChatFromMemory({ idChat }))}
        scrollEventThrottle={140}
        onScroll={({ nativeEvent }) => setIsAway(nativeEvent.contentOffset.y > AWAY_FROM_NEWEST)}
        viewabilityConfig={VIEWABILITY}
        onViewableItemsChanged={visible.onChange}
        // A row that has never been drawn has no place yet: go as far as the list is known, and try again.
        onScrollToIndexFailed={({ index, averageItemLength }) => {
          list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
          // The new object is what runs the effect again. A highlight that has ended in the
          // meantime stays ended.
          setHighlight((now) => now && { ...now, tries: now.tries + 1 });
        }}
      />
      {isAway && (
        <FloatingActionButton
          label={t('MVL_ir_al_ultimo_mensaje')}
          buttonSize={35}
          buttonColor="rgba(255, 255, 255, 0.9)"
          icon={{ name: 'chevron-double-down', color: AppColors.darkGray, size: 15 }}
          offsetX={50}
          offsetY={60}
          onPress={goToNewest}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ frame: { flex: 1 } });
