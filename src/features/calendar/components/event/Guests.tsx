/*
 * Draws a short strip of guests, each with a picture, a badge for the answer given and, for people
 * invited by e-mail, the address underneath. answerOf turns the raw estado into wording, colour
 * and mark, and GuestPicture picks between a person's picture and an at sign. The size chosen by
 * the caller drives both the pictures and the counter at the end.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName, isGuestUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import type { Invitation } from '../../records';

const SHOWN = 4;

/**
 * A pending answer has no mark, and that absence is what dims the guest and leaves out the badge.
 */
const ANSWERS = {
  ACEPTADO: { text: 'MSG_invitacion_aceptada', color: AppColors.success, mark: 'check' },
  RECHAZADO: { text: 'MSG_invitacion_rechazada', color: AppColors.error, mark: 'times' },
  PENDIENTE: { text: 'MSG_invitacion_pendiente', color: AppColors.primary, mark: undefined },
} as const;

/**
 * Anything but the two settled answers, a missing estado included, counts as PENDIENTE, so the
 * lookup cannot miss.
 */
export const answerOf = (estado?: string) =>
  ANSWERS[estado === 'ACEPTADO' || estado === 'RECHAZADO' ? estado : 'PENDIENTE'];

/** An at sign stands for somebody who was invited by e-mail address. */
export function GuestPicture({ person, size }: { person?: PersonRecord; size: number }) {
  if (!isGuestUser(person)) return <PersonPicture person={person} size={size} />;
  // The glyph takes 80% of size inside a box 4 larger: a size of 38 gives 30.4 in a box of 42.
  return (
    <View style={[AppStyles.containerCentered, { width: size + 4, height: size + 4 }]}>
      <Icon name="at" size={size * 0.8} color={AppColors.closeIconColor} />
    </View>
  );
}

/** The first guests with their answers, and how many more there are. */
export function Guests({ guests, size }: { guests: Invitation[]; size: number }) {
  // With 7 guests the first 4 appear, followed by "+ 3"; up to 4 there is no counter.
  return (
    <View style={styles.strip}>
      {guests.slice(0, SHOWN).map(({ persona, estado }) => {
        const { text, color, mark } = answerOf(estado);
        // False for ordinary users, so the label and key fall back to the name and idPersona, and
        // no address is drawn.
        const email = isGuestUser(persona) && decodeEntities(persona?.email);
        return (
          <View
            key={email || persona?.idPersona}
            role="img"
            aria-label={`${email || bestUserName(persona)}: ${t(text)}`}
            style={[styles.guest, !mark && styles.pending]}
          >
            <View>
              <GuestPicture person={persona} size={size} />
              {mark && (
                <View style={[styles.mark, { backgroundColor: color }]}>
                  <Icon name={mark} solid size={9} color={AppColors.white} />
                </View>
              )}
            </View>
            {!!email && (
              <Text numberOfLines={1} style={styles.email}>
                {email}
              </Text>
            )}
          </View>
        );
      })}
      {guests.length > SHOWN && <Text style={[styles.more, { lineHeight: size + 4 }]}>+ {guests.length - SHOWN}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', gap: 8 },
  guest: { alignItems: 'center', maxWidth: 90, flexShrink: 1 },
  pending: { opacity: 0.5 },
  mark: {
    position: 'absolute',
    right: -2,
    bottom: 0,
    width: 14,
    height: 14,
    borderRadius: 7,
    alignItems: 'center',
    justifyContent: 'center',
  },
  email: { maxWidth: '100%', fontSize: 11, color: AppColors.textPrimary },
  more: { fontSize: 14, color: AppColors.closeIconColor },
});
