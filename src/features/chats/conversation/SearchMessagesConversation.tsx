/*
 * Filters the loaded messages of a chat by a typed text and walks through the hits one by one.
 * useSearch turns the typed text into a query and its hits; step() picks the next hit, remembers
 * it and asks the parent to scroll there. Nothing here loads older messages.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { useDismissKey } from '@/components/ui/gestures/useDismissKey';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import type { ChatMessageRecord } from '../records';

const REST_MS = 500;
/**
 * One shared array, so that the selector returns the same reference for a chat without messages
 * and causes no needless render.
 */
const NONE: ChatMessageRecord[] = [];

function findMessages(messages: readonly ChatMessageRecord[], query: string) {
  // The query and the texts go through the same sanitizing, or they would not match. Entities are
  // decoded first, so that a stored &amp; is found by typing &.
  const wanted = sanitizeTextToSearch(query).trim();
  return messages.filter(({ texto }) => texto && sanitizeTextToSearch(decodeEntities(texto)).includes(wanted));
}

const resultText = (count: number) =>
  count > 1
    ? t('MVL_se_han_encontrado_resultados', { num: count })
    : count
      ? t('MVL_se_ha_encontrado_un_resultado')
      : t('MVL_no_se_han_encontrado_resultados');

type Props = { idChat: string; navigateToMessage: (idMensajeChat: string) => void; onClose: () => void };

/** Searches the messages that the list holds. The place is kept by id, so a new message shifts nothing. */
export function SearchMessagesConversation({ idChat, navigateToMessage, onClose }: Props) {
  const messages = useAppSelector(({ chats }) => chats.messages[idChat] ?? NONE);
  const { text, search, query, found } = useSearch(messages, findMessages, REST_MS);
  // The query is kept with the id: after a new query the old place no longer counts, and the walk
  // begins again.
  const [current, setCurrent] = useState<{ query: string; id: string }>();
  const hits = query ? found : NONE;
  useDismissKey(onClose);

  /** The hits are newest first: 1 goes to an older one. */
  function step(by: 1 | -1) {
    const place = current?.query === query ? hits.findIndex(({ idMensajeChat }) => idMensajeChat === current.id) : -1;
    // With no place yet, 1 gives index 0, the newest hit, and -1 gives the last, the oldest.
    // Otherwise it wraps around: among 3 hits, 2 + 1 becomes 0, and 0 - 1 stays -1, which at()
    // reads as the last. Without hits the place is -1, so there is no division by zero, and the id
    // is undefined.
    const id = hits.at(place < 0 ? Math.min(0, by) : (place + by) % hits.length)?.idMensajeChat;
    if (!id) return;
    setCurrent({ query, id });
    navigateToMessage(id);
  }

  // The upper arrow and the keyboard's submit both go to older messages, the lower arrow to newer
  // ones.
  return (
    <View style={styles.panel}>
      <View style={styles.row}>
        <SearchQuelva
          autoFocus
          placeholder={t('MSG_buscar')}
          searchText={text}
          handleSearch={search}
          onSubmitEditing={() => step(1)}
          containerStyle={styles.field}
        />
        <IconButton
          icon="chevron-up"
          size={24}
          color={AppColors.secondary}
          label={t('MVL_resultado_anterior')}
          onPress={() => step(1)}
        />
        <IconButton
          icon="chevron-down"
          size={24}
          color={AppColors.secondary}
          label={t('MVL_resultado_siguiente')}
          onPress={() => step(-1)}
        />
        <IconButton
          icon="circle-xmark"
          solid
          size={30}
          color={AppColors.darkGray}
          label={t('MSG_cerrar')}
          onPress={onClose}
        />
      </View>
      {!!query && (
        <Text role="status" style={[styles.result, hits.length > 0 && styles.found]}>
          {resultText(hits.length)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    backgroundColor: AppColors.white,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.gray,
  },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: 4 },
  field: { flex: 1, paddingHorizontal: 8, paddingVertical: 4 },
  result: { paddingHorizontal: 16, paddingBottom: 6, fontSize: 13, color: AppColors.darkGray },
  found: { color: AppColors.link },
});
