/*
 * Shows the linked accounts as a grid, where one can be switched to or unlinked after a
 * confirmation, and a floating button leads to linking another. The list is derived from the
 * current user on each render, and the user data is requested anew through useLoad. Switching goes
 * through dispatch and leaves the screen on success, while unlinking goes through submit, whose
 * busy flag lays a cover over the screen.
 */
import { StyleSheet, useWindowDimensions } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirm } from '@/components/ui/overlays/confirm';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useMe } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { getUserData } from '@/features/session/actions/userData';
import { t } from '@/i18n';
import { AccountCell, CELL_SIZE } from '../accounts/AccountCell';
import { disassociateAccount } from '../accounts/linkedAccounts';
import { type LinkedAccountEntry, linkedAccountsOf } from '../accounts/linkedAccountsOf';
import { switchTo } from '../accounts/switchTo';

export function SwitchAccount({ navigation }: ScreenProps<'switchAccount'>) {
  const user = useMe();
  useLoad(getUserData, { quiet: true });
  const dispatch = useAppDispatch();
  const { busy: unlinking, submit } = useSubmit();
  // As many whole cells as fit across: with cells of 120, for instance, a width of 390 gives
  // floor(3.25) = 3. The minimum of 1 keeps a window narrower than one cell from asking for zero
  // columns.
  const columns = Math.max(1, Math.floor(useWindowDimensions().width / CELL_SIZE));
  const accounts = linkedAccountsOf(user);

  async function choose({ idPersona }: LinkedAccountEntry) {
    // Choosing the account already in use does nothing.
    if (sameId(idPersona, user?.idPersona)) return;
    if (!(await confirm(t('MVL_quiere_cambiar_de_cuenta_PREGUNTA'), '', { cancelable: false }))) return;
    // Going back needs a successful switch and this screen still in front, as the person may have
    // moved on during the wait.
    if ((await dispatch(switchTo(idPersona, { alertDelay: 1000 }))) && navigation.isFocused()) navigation.goBack();
  }

  async function unlink({ idPersona }: LinkedAccountEntry) {
    if (!(await confirm('', t('MVL_seguro_que_desea_desvincular_esta_cuenta_PREGUNTA'), { cancelable: false }))) return;
    await submit(disassociateAccount({ idOtraPersona: idPersona }));
  }

  // A list cannot change its number of columns once mounted, so columns is also its key and
  // turning the device builds a new one. getItemLayout gives positions without measuring, which
  // holds as long as a cell is CELL_SIZE high.
  return (
    <>
      {accounts.length === 0 ? (
        <EmptyState icon="users" title={t('MVL_no_hay_cuentas_asociadas')} />
      ) : (
        <>
          <InfoTextBox message={t('MVL_cambiar_a_una_cuenta_asociada')} style={styles.info} />
          <List
            key={columns}
            numColumns={columns}
            data={accounts}
            keyExtractor={({ idPersona }) => String(idPersona)}
            getItemLayout={(_, index) => ({ index, length: CELL_SIZE, offset: CELL_SIZE * index })}
            renderItem={({ item }) => (
              <AccountCell
                account={item}
                columns={columns}
                onPress={() => choose(item)}
                onUnlink={() => unlink(item)}
              />
            )}
            contentContainerStyle={styles.grid}
          />
        </>
      )}
      <FloatingActionButton label={t('MSG_vincular_nueva_cuenta')} onPress={() => push('associateAccount')} />
      {unlinking && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  info: { margin: 14, marginBottom: 10 },
  // The last row can be scrolled clear of the floating button.
  grid: { paddingHorizontal: 10, paddingBottom: 96 },
});
