import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Providers } from '@/app/Providers';
import { sleep } from '@/core/utils/sleep';
import { type Both, inTurns } from './measure';

// The one screen on which the measures that run in the page draw parts of the app.

const ROUNDS = 9;
const Stack = createNativeStackNavigator();

const frame = document.body.appendChild(document.createElement('div'));
frame.style.cssText = 'position: fixed; inset: 0; display: flex';
const root = createRoot(frame);

export const draw = (content: ReactNode) =>
  flushSync(() =>
    root.render(
      <Providers>
        <NavigationContainer>
          <Stack.Navigator>
            <Stack.Screen name="bench">{() => content}</Stack.Screen>
          </Stack.Navigator>
        </NavigationContainer>
      </Providers>,
    ),
  );

/** Milliseconds that a change takes, drawn and laid out. */
export function time(change: () => unknown) {
  const began = performance.now();
  flushSync(change);
  frame.getBoundingClientRect();
  return performance.now() - began;
}

/** Milliseconds of the first drawing on an empty screen. `make` is not timed, `arrive` is. */
export async function open(make: () => ReactNode, arrive?: () => unknown) {
  draw(null);
  const content = make();
  await sleep(50);
  const began = performance.now();
  arrive?.();
  draw(content);
  frame.getBoundingClientRect();
  return performance.now() - began;
}

/** The same, once the list has drawn all that it draws ahead. */
export async function openWhole(make: () => ReactNode, arrive?: () => unknown) {
  await open(make, arrive);
  await probe.calm();
}

/** The processor's milliseconds for a step. Unlike the clock, they stand still while the machine serves others. */
export async function work(step: () => unknown) {
  const began = await processorTime();
  await step();
  return (await processorTime()) - began;
}

const quickerHalf = (times: number[]) => times.toSorted((a, b) => a - b).slice(0, Math.ceil(times.length / 2));

/** The work of the first drawing in two sizes, without the slower half of many rounds: others' work slows this too. */
export async function openingsOf<Size>(sizes: Both<Size>, make: (size: Size) => ReactNode): Promise<Both<number[]>> {
  const use = async (size: Size) => {
    draw(null);
    const content = make(size);
    await sleep(50);
    return work(() => {
      draw(content);
      frame.getBoundingClientRect();
    });
  };
  const [few, many] = await timesOf(sizes, use, 41);
  return [quickerHalf(few), quickerHalf(many)];
}

export const nodes = () => frame.querySelectorAll('*').length;

/** The first use is left out, for it also runs the modules. */
export async function timesOf<Size, Result>(sizes: Both<Size>, use: (size: Size) => Promise<Result>, rounds = ROUNDS) {
  await use(sizes[0]);
  return inTurns(rounds, sizes, use);
}

export function type(text: string) {
  document.querySelector<HTMLElement>('[role=searchbox]')?.focus();
  document.execCommand('insertText', false, text);
}

const nothing = async () => {};

/** What `usePages` gives for a list that has come whole. */
export const wholePages = <Id,>(ids: Id[]) => ({ ids, hasMore: false, reload: nothing, more: nothing, retry: nothing });
