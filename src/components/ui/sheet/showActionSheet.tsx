import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { watchSession } from '@/core/sessionScope';
import { sleep } from '@/core/utils/sleep';
import { ActionSheet } from './ActionSheet';
import type { Chosen, SheetOption } from './SheetOption';

/** Lets the sheet leave the screen before the caller opens a picker, a camera or another sheet. */
const ANSWER_DELAY = 750;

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

  const answer = await new Promise<{ chosen?: Chosen<Option> } | undefined>((answered) => {
    const onAnswer = (chosen?: SheetOption) => answered({ chosen: chosen as Chosen<Option> | undefined });
    void openOverlay(
      ({ dismiss }) => (
        <ActionSheet options={options} wantsSearch={isFormSelect} onAnswer={onAnswer} onHidden={dismiss} />
      ),
      { signal },
    ).then(() => answered(undefined));
  });
  if (!answer) return undefined;

  await sleep(ANSWER_DELAY);
  return sameSession() ? answer.chosen : undefined;
}
