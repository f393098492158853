/*
 * Shows one event of a day as a card with title, time, place, description and guests. Two areas
 * react separately: the main block calls onPress, while the link under it opens the related
 * activity. Line hides itself when its text is empty, so optional fields are passed on without
 * checks.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BoldText } from '@/components/ui/BoldText';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { stateColor } from '@/features/tasks/rules/catalogues';
import { t } from '@/i18n';
import type { DayEvent } from '../../days';
import { cardTimeText, postOf } from '../event/eventTexts';
import { Guests } from '../event/Guests';

export function EventCard({ event, onPress }: { event: DayEvent; onPress: () => void }) {
  const { text = '', color, esRecurso, idEstadoTarea, invitados = [] } = event;
  // Goes into both the accessibility label and the clock line, so the two say the same.
  const time = cardTimeText(event);
  // Its link is a sibling of the main Touchable, not a child, which keeps the two presses apart.
  const post = postOf(event);
  return (
    <View style={[styles.card, { borderLeftColor: color || AppColors.eventDefault }]}>
      <View style={styles.body}>
        <Touchable label={`${text}, ${time}`} onPress={onPress} style={styles.lines}>
          <Line icon={esRecurso ? 'laptop' : 'calendar-days'} text={text} isTitle />
          <Line icon="clock" text={time} />
          <Line icon="map-marker" text={event.location?.ubicacion} />
          <Line icon="circle-info" text={event.description?.replace(/\s+/g, ' ').trim()} />
          {invitados.length > 0 && (
            <>
              <Line
                icon="users"
                text={esRecurso ? t('MSG_asignado_a') : `${t('MSG_invitados')}: ${invitados.length}`}
              />
              <View style={styles.indented}>
                <Guests guests={invitados} size={28} />
              </View>
            </>
          )}
          {event.hasAlarms && <Icon name="bell" size={16} color={AppColors.closeIconColor} style={styles.bell} />}
        </Touchable>
        {post && (
          <Touchable
            role="link"
            label={post.link}
            onPress={() => push('activities', { idActivity: post.idActivity })}
            style={styles.post}
          >
            <Text style={styles.link}>{post.link}</Text>
          </Touchable>
        )}
      </View>
      {!!idEstadoTarea && <View style={{ width: 15, backgroundColor: stateColor(idEstadoTarea) }} />}
    </View>
  );
}

function Line({ icon, text, isTitle }: { icon: GlyphName; text?: string; isTitle?: boolean }) {
  // A description made up of whitespace has been trimmed to nothing by EventCard and leaves no
  // line.
  if (!text) return null;
  return (
    <View style={styles.line}>
      <Icon name={icon} size={16} color={AppColors.closeIconColor} style={styles.icon} />
      <BoldText text={text} numberOfLines={2} style={[styles.text, isTitle && styles.title]} />
    </View>
  );
}

/**
 * The offsets follow from the icon: 16 wide plus a gap of 8 gives the 24 of indented, and the 10
 * of padding on top gives the 34 of post. title keeps 20 free on the right for the bell, which is
 * positioned absolutely and takes no room of its own. A new icon size or gap means adjusting these
 * as well.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    overflow: 'hidden',
    borderLeftWidth: 5,
    borderRadius: 8,
    backgroundColor: AppColors.white,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.2)',
  },
  body: { flex: 1 },
  lines: { gap: 4, padding: 10 },
  line: { flexDirection: 'row', gap: 8 },
  icon: { marginTop: 2 },
  text: { flex: 1, minWidth: 0, fontSize: 14, lineHeight: 20, color: AppColors.closeIconColor },
  title: { marginRight: 20, fontSize: 15, fontWeight: 'bold', color: AppColors.textPrimary },
  indented: { marginLeft: 24 },
  bell: { position: 'absolute', top: 12, right: 10 },
  post: { minHeight: 36, marginTop: -8, paddingLeft: 34 },
  link: { fontSize: 14, color: AppColors.link },
});
