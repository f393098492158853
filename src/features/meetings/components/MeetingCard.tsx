/*
 * Draws one meeting as a card and lends its icon and time format to the meetings list, so both
 * show a meeting alike. Everything comes from the record passed in; nothing is loaded here.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { getPaleteValues, luminosos, strToColorTable } from '@/components/ui/ColorUtils';
import { ListRow } from '@/components/ui/screen/ListRow';
import { RowGroup } from '@/components/ui/screen/RowGroup';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { formatDate } from '@/core/utils/dates';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import type { MeetingRecord } from '../records';

/**
 * When `formatDate` yields nothing, the server's text is shown as it came. If that is missing too,
 * the result is empty, which lets the card put its own words for a meeting without an end.
 */
export const meetingTime = (text?: string) => formatDate(text, 'dddd, LL, HH:mm') || text;

export function MeetingIcon({ meeting, size }: { meeting: MeetingRecord; size: number }) {
  // The colour follows from the id and not from the name, so a renamed meeting keeps it. `String`
  // makes 7 and '7' the same key.
  const color = strToColorTable(String(meeting.idReunion), getPaleteValues(luminosos));
  return <CircleIcon name="handshake" solid size={size} color={AppColors.white} backgroundColor={color} />;
}

export function MeetingCard({ meeting }: { meeting: MeetingRecord }) {
  // A missing start drops its row, but the row for the end stays and says that there is no date.
  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.card}>
      <View style={styles.centred}>
        <MeetingIcon meeting={meeting} size={84} />
      </View>
      <Text role="heading" selectable style={[styles.centred, styles.name]}>
        {decodeEntities(meeting.nombre)}
      </Text>
      <RowGroup>
        {!!meeting.fechaInicio && <ListRow title={t('MVL_comienza')} subtitle={meetingTime(meeting.fechaInicio)} />}
        <ListRow title={t('MVL_termina')} subtitle={meetingTime(meeting.fechaFin) || t('MSG_sin_fecha_finalizacion')} />
      </RowGroup>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  screen: { backgroundColor: AppColors.lightGray },
  card: { ...pageColumn, gap: 16, paddingHorizontal: 12, paddingVertical: 32 },
  centred: { alignSelf: 'center' },
  name: { textAlign: 'center', paddingHorizontal: 24, fontSize: 22, fontWeight: '500', color: AppColors.secondary },
});
