/*
 * Renders the details of one event as a scrolling column of rows. Most of the wording comes from
 * the helpers in eventTexts, fed with the user's zone and the catalogues where they need them. Row
 * draws nothing when it has neither text nor children, so a helper hides its row by returning
 * undefined or an empty string. Location, description and linked post are tested here first,
 * because their rows carry children that would keep them visible.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { BoldText } from '@/components/ui/BoldText';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { replace } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { bestUserName, isSameUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import type { DayEvent } from '../../days';
import { openInMaps } from '../../openEvent';
import { useCatalogues } from '../../useCatalogues';
import { startOfDay, wallNow } from '../../wallClock';
import { alarmText, creationText, dateText, daySpanText, loanText, postOf, repetitionText } from './eventTexts';
import { Guests } from './Guests';

export function EventRows({ event, color }: { event: DayEvent; color: string }) {
  const me = useMe();
  // Works out today in the user's own zone, with the same startOfDay(wallNow(zone)) that
  // creationText uses to decide whether to say today.
  useToday(() => startOfDay(wallNow(me?.timeZone)));
  // Undefined while the calendars are not loaded or lack this id; the calendar row then drops out.
  const calendarName = useAppSelector(({ calendars }) => calendars.calendars?.[event.idCalendar]?.nombre);
  const catalogues = useCatalogues();
  const { location, description, alarms, persona, esRecurso } = event;
  const guests = event.invitados ?? [];
  // True without guests, or when the sole guest is the event's persona and that is also the
  // current user. If someone else looks at that same event, the second isSameUser fails and the
  // guest strip is shown instead.
  const isAlone =
    guests.length === 0 || (guests.length === 1 && isSameUser(guests[0]?.persona, persona) && isSameUser(persona, me));
  // Undefined unless the event hangs on an activity or a comment; both kinds open the activities
  // screen with an activity id.
  const post = postOf(event);

  return (
    <ScrollView contentContainerStyle={styles.rows}>
      <View style={styles.row}>
        <View style={[styles.square, { backgroundColor: color }]} />
        <Text role="heading" selectable style={styles.title}>
          {event.text}
        </Text>
      </View>
      {!!esRecurso && <Row icon="circle-info" text={t('MSG_este_evento_esta_asociado_RECURSO')} />}
      {!!esRecurso && <Row icon="circle-info" text={loanText(event)} />}
      <Row icon="clock" text={dateText(event)} />
      <Row icon="calendar-week" text={daySpanText(event)} />
      <Row icon="repeat" text={repetitionText(event, catalogues.frequency)} />
      {!!location?.ubicacion && (
        <Row icon="location-dot" text={location.ubicacion}>
          <Link text={t('MSG_ver_en_el_mapa')} onPress={() => openInMaps(location)} />
        </Row>
      )}
      {!!description && (
        <Row icon="align-left">
          <BoldText selectable text={description} style={styles.text} />
        </Row>
      )}
      <Row icon="users" text={isAlone ? t('MSG_solo_estas_tu__AUDIOROOMS') : undefined}>
        {!isAlone && <Guests guests={guests} size={38} />}
      </Row>
      <Row
        icon={alarms.length === 1 ? 'bell' : 'bells'}
        text={alarms
          .map((alarm) => alarmText(alarm, catalogues))
          .filter(Boolean)
          .join('\n')}
      />
      <Row icon="calendar-days" text={calendarName} />
      {post && (
        <Row icon="file-lines" text={post.text}>
          <Link text={post.link} onPress={() => replace('activities', { idActivity: post.idActivity })} />
        </Row>
      )}
      <Row icon="info-circle" text={creationText(event, me?.timeZone)} />
      <Row icon="circle-user" text={`${t('MSG_creado_por')} ${bestUserName(persona)}`} />
    </ScrollView>
  );
}

function Row({ icon, text, children }: { icon: GlyphName; text?: string; children?: ReactNode }) {
  // Alarms that all give an empty text join to an empty string, so their bell row disappears here
  // without a check by the caller.
  if (!text && !children) return null;
  return (
    <View style={styles.row}>
      <Icon name={icon} size={22} color={AppColors.closeIconColor} />
      <View style={styles.content}>
        {!!text && (
          <Text selectable style={styles.text}>
            {text}
          </Text>
        )}
        {children}
      </View>
    </View>
  );
}

/**
 * The alignSelf in its style keeps the pressable area as wide as the words instead of the whole
 * row.
 */
function Link({ text, onPress }: { text: string; onPress: () => void }) {
  return (
    <Touchable compact role="link" label={text} onPress={onPress} style={styles.link}>
      <Text style={[styles.text, { color: AppColors.link }]}>{text}</Text>
    </Touchable>
  );
}

/**
 * The colour square is 26 wide with margins of -2 on both sides, so it takes up 26 - 4 = 22, the
 * icon size in Row, and the title lines up with the texts below it.
 */
const styles = StyleSheet.create({
  rows: { ...pageColumn, gap: 20, padding: 20 },
  row: { flexDirection: 'row', gap: 18 },
  square: { width: 26, height: 26, marginHorizontal: -2, borderRadius: 6 },
  title: { flex: 1, minWidth: 0, fontSize: 21, lineHeight: 26, fontWeight: 'bold', color: AppColors.textPrimary },
  content: { flex: 1 },
  text: { fontSize: 15, lineHeight: 22, color: AppColors.textPrimary },
  link: { alignSelf: 'flex-start', marginTop: 2 },
});
