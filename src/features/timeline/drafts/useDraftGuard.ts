import { useIsFocused, useNavigation } from '@react-navigation/native';
import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { onSessionEnd, watchSession } from '@/core/sessionScope';
import { useAppDispatch, useMyId } from '@/core/store/hooks';
import { t } from '@/i18n';
import { appState } from '@/platform/appState';
import { forgetDraft, keepCopy, keepCopyForNow, keepDraft, updateDrafts } from './actions';
import { type DraftRecord, type DraftValues, generateDraftDataToSave, getIdDraft } from './DraftUtils';

type Named = Pick<DraftRecord, 'publicId' | 'timestamp'>;

type Options = {
  unsaved: boolean;
  /** That the composer was opened from. */
  draft?: Named;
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
  const keptAs = useRef<Named>(undefined);
  const standIn = useRef<() => void>(undefined);
  const [openedAt] = useState(Date.now);
  useLayoutEffect(() => {
    latest.current = options;
  });

  const named = useCallback(
    (values: DraftValues) => ({
      ...values,
      publicId: getIdDraft({ ...values, publicId: latest.current.draft?.publicId }, openedAt),
    }),
    [openedAt],
  );

  useEffect(() => {
    if (!idPersona) return;
    function unsavedValues() {
      const { unsaved, toDraft } = latest.current;
      return unsaved && toDraft && !settled.current ? named(toDraft()) : undefined;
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
  }, [dispatch, idPersona, named]);

  function forget() {
    settled.current = true;
    dropStandIn(standIn);
    const draft = keptAs.current ?? latest.current.draft;
    if (draft) void dispatch(forgetDraft(draft));
  }

  function discard() {
    latest.current.onDiscard?.();
    forget();
  }

  async function save(sameSession: () => boolean) {
    if ((await latest.current.prepare?.()) === false) return;
    const { toDraft } = latest.current;
    if (!toDraft || !sameSession() || wasSent.current) return;
    dropStandIn(standIn);
    const draft = generateDraftDataToSave(named(toDraft()));
    keptAs.current = { publicId: draft.publicId, timestamp: draft.doc.timestamp };
    if (!(await dispatch(keepDraft(draft))).ok) {
      keptAs.current = undefined;
      return;
    }
    settled.current = true;
    await showAlert(t('MSG_borrador_guardado_correctamente'), '', undefined, { cancelable: false });
  }

  const allowLeaving = useLeaveGuard(options.unsaved, async (signal) => {
    const sameSession = watchSession();
    const choices = [
      ...(options.toDraft ? [{ text: t('MVL_guardar_en_borrador'), leave: () => save(sameSession) }] : []),
      { text: t('MSG_descartar'), style: 'destructive' as const, leave: discard },
      { text: t('MSG_revisar'), style: 'cancel' as const, leave: undefined },
    ];
    const pressed = await showAlert(t('MSG_atencion'), t('MSG_hay_cambios_sin_guardar'), choices, {
      cancelable: false,
      signal,
    });
    if (sameSession() && !wasSent.current) await choices[pressed ?? -1]?.leave?.();
    return settled.current && !wasSent.current && sameSession();
  });

  // Under another screen it waits for its turn. Left open, it would offer to send the same again.
  const navigation = useNavigation();
  const [over, setOver] = useState(false);
  const closes = useIsFocused() && over;
  useEffect(() => {
    // The person may have opened another screen since the last drawing, and it would close that one.
    if (closes && navigation.isFocused()) navigation.goBack();
  }, [closes, navigation]);

  return () => {
    wasSent.current = true;
    forget();
    allowLeaving();
    setOver(true);
  };
}
