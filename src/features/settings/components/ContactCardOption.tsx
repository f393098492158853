/*
 * A settings row that fetches the person's active contact card and opens it. The row shows itself
 * busy during the request, and an alert takes the place of the card when there is none.
 */
import { useNavigation } from '@react-navigation/native';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { push } from '@/core/navigation/navigation';
import { getActiveContactCard } from '@/features/contacts/cards/actions';
import { t } from '@/i18n';
import { Option } from './Option';

export function ContactCardOption() {
  const navigation = useNavigation();
  const { busy, submit } = useSubmit();

  async function openCard() {
    const outcome = await submit(getActiveContactCard());
    // If the person has left the screen meanwhile, neither a card nor an alert may appear over the
    // next one.
    if (!outcome || !navigation.isFocused()) return;
    // A good answer without a card gets the same alert as a failure; a cancelled request gets
    // none.
    if (outcome.ok && outcome.data) push('contactCard', { contactCard: outcome.data });
    else if (outcome.ok || outcome.failure.kind !== 'cancelled') {
      void showAlert(t('MSG_atencion'), t('MVL_todavia_no_se_ha_creado'));
    }
  }

  return <Option name={t('MVL_tarjeta_de_contacto')} icon="id-card" busy={busy} action={openCard} />;
}
