/*
 * Words the question asked before sessions are disconnected: one sentence with name and address
 * for a single session, or a general question followed by a line per session.
 */
import { StyleSheet, Text } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { Explanation } from '../../password/PasswordFrame';
import type { SessionRecord } from '../../sessionsSlice';
import { nameWithAddress } from './SessionRow';

/** `single`: chosen by its own button, not among the checked ones. */
type Props = { sessions: SessionRecord[]; single?: boolean };

export function ClosingQuestion({ sessions, single }: Props) {
  // With single set but an empty list there is no session to name, so the general question appears
  // with no lines under it.
  if (single && sessions[0]) {
    // A missing ip becomes an empty text for the template.
    const { nombre, ip = '' } = sessions[0];
    return (
      <Explanation
        text={t('TEMPLATE_desea_desconectar_la_sesion_NOMBRE_con_direccion_ip_IP_PREGUNTA', { nombre, ip })}
      />
    );
  }
  return (
    <>
      <Explanation text={t('MSG_desea_desconectar_las_sesiones_PREGUNTA')} />
      {sessions.map((session) => (
        <Text key={session.key} style={styles.line}>
          - {nameWithAddress(session)}
        </Text>
      ))}
    </>
  );
}

const styles = StyleSheet.create({ line: { fontSize: 15, color: AppColors.textPrimary } });
