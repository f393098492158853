import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { ContextualMenuIcon } from '@/components/ui/headers/ContextualMenuIcon';
import { Icon } from '@/components/ui/icons/Icon';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirm } from '@/components/ui/overlays/confirm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { UsersSelector } from '@/containers/UsersSelector';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { bestUserName } from '@/core/utils/UserUtils';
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
import { MemberRow } from '../components/MemberRow';
import { useChat } from '../hooks';

const sortKey = ({ nombreCompleto, email }: PersonRecord) => (nombreCompleto || email || '').toLowerCase();

/** Ends when all have answered, with the chat as it is then: the push about it may never come. */
const changeMembers =
  (idChat: string, calls: ServerAction[]): ServerAction =>
  async (dispatch) => {
    const outcomes = await Promise.all(calls.map((call) => dispatch(call)));
    if (outcomes.some(({ ok }) => ok)) await dispatch(getChatsFromPerson({ idChat }));
    return outcomes.find(({ ok }) => !ok) ?? DONE;
  };

function Role({ owner }: { owner: boolean }) {
  const color = owner ? AppColors.chatMemberOwner : AppColors.chatMemberSupervisor;
  return (
    <View style={styles.role}>
      <Icon name={owner ? 'crown' : 'user-ninja'} solid size={13} color={color} />
      <Text style={[styles.roleText, { color }]}>{t(owner ? 'MSG_propietario' : 'MSG_supervisor')}</Text>
    </View>
  );
}

export function MembersChat({ route }: ScreenProps<'membersChat'>) {
  const { idChat } = route.params;
  const chat = useChat(idChat);
  const { busy, submit } = useSubmit();
  const [marks, setMarks] = useState<number[]>([]);
  const [candidates, setCandidates] = useState<PersonRecord[]>();
  const editable = canEditMembers(chat);
  const members = useMemo(
    () =>
      getActiveUsersChat(chat).sort(
        ({ persona: a }, { persona: b }) => Number(sortKey(a) > sortKey(b)) - Number(sortKey(a) < sortKey(b)),
      ),
    [chat],
  );
  const marked = marks.filter((id) => members.some(({ persona }) => persona.idPersona === id)).sort((a, b) => a - b);

  async function expel(ids: number[]) {
    if (!(await confirm(t(ids.length > 1 ? 'MSG_expulsar_usuarios' : 'MSG_expulsar_usuario')))) return;
    const calls = ids.map((idPersonaEliminada) => deleteUserFromConversation({ idChat, idPersonaEliminada }));
    await submit(changeMembers(idChat, calls), () => setMarks([]));
  }

  async function openMenu(idPersonaDestino: number, quitar: boolean) {
    const toggle = () => submit(changeMembers(idChat, [toggleChatSupervisor({ idChat, idPersonaDestino, quitar })]));
    await offer([
      quitar
        ? option('removeSupervisor', t('MSG_deshacer_supervisor'), 'user-ninja', toggle)
        : option('addSupervisor', t('MSG_hacer_supervisor'), 'user-ninja', toggle),
      option('delete', t('MSG_expulsar_usuario'), 'trash', () => expel([idPersonaDestino])),
    ]);
  }

  const offerCandidates = () =>
    submit(toldIfFails(getUsersInNetGroupToMessage()), (persons) => {
      const inside = new Set(chat?.integrantes?.map(({ activo, persona }) => activo && persona?.idPersona));
      setCandidates(persons.filter(({ idPersona }) => !inside.has(idPersona)));
    });

  function add(persons: PersonRecord[]) {
    const idEntornoChat = getEntornoChat(chat);
    const calls = persons.map(({ idPersona = 0 }) =>
      addUserFromConversation({ idChat, idEntornoChat, idPersonaNueva: idPersona }),
    );
    void submit(changeMembers(idChat, calls));
  }

  return (
    <View style={AppStyles.container}>
      <List
        data={members}
        keyExtractor={({ persona }) => String(persona.idPersona)}
        renderItem={({ item: { persona, supervisor } }) => {
          const id = Number(persona.idPersona);
          const owner = id === chat?.personaCreador?.idPersona;
          const mark = (on: boolean) => setMarks(on ? [...marks, id] : marks.filter((other) => other !== id));
          return (
            <MemberRow
              person={persona}
              before={
                editable && (
                  <View style={styles.mark}>
                    {!owner && (
                      <CheckBox hideLabel label={bestUserName(persona)} checked={marks.includes(id)} onChange={mark} />
                    )}
                  </View>
                )
              }
              under={(owner || !!supervisor) && <Role owner={owner} />}
              accessory={editable && !owner && <ContextualMenuIcon onPress={() => openMenu(id, !!supervisor)} />}
            />
          );
        }}
        ListFooterComponent={ListFinalMark}
        ListFooterComponentStyle={styles.end}
      />
      {editable && (
        <>
          <FooterScreen
            leftComponent={
              marked.length > 0 && (
                <Button
                  type="outline"
                  icon="trash"
                  color={AppColors.error}
                  title={t('MSG_expulsar_usuarios')}
                  onPress={() => expel(marked)}
                />
              )
            }
          />
          <FloatingActionButton label={t('MVL_seleccionar_usuarios')} onPress={offerCandidates} />
        </>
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
  mark: { width: TOUCH_TARGET, marginLeft: 4, marginRight: -10, zIndex: 1 },
  role: { flexDirection: 'row', alignItems: 'center', gap: 5, marginTop: 2 },
  end: { paddingBottom: 30 },
  roleText: { fontSize: 12 },
});
