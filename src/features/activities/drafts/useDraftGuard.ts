import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { onSessionEnd, watchSession } from '@/core/sessionScope';
import { useAppDispatch, useMyId } from '@/core/store/hooks';
import { t } from '@/i18n';
import { forgetDraft, keepCopy, keepDraft, updateDrafts } from './actions';
import { type DraftValues, generateDraftDataToSave, getIdDraft } from './DraftUtils';

type Options = {
  unsaved: boolean;
  /** Of the draft that the composer was opened from. */
  publicId?: string;
  /** What the composer holds. Absent where no draft is offered, as when editing. */
  toDraft?: () => DraftValues;
  /** Runs before a draft is saved, such as the upload of the text's pictures. */
  prepare?: () => Promise<unknown>;
  /** For a composer whose sending has steps that it can still give up. */
  onDiscard?: () => void;
};

/**
 * Offers to keep a composer's content as a draft when the person leaves it. It returns `sent`, which the composer
 * calls once the server has accepted the content: the draft is removed, and the screen closes.
 */
export function useDraftGuard(options: Options): () => void {
  const dispatch = useAppDispatch();
  const idPersona = useMyId();
  const latest = useRef(options);
  const settled = useRef(false);
  // The person may start to leave while the content is on its way, and even keep it as a draft.
  const wasSent = useRef(false);
  const keptAs = useRef<string>(undefined);
  useLayoutEffect(() => {
    latest.current = options;
  });

  // A session that expires, or a window that is destroyed, removes the composer without asking.
  useEffect(() => {
    const stopWatching = onSessionEnd((reason) => {
      if (reason === 'signOut') settled.current = true;
    });
    return () => {
      stopWatching();
      const { unsaved, toDraft, publicId } = latest.current;
      if (!unsaved || !toDraft || !idPersona || settled.current) return;
      settled.current = true;
      keepCopy(idPersona, generateDraftDataToSave({ ...toDraft(), publicId }));
      dispatch(updateDrafts());
    };
  }, [dispatch, idPersona]);

  function forget() {
    settled.current = true;
    const publicId = keptAs.current ?? latest.current.publicId;
    if (publicId) void dispatch(forgetDraft(publicId));
  }

  function discard() {
    latest.current.onDiscard?.();
    forget();
  }

  async function save(sameSession: () => boolean) {
    await latest.current.prepare?.();
    const { toDraft, publicId } = latest.current;
    if (!toDraft || !sameSession() || wasSent.current) return;
    const values = toDraft();
    keptAs.current = getIdDraft({ ...values, publicId });
    if (!(await dispatch(keepDraft({ ...values, publicId: keptAs.current }))).ok) {
      keptAs.current = undefined;
      return;
    }
    settled.current = true;
    await showAlert(t('MSG_borrador_guardado_correctamente'), '', undefined, { cancelable: false });
  }

  const allowLeaving = useLeaveGuard(options.unsaved, async () => {
    const sameSession = watchSession();
    const choices = [
      ...(options.toDraft ? [{ text: t('MVL_guardar_en_borrador'), leave: () => save(sameSession) }] : []),
      { text: t('MSG_descartar'), style: 'destructive' as const, leave: discard },
      { text: t('MSG_revisar'), style: 'cancel' as const, leave: undefined },
    ];
    const pressed = await showAlert(t('MSG_atencion'), t('MSG_hay_cambios_sin_guardar'), choices, {
      cancelable: false,
    });
    if (sameSession() && !wasSent.current) await choices[pressed ?? -1]?.leave?.();
    return settled.current && !wasSent.current && sameSession();
  });

  // Under another screen it waits for its turn. Left open, it would offer to send the same again.
  const navigation = useNavigation();
  const [over, setOver] = useState(false);
  const closes = useIsFocused() && over;
  useEffect(() => {
    if (closes) navigation.goBack();
  }, [closes, navigation]);

  return () => {
    wasSent.current = true;
    forget();
    allowLeaving();
    setOver(true);
  };
}
