/*
 * Shows the meeting that comes in the route's parameters, for two routes alike, or a notice if
 * there is none.
 */
import { useHeader } from '@/components/ui/headers/useHeader';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { MeetingCard } from '../components/MeetingCard';
import type { MeetingRecord } from '../records';

/**
 * Merges both routes into the shared `DeclaredParams`, which is how `ScreenProps` comes to know
 * their parameters.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    meeting: { meeting?: MeetingRecord };
    newMeeting: { meeting?: MeetingRecord };
  }
}

export function Meeting({ route }: ScreenProps<'meeting'> | ScreenProps<'newMeeting'>) {
  const { meeting } = route.params;
  useHeader({ title: t('MSG_reunion') });
  if (!meeting) return <EmptyState icon="handshake" title={t('MSG_la_reunion_ya_no_existe')} />;
  return <MeetingCard meeting={meeting} />;
}
