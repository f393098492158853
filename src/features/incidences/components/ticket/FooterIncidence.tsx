/*
 * Draws the foot of a ticket: the person who handles it, the person who filed it, and the buttons
 * that the ticket's state and the viewer's rights allow. An unassigned ticket offers to be taken;
 * an assigned one offers a supervisor its task options, and its own handler the release. Taking
 * and releasing share one busy state, while the task options keep their own. Nothing is changed
 * locally after a request: the buttons follow the ticket passed in, so they change once a new
 * record arrives.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { dateWithAge } from '@/core/utils/dates';
import { decodeEntities, getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { bestUserName, isSameUser } from '@/core/utils/UserUtils';
import { type TextKey, t } from '@/i18n';
import { addTaskIncidence, assignIncidence, unassignIncidence } from '../../actions/tickets';
import { asGroup, asNet, canAssign, canSupervise, canUnassign } from '../../IncidencesUtils';
import type { IncidenceRecord } from '../../records';
import { Portrait } from './AffectedPersons';

type Props = { ticket: IncidenceRecord; goToTask: () => void };

/** Who filed the ticket and who handles it, with taking it, releasing it and giving it a task. */
export function FooterIncidence({ ticket, goToTask }: Props) {
  const { idTicket, persona, personaAsignada } = ticket;
  // A ticket without a handler belongs to nobody, so that case is settled before the two persons
  // are compared.
  const isMine = useAppSelector(({ user }) => !!personaAsignada && isSameUser(personaAsignada, user.user));
  const { busy, submit } = useSubmit();
  if (!persona && !personaAsignada) return null;

  // A ticket that already has a task is not released. The button stays pressable in that case, so
  // that the press can explain the refusal in an alert instead of sending a request.
  function release() {
    if (canUnassign(ticket) && !ticket.idTarea) void submit(unassignIncidence({ idTicket }));
    else void showAlert('', t('MSG_no_es_posible_desasignarse_de_un_ticket_si_ya_le_ha_creado_una_tarea'));
  }

  return (
    <View style={styles.footer}>
      {personaAsignada && canSupervise(ticket) && (
        <TaskOptions key={ticket.idTarea} ticket={ticket} goToTask={goToTask} />
      )}
      {!personaAsignada && canAssign(ticket) && (
        <Button
          title={t('MSG_asignar_ticket__INCIDENCIAS')}
          busy={busy}
          onPress={() => submit(assignIncidence({ idTicket }))}
        />
      )}
      {personaAsignada && (
        <PersonViewIncidence
          person={personaAsignada}
          kind="MSG_tramitado__INCIDENCIAS"
          date={ticket.fechaAsignada}
          isMine={isMine}
        >
          {isMine && canSupervise(ticket) && (
            <Button
              type="outline"
              title={t('MSG_liberar_ticket__INCIDENCIAS')}
              busy={busy}
              onPress={release}
              style={styles.release}
            />
          )}
        </PersonViewIncidence>
      )}
      {persona && <PersonViewIncidence person={persona} kind="MSG_creado" date={ticket.fecha} />}
    </View>
  );
}

/**
 * Offers either the way to the existing task or the two ways of making one. The footer mounts it
 * with idTarea as its key, so when the ticket gains, loses or changes its task a new instance
 * starts with made at false. Without the key, a ticket whose task went away would keep its buttons
 * disabled.
 */
function TaskOptions({ ticket, goToTask }: Props) {
  const { idTicket, ambito, seccion } = ticket;
  const { busy, submit } = useSubmit();
  // The task exists even if the ticket could not be read again, and another press would make a second one.
  const [made, setMade] = useState(false);
  // Stands after the hooks, since idTarea can appear between two renders of a mounted component.
  if (ticket.idTarea) {
    return (
      <Button
        type="outline"
        icon="check"
        title={t('MSG_existe_una_tarea_asignada_a_este_ticket__INCIDENCIAS')}
        onPress={goToTask}
      />
    );
  }
  const configure = () =>
    push('newTask', {
      // The form is given a function, not a finished action, because the task is known only once
      // the form has been filled in. automatica is false here, and the task travels with the
      // request; the automatic button sends none. The group needs both ambito and seccion, so a
      // ticket without a section prefills the net alone.
      create: (task) => addTaskIncidence({ idTicket, automatica: false, task }),
      net: ambito && asNet(ambito),
      group: ambito && seccion && asGroup(ambito, seccion),
      defaultTitle: decodeEntities(ticket.titulo),
      defaultText: getTextWithoutHTML(ticket.texto),
    });
  return (
    <View style={styles.buttons}>
      <Button
        title={t('MSG_crear_tarea_automatica__INCIDENCIAS')}
        busy={busy}
        disabled={made}
        onPress={async () => setMade(!!(await submit(addTaskIncidence({ idTicket, automatica: true })))?.ok)}
        style={styles.half}
      />
      <Button
        type="outline"
        title={t('MSG_configurar_tarea__INCIDENCIAS')}
        disabled={busy || made}
        onPress={configure}
        style={styles.half}
      />
    </View>
  );
}

type PersonProps = { person: PersonRecord; kind: TextKey; date?: string; isMine?: boolean; children?: ReactNode };

/**
 * One card for both roles: kind supplies the word before the date, and children hold what only the
 * handler's card has, the release button. The tinted background depends on isMine, which the
 * filer's card never receives, so a person's own filed ticket is not tinted.
 */
function PersonViewIncidence({ person, kind, date, isMine, children }: PersonProps) {
  // Nothing reads the hook's value. It is called for its effect on rendering, beside a text that
  // includes the age of a date.
  useToday();
  return (
    <View style={[styles.person, isMine && styles.mine]}>
      <Portrait person={person} />
      <View style={styles.half}>
        <Text style={styles.small}>{`${t(kind)}: ${dateWithAge(date)}`}</Text>
        <Text style={styles.name}>{bestUserName(person)}</Text>
        {!!person.entorno?.nombre && <Text style={styles.small}>{person.entorno.nombre}</Text>}
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 10 },
  buttons: { flexDirection: 'row', gap: 10 },
  half: { flex: 1 },
  person: { flexDirection: 'row', gap: 10, padding: 10, borderRadius: 8, backgroundColor: AppColors.lightGray },
  mine: { backgroundColor: '#e1f5fe' },
  name: { fontSize: 15, fontWeight: 'bold', color: AppColors.secondary },
  small: { fontSize: 12, color: AppColors.closeIconColor },
  release: { alignSelf: 'flex-start', marginTop: 8 },
});
