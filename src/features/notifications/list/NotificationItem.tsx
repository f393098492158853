/*
 * Draws a notification as a row that opens its target when pressed, with its type, sender, place
 * and text. Below these comes either the answer already given or the buttons to give one: the
 * first needs a notification that is no longer new, the second one that still is. Opening,
 * accepting and rejecting share one `submit`, whose busy state covers the row.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { BusyCover } from '@/components/ui/BusyCover';
import { entitiesPalette } from '@/components/ui/ColorUtils';
import { Button } from '@/components/ui/controls/Button';
import { Input } from '@/components/ui/controls/Input';
import { getEntityIcon, typeEntities } from '@/components/ui/EntitiesUtils';
import { Icon } from '@/components/ui/icons/Icon';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { IdentityIcon } from '@/components/ui/sheet/IdentityIcon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { useAppSelector } from '@/core/store/hooks';
import { formatDateAndAge } from '@/core/utils/dates';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { sameId } from '@/core/utils/sameId';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getInfoTypeNotification, isMention, typeOf } from '../notificationTexts';
import type { NotificationRecord } from '../records';
import { answersOf, rejectAfterAsking } from './answers';
import { NotificationText } from './NotificationText';
import { openNotification } from './targets';

type Props = { notification: NotificationRecord };

/** Invitations to a net, an event, a meeting and a vault, and a chat's request. */
const SHOWS_ANSWER = [1, 29, 37, 49, 51];

/**
 * Keyed by the `estado` of a notification; two of the states share one label. The colours have to
 * be in the form #rrggbb, because the row appends `50` to them as a hexadecimal alpha, about 31%
 * opacity, for the label's background.
 */
const ANSWERS = {
  ACEPTADA: { text: 'MSG_aceptada', color: AppColors.success },
  RECHAZADA: { text: 'MSG_rechazada', color: AppColors.error },
  DESCONOCIDA: { text: 'MSG_eliminada', color: AppColors.searchBarIcon },
  ELIMINADA: { text: 'MSG_eliminada', color: AppColors.searchBarIcon },
} as const;

/**
 * The type from the store goes before the one inside the notification, which fills in when the
 * stored list is empty or lacks it. With neither, the result is undefined and the row goes without
 * type text and icons.
 */
function useTypeInfo(notification: NotificationRecord) {
  const stored = useAppSelector(({ notifications }) =>
    notifications.notificationsType.find(({ idTipoNotificaciones }) =>
      sameId(idTipoNotificaciones, typeOf(notification)),
    ),
  );
  const type = stored ?? notification.tipoNotificaciones;
  return type && getInfoTypeNotification(type);
}

function Sender({ notification: { identidadEmite, personaEmite, fecha } }: Props) {
  useToday();
  // An identity without an id counts as none, so the person's avatar and name are shown. A valid
  // identity replaces both, though the name line still needs `personaEmite` to be there.
  const identity = identidadEmite?.idIdentidad ? identidadEmite : undefined;
  const uri = normalizeQuelvaUrlImage(personaEmite?.urlImagen);
  return (
    <View style={styles.sender}>
      {identity ? (
        <IdentityIcon size={40} urlImageIdentity={identity.imagen} />
      ) : (
        <UserQuelvaAvatar size={40} source={uri ? { uri } : null} />
      )}
      <View style={styles.wide}>
        {!!personaEmite && <Text style={styles.name}>{identity?.nombre ?? bestUserName(personaEmite)}</Text>}
        <Text style={styles.date}>{formatDateAndAge(fecha, 'DD/MM/YYYY HH:mm')}</Text>
      </View>
    </View>
  );
}

