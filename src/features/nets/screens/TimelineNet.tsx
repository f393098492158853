/*
 * Decides whether the user may enter a net's timeline, asking for the net's password and
 * synchronizing where the net requires it. While that runs only an empty view is shown; then the
 * screen replaces itself with the timeline or goes back. One abort signal runs through the whole
 * wait, so a gate that was left can no longer navigate.
 */
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { watchSession } from '@/core/sessionScope';
import { getStore } from '@/core/store/store';
import { askNetPassword } from '../gate/askPassword';
import { synchronize } from '../gate/synchronize';
import { esRedFinanciera, estaRedCifrada } from '../NetUtils';
import { cryptedPass } from '../passwords';
import type { NetRecord } from '../records';

/** False when the person turns back. */
async function passGate(net: NetRecord, signal: AbortSignal) {
  const { idRed } = net;
  let password = cryptedPass(getStore().getState(), { idRed });
  // An encrypted net whose password is already stored does not prompt.
  let mustAsk = estaRedCifrada(net) && !password;
  for (;;) {
    if (mustAsk) password = await askNetPassword({ idRed, signal });
    // A net that is not financial ends here. An unencrypted one without a password passes, as
    // nothing was asked; a dismissed prompt leaves mustAsk true and no password, which gives
    // false.
    if (!password || !esRedFinanciera(net)) return !mustAsk || !!password;
    const end = await synchronize(idRed, password, signal);
    if (end !== 'wrongPassword') return end === 'done';
    // The next turn asks again and overwrites the refused password, even one that came from the
    // store.
    mustAsk = true;
  }
}

/** Stands before every net's timeline, and gives it its own place on the stack. */
export function TimelineNet({ route, navigation }: ScreenProps<'timelineNet'>) {
  const { net } = route.params;
  const pass = useEffectEvent(async (signal: AbortSignal) => {
    const sameSession = watchSession();
    const passed = await passGate(net, signal);
    // The wait can outlast the screen or the session, and navigating then would move whatever the
    // user is looking at now.
    if (signal.aborted || !sameSession()) return;
    // Replacing keeps the gate out of the stack, so going back from the timeline does not run it
    // again.
    if (passed) navigation.replace('timeline', { ...route.params, title: net.nombre, isTimelineNet: true });
    else navigation.goBack();
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another net is another gate
  useEffect(() => {
    const left = new AbortController();
    void pass(left.signal);
    return () => left.abort();
  }, [net.idRed]);

  return <View style={AppStyles.container} />;
}
