import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { checkMicrophonePermission } from '@/core/utils/permissions';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { speech } from '@/platform/speech';

/** Before listening, so that a brush does nothing; and after, so that the last word is not cut off. */
const HOLD_MS = 500;

async function askForMicrophone() {
  if ((await checkMicrophonePermission()) === 'granted') return true;
  const settings = { text: t('MVL_abrir_ajustes'), onPress: () => linking.openSettings() };
  void showAlert(t('MSG_atencion'), t('MSG_no_tiene_permiso_para_acceder_al_microfono'), [settings], {
    cancelable: false,
  });
  return false;
}

/** The microphone button: it listens from `hold` to `release`, and tells each phrase that was heard. */
export function useVoice(onPhrase: (phrase: string) => unknown) {
  const [listening, setListening] = useState(false);
  const state = useRef<{ allowed?: boolean; timer?: ReturnType<typeof setTimeout> }>({}).current;
  const hear = useEffectEvent(onPhrase);

  useEffect(() => {
    void askForMicrophone().then((allowed) => Object.assign(state, { allowed }));
    const stop = speech.onPhrase((phrase) => hear(phrase));
    return () => {
      clearTimeout(state.timer);
      stop();
    };
  }, [state]);

  function listenSoon(on: boolean) {
    clearTimeout(state.timer);
    if (on === listening) return;
    state.timer = setTimeout(() => {
      setListening(on);
      if (on) speech.startListening('es-ES');
      else speech.stopListening();
    }, HOLD_MS);
  }

  async function hold() {
    if (state.allowed) listenSoon(true);
    else state.allowed = await askForMicrophone();
  }

  return { listening, hold, release: () => listenSoon(false) };
}
