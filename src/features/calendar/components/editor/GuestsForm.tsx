import { useMemo, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { List } from '@/components/ui/screen/List';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import { UsersSelector } from '@/containers/UsersSelector';
import type { PersonRecord } from '@/core/records';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName, isSameUser } from '@/core/utils/UserUtils';
import { getMemberNetGroup } from '@/features/nets/actions/groups';
import { getUsersInNetGroupToChat } from '@/features/people/actions/users';
import { t } from '@/i18n';
import type { CalendarRecord } from '../../records';
import { answerOf, GuestPicture } from '../event/Guests';
import { formStyles } from './EventForm';
import type { DraftProps, Guest } from './eventDraft';

/** The directory, with the members of the calendar's group first. */
function useOffered({ red, grupo }: CalendarRecord = {}) {
  const users = useAppSelector((state) => state.users.users);
  const members = useAppSelector(({ groups }) => groups.netGroupMembers?.[`${red?.idRed}:${grupo?.idGrupo}`]);
  const load = useLoad(getUsersInNetGroupToChat);
  useLoad(red && grupo && !members ? getMemberNetGroup : undefined, {
    idRed: red?.idRed ?? 0,
    idGrupo: grupo?.idGrupo ?? 0,
  });
  const offered = useMemo(() => {
    const ids = new Set(members?.map(({ idPersona }) => idPersona));
    return users && sortByKeys(users, ({ idPersona }) => Number(!ids.has(idPersona)));
  }, [users, members]);
  return { offered, load };
}

export function GuestsForm({
  draft,
  change,
  calendar,
  isNew,
}: DraftProps & { calendar?: CalendarRecord; isNew: boolean }) {
  const me = useMe();
  const { offered, load } = useOffered(calendar);
  const [picking, setPicking] = useState(false);
  const { guests, includeMyself, createMeeting } = draft;
  const isMe = (person: PersonRecord) => isSameUser(person, me);

  function setGuests(next: Guest[]) {
    change({
      guests: next,
      includeMyself: includeMyself && next.some(isMe),
      createMeeting: createMeeting && !next.every(isMe),
    });
  }

  /** The picker knows nothing of guests by e-mail or from outside the directory, so those stay. */
  function picked(chosen: PersonRecord[], listed: readonly PersonRecord[]) {
    const kept = guests.filter((guest) => !listed.some((person) => isSameUser(person, guest)));
    setGuests([...kept, ...chosen]);
  }

  function include(on: boolean) {
    const joins = on && me && !guests.some(isMe);
    change({ includeMyself: on, ...(joins && { guests: [me, ...guests] }) });
  }

  function row({ item: guest }: { item: Guest }) {
    const { text, color } = answerOf(includeMyself && isMe(guest) ? 'ACEPTADO' : guest.answer);
    const name = bestUserName(guest);
    const remove = () => setGuests(guests.filter(({ idPersona }) => idPersona !== guest.idPersona));
    return (
      <ListRow
        left={<GuestPicture person={guest} size={40} />}
        title={name}
        subtitle={
          <>
            <ListItemTitle subtitle numberOfLines={1}>
              {decodeEntities(guest.email)}
            </ListItemTitle>
            <Text style={[styles.state, { color }]}>{guest.motivo ? `${t(text)} (${guest.motivo})` : t(text)}</Text>
          </>
        }
        accessory={
          <HeaderButton
            glyph="times"
            color={AppColors.closeIconColor}
            label={`${t('MSG_eliminar')}: ${name}`}
            onPress={remove}
          />
        }
      />
    );
  }

  const header = (
    <>
      {isNew && (
        <SwitchForm
          id="include"
          horizontal
          label={t('MSG_incluirme_entre_los_invitados_y_aceptar_la_invitacion')}
          value={includeMyself}
          onValueChange={(_, on) => include(on)}
        />
      )}
      <SwitchForm
        id="meeting"
        horizontal
        label={t('MSG_crear_una_reunion_a_partir_de_este_evento_solo_al_crear_el_evento_debe_tener_invitados')}
        value={createMeeting}
        disabled={!isNew || guests.every(isMe)}
        onValueChange={(_, on) => change({ createMeeting: on })}
      />
      <ItemForm label={t('MSG_invitados')}>
        <Button
          type="outline"
          icon="users"
          title={t('MSG_seleccionar_integrantes')}
          onPress={() => setPicking(true)}
          style={styles.pick}
        />
      </ItemForm>
    </>
  );

  return (
    <>
      <List
        data={guests}
        keyExtractor={({ idPersona, email }) => `${idPersona} ${email}`}
        renderItem={row}
        ListHeaderComponent={header}
        contentContainerStyle={formStyles.page}
      />
      {picking && (
        <UsersSelector
          modalVisible
          multiSelection
          title={t('MVL_seleccionar_usuarios')}
          data={offered}
          load={load}
          selectedUsers={guests}
          onSelectItems={picked}
          onCloseModal={() => setPicking(false)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ state: { fontSize: 13 }, pick: { flex: 1, marginVertical: 10 } });
