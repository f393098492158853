/*
 * Lists the chat invitations held in the store and lets each be shared again or deleted. The rows
 * come straight from the chats state, and neither the fetch nor the deletion has its result used
 * here, so a change shows once the store has it. A row's menu leads to sharing or, after a
 * confirmation, to the deletion, which runs through submit so that the cover lies over the screen
 * while it is busy.
 */
import { View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { ContextualMenuIcon } from '@/components/ui/headers/ContextualMenuIcon';
import { Icon } from '@/components/ui/icons/Icon';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { shareText } from '@/platform/share';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { deletePendingInvitationChat, getChatsInvitations } from '../actions/chats';
import type { SentInvitationRecord } from '../records';

export function ChatInvitationsPending() {
  const dispatch = useAppDispatch();
  // What changed while the connection was down may not be in the store, so the invitations are
  // asked for again.
  useOnReconnect(() => dispatch(getChatsInvitations()));
  const invitations = useAppSelector(({ chats }) => chats.chatsInvitations);
  const { busy, submit } = useSubmit();

  // Nothing is sent until the question has been accepted. Its text also warns that emails already
  // sent cannot be taken back, so deleting does not undo the delivery.
  async function remove(invitation: SentInvitationRecord) {
    const question = t(
      'MSG_esta_seguro_de_que_desea_eliminar_la_invitacion_recuerde_que_los_emails_enviados_no_se_pueden_borrar',
    );
    if (await confirmDeletion(t('MSG_atencion'), question)) await submit(deletePendingInvitationChat(invitation));
  }

  // Both entries hold the invitation of the row whose menu was opened, so the choice acts on that
  // one even if the list has changed in the meantime.
  async function openMenu(invitation: SentInvitationRecord) {
    await offer([
      option('share', t('MSG_compartir_invitacion'), 'share-nodes', () =>
        shareText(invitation.textoEnlaceSMS ?? '', t('MSG_compartir_invitacion')),
      ),
      option('delete', t('MSG_eliminar'), 'trash-can', () => remove(invitation)),
    ]);
  }

  return (
    <View style={AppStyles.container}>
      <InfoTextBox
        title={t('MVL_invitaciones_que_has_enviado_y_todavia')}
        message={t('MVL_aqui_podras_comparir_nuevamente_la_invitacion')}
      />
      <List
        data={invitations}
        keyExtractor={({ idChatInvitacion }) => String(idChatInvitacion)}
        renderItem={({ item }) => (
          <ListRow
            left={<Icon name="user" size={24} color={AppColors.primary} />}
            title={item.email ?? ''}
            subtitle={item.fechaStr}
            accessory={<ContextualMenuIcon onPress={() => openMenu(item)} />}
          />
        )}
        ListEmptyComponent={<EmptyState icon="envelope" title={t('MSG_no_hay_elementos')} />}
        ListFooterComponent={ListFinalMark}
      />
      {busy && <BusyCover />}
    </View>
  );
}
