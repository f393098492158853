/*
 * Draws the frame shared by chat messages around whatever content it is handed as `children`. The
 * screen's data and callbacks come from the message host context, while the caller decides whose
 * side the bubble is on and whether the sender is named. The delivery state computed by
 * `deliveryOf` selects a row of `TICKS`, and the reaction counts become chips in the foot.
 * Mounting an unread bubble also starts a timer that reports it as read through the host, and
 * unmounting cancels that timer.
 */
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { cappedCount } from '@/core/utils/numbers';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { chatType } from '../codes';
import { countedReactions } from '../reactions';
import type { ChatMessageRecord } from '../records';
import { deliveryOf, type MessageKind, memberOf } from './describeMessage';
import { useMessageHost } from './host';
import { hourOf } from './messageTexts';

/**
 * Shortest time a bubble must stay mounted before it is reported as read, so one that goes away
 * sooner is not reported.
 */
const READ_AFTER_MS = 3000;

/**
 * Keyed by the strings that `deliveryOf` returns, so a new state there needs a row here. Each row
 * holds the icon, its colour and the text key, in the order in which the bubble destructures them.
 */
const TICKS = {
  pending: ['av-timer', AppColors.messageHour, 'MVL_enviando'],
  sent: ['check', AppColors.messageHour, 'MVL_mensaje_enviado_CHAT'],
  readBySome: ['check-all', AppColors.messageHour, 'MVL_leido_por_alguien'],
  readByAll: ['check-all', AppColors.success, 'MVL_leido_por_todos'],
} as const;

/**
 * Walks the catalogue and not the message's own record, so chips keep a fixed order and a reaction
 * id missing from the catalogue is not drawn.
 */
function MessageReactions({ message, idPersona }: { message: ChatMessageRecord; idPersona?: number }) {
  const mine = message.reacciones?.[String(idPersona)]?.reaccion;
  return countedReactions.map(({ idMenu, icon, name }) => {
    const count = message.recuentoReacciones?.[idMenu];
    // The double negation matters: a count of 0 would otherwise be returned as a bare number,
    // which React Native refuses to render outside a `Text`.
    return (
      !!count && (
        <View key={idMenu} style={styles.chip}>
          <Icon name={icon.name} solid size={13} color={icon.color} label={name} />
          <Text style={[styles.small, mine === idMenu && { color: icon.color, fontWeight: 'bold' }]}>
            {cappedCount(count)}
          </Text>
        </View>
      )
    );
  });
}

type Props = {
  message: ChatMessageRecord;
  index: number;
  own: boolean;
  showUser: boolean;
  kind: MessageKind;
  children: ReactNode;
};

/** The bubble: the sender, the content, the reactions, the hour and the ticks. */
export function MessageWrapper({ message, index, own, showUser, kind, children }: Props) {
  const host = useMessageHost();
  // An effect event sees the current message and host without making them dependencies, so new
  // props don't restart the wait. It returns the cleanup, or nothing when there is nothing to
  // report.
  const armReadMark = useEffectEvent(() => {
    if (message.leido || !host.setReadedMessage) return;
    // The index staggers the reports of bubbles mounted together: index 0 waits 3000 ms and index
    // 5 waits 3500 ms.
    const timer = setTimeout(() => host.setReadedMessage?.(message.idMensajeChat), READ_AFTER_MS + 100 * index);
    return () => clearTimeout(timer);
  });
  // Runs once per mount and passes on the cleanup that clears the timer.
  useEffect(() => armReadMark(), []);

  const sender = showUser ? memberOf(host.usersChat, message.persona?.idPersona) : undefined;
  const [tick, tickColor, tickText] = TICKS[deliveryOf(message)];
  // In a support chat whatever lacks the guest flag counts as staff, including a message with no
  // `soporte` at all. In the style list below, the staff background comes after the own or other
  // one and so replaces it, and the transparent one of a video comes last and beats both.
  const isStaff = host.idTypeChat === chatType.support && !message.soporte?.invitado;
  return (
    <Touchable
      plain
      compact
      role="group"
      accessible={false}
      hitSlop={0}
      label={`${bestUserName(message.persona)}, ${hourOf(message)}`}
      onLongPress={() => host.onSelectedMessage?.(message)}
      style={[styles.bubble, own ? styles.own : styles.other, isStaff && styles.staff, kind === 'video' && styles.bare]}
    >
      {sender?.person && (
        <Text numberOfLines={1} style={[styles.name, { color: sender.color }]}>
          {bestUserName(sender.person, { format: 'conPrimerApellido' })}
        </Text>
      )}
      {children}
      <View style={styles.foot}>
        <MessageReactions message={message} idPersona={host.idPersona} />
        <Text style={[styles.small, !message.leido && styles.unread]}>{hourOf(message)}</Text>
        {own && <Icon name={tick} size={16} color={tickColor} label={t(tickText)} />}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bubble: {
    flexShrink: 1,
    minWidth: 70,
    maxWidth: 520,
    paddingHorizontal: 9,
    paddingTop: 6,
    paddingBottom: 3,
    borderRadius: 10,
    cursor: 'auto',
    userSelect: 'none',
  },
  own: { backgroundColor: AppColors.messageSelfBox, borderBottomRightRadius: 0 },
  other: { backgroundColor: AppColors.messageBox, borderBottomLeftRadius: 0 },
  staff: { backgroundColor: '#ecebeb' },
  bare: { backgroundColor: 'transparent' },
  name: { marginBottom: 2, fontSize: 13, fontWeight: 'bold' },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 3,
    marginTop: 1,
  },
  chip: { flexDirection: 'row', alignItems: 'center', gap: 2, marginRight: 5 },
  small: { fontSize: 12, color: AppColors.messageHour },
  unread: { color: AppColors.highlight },
});
