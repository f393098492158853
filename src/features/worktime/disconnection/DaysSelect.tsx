/*
 * Lets the person mark weekdays in a modal and hands the chosen numbers back to whoever opened it.
 * Marks are kept in a set local to the modal, so the caller's list stays untouched, and only the
 * confirm button resolves with them. Closing or cancelling dismisses instead.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { CheckRow } from '@/containers/picker/CheckRow';
import { flipped } from '@/core/utils/flipped';
import { getDefaultWeekdays } from '@/core/utils/SchedulesUtils';
import { sentenceCase } from '@/core/utils/text/letters';
import { t } from '@/i18n';

function DaysSelect({ days, resolve, dismiss }: { days: readonly number[] } & OverlayControls<number[]>) {
  // A day's number is its index in getDefaultWeekdays, so that list has to begin with Monday. The
  // plain sort at the end compares as text, which is right for one-digit numbers: marks made in
  // the order 5, 0, 3 come back as 0, 3, 5.
  const [marked, setMarked] = useState<ReadonlySet<number>>(new Set(days));
  const title = t('MSG_seleccionar_dias');
  return (
    <AppModal label={title} onClose={dismiss}>
      <HeaderModal title={title} onCloseModal={dismiss} />
      <ScrollView>
        {getDefaultWeekdays().map((name, day) => (
          <CheckRow
            key={name}
            title={sentenceCase(name)}
            checked={marked.has(day)}
            onPress={() => setMarked(flipped(marked, day))}
          />
        ))}
      </ScrollView>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={() => resolve([...marked].sort())}
      />
    </AppModal>
  );
}

/** Days are numbered from Monday (0), and come back in order. */
export const selectDays = (days: readonly number[]) =>
  openOverlay<number[]>((controls) => <DaysSelect days={days} {...controls} />);
