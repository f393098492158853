/*
 * Holds chosen persons or teams while their invitation is confirmed and sent, for tabs that supply
 * their own `itemsOf`. `add` and the retry button both lead to `invite`, which lists the items
 * before it asks.
 */
import { useState } from 'react';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import type { useSubmit } from '@/components/ui/screen/useSubmit';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { getMembersMatrix } from '../../actions/members';
import { changeMembers, invitationSteps } from '../../InvitationsUtils';
import type { NetMembersMatrixRecord, NetRecord } from '../../records';

export type TabProps = {
  net: NetRecord;
  currentMembers: NetMembersMatrixRecord;
  submit: ReturnType<typeof useSubmit>['submit'];
};

/** The persons or teams that were chosen and are not invited yet. A failure keeps them, for another try. */
export function useInvitations<Item>(
  { net: { idRed }, submit }: TabProps,
  question: string,
  itemsOf: (item: Item) => [idPersona: Id | undefined, idEquipo: Id][],
) {
  const [added, setAdded] = useState<Item[]>([]);

  async function invite(all: Item[]) {
    setAdded(all);
    if (await confirm(question, undefined, { acceptText: t('MSG_invitar'), cancelable: false })) {
      const invited = all.flatMap(itemsOf);
      // A team may yield no pairs at all; then nothing is sent and the choice is cleared below, as
      // it is when the question is declined.
      if (!invited.length) void showAlert(t('MSG_no_hay_usuarios_seleccionados'));
      else if (!(await submit(changeMembers(invitationSteps(idRed, invited), getMembersMatrix({ idRed }))))?.ok) return;
    }
    setAdded([]);
  }

  return {
    added,
    // New items go before those kept from a failed try, and all are sent together. An empty choice
    // opens no question.
    add: (chosen: Item[]) => chosen.length > 0 && invite([...chosen, ...added]),
    retryButton: added.length > 0 && { title: t('MSG_invitar'), onPress: () => invite(added) },
  };
}
