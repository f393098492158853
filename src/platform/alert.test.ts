/*
 * Runs Android's alert queue with a spy on `Alert.alert`, playing the system's part by calling the
 * recorded callbacks by hand. The app's state is steered through its twin, and the overlay lock
 * serves as the gate.
 */
import { Alert } from 'react-native';
import { expect, test, vi } from 'vitest';
import { lockOverlays, whenUnlocked } from '@/components/ui/overlays/lock';
import { sleep } from '@/core/utils/sleep';
import type * as Android from './alert';

test("Android's alert, lost in the background, comes after the return and its gate, and holds up no later one", async () => {
  // With its extension, or the browser's twin would be found.
  const { systemAlert } = await vi.importActual<typeof Android>('./alert.ts');
  const shown = vi.spyOn(Alert, 'alert');
  const ask = (title: string) =>
    systemAlert({ title, buttons: ['No', 'Yes'], cancelable: false, whenAllowed: whenUnlocked });

  window.quelva.appState.set('background');
  const first = ask('First');
  void ask('Second');
  await vi.waitFor(() => expect(shown).toHaveBeenCalled());
  const gate = new AbortController();
  // Locked before the return, so the repeated showing waits in `whenUnlocked` and the count stays
  // at 1 until the abort.
  lockOverlays(gate.signal);
  window.quelva.appState.set('active');
  await sleep(0);
  expect(shown).toHaveBeenCalledTimes(1);
  gate.abort();
  await sleep(0);
  const [replaced, inFront] = shown.mock.calls;
  // Showing 1 is dismissed when 2 is already the latest, so it gives no answer; pressing the
  // button at index 1 then resolves with 1.
  replaced?.[3]?.onDismiss?.();
  inFront?.[2]?.[1]?.onPress?.();

  expect(await first).toBe(1);
  await vi.waitFor(() => expect(shown.mock.calls.map(([title]) => title)).toEqual(['First', 'First', 'Second']));
});
