import { useEffect } from 'react';
import { aboveModals } from '@/components/ui/overlays/aboveModals';
import { showToast } from '@/components/ui/overlays/showToast';
import { setShareUrl } from '@/core/navigation/routerSlice';
import { watchSession } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getStore } from '@/core/store/store';
import { canEmitChangeState } from '@/core/utils/UserUtils';
import { getChatsFromPerson } from '@/features/chats/actions/chats';
import type { SharedContentRecord } from '@/features/files/records';
import { mayOpenTargets } from '@/features/session/gates/gateState';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { receivedShares } from '@/platform/receivedShares';
import { handleShareUrl } from './incomingUrl';
import { SharePreview } from './SharePreview';
import { chooseShareTarget } from './ShareSheet';
import { parseShared, sendShareData, titleOf } from './sharedContent';

let reading = false;
let shown: AbortController | undefined;

export async function readShared(): Promise<SharedContentRecord | undefined> {
  const items = await receivedShares.read();
  if (!items.length) return undefined;
  const content = await parseShared(items).catch(() => void showToast(t('MVL_error_al_cargar_el_fichero')));
  // Copying takes a while, and another share may have come meanwhile.
  return receivedShares.forget() ? content : readShared();
}

async function takeShared() {
  reading = true;
  return readShared().finally(() => {
    reading = false;
  });
}

const CALENDAR_IMPORT = {
  name: t('MVL_importar_eventos_desde_fichero'),
  icon: 'calendar-arrow-down',
  choice: { route: 'importEventFormFile' },
} as const;

/** A newer share takes the place of one that is still being offered. */
async function offerShared() {
  const sameSession = watchSession();
  const content = !reading && (await takeShared());
  if (!content || !sameSession()) return;
  const { dispatch, getState } = getStore();
  // A share may have started the app, and come before the list of chats.
  if (!getState().chats.chats) void dispatch(getChatsFromPerson());
  shown?.abort();
  shown = new AbortController();
  const isCalendar =
    content.type === 'file' && content.values.length === 1 && content.value.mimeType === 'text/calendar';
  const target = await chooseShareTarget(
    {
      title: titleOf(content),
      preview: <SharePreview content={content} />,
      firstOptions: isCalendar ? [CALENDAR_IMPORT] : [],
      // Somebody indisposed or disconnected talks to nobody.
      onlyActivity: !canEmitChangeState(getState().user.user),
    },
    shown.signal,
  );
  if (target) void aboveModals(() => sendShareData(target, content));
}

/** Takes what other apps hand to this one, as soon as somebody is signed in and past the gate. */
export function ShareSelector() {
  const dispatch = useAppDispatch();
  const ready = useAppSelector(mayOpenTargets);
  const shareUrl = useAppSelector(({ router }) => router.shareUrl);

  useEffect(() => {
    if (!ready || !shareUrl) return;
    dispatch(setShareUrl(null));
    dispatch(handleShareUrl(shareUrl));
  }, [dispatch, ready, shareUrl]);

  useEffect(() => {
    if (!ready) return;
    void offerShared();
    // In a split screen a share arrives without the app having been away.
    return linking.subscribe(() => mayOpenTargets(getStore().getState()) && offerShared());
  }, [ready]);

  return null;
}
