import { t } from '@/i18n';
import { systemAlert } from '@/platform/alert';
import { AlertDialog } from './AlertDialog';
import type { DialogButton } from './DialogButtons';
import { whenUnlocked } from './lock';
import { openOverlay } from './openOverlay';

export type AlertButton = Omit<DialogButton, 'disabled'>;

export type AlertOptions = {
  /**
   * True: back, Escape and a tap outside close it with no button pressed. False: only a button closes it.
   * Left out: they press the cancel button, or the only button if that does nothing.
   */
  cancelable?: boolean;
  /** For the gate's own alerts. The app draws them: the system's take turns, and one may be waiting for the gate. */
  aboveLock?: boolean;
  /** Closes it with no button pressed. The app draws these alerts too: the system's can't be withdrawn. */
  signal?: AbortSignal;
};

function harmlessButton(buttons: readonly AlertButton[]) {
  if (buttons.length === 1 && !buttons[0]?.onPress) return 0;
  const index = buttons.findIndex(({ style }) => style === 'cancel');
  return index < 0 ? undefined : index;
}

/** Gives the index of the pressed button. Alerts outlive the session: they often tell why it ended. */
export async function showAlert(
  title: string,
  message?: string,
  given?: readonly AlertButton[],
  options: AlertOptions = {},
): Promise<number | undefined> {
  const buttons = given?.length ? given : [{ text: t('MSG_aceptar') }];
  const whenDismissed = options.cancelable === undefined ? harmlessButton(buttons) : undefined;
  const cancelable = options.cancelable ?? whenDismissed !== undefined;

  const { aboveLock, signal } = options;
  const request = { title, message, cancelable, buttons: buttons.map(({ text }) => text), whenAllowed: whenUnlocked };
  const answer =
    (aboveLock || signal ? undefined : systemAlert(request)) ??
    openOverlay<number>(
      ({ resolve, dismiss }) => (
        <AlertDialog
          title={title}
          message={message}
          buttons={buttons.map((button, index) => ({ ...button, onPress: () => resolve(index) }))}
          onDismiss={cancelable ? dismiss : undefined}
          aboveLock={aboveLock}
        />
      ),
      { outlivesSession: true, signal },
    );

  const pressed = (await answer) ?? whenDismissed;
  if (pressed !== undefined) buttons[pressed]?.onPress?.();
  return pressed;
}
