/*
 * Draws one notification of the list, found in the store by its id, with or without a swipe to
 * delete it. The same `remove` serves the swipe buttons and the item's own delete action, so both
 * hide the row in the same way.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { SwipeRow } from '@/components/ui/gestures/SwipeRow';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { deleteNotification } from '../actions';
import { notificationsType } from '../NotificationUtils';
import { typeOf } from '../notificationTexts';
import { answersOf } from './answers';
import { NotificationItem } from './NotificationItem';

/** A pending notification can be swiped away, unless somebody waits for its answer. */
export function ListItem({ id }: { id: Id }) {
  const dispatch = useAppDispatch();
  const notification = useAppSelector(({ notifications }) => notifications.listed[id]);
  const [deleting, setDeleting] = useState(false);
  // The row disappears as soon as deletion starts. Once the call has ended, the store decides
  // again: a notification that is still listed reappears.
  if (!notification || deleting) return null;
  // A request for a new chat has answers too, yet it may be swiped away. Other types with answers
  // keep their row in place while they are pending.
  const needsAnswer = answersOf(notification) && typeOf(notification) !== notificationsType.validacionNuevoChat;
  if (!notification.nueva || needsAnswer) return <NotificationItem notification={notification} />;

  async function remove() {
    setDeleting(true);
    await dispatch(deleteNotification({ idNotificacion: id }));
    setDeleting(false);
  }

  // One element serves both sides, so a swipe either way offers the same deletion.
  const button = (
    <IconButton
      icon="trash-can"
      size={24}
      color={AppColors.white}
      label={t('MSG_eliminar')}
      onPress={remove}
      style={styles.delete}
    />
  );
  return (
    <SwipeRow left={button} right={button}>
      <NotificationItem notification={notification} onDelete={remove} />
    </SwipeRow>
  );
}

const styles = StyleSheet.create({
  delete: { flex: 1, backgroundColor: AppColors.notificationDelete },
});
