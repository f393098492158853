import { vi } from 'vitest';
import type { Phone } from './phone';
import type { View } from './views';

export const until = (holds: () => unknown) => vi.waitUntil(holds, { timeout: 120_000, interval: 20 });

const isControl = ({ props }: View) => props.accessible && props.focusable && !props.accessibilityState?.disabled;

export const PRESSES = Number(process.env.QUELVA_WALK_PRESSES ?? 0);

/** The rows of a list differ in their words only, so a few of them stand for all. */
const ALIKE = 3;

function labelsToPress(phone: Phone, controls: View[]) {
  const seen = new Map<string, number>();
  const labels = new Set<string>();
  for (const control of controls) {
    const look = JSON.stringify([control.children.length, { ...control.props, accessibilityLabel: '' }]);
    seen.set(look, (seen.get(look) ?? 0) + 1);
    if ((seen.get(look) ?? 0) <= ALIKE || controls.length <= PRESSES) labels.add(phone.labelOf(control));
  }
  return [...labels].slice(0, PRESSES);
}

/** Opens a screen, and anew after the press of each of its first controls. Alerts are left unanswered. */
export async function pressEach(phone: Phone, open: () => Promise<View[]>) {
  const controls = async () => (await open()).filter(isControl);
  let shown: View[] | undefined = await controls();
  for (const label of labelsToPress(phone, shown)) {
    shown ??= await controls();
    const control = shown.find((view) => phone.labelOf(view) === label);
    if (!control) continue;
    phone.press(control);
    await phone.settle();
    shown = undefined;
  }
}
