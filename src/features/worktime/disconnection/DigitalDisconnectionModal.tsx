/*
 * Shows the warning whenever the store says one is due, with the minutes left and the schedule
 * that causes it. The minutes come from the disconnection slice, the schedule from the signed-in
 * person's own record. Each way out dispatches an action that clears the message, and that is what
 * takes the modal off the screen; no open state is kept here. Postponing also tells the server,
 * closing doesn't.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { noDigitalDisconnectionToday, resetDigitalDisconnectionMessage } from './actions';
import { isAllDay } from './digitalDisconnectionSlice';

/**
 * The bounds are whole minutes: 5 still gets the error colour, 6 to 10 the warning one, and 11 or
 * more the initial one.
 */
function colorOf(minutes: number) {
  if (minutes < 6) return AppColors.errorStateDigitalDisconnection;
  return minutes < 11 ? AppColors.warningStateDigitalDisconnection : AppColors.initialStateDigitalDisconnection;
}

/** Warns that the person's schedule is about to disconnect them. */
export function DigitalDisconnectionModal() {
  // Kept apart from Warning so that the other selectors and the inset hook run only while there is
  // something to show.
  const due = useAppSelector(({ digitalDisconnection }) => digitalDisconnection.showMessage);
  return due ? <Warning /> : null;
}

/**
 * The colour is worked out once and given to both the header and the band under it, so the two
 * read as one block that changes with the minutes.
 */
function Warning() {
  const dispatch = useAppDispatch();
  const minutes = useAppSelector(({ digitalDisconnection }) => digitalDisconnection.minutesToDisconnecction);
  // May be undefined, as the person need not have a schedule. The line with its name and hours is
  // then left out, while the countdown and the buttons remain.
  const schedule = useAppSelector(({ user }) => user.user?.desconexionDigital);
  const { bottom } = useInsets();
  const title = t('MSG_desconexion_digital');
  const backgroundColor = colorOf(minutes);
  // Midnight to midnight is shown as the whole day instead of "00:00 - 00:00". Otherwise the two
  // hours are joined, as in "09:00 - 18:00"; join turns a missing one into an empty text, so
  // "undefined" never shows.
  const hours = isAllDay(schedule) ? t('MSG_todo_el_dia') : [schedule?.horaInicio, schedule?.horaFin].join(' - ');
  // Clears the message in the store only. The disconnection itself stays as planned, and a later
  // warning can open the modal again.
  const close = () => dispatch(resetDigitalDisconnectionMessage());
  // Without an argument it stands for the rest of the day. The buttons call it from an arrow
  // function because onPress hands over its event, which would otherwise arrive as tiempo.
  const postpone = (tiempo?: number) => dispatch(noDigitalDisconnectionToday({ tiempo }));

  return (
    <AppModal label={title} onClose={close}>
      <HeaderModal
        title={title}
        backgroundColor={backgroundColor}
        textColor={AppColors.white}
        showHeaderBorderBottom={false}
        onCloseModal={close}
      />
      <ScrollView contentContainerStyle={{ paddingBottom: bottom }}>
        <View style={[styles.band, { backgroundColor }]}>
          <Icon name="cut" size={55} color={AppColors.white} style={styles.scissors} />
        </View>
        <View style={styles.body}>
          <Text style={styles.text}>
            {t('MSG_va_a_entrar_en_el_modo_desconexion_digital_tal__y_como_tiene_configurado_en_su_horario')}
          </Text>
          {!!schedule?.idDDHorario && (
            <Text style={[styles.text, styles.bold]}>{`${schedule.nombre ?? ''} (${hours})`}</Text>
          )}
          <View style={styles.countdown}>
            <Text style={[styles.text, styles.bold]}>{t('MSG_minutos_para_la_desconexion')}</Text>
            <Text
              style={styles.minutes}
            >{`${minutes} ${t(minutes === 1 ? 'MSG_minuto' : 'MSG_minutos').toLowerCase()}`}</Text>
          </View>
          <Button
            type="outline"
            title={t('MVL_posponer_30_minutos')}
            onPress={() => postpone(30)}
            style={styles.button}
          />
          <Button
            type="outline"
            color={AppColors.error}
            title={t('MSG_no_desconectarme_hoy')}
            onPress={() => postpone()}
            style={styles.button}
          />
          <Button
            type="outline"
            color={AppColors.buttonCancel}
            title={t('MSG_cerrar')}
            onPress={close}
            style={styles.button}
          />
        </View>
      </ScrollView>
    </AppModal>
  );
}

const styles = StyleSheet.create({
  band: { alignItems: 'center', paddingTop: 20, paddingBottom: 32 },
  scissors: { transform: [{ rotate: '345deg' }] },
  body: { ...pageColumn, alignItems: 'center', gap: 14, padding: 24 },
  text: { fontSize: 16, lineHeight: 23, textAlign: 'center', color: AppColors.textPrimary },
  bold: { fontWeight: 'bold' },
  countdown: { alignItems: 'center', marginVertical: 14 },
  minutes: { fontSize: 32, fontWeight: '500', color: AppColors.error },
  button: { minWidth: 220 },
});
