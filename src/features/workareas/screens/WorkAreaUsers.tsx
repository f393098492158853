/*
 * Shows the people of a work area and, to those who may edit it, lets them add, expel and change
 * the roles of members. All of this changes only a local copy; `save` compares it with the members
 * the screen started with and sends the difference. The owner is drawn among the others but kept
 * out of that copy. Checked rows are a separate set of ids, used to expel several people at once.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirm } from '@/components/ui/overlays/confirm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { MemberRow } from '@/containers/MemberRow';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { flipped } from '@/core/utils/flipped';
import { t } from '@/i18n';
import { saveWorkArea } from '../actions';
import { chooseMemberOption } from '../components/memberOptions';
import { useMemberPicker } from '../components/useMemberPicker';
import { memberChanges, sortMembers, without, withRole } from '../members';
import type { WorkAreaMember, WorkAreaRecord } from '../records';
import { canEdit } from '../WorkAreasUtils';
import { findWorkArea } from '../workAreasSlice';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    workAreaUsers: { workArea: WorkAreaRecord };
  }
}

/**
 * One shared empty set: setting it again when nothing is checked is no change for React. The ids
 * may be undefined because a person's record may lack one.
 */
const NOBODY: ReadonlySet<number | undefined> = new Set();

export function WorkAreaUsers({ navigation, route }: ScreenProps<'workAreaUsers'>) {
  const given = route.params.workArea;
  const held = useAppSelector(({ workAreas }) => findWorkArea(workAreas, given.idAreaTrabajo));
  // Saving sends the difference from these members, so that what a colleague changes meanwhile is not undone.
  const [workArea] = useState(held ?? given);
  // `former` stays the starting point of the comparison for as long as the screen is open.
  const { idAreaTrabajo, persona: owner, personasAsociadas: former = [] } = workArea;
  // Passed as a function so that the sorting is done for the first render only.
  const [members, setMembers] = useState(() => sortMembers(former));
  const [checked, setChecked] = useState(NOBODY);
  const { busy, submit } = useSubmit();
  const editable = canEdit(workArea);

  // For changes in who is a member: the list is sorted again, and the checks are cleared so that
  // none stays on somebody who has left.
  function change(changed: (before: WorkAreaMember[]) => WorkAreaMember[]) {
    setMembers((before) => sortMembers(changed(before)));
    setChecked(NOBODY);
  }
  // The picker already hands over the complete new list, so the former one is ignored here.
  const people = useMemberPicker(owner, members, (next) => change(() => next));

  // Serves both the checked rows and a single member's menu; the number of people decides the
  // wording of the question. Nothing is sent yet, they only leave the local list.
  async function expel(leaving: WorkAreaMember[]) {
    if (await confirm(t(leaving.length > 1 ? 'MSG_expulsar_usuarios' : 'MSG_expulsar_usuario')))
      change((before) => without(before, leaving));
  }

  // A new role moves nobody in a list sorted by name, so it skips `change` and the checks stay as
  // they are.
  async function openMenu(member: WorkAreaMember) {
    const chosen = await chooseMemberOption(member, 'MSG_expulsar_usuario');
    if (chosen === 'role') setMembers((before) => withRole(before, member, !member.supervisor));
    else if (chosen) await expel([member]);
  }

  // Someone made a supervisor and then a plain member again leaves both lists empty, and the
  // screen closes without a request. If a colleague adds person 20 meanwhile, 20 is in neither
  // `former` nor `members`, so the request does not mention them and they stay.
  function save() {
    const changes = memberChanges(former, members);
    if (Object.values(changes).every((list) => list.length === 0)) navigation.goBack();
    else void submit(saveWorkArea({ idAreaTrabajo, ...changes }), navigation.goBack);
  }

  // The owner is recognised by being the very same object, which holds because `owner` itself is
  // put into the list below and sorting must not copy it. Without the right to edit, a row has
  // neither check nor menu, but still opens the person's page.
  const drawRow = ({ item }: { item: WorkAreaMember }) => (
    <MemberRow
      member={item}
      isOwner={item === owner}
      isSupervisor={!!item.supervisor}
      checked={checked.has(item.idPersona)}
      onCheck={editable ? () => setChecked(flipped(checked, item.idPersona)) : undefined}
      onMenu={editable ? () => openMenu(item) : undefined}
      onPress={() => push('userInfo', { currentUser: item })}
    />
  );

  // The owner joins only the sorted list that is drawn. Putting them into `members` would make
  // `save` send them as an addition.
  return (
    <>
      <View style={AppStyles.container}>
        <List
          data={sortMembers(owner ? [owner, ...members] : members)}
          keyExtractor={({ idPersona }) => String(idPersona)}
          renderItem={drawRow}
          ListFooterComponent={ListFinalMark}
          contentContainerStyle={styles.roomForButton}
        />
        {editable && <FloatingActionButton label={t('MVL_seleccionar_usuarios')} onPress={people.open} />}
      </View>
      {editable && (
        <FooterScreen
          leftComponent={
            checked.size > 0 && (
              <Button
                type="clear"
                icon="trash-can"
                color={AppColors.error}
                title={t('MSG_expulsar_usuarios')}
                onPress={() => expel(members.filter(({ idPersona }) => checked.has(idPersona)))}
                style={styles.expel}
              />
            )
          }
          confirmBtnText={t('MSG_aceptar')}
          confirmBtnAction={save}
          confirmBtnBusy={busy}
        />
      )}
      {people.busy && <BusyCover />}
      {people.picker}
    </>
  );
}

/**
 * The bottom padding lets the last row be scrolled clear of the floating button.
 */
const styles = StyleSheet.create({
  expel: { paddingHorizontal: 0 },
  roomForButton: { paddingBottom: 48 },
});
