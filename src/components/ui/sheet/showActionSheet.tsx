import { whenUnlocked } from '@/components/ui/overlays/lock';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { watchSession } from '@/core/sessionScope';
import { sleep } from '@/core/utils/sleep';
import { FOCUS_RETURNS_MS } from '@/platform/appState';
import { ActionSheet } from './ActionSheet';
import type { Chosen, SheetOption } from './SheetOption';

let shown: AbortController | undefined;

/**
 * Gives the chosen entry, or nothing when the sheet was dismissed or replaced, or the session ended. Works from
 * anywhere, also outside React. `isFormSelect` adds a search bar to more than ten options.
 */
export async function chooseOption<Option extends SheetOption>(
  options: readonly Option[] | null | undefined,
  { isFormSelect }: { isFormSelect?: boolean } = {},
) {
  if (!options?.length) return undefined;
  const sameSession = watchSession();
  shown?.abort();
  shown = new AbortController();
  const { signal } = shown;

  // Only the first answer counts: the sheet can still be pressed while it leaves.
  let answer: { chosen?: Chosen<Option> } | undefined;
  const onAnswer = (chosen?: SheetOption) => {
    answer ??= { chosen: chosen as Chosen<Option> | undefined };
  };
  // It answers once it has left: until then it keeps every touch from the screen, which still shows the old value.
  await openOverlay(
    ({ dismiss }) => (
      <ActionSheet options={options} wantsSearch={isFormSelect} onAnswer={onAnswer} onHidden={dismiss} />
    ),
    { signal },
  );
  if (FOCUS_RETURNS_MS) await sleep(FOCUS_RETURNS_MS);
  // A choice may open a camera or another app, which would lie above the lock.
  await whenUnlocked();
  return sameSession() ? answer?.chosen : undefined;
}