/** `onDelete` lets a screen reader do what a swipe does. */
export function NotificationItem({ notification, onDelete }: Props & { onDelete?: () => void }) {
  const { busy, submit } = useSubmit();
  // The text goes along with an acceptance as well as a rejection. It stays empty for answers that
  // take no reason, as their input isn't drawn.
  const [reason, setReason] = useState('');
  const type = useTypeInfo(notification);
  const { nueva, estado, red, grupo, html, texto, entidad } = notification;
  // With `||` an id of 0 falls back to `red` too, which `??` would let through.
  const kind = entidad?.idEntidad || typeEntities.red;
  // A kind without a colour in the palette gets the secondary one, while a kind without an icon
  // simply shows none.
  const [entityIcon, entityColor = AppColors.secondary] = [getEntityIcon(kind)?.name, entitiesPalette[kind]];
  // A net "Obras" with a group "Norte" gives "Obras > Norte", and a net alone gives "Obras". With
  // neither the path is empty, and its line is left out.
  const path = [red?.nombre, grupo?.nombre].filter(Boolean).join(' > ');
  // An empty `html` gives way to the plain text; if that is empty as well, no text is drawn.
  const source = html || texto;
  // A notification that is no longer new gets no buttons, even if its type has answers.
  const answers = nueva ? answersOf(notification) : undefined;
  // Holds a label just when the notification is no longer new, its type is listed and its state is
  // known. Type 1 with ACEPTADA gives the label for accepted, whereas type 10 gives none whatever
  // its state.
  const answered = !nueva && SHOWS_ANSWER.includes(typeOf(notification)) && estado && ANSWERS[estado];

  // The answer buttons stand outside the `Touchable`, so pressing them doesn't open the
  // notification as well. The busy cover comes last in order to lie above the rest and hold off a
  // second press.
  return (
    <View testID="notification" style={styles.row}>
      <Touchable
        label={
          [type?.text, notification.personaEmite && bestUserName(notification.personaEmite), path]
            .filter(Boolean)
            .join(', ') || t('MSG_ver')
        }
        onPress={() => submit(openNotification(notification))}
        accessibilityActions={onDelete && [{ name: 'delete', label: t('MSG_eliminar') }]}
        onAccessibilityAction={({ nativeEvent }) => nativeEvent.actionName === 'delete' && onDelete?.()}
        style={styles.content}
      >
        <View style={styles.header}>
          {!!type?.text && <Icon name={type.icon} size={22} color={type.color} />}
          {!!type?.text && entityIcon && <Icon name={entityIcon} size={20} color={entityColor} />}
          <Text style={[styles.type, { color: entityColor }]}>{type?.text}</Text>
          {!!nueva && (
            <View testID="new-mark" style={styles.newMark}>
              <Icon name="brightness" size={18} color={AppColors.white} />
            </View>
          )}
        </View>
        <Sender notification={notification} />
        {!!path && <Text style={styles.path}>{path}</Text>}
        {!!source && <NotificationText source={source} quoted={isMention(typeOf(notification))} />}
        {answered && (
          <Text style={[styles.answered, { color: answered.color, backgroundColor: `${answered.color}50` }]}>
            {t(answered.text)}
          </Text>
        )}
      </Touchable>
      {answers && (
        <View style={styles.answering}>
          {answers.takesReason && (
            <Input
              label={t('MSG_puede_incluir_un_mensaje')}
              placeholder={t('MSG_texto_del_mensaje')}
              value={reason}
              onChangeText={setReason}
            />
          )}
          <View style={styles.buttons}>
            <Button
              title={t('MSG_aceptar')}
              color={AppColors.success}
              onPress={() => submit(answers.accept(notification, reason))}
              style={styles.button}
            />
            <Button
              title={t('MSG_rechazar')}
              color={AppColors.error}
              onPress={() => submit(rejectAfterAsking(answers.reject(notification, reason)))}
              style={styles.button}
            />
          </View>
        </View>
      )}
      {busy && <BusyCover />}
    </View>
  );
}

/**
 * The header's margin of -4 takes back half of the content's gap of 8, which leaves 4 between the
 * header and the sender.
 */
const styles = StyleSheet.create({
  row: { backgroundColor: AppColors.white },
  content: { gap: 8, paddingHorizontal: 12, paddingBottom: 12 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 40, marginBottom: -4 },
  type: { flex: 1, fontSize: 15, fontWeight: 'bold' },
  newMark: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: AppColors.highlight,
  },
  sender: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  wide: { flex: 1 },
  name: { fontSize: 15, fontWeight: '600', color: AppColors.textPrimary },
  date: { fontSize: 12, color: AppColors.closeIconColor },
  path: { fontSize: 16, color: AppColors.textSecondary },
  answered: {
    alignSelf: 'center',
    paddingHorizontal: 16,
    paddingVertical: 4,
    borderRadius: 2,
    fontSize: 16,
    fontWeight: 'bold',
  },
  answering: { gap: 10, paddingHorizontal: 12, paddingBottom: 12 },
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 16 },
  button: { minWidth: 100 },
});
