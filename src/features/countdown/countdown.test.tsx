/*
 * Tests the countdown from its start to its end: the stored timer, the scheduled notice, the
 * alerts, the text that `Timer` shows and the parsing of shared timers. The clock is faked
 * throughout, so time passes only when a test moves it and differences can be compared exactly.
 */
import { signedInStore } from '@test/store';
import { act, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import * as alerts from '@/components/ui/overlays/showAlert';
import { leaveSession } from '@/service/leaveSession';
import {
  askAboutEndedCountdown,
  copyCountdown,
  dropEndedCountdown,
  resetAssistantTimer,
  startCountdown,
} from './countdown';
import { parseTimer } from './records';
import { Timer } from './Timer';

// The expected texts below are Spanish, so the language must not depend on the machine.
vi.mock('@/platform/languages', () => ({ preferredLanguages: () => ['es'] }));
// With the drawing left out, the timer's text content is just its name, the time left and the
// length.
vi.mock('react-native-svg', () => ({ default: () => null, Circle: () => null }));

/**
 * Each notice as milliseconds from now. With the clock standing still, a minute is exactly 60_000.
 */
const scheduled = () => window.quelva.notices.scheduled.map(({ at }) => at - Date.now());

beforeEach(() => {
  vi.useFakeTimers();
});

test('a countdown without a length lasts a minute, a second one changes nothing, and the notice goes with it', async () => {
  const { dispatch, getState } = await signedInStore();
  const alert = vi.spyOn(alerts, 'showAlert').mockResolvedValue(0);
  dispatch(startCountdown());
  dispatch(startCountdown(600));
  // The second start asked for 600 seconds, yet the timer stays at 60 with one notice, and the
  // only alert says that a timer exists already.
  expect([getState().countdown.timer, scheduled(), alert.mock.calls]).toEqual([
    60,
    [60_000],
    [['Ya existe un temporizador']],
  ]);

  // Once reset, a countdown can be started again. That gives the session's end a notice of its own
  // to remove.
  dispatch(resetAssistantTimer());
  expect(scheduled()).toEqual([]);
  dispatch(startCountdown(600));
  leaveSession('switch');
  expect(scheduled()).toEqual([]);
});

test('a copy has the time that was left, and goes at the first return after that', async () => {
  const { dispatch, getState } = await signedInStore();
  dispatch(copyCountdown({ tiempo: 600, caduca: Date.now() + 5000 }));
  // The steps add up: after 4000 ms one second is left and the timer stays; 1000 ms later the end
  // is reached and the check clears it to 0.
  const after = (ms: number) => {
    vi.advanceTimersByTime(ms);
    dispatch(dropEndedCountdown());
    return getState().countdown.timer;
  };
  expect([after(4000), after(1000)]).toEqual([600, 0]);
});

test('a press on the end notice only offers to keep a countdown that is still there', async () => {
  const { dispatch } = await signedInStore();
  const alert = vi.spyOn(alerts, 'showAlert').mockResolvedValue(0);
  const buttons = async () => {
    // The buttons are the alert's third argument. If no alert has been shown, there is no last
    // call and the result is undefined, as expected before a countdown exists.
    await dispatch(askAboutEndedCountdown());
    return alert.mock.lastCall?.[2]?.map(({ text }) => text);
  };
  expect(await buttons()).toBeUndefined();
  dispatch(startCountdown());
  expect(await buttons()).toEqual(['Mantener', 'Eliminar']);
});

test('an hour ends after an hour, also when no tick came in the background', () => {
  render(<Timer timer={{ tiempo: 3600, caduca: Date.now() + 3_600_000 }} />);
  const shown = () => screen.getByRole('timer').textContent;
  // Moves the clock without firing any timer, like an app asleep in the background. With 3598 of
  // 3600 seconds gone, the next tick's second leaves one, and the one after that none.
  vi.setSystemTime(Date.now() + 3_598_000);
  act(() => void vi.advanceTimersByTime(1000));
  expect(shown()).toBe('Temporizador00:00:0101:00:00');
  act(() => void vi.advanceTimersByTime(1000));
  expect(shown()).toBe('Temporizador00:00:0001:00:00');
});

// Without a `caduca` the message is no timer. Other unusable values are dropped one by one: a bad
// name or colour disappears, a bad length becomes 60, and the text "90" is read as a number.
test.each([
  ['null', undefined],
  ['hola', undefined],
  ['{"tiempo":60}', undefined],
  ['{"caduca":-1,"nombre":{},"color":"url(x)","tiempo":[]}', { tiempo: 60, caduca: -1 }],
  [
    '{"nombre":"Té","color":"#aabbcc","tiempo":"90","caduca":5}',
    { nombre: 'Té', color: '#aabbcc', tiempo: 90, caduca: 5 },
  ],
])('the timer message %s', (text, timer) => {
  expect(parseTimer(text)).toEqual(timer);
});
