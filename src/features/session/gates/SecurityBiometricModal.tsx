import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { lockOverlays } from '@/components/ui/overlays/lock';
import { ModalLayer } from '@/components/ui/overlays/ModalLayer';
import { appSlice } from '@/core/appSlice';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { BrandCover } from '../components/BrandCover';
import { isGateDue, isGuarded } from './gateState';
import { passGate } from './passGate';

/** The system refuses a prompt from an app that is still on its way to the front. */
const PROMPT_DELAY_MS = 1000;

/** Covers the app after a long absence, until the sensor or the PIN has recognised the person. */
export function SecurityBiometricModal() {
  const dispatch = useAppDispatch();
  const raised = useAppSelector((state) => state.app.needShowSecurityBiometricModal);
  const due = useAppSelector(isGateDue);
  const away = useAppSelector((state) => state.app.currentStateApp === 'background' && isGuarded(state));
  const covered = due || away;

  useEffect(() => {
    if (!covered) return;
    const cover = new AbortController();
    lockOverlays(cover.signal);
    return () => cover.abort();
  }, [covered]);

  useEffect(() => {
    const lower = () => void dispatch(appSlice.actions.APP_RESET_SHOW_SECURITY_BIOMETRIC_MODAL());
    if (!due) return raised ? lower() : undefined;
    const gate = new AbortController();
    const timer = setTimeout(async () => {
      if (await passGate(gate.signal)) lower();
    }, PROMPT_DELAY_MS);
    return () => {
      clearTimeout(timer);
      gate.abort();
    };
  }, [raised, due, dispatch]);

  if (!covered) return null;
  // A returning app shows its last picture before it learns how long it was away, so it is covered on leaving.
  // That first cover is no modal, which would take the keyboard from whoever comes back in time.
  return (
    <View style={StyleSheet.absoluteFill}>
      <BrandCover />
      {due && (
        <ModalLayer outlivesSession aboveLock label="Quelva" onClose={() => {}}>
          <BrandCover testID="gate" />
        </ModalLayer>
      )}
    </View>
  );
}
