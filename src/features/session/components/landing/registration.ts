import { useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { t } from '@/i18n';
import type { PersonalNames } from '../../actions/profile';
import type { NewPassword } from '../../password/checkNewPassword';

/** What a person who arrives by a link fills in. */
export type Registration = PersonalNames & NewPassword;

const EMPTY: Registration = { nombre: '', apellido1: '', apellido2: '', newPassword: '', repeatPassword: '' };

export function useRegistration(names?: PersonalNames) {
  const [entries, setEntries] = useState({ ...EMPTY, ...names });
  const { nombre, apellido1, newPassword, repeatPassword } = entries;
  return {
    entries,
    complete: !!(nombre && apellido1 && newPassword && repeatPassword),
    type: (name: keyof Registration, text: string) => setEntries((before) => ({ ...before, [name]: text })),
  };
}

/** Tells why a link leads nowhere. Resolves when the person has read it. */
export const tellDeadEnd = (message: string, button = t('MSG_cerrar')) =>
  showAlert(t('MSG_atencion'), message, [{ text: button }]);
