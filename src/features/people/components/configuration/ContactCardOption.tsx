/*
 * Offers an option that fetches the active contact card when pressed and opens it, or shows a
 * notice when there is none to open.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch } from '@/core/store/hooks';
import { getActiveContactCard } from '@/features/contacts/actions/contactCards';
import { t } from '@/i18n';
import { Option } from './Option';

export function ContactCardOption() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const [busy, setBusy] = useState(false);

  async function openCard() {
    setBusy(true);
    const outcome = await dispatch(getActiveContactCard());
    setBusy(false);
    // The user may have moved on during the wait; neither the card nor the notice should then
    // appear over another screen.
    if (!navigation.isFocused()) return;
    // A cancelled request matches neither branch and ends silently.
    if (outcome.ok && outcome.data) push('contactCard', { contactCard: outcome.data });
    else if (outcome.ok || outcome.failure.kind !== 'cancelled') {
      void showAlert(t('MSG_atencion'), 'Todavía no se ha creado tarjeta de contacto');
    }
  }

  return <Option name="Tarjeta de contacto" icon="id-card" busy={busy} action={openCard} />;
}
