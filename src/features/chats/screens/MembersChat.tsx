/*
 * Shows the active members of a chat and, to those who may edit them, offers adding, expelling and
 * changing supervisors. Each change is built as a list of server calls and goes through
 * changeMembers, which sends them and then fetches the chat again; the new record comes back
 * through the store and redraws the list. Marks and candidates are local state, while submit
 * covers the screen during the work.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirm } from '@/components/ui/overlays/confirm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { MemberRow } from '@/containers/MemberRow';
import { UsersSelector } from '@/containers/UsersSelector';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { getUsersInNetGroupToMessage } from '@/features/people/actions/users';
import { t } from '@/i18n';
import { DONE, type ServerAction, toldIfFails } from '@/service/callServer';
import {
  addUserFromConversation,
  deleteUserFromConversation,
  getChatsFromPerson,
  toggleChatSupervisor,
} from '../actions/chats';
import { canEditMembers, getActiveUsersChat, getEntornoChat } from '../ChatUtils';
import { useChat } from '../useChat';

/**
 * An empty name falls through to the email, as a missing one does. Lower case keeps capitals from
 * deciding the order.
 */
const sortKey = ({ nombreCompleto, email }: PersonRecord) => (nombreCompleto || email || '').toLowerCase();

/** Ends when all have answered, with the chat as it is then: the push about it may never come. */
const changeMembers =
  (idChat: string, calls: ServerAction[]): ServerAction =>
  async (dispatch) => {
    // The calls go out together, so they must not depend on one another's order. A failed call is
    // an outcome with ok false, and does not stop the others.
    const outcomes = await Promise.all(calls.map((call) => dispatch(call)));
    // One success is enough to make the held chat out of date. If three persons are expelled and
    // the second call fails, the chat is fetched and the second outcome is returned, so the
    // failure is still told.
    if (outcomes.some(({ ok }) => ok)) await dispatch(getChatsFromPerson({ idChat }));
    return outcomes.find(({ ok }) => !ok) ?? DONE;
  };

export function MembersChat({ route }: ScreenProps<'membersChat'>) {
  const { idChat } = route.params;
  const chat = useChat(idChat);
  const { busy, submit } = useSubmit();
  // Ids ticked in the list. One may outlast its member, when somebody else removes that person, so
  // actions use the filtered list below.
  const [marks, setMarks] = useState<number[]>([]);
  const [candidates, setCandidates] = useState<PersonRecord[]>();
  const editable = canEditMembers(chat);
  const members = useMemo(() => sortByKeys(getActiveUsersChat(chat), ({ persona }) => sortKey(persona)), [chat]);
  // With marks 12, 3 and 9 and only 3 and 12 still members, this gives 3 and 12. The comparison is
  // numeric because the default sort would put 12 before 3.
  const marked = marks.filter((id) => members.some(({ persona }) => persona.idPersona === id)).sort((a, b) => a - b);

  // Serves both the footer, with all marked ids, and a row's menu, with one; the number of ids
  // picks the wording of the question.
  async function expel(ids: number[]) {
    if (!(await confirm(t(ids.length > 1 ? 'MSG_expulsar_usuarios' : 'MSG_expulsar_usuario')))) return;
    const calls = ids.map((idPersonaEliminada) => deleteUserFromConversation({ idChat, idPersonaEliminada }));
    await submit(changeMembers(idChat, calls), () => setMarks([]));
  }

  // The flag is the member's present state: true for a supervisor, which makes the entry take the
  // role away, and false for anybody else, which makes it give the role.
  async function openMenu(idPersonaDestino: number, quitar: boolean) {
    const toggle = () => submit(changeMembers(idChat, [toggleChatSupervisor({ idChat, idPersonaDestino, quitar })]));
    await offer([
      quitar
        ? option('removeSupervisor', t('MSG_deshacer_supervisor'), 'user-ninja', toggle)
        : option('addSupervisor', t('MSG_hacer_supervisor'), 'user-ninja', toggle),
      option('delete', t('MSG_expulsar_usuario'), 'trash', () => expel([idPersonaDestino])),
    ]);
  }

  // The people are fetched at each press, and the selector appears once they are there.
  const offerCandidates = () =>
    submit(toldIfFails(getUsersInNetGroupToMessage()), (persons) => {
      // A member who is no longer active does not put an id into the set, so somebody who was
      // expelled can be chosen again.
      const inside = new Set(chat?.integrantes?.map(({ activo, persona }) => activo && persona?.idPersona));
      setCandidates(persons.filter(({ idPersona }) => !inside.has(idPersona)));
    });

  // Each person needs a call of their own, but the chat is fetched once, after the last answer.
  function add(persons: PersonRecord[]) {
    const idEntornoChat = getEntornoChat(chat);
    const calls = persons.map(({ idPersona = 0 }) =>
      addUserFromConversation({ idChat, idEntornoChat, idPersonaNueva: idPersona }),
    );
    void submit(changeMembers(idChat, calls));
  }

  return (
    <View style={AppStyles.container}>
      <View style={AppStyles.container}>
        <List
          data={members}
          keyExtractor={({ persona }) => String(persona.idPersona)}
          renderItem={({ item: { persona, supervisor } }) => {
            // Marks hold numbers and are compared strictly, so the id is made a number before it
            // is looked up or stored.
            const id = Number(persona.idPersona);
            const mark = (on: boolean) => setMarks(on ? [...marks, id] : marks.filter((other) => other !== id));
            return (
              <MemberRow
                member={persona}
                isOwner={id === chat?.personaCreador?.idPersona}
                isSupervisor={!!supervisor}
                checked={marks.includes(id)}
                onCheck={editable ? mark : undefined}
                onMenu={editable ? () => openMenu(id, !!supervisor) : undefined}
                onPress={() => push('userInfo', { currentUser: persona })}
              />
            );
          }}
          ListFooterComponent={ListFinalMark}
          ListFooterComponentStyle={styles.end}
        />
        {editable && <FloatingActionButton label={t('MVL_seleccionar_usuarios')} onPress={offerCandidates} />}
      </View>
      {editable && marked.length > 0 && (
        <FooterScreen
          leftComponent={
            <Button
              type="outline"
              icon="trash"
              color={AppColors.error}
              title={t('MSG_expulsar_usuarios')}
              onPress={() => expel(marked)}
            />
          }
        />
      )}
      {candidates && (
        <UsersSelector
          modalVisible
          multiSelection
          title={t('MVL_seleccionar_usuarios')}
          data={candidates}
          onSelectItems={add}
          onCloseModal={() => setCandidates(undefined)}
        />
      )}
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({
  end: { paddingBottom: 30 },
});
