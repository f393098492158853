import { useEffect, useState } from 'react';
import { tellFailure } from '@/components/ui/overlays/failures';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { checkPassword } from '../actions/password';
import { CurrentPasswordField, PasswordFrame, type PasswordFrameProps } from './PasswordFrame';

type Props = PasswordFrameProps & { onConfirmed: () => void };

function PasswordConfirmationModal({ onConfirmed, ...frame }: Props) {
  const [password, setPassword] = useState('');
  const { busy, failure, submit } = useSubmit();

  // An effect, so that whoever has closed the modal meanwhile hears nothing.
  useEffect(() => {
    if (failure) tellFailure(failure);
  }, [failure]);

  function check() {
    if (password) void submit(checkPassword(password), onConfirmed);
  }

  return (
    <PasswordFrame {...frame} ready={!!password} busy={busy} onAccept={check}>
      <CurrentPasswordField value={password} onChange={setPassword} onSubmit={check} />
    </PasswordFrame>
  );
}

/** Asks for the current password before something sensitive. True once the server has accepted it. */
export const confirmWithPassword = async (info: Pick<Props, 'infoText' | 'infoComponent'>) =>
  !!(await openOverlay<true>(({ resolve, dismiss }) => (
    <PasswordConfirmationModal {...info} onConfirmed={() => resolve(true)} onCloseModal={dismiss} />
  )));
