/*
 * Shows the logged requests with their response times, last logged first, and a button that
 * empties the log. The screen works on its own copy, taken when it opens, so requests logged
 * afterwards do not appear until it is opened anew.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';
import { getResponseRequestLogs, type RequestLogEntry, resetRequestLogs } from '@/service/log/requestLog';

/**
 * The limits belong to the slower group: 4999 ms is black, 5000 a warning, 10,000 an error.
 */
const colorOf = (ms: number) => (ms >= 10_000 ? AppColors.error : ms >= 5000 ? AppColors.warning : AppColors.black);

/**
 * The `!!` before the droplet matters: a bare empty string would be rendered outside a `Text`,
 * which React Native does not allow.
 */
function Row({ entry, number }: { entry: RequestLogEntry; number: number }) {
  return (
    <View style={styles.row}>
      <Text style={styles.bold}>#{number}</Text>
      <View style={styles.details}>
        {!!entry.droplet && <Text style={styles.bold}>{entry.droplet}</Text>}
        <Text style={styles.text}>{entry.url}</Text>
        <Text style={[styles.time, { color: colorOf(entry.responseTime) }]}>{entry.responseTimeFormat}</Text>
      </View>
    </View>
  );
}

export function Log() {
  // `reverse` works in place, so without the copy it would turn the log itself around.
  const [entries, setEntries] = useState(() => [...getResponseRequestLogs()].reverse());

  function clear() {
    // Both are needed: the first empties the log, the second the copy on the screen.
    resetRequestLogs();
    setEntries([]);
  }

  // Numbers run downwards: of three entries the top one is #3, its place in the log. The index in
  // the key keeps keys distinct even if an id occurs twice.
  return (
    <View style={AppStyles.container}>
      <List
        data={entries}
        keyExtractor={(entry, index) => `${entry.id}.${index}`}
        renderItem={({ item, index }) => <Row entry={item} number={entries.length - index} />}
        ItemSeparatorComponent={SeparatorItem}
        ListFooterComponent={ListFinalMark}
      />
      <FooterScreen confirmBtnText={t('MSG_borrar')} confirmBtnAction={clear} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 10 },
  details: { flex: 1, gap: 2 },
  bold: { minWidth: 36, fontWeight: '700', color: AppColors.textPrimary },
  text: { color: AppColors.textPrimary },
  time: { fontSize: 13 },
});
