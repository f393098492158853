import { useIsFocused, useNavigation } from '@react-navigation/native';
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { onSessionEnd, watchSession } from '@/core/sessionScope';
import { useAppDispatch, useMyId } from '@/core/store/hooks';
import { t } from '@/i18n';
import { appState } from '@/platform/appState';
import { forgetDraft, keepCopy, keepCopyForNow, keepDraft, updateDrafts } from './actions';
import { type DraftValues, generateDraftDataToSave, getIdDraft } from './DraftUtils';

type Options = {
  unsaved: boolean;
  /** Of the draft that the composer was opened from. */
  publicId?: string;
  /** What the composer holds. Absent where no draft is offered, as when editing. */
  toDraft?: () => DraftValues;
  /** An encrypted net's text, which is not written to the disk just because the app is left. */
  secret?: boolean;
  /** Runs before a draft is saved, such as the upload of its files. False keeps the person here: they were told why. */
  prepare?: () => Promise<unknown>;
  /** For a composer whose sending has steps that it can still give up. */
  onDiscard?: () => void;
};

function dropStandIn(undo: RefObject<(() => void) | undefined>) {
  undo.current?.();
  undo.current = undefined;
}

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
  const standIn = useRef<() => void>(undefined);
  const [openedAt] = useState(Date.now);
  useLayoutEffect(() => {
    latest.current = options;
  });

  useEffect(() => {
    if (!idPersona) return;
    function unsavedValues() {
      const { unsaved, toDraft, publicId } = latest.current;
      if (!unsaved || !toDraft || settled.current) return undefined;
      const values = toDraft();
      // An answer's draft is named after what it answers. One that nobody asked for must not replace a saved one.
      return { ...values, publicId: getIdDraft({ ...values, publicId, idActividad: 0, idMensaje: 0 }, openedAt) };
    }
    // Android ends a process in the background without a word.
    const stopFollowing = appState.subscribe((state) => {
      dropStandIn(standIn);
      const values = state === 'background' && !latest.current.secret && unsavedValues();
      if (!values) return;
      const undo = keepCopyForNow(idPersona, values);
      standIn.current = () => {
        undo();
        // The list of drafts may have read the copy meanwhile.
        dispatch(updateDrafts());
      };
    });
    const stopWatching = onSessionEnd((reason) => {
      dropStandIn(standIn);
      if (reason === 'signOut') settled.current = true;
    });
    // A session that expires, or a window that is destroyed, removes the composer without asking.
    return () => {
      stopFollowing();
      stopWatching();
      dropStandIn(standIn);
      const values = unsavedValues();
      if (!values) return;
      settled.current = true;
      keepCopy(idPersona, generateDraftDataToSave(values));
      dispatch(updateDrafts());
    };
  }, [dispatch, idPersona, openedAt]);

  function forget() {
    settled.current = true;
    dropStandIn(standIn);
    const publicId = keptAs.current ?? latest.current.publicId;
    if (publicId) void dispatch(forgetDraft(publicId));
  }

  function discard() {
    latest.current.onDiscard?.();
    forget();
  }

  async function save(sameSession: () => boolean) {
    if ((await latest.current.prepare?.()) === false) return;
    const { toDraft, publicId } = latest.current;
    if (!toDraft || !sameSession() || wasSent.current) return;
    dropStandIn(standIn);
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
