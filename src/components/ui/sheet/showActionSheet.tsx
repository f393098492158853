import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { watchSession } from '@/core/sessionScope';
import { ActionSheet } from './ActionSheet';
import type { Chosen, SheetOption, SheetRequest } from './SheetOption';

/** Lets the sheet leave the screen before the caller opens a picker, a camera or another sheet. */
const ANSWER_DELAY = 750;

let shown: AbortController | undefined;

/** Works from anywhere, also outside React. Opening it while it shows replaces the list and the callbacks. */
export function showActionSheetWithOptions<Option extends SheetOption>(request: SheetRequest<Option>) {
  void runSheet(request);
}

/** The same sheet as a promise: the chosen entry, or nothing when it was dismissed, replaced or the session ended. */
export function chooseOption<Option extends SheetOption>(
  options: SheetRequest<Option>['options'],
  { isFormSelect }: Pick<SheetRequest, 'isFormSelect'> = {},
) {
  return runSheet({ options, isFormSelect });
}

async function runSheet<Option extends SheetOption>(request: SheetRequest<Option>) {
  const { options, isFormSelect, handleClosedEvent, handleSelectedOption } = request;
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

  await new Promise((elapsed) => setTimeout(elapsed, ANSWER_DELAY));
  if (sameSession()) await handleClosedEvent?.();
  if (!answer.chosen || !sameSession()) return undefined;
  handleSelectedOption?.(answer.chosen);
  return answer.chosen;
}
