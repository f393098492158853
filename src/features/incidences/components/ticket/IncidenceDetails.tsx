/*
 * Lays out the details page of one ticket as a single scrolling column: a notice if it is private,
 * a summary of facts beside the report control, then place, body and footer. It holds no state of
 * its own and hands the same record to every part, so they change together when the ticket does.
 * Only the footer gets goToTask, as the way to the ticket's task lies there.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { dateWithAge } from '@/core/utils/dates';
import { sentenceCase } from '@/core/utils/text/letters';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { type TextKey, t } from '@/i18n';
import { canSupervise, visibility } from '../../IncidencesUtils';
import type { IncidenceRecord } from '../../records';
import { ReportIncidence } from '../ReportIncidence';
import { BodyIncidence, SpamMark, StateChip, UbicationIncidence } from '../ticketParts';
import { AffectedPersons } from './AffectedPersons';
import { FooterIncidence } from './FooterIncidence';

export function IncidenceDetails({ ticket, goToTask }: { ticket: IncidenceRecord; goToTask: () => void }) {
  // The ages that dateWithAge writes into the facts depend on the present day, although no prop
  // changes when the day does. The hook's return value is not used.
  useToday();
  return (
    <ScrollView contentContainerStyle={styles.page}>
      {ticket.visibilidad?.id === visibility.privada && (
        <View style={styles.notice}>
          <Icon name="lock" size={18} color={AppColors.closeIconColor} />
          <Text style={styles.noticeText}>{t('MSG_visibilidad_ticket_privada__DESC__INCIDENCIAS')}</Text>
        </View>
      )}
      <View style={styles.summary}>
        <ReportIncidence incidence={ticket} />
        <View style={styles.facts}>
          <Fact name="MSG_estado">
            <StateChip incidence={ticket} />
          </Fact>
          <Fact name="MSG_clasificacion__INCIDENCIAS">{sentenceCase(decodeEntities(ticket.gravedad?.nombre))}</Fact>
          <Fact name="MSG_fecha_de_la_incidencia__INCIDENCIAS">{dateWithAge(ticket.fechaHoraIncidencia)}</Fact>
          <Fact name="MSG_publicado_INCIDENCIAS">{dateWithAge(ticket.fecha)}</Fact>
          {canSupervise(ticket) && <AffectedPersons ticket={ticket} />}
        </View>
        <View style={styles.corner}>
          <SpamMark incidence={ticket} />
        </View>
      </View>
      <UbicationIncidence incidence={ticket} />
      <BodyIncidence incidence={ticket} />
      <FooterIncidence ticket={ticket} goToTask={goToTask} />
    </ScrollView>
  );
}

/**
 * Pairs a translated label with a value. React Native refuses bare strings inside a View, so a
 * string is wrapped in a Text, while an element such as the state chip is placed as it is. A new
 * fact can pass either; a bare number would not be wrapped and would fail.
 */
function Fact({ name, children }: { name: TextKey; children: ReactNode }) {
  return (
    <View style={styles.fact}>
      <Text style={styles.name}>{t(name)}</Text>
      {typeof children === 'string' ? <Text style={styles.value}>{children}</Text> : children}
    </View>
  );
}

/**
 * corner is taken out of the row's flow and lies over its right edge, so the spam mark takes no
 * width from the facts, and a ticket without the mark leaves no empty column.
 */
const styles = StyleSheet.create({
  page: { ...pageColumn, gap: 14, padding: 14 },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 10,
    borderRadius: 8,
    backgroundColor: AppColors.lightGray,
  },
  noticeText: { flex: 1, fontSize: 13, color: AppColors.closeIconColor },
  summary: { flexDirection: 'row', gap: 14 },
  facts: { flex: 1, gap: 8 },
  corner: { position: 'absolute', right: 0 },
  fact: { gap: 2 },
  name: { fontSize: 12, color: AppColors.closeIconColor },
  value: { fontSize: 14, color: AppColors.textPrimary },
});
