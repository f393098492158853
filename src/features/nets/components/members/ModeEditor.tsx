/*
 * Edits the ticks of one person or team, with rows, rules and server steps supplied by mode. A tap
 * changes local values, save asks mode.steps what the current ticks require, and send runs those
 * steps together with the reread through one submit. The leave guard watches for unsaved edits
 * until a send succeeds. Removal uses the same sending path with steps of its own.
 */
import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { useEdits } from '@/components/ui/form/useEdits';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { IdentityIcon } from '@/components/ui/sheet/IdentityIcon';
import { AppStyles } from '@/components/ui/theme';
import { CheckRow } from '@/containers/picker/CheckRow';
import { goBack } from '@/core/navigation/navigation';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { changeMembers } from '../../InvitationsUtils';
import type { Mode } from '../../memberModes';
import { ItemList, MARKS, MarkLine } from './ItemList';

type Props = {
  mode: Mode;
  /** The person or team. */
  header: ComponentProps<typeof ItemList>;
  reread: ServerAction;
  saveText: string;
  savedText: string;
  /** After each send, the button waits for another tap on a row. */
  sendsOnce?: boolean;
  onSaved?: () => void;
};

/**
 * Ticks for one person or team. Only those that differ from the matrix as it stands are held, so after a failure
 * another try sends only what is still missing, and leaves alone what colleagues have changed meanwhile.
 */
export function ModeEditor({ mode, header, reread, saveText, savedText, sendsOnce, onSaved }: Props) {
  const { rows, banner, info, single, refusal, removal } = mode;
  const { busy, failure, submit } = useSubmit();
  // Locked rows are kept out of the starting values, so they don't appear in the set given to
  // mode.steps. The list still draws them as ticked and disabled.
  const { values, isEdited, change } = useEdits<Record<number, boolean>>(
    Object.fromEntries(rows.flatMap(({ id, locked, checked }) => (locked ? [] : [[id, checked]]))),
  );
  // Set by any accepted tap, even one that restores the starting state, so it can be true while
  // isEdited is false. It controls only the save button.
  const [changed, setChanged] = useState(false);
  const allowLeaving = useLeaveGuard(isEdited, mayDiscard);
  const checked = new Set(rows.flatMap(({ id }) => (values[id] ? [id] : [])));

  // A refusal is shown instead of changing anything. In single mode all rows are first set to
  // false and the tapped one is written last: with 2 ticked among 1, 2 and 3, tapping 3 gives 1
  // and 2 false, 3 true. Tapping 3 again leaves none ticked.
  function tap(id: number) {
    if (refusal) return void showAlert(t('MSG_atencion'), refusal);
    const others = single ? rows.map((row) => [row.id, false]) : [];
    change({ ...Object.fromEntries(others), [id]: !checked.has(id) });
    setChanged(true);
  }

  async function send(steps: ServerAction[], done: string) {
    // The guard is released before the alert is shown, because the alert's only button goes back.
    // That alert can't be cancelled, so the button is the way on.
    const outcome = await submit(changeMembers(steps, reread), () => {
      allowLeaving();
      void showAlert('', done, [{ text: t('MSG_aceptar'), onPress: goBack }], { cancelable: false });
    });
    if (outcome?.ok) onSaved?.();
  }

  function save() {
    const steps = mode.steps(checked);
    // Cleared before sending, so the button stays disabled even if the send fails, until a row is
    // tapped again.
    if (sendsOnce) setChanged(false);
    // No steps means the ticks already match what mode expects. Single mode then simply closes;
    // otherwise, without an earlier failure, the screen stays open.
    if (steps.length) void send(steps, savedText);
    // With nothing left to send after a failure, only its answer was lost.
    else if (single || failure) goBack();
  }

  async function remove() {
    // Declining the question ends here, before anything is sent. The removal check also narrows
    // the optional value for the lines below.
    if (!removal || !(await confirmDeletion(t('MSG_atencion'), removal.question))) return;
    if (removal.steps.length) await send(removal.steps, removal.done);
    else if (failure) goBack();
  }

  // A banner takes the place of the whole list. With no rows to tap, changed stays false and the
  // save button remains disabled.
  return (
    <View style={AppStyles.container}>
      <ItemList {...header} right={removal && <RemoveButton onPress={remove} />} />
      {banner ? (
        <View style={styles.banner}>
          <MarkLine mark={MARKS[banner]} size={18} />
        </View>
      ) : (
        <List
          data={rows}
          keyExtractor={({ id }) => String(id)}
          initialNumToRender={15}
          ListHeaderComponent={info ? <InfoTextBox message={info} /> : undefined}
          renderItem={({ item: { id, name, identity, locked, color } }) => (
            <CheckRow
              title={name}
              titleColor={color}
              picture={identity && <IdentityIcon urlImageIdentity={identity.imagen} size={34} />}
              lines={identity && [identity.nombre ?? '']}
              checked={locked || checked.has(id)}
              disabled={locked}
              onPress={() => tap(id)}
            />
          )}
        />
      )}
      <FooterScreen confirmBtnText={saveText} confirmBtnAction={save} confirmBtnDisabled={!changed} />
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({ banner: { flex: 1, alignItems: 'center', padding: 32 } });
