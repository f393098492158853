import { showAlert } from '@/components/ui/overlays/showAlert';
import { t } from '@/i18n';
import { hasOuterBlanks, isValidPassword } from './SecurityUtils';

export type NewPassword = { newPassword: string; repeatPassword: string };

/** An organisation's rule and its wording for people. Without them the fixed rule applies. */
type PasswordRule = { regexp?: string; description?: string };

export const requirementsText = ({ description }: PasswordRule = {}) =>
  description ? `${t('MSG_requisitos')}: ${description}` : t('MSG_requisitos_la_contrasena_debe_estar_formada');

/** Whether the two entries may be sent. When not, an alert tells the person why. */
export function checkNewPassword({ newPassword, repeatPassword }: NewPassword, rule: PasswordRule = {}): boolean {
  const refuse = (title: string, message?: string) => {
    void showAlert(title, message);
    return false;
  };
  if (newPassword.trim() !== repeatPassword.trim()) {
    return refuse(t('MSG_las_contrasenas_introducidas_deben_coincidir'));
  }
  if (hasOuterBlanks(newPassword)) return refuse('', t('MVL_contrasena_sin_espacios_en_los_extremos'));
  return isValidPassword({ regexp: rule.regexp, password: newPassword }) || refuse('', requirementsText(rule));
}
