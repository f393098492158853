/*
 * Offers to retry or discard an outbox message whose entry records a failure, dispatching the
 * matching outbox action with its local id.
 */
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { NotSent } from '@/components/ui/progress/NotSent';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { discardMessage, retryMessage } from '../actions/outbox';
import { findEntry } from '../actions/outboxEntries';

/** Under a message of the outbox, once a try has failed. */
export function UnsentNotice({ localId }: { localId: string }) {
  const dispatch = useAppDispatch();
  // Reduced to a boolean, so other changes to the entry don't redraw the notice. An entry that is
  // not found counts as not failed.
  const failed = useAppSelector((state) => !!findEntry(state, localId)?.failure);
  return (
    failed && (
      <NotSent
        text={t('MVL_no_enviado')}
        retry={() => dispatch(retryMessage(localId))}
        discard={async () => {
          if (await confirmDeletion(t('MSG_eliminar_mensaje'))) await dispatch(discardMessage(localId));
        }}
      />
    )
  );
}
