/*
 * Lists the person's meetings from the store, and refreshes them from the server when the screen
 * is returned to. The list itself holds only ids, and each row selects its own record, so a change
 * to one meeting redraws that row alone. The page for audio rooms is a fixed notice.
 */
import { memo } from 'react';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { getMeetingsFromPerson } from '../actions';
import { MeetingIcon, meetingTime } from './MeetingCard';

/** The meetings page of the chat home. */
export function Meetings() {
  const ids = useAppSelector(({ meetings }) => meetings.ids);
  const load = useLoad(getMeetingsFromPerson);
  useOnReturn(load.refresh);
  // Null means not read yet, which is not the same as an empty list. Once there are ids, a refresh
  // that fails leaves the old list in view.
  if (!ids) return <NotLoaded load={load} icon="handshake" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  if (ids.length === 0) return <EmptyState icon="handshake" title={t('MVL_no_hay_reuniones')} />;
  return <List data={ids} keyExtractor={String} renderItem={({ item }) => <MeetingRow id={item} />} />;
}

/**
 * `memo` compares the id, a string, so a new `ids` array does not by itself redraw the rows.
 */
const MeetingRow = memo(function MeetingRow({ id }: { id: string }) {
  const meeting = useAppSelector(({ meetings }) => meetings.meetings[id]);
  if (!meeting) return null;
  // The record travels with the route, so the screen shows the meeting as it was when pressed.
  return (
    <ListRow
      left={<MeetingIcon meeting={meeting} size={42} />}
      title={decodeEntities(meeting.nombre)}
      subtitle={meetingTime(meeting.fechaInicio)}
      numberOfLines={2}
      chevron
      onPress={() => push('meeting', { meeting })}
    />
  );
});

/** The platform lists no rooms for the phone: they are reached from their chats. */
export const AudioRooms = () => (
  <EmptyState
    icon="walkie-talkie"
    title={t('MVL_seccion_no_disponible')}
    message={t('MVL_seccion_no_disponible_DESC')}
  />
);
