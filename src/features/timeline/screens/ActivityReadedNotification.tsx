/*
 * Loads the people who could read an activity or a comment and lists them by reading state, with
 * percentage totals above. A single table of states drives the sort order, the colours and the
 * texts, so the list, its rows and the totals agree. The data is loaded on opening and `refresh`
 * is handed to `useOnReturn`; until there are members, the not-loaded view takes the whole screen.
 * Pressing a row fetches that person and then opens their profile.
 */
import { useMemo } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { RoundPicture } from '@/components/ui/sheet/IdentityIcon';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { bestUserName, getUserPersonalStatus } from '@/core/utils/UserUtils';
import { getReadedDatesToActivity } from '@/features/activities/actions/reads';
import type { ActivityReaderRecord } from '@/features/activities/records';
import { getUserById } from '@/features/people/actions/users';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { pictureOf } from '../cards/UserInfo';

/**
 * `order` puts unread people first in the list, while `total` and `text` are translation keys for
 * the summary and the row. The keys of this table are also used to look up the loaded totals, so
 * they must match the names in that record.
 */
const STATES = {
  noLeida: { order: 0, total: 'MSG_no_leidas', text: 'MSG_notificacion_no_leida', color: AppColors.error },
  leida: { order: 1, total: 'MSG_leidas', text: 'MSG_notificacion_leida', color: AppColors.success },
  sinNotificacion: {
    order: 2,
    total: 'MSG_sin_notificacion',
    text: 'MSG_sin_notificacion',
    color: AppColors.secondary,
  },
} as const;

/**
 * `sinNotificacion` is tested first and wins even if `notificacionNoLeida` is set too. With
 * neither flag, the person counts as having read it.
 */
const stateOf = ({ sinNotificacion, notificacionNoLeida }: ActivityReaderRecord) =>
  STATES[sinNotificacion ? 'sinNotificacion' : notificacionNoLeida ? 'noLeida' : 'leida'];

/** With the year first, so that the texts sort as the dates do. */
const readAt = ({ fechaLeidaNotificacion }: ActivityReaderRecord) =>
  (fechaLeidaNotificacion ?? '').replace(/^(\d\d)\D(\d\d)\D(\d{4})/, '$3$2$1');

/** Who has read an activity or a comment, and who has not. */
export function ActivityReadedNotification({ route: { params } }: ScreenProps<'activityReadedNotification'>) {
  const load = useLoad(getReadedDatesToActivity, params);
  useOnReturn(load.refresh);
  const { busy, submit } = useSubmit();
  const { members, totalByTypes: totals } = load.data ?? {};
  // The copy is needed because `sort` reorders an array in place, and this one belongs to the
  // loaded data. Within one state the latest reading comes first: "05/03/2024 10:15" becomes
  // "20240305 10:15", which sorts above "20240228 09:00". A missing date becomes '' and falls to
  // the end of its group.
  const readers = useMemo(
    () =>
      members && [...members].sort((a, b) => stateOf(a).order - stateOf(b).order || readAt(b).localeCompare(readAt(a))),
    [members],
  );
  // Undefined members stop here; an empty array does not, and gives an empty list.
  if (!readers) return <NotLoaded load={load} icon="eye" failureText={t('MVL_no_se_han_podido_cargar_las_personas')} />;

  // The profile is pushed from the follow-up and just when a user came back, so an empty answer
  // leaves the person on this list.
  const open = ({ idPersona = 0 }: ActivityReaderRecord) =>
    submit(toldIfFails(getUserById({ idPersona })), (currentUser) => currentUser && push('userInfo', { currentUser }));
  // The totals appear as read, unread, without notification, which differs from the order of the
  // rows. A state absent from the totals shows as 0%.
  return (
    <>
      {totals && (
        <View style={styles.totals}>
          {(['leida', 'noLeida', 'sinNotificacion'] as const).map((key) => (
            <Text
              key={key}
              style={[styles.total, { color: STATES[key].color }]}
            >{`${t(STATES[key].total)}: ${totals[key] ?? 0}%`}</Text>
          ))}
        </View>
      )}
      <List
        data={readers}
        keyExtractor={({ idPersona }) => String(idPersona)}
        renderItem={({ item }) => <Reader reader={item} onPress={() => open(item)} />}
        contentContainerStyle={pageColumn}
        ItemSeparatorComponent={SeparatorItem}
        ListFooterComponent={ListFinalMark}
      />
      {busy && <BusyCover />}
    </>
  );
}

function Reader({ reader, onPress }: { reader: ActivityReaderRecord; onPress: () => void }) {
  const state = stateOf(reader);
  // Comparing by identity works because `stateOf` returns the very objects of STATES. For the
  // other two states this is false, which hides the line with the age and date.
  const age = state === STATES.leida && reader.antiguedadLeidaNotificacion;
  // A record without a state is given the id 0, so the helper always receives an object; the lines
  // about personal status are drawn if it returns something.
  const status = getUserPersonalStatus({ estado: reader.estado ?? { idEstadoPersona: 0 } });
  const picture = (
    <View style={styles.picture}>
      <RoundPicture uri={pictureOf(reader)} size={40} />
    </View>
  );
  const lines = (
    <>
      <Text style={[styles.state, { color: state.color }]}>{t(state.text)}</Text>
      {!!age && <Text style={styles.small}>{`${age} - ${reader.fechaLeidaNotificacion}`}</Text>}
      {status && (
        <>
          <Text style={styles.small}>{t('MSG_estado_personal_cuando_se_publico')}</Text>
          <View style={styles.status}>
            <Image source={status.img} aria-hidden style={styles.statusPicture} />
            <Text style={styles.small}>{status.text}</Text>
          </View>
        </>
      )}
    </>
  );
  return <ListRow title={bestUserName(reader)} left={picture} subtitle={lines} onPress={onPress} />;
}

const styles = StyleSheet.create({
  totals: { alignItems: 'center', gap: 2, padding: 12, borderBottomWidth: 1, borderBottomColor: AppColors.gray },
  total: { fontSize: 15, fontWeight: 'bold' },
  picture: { width: 40, height: 40, borderRadius: 20, backgroundColor: AppColors.lightGray },
  state: { fontSize: 14 },
  small: { fontSize: 12, color: AppColors.textSecondary },
  status: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  statusPicture: { width: 16, height: 16 },
});
