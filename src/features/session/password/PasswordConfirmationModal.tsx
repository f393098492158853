import { useEffect, useRef, useState } from 'react';
import { tellFailure } from '@/components/ui/overlays/failures';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { checkPassword } from '../actions/password';
import { CurrentPasswordField, PasswordFrame, type PasswordFrameProps } from './PasswordFrame';

type Props = PasswordFrameProps & {
  /** The server has accepted the password. Never called once the modal is hidden. */
  handleLoginSuccess: () => void;
};

/** Asks for the current password before something sensitive. The caller hides it, from both of its callbacks. */
export function PasswordConfirmationModal({ show, ...props }: Props & { show: boolean }) {
  return show ? <Confirmation {...props} /> : null;
}

function Confirmation(props: Props) {
  const [password, setPassword] = useState('');
  const { busy, submit } = useSubmit();
  const whileShown = useRef<Props>(undefined);

  useEffect(() => {
    whileShown.current = props;
    return () => {
      whileShown.current = undefined;
    };
  });

  async function check() {
    if (!password) return;
    const outcome = await submit(checkPassword(password));
    if (outcome?.ok) whileShown.current?.handleLoginSuccess();
    else if (outcome && whileShown.current) tellFailure(outcome.failure);
  }

  return (
    <PasswordFrame {...props} ready={!!password} busy={busy} onAccept={check}>
      <CurrentPasswordField value={password} onChange={setPassword} onSubmit={check} />
    </PasswordFrame>
  );
}

/** The same as a promise: true once the server has accepted the password. */
export const confirmWithPassword = async (info: Pick<Props, 'infoText' | 'infoComponent'>) =>
  !!(await openOverlay<true>(({ resolve, dismiss }) => (
    <Confirmation {...info} handleLoginSuccess={() => resolve(true)} onCloseModal={dismiss} />
  )));
