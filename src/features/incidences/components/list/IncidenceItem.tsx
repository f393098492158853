/*
 * Draws one ticket as a list row: the voting column on the left and, beside it, a pressable
 * summary that opens the ticket. The row receives just an id and reads the record from the store,
 * so it redraws when that record is replaced, without the list passing new data. In supervisor
 * mode it may also name the person assigned to the ticket.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { canSupervise, stateOf, visibility } from '../../IncidencesUtils';
import { ReportIncidence } from '../ReportIncidence';
import { BodyIncidence, SpamMark, StateChip, UbicationIncidence } from '../ticketParts';

export function IncidenceItem({ id, supervisorMode }: { id: number; supervisorMode: boolean }) {
  const ticket = useAppSelector(({ incidences }) => incidences.incidences[id]);
  // The list can hold an id whose record is not in the store, and such a row draws nothing. Hooks
  // have to stay above this return so that their order is the same on each render.
  if (!ticket) return null;
  // Holds the assigned person, or a falsy value when the list is not in supervisor mode, the user
  // may not supervise this ticket, or nobody is assigned. The value then serves both as the
  // condition and as the person to name.
  const handler = supervisorMode && canSupervise(ticket) && ticket.personaAsignada;
  // The voting column is a sibling of the pressable body, not its child, so voting does not also
  // open the ticket. The accessible label joins the decoded title and the state text, since the
  // title may contain HTML entities.
  return (
    <View testID={`ticket-${id}`} style={styles.row}>
      <ReportIncidence incidence={ticket} />
      <Touchable
        label={`${decodeEntities(ticket.titulo)}, ${t(stateOf(ticket).texto)}`}
        onPress={() => push('incidence', { ticket, fromList: true })}
        style={styles.body}
      >
        <BodyIncidence incidence={ticket} reduceMode />
        <UbicationIncidence incidence={ticket} showNumComments />
        <View style={styles.marks}>
          <StateChip incidence={ticket} prefix={`${t('MSG_estado')}: `} />
          <SpamMark incidence={ticket} />
          {ticket.visibilidad?.id === visibility.privada && (
            <View style={styles.framed}>
              <Text style={styles.small}>{t('MSG_privado')}</Text>
              <Icon name="lock" size={12} color={AppColors.closeIconColor} />
            </View>
          )}
        </View>
        {handler && (
          <View style={styles.framed}>
            <Text numberOfLines={1} style={styles.small}>
              {`${t('MSG_tramitado__INCIDENCIAS')}: `}
              <Text style={styles.bold}>{bestUserName(handler)}</Text>
            </Text>
          </View>
        )}
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    ...pageColumn,
    flexDirection: 'row',
    gap: 12,
    padding: 12,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  body: { flex: 1, justifyContent: 'flex-start', gap: 8 },
  marks: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  framed: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: AppColors.sidebarHeaderSection,
  },
  small: { fontSize: 12, color: AppColors.closeIconColor },
  bold: { fontWeight: 'bold' },
});
